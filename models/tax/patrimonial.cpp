// The pages that only a patrimonial company fills in.
#include "models/frame/rates.h"
#include "models/return/clsControlDeducciones.h"
#include "models/return/content.h"
#include "models/return/entityDeclaracion.h"
#include "models/tax/taxmodels.h"

namespace models {

using core::Currency;

namespace {

const QString PAGE = "LIQ_CUO_EFE_PATR";

// Losses and negative bases of other years are compensated in four groups, by their concepts.
const std::pair<const char *, QStringList> GROUPS[] = {{"GR1", {"BF01", "BE01"}},
                                                       {"GR2", {"BF02", "BE02"}},
                                                       {"GR3", {"BF03", "BE03"}},
                                                       {"GR4", {"BF04", "BE04"}}};

// Each cap is stored before the deductions that read it are applied.
const Sums BASES = {
    {"RES_CONTABLE", "COR_G.BASE_IMP"},
    {"BAS_IMP_GEN_PREV", "RES_CONTABLE +GAN_PER_INF_PATR.GANANCIA "
                         "-GAN_PER_INF_PATR.COMP_PER_INF_PATR"},
    {"BAS_IMP_ESP_PREV", "GAN_PER_SUP_PATR: GANANCIA -COMP_PER_SUP_PATR"},
};
const Sums GENERAL_COMPENSATION = {
    {"COMP_NEG_ANT", "DED_COMP_BAS_GR4.LIQ_APLICADO"},
    {.target = "TOPE_COMP_NEG_ANT_GEN", .terms = "BAS_IMP_GEN_PREV -COMP_NEG_ANT", .floor = true},
    {.target = "TOPE_COMP_NEG_ANT_ESP", .terms = "BAS_IMP_ESP_PREV", .floor = true},
    {"TOPE_TOTAL", "TOPE_COMP_NEG_ANT_GEN +TOPE_COMP_NEG_ANT_ESP"},
};
const Sums COMPENSATED_BASES = {
    {"COMP_NEG_ANT_GEN", "DED_COMP_BAS_GR1.LIQ_APLICADO_GENERAL"},
    {"COMP_NEG_ANT_ESP", "DED_COMP_BAS_GR1.LIQ_APLICADO_ESPECIAL"},
    {"BAS_IMP_GEN", "BAS_IMP_GEN_PREV -COMP_NEG_ANT_GEN -COMP_NEG_ANT"},
    {"BAS_IMP_ESP", "BAS_IMP_ESP_PREV -COMP_NEG_ANT_ESP"},
};
const Sums QUOTA = {
    {"CUO_INT", "CUO_INT_GEN +CUO_INT_ESP"},
    {"TOPE_DBL_IMP", "CUO_INT"},
    {"TOPE_DCL", "CUO_INT"},
    {"TOPE_DSL", "CUO_INT"},
};
const Sums EFFECTIVE_QUOTA = {
    {"DED_DBL_IMP_INTERNA", "DED_DOB_IMP.LIQ_INTERNA_APLICADO"},
    {"DED_DBL_IMP_INTERNACIONAL", "DED_DOB_IMP.LIQ_INTERNACIONAL_APLICADO"},
    {"DED_CON_LIM", "DED_CON_LIM_G.TOTAL"},
    {"DED_SIN_LIM", "DED_SIN_LIM_G.TOTAL"},
    {.target = "TOTAL",
     .terms = "CUO_INT -DED_DBL_IMP_INTERNA -DED_DBL_IMP_INTERNACIONAL -CEUTA_MELILLA -DED_CON_LIM "
              "-DED_SIN_LIM -ACT_MEC_PATR.APLICADO",
     .floor = true},
};

const Rules COMPENSATIONS = {
    {"DED_COMP_BAS_GR4.LIQ_APLICADO", Exceeds, "BAS_IMP_GEN_PREV", 1, WHOLE_PAGE, PAGE},
    {"DED_COMP_BAS_GR1.LIQ_APLICADO_GENERAL", Exceeds, "TOPE_COMP_NEG_ANT_GEN", 9, WHOLE_PAGE,
     PAGE},
    {"DED_COMP_BAS_GR1.LIQ_APLICADO_ESPECIAL", Exceeds, "TOPE_COMP_NEG_ANT_ESP", 10, WHOLE_PAGE,
     PAGE},
    {"DED_COMP_BAS_GR1.LIQ_APLICADO_ESPECIAL", Exceeds, "DATOS_CB_GR1.APLICADO", 11, WHOLE_PAGE,
     PAGE},
};
const Rules DEDUCTIONS = {
    {"ACT_MEC_PATR.APLICADO", Exceeds, "CUO_INT", 3, WHOLE_PAGE, PAGE},
    {"CEUTA_MELILLA", Exceeds, "CUO_INT", 8},
    {"DED_DOB_IMP.LIQ_INTERNA_APLICADO", Exceeds, "CUO_INT", 4, WHOLE_PAGE, PAGE},
    {"DED_DOB_IMP.LIQ_INTERNACIONAL_APLICADO", Exceeds, "CUO_INT", 5, WHOLE_PAGE, PAGE},
    {"DED_CON_LIM_G.TOTAL", Exceeds, "CUO_INT", 6, WHOLE_PAGE, PAGE},
    {"DED_SIN_LIM_G.TOTAL", Exceeds, "CUO_INT", 7, WHOLE_PAGE, PAGE},
    {"ACT_MEC_PATR.APLICADO +CEUTA_MELILLA +DED_DOB_IMP.LIQ_INTERNA_APLICADO "
     "+DED_DOB_IMP.LIQ_INTERNACIONAL_APLICADO +DED_CON_LIM_G.TOTAL +DED_SIN_LIM_G.TOTAL",
     Exceeds, "CUO_INT", 2, WHOLE_PAGE, PAGE},
};

// The part of the general quota that falls on economic activities.
Currency activityQuota(const services::clsRegistro &pagina)
{
    const Currency activities = pagina.impValor("BAS_IMP_ECON");
    const Currency base = pagina.impValor("BAS_IMP_GEN");
    const Currency quota = pagina.impValor("CUO_INT_GEN");
    if (activities >= base)
        return quota;
    return base == 0 ? Currency() : std::max(Currency(quota * (activities / base)), Currency());
}

} // namespace

void moveBases(const PageContext &c, const QString &from, const QString &to,
               const QStringList &conceptos)
{
    const auto &declaracion = c.declaracion();
    const auto ending = [](const QString &group) { return group.isEmpty() ? group : '_' + group; };
    const auto destino = declaracion.objLista("DETALLE_CB" + ending(to));
    const bool primera = destino->intCount() == 0;
    const int moved = moveRows(*declaracion.objLista("DETALLE_CB" + ending(from)), *destino,
                               conceptos.isEmpty() ? "" : "CONCEPTO", conceptos);
    const bool automatica = clsControlDeducciones::booAutomatica(
        *declaracion.objRegistro("DED_COMP_BAS" + ending(from)));
    // Among lines that are applied by hand, the others keep what they have.
    if (moved > 0 && (primera || !automatica))
        declaracion.objRegistro("DED_COMP_BAS" + ending(to))
            ->strValor("APLICACION", automatica ? "A" : "M");
}

void clsLIQ_CUO_EFE_PATR::calcular(PageContext &c) const
{
    for (const auto &[group, concepts] : GROUPS)
        moveBases(c, {}, group, concepts);
    for (const char *record :
         {"LIQ_CUO_EFE_G", "DED_COMP_BAS", "BAS_IMP_DER_NAV_G", "LISTA_BUQUES"})
        c.vaciar(record);

    c.calcular("GAN_PER_INF_PATR");
    c.calcular("GAN_PER_SUP_PATR");
    c.sumas(BASES);
    c.calcular("DED_COMP_BAS_GR4", {PAGE});
    c.sumas(GENERAL_COMPENSATION);
    c.calcular("DED_COMP_BAS_GR1", {PAGE});
    c.sumas(COMPENSATED_BASES);

    auto &pagina = c.registro();
    for (const auto &[part, rate] : {std::pair("GEN", 40), std::pair("ESP", 15)}) {
        const Currency base = pagina.impValor(QString("BAS_IMP_") + part);
        pagina.curValor(QString("TIPO_GRAV_") + part, rate);
        pagina.impValor(QString("CUO_INT_") + part,
                        std::max(percentOfShare(base, rate), Currency()));
    }
    c.sumas(QUOTA);
    pagina.impValor("CUOTA_DCL", activityQuota(pagina));

    for (const char *deduction : {"DED_DOB_IMP", "DED_CON_LIM_G", "DED_SIN_LIM_G"})
        c.calcular(deduction, {PAGE});
    c.sumas(EFFECTIVE_QUOTA);
}

void clsLIQ_CUO_EFE_PATR::validar(PageContext &c) const
{
    PageModel::validar(c);
    c.reglas(COMPENSATIONS);
    c.validar("DED_CON_LIM_G", {PAGE});
    c.validar("DED_SIN_LIM_G", {PAGE});
    c.reglas(DEDUCTIONS);
}

void clsLIQ_CUO_EFE_PATR::referencias(References &names) const
{
    names.pages = {"DED_CON_LIM_G", "DED_SIN_LIM_G"};
    for (const auto *sums :
         {&BASES, &GENERAL_COMPENSATION, &COMPENSATED_BASES, &QUOTA, &EFFECTIVE_QUOTA})
        names.add(*sums);
    names.add(COMPENSATIONS);
    names.add(DEDUCTIONS);
}

static Page gains(const QString &strPagina, const QString &deduccion)
{
    Page page;
    QString total;
    for (const QString asset :
         {"INMOV_INMA", "INMOV_MAT", "CART_EMP_GRP", "CART_EMP_ASO", "OTR_ACT_FIN", "RESTO"}) {
        page.sums.push_back({asset + "_FISCAL", asset + "_CONT +" + asset + "_CORR -" + asset +
                                                    "_AMO -" + asset + "_ACTUAL"});
        total += " +" + asset + "_FISCAL";
    }
    page.sums.push_back({.target = "GANANCIA", .terms = total, .opposite = "PERDIDA"});
    page.signs = {{}};
    page.rules = {{deduccion + ".LIQ_APLICADO", Exceeds, "GANANCIA", 1, WHOLE_PAGE, strPagina}};
    return page;
}

ClsGAN_PER_PATR::ClsGAN_PER_PATR(const QString &strPagina, const QString &compensacion,
                                 const QString &deduccion)
    : PageModel(gains(strPagina, deduccion)),
      deduccion_(deduccion), compensada_{{compensacion, deduccion + ".LIQ_APLICADO"}}
{
}

void ClsGAN_PER_PATR::calcular(PageContext &c) const
{
    PageModel::calcular(c);
    c.calcular(deduccion_, {c.strPagina()});
    c.sumas(compensada_);
}

ClsACT_MEC_PATR::ClsACT_MEC_PATR()
    : PageModel({.sums = {{"TOTAL", "DEDUCCION_221 +DEDUCCION_222 +DEDUCCION_223 +DEDUCCION_331"}},
                 .signs = {{}},
                 .rules = {{"APLICADO", Exceeds, "TOTAL", 1}}})
{
}

void ClsACT_MEC_PATR::calcular(PageContext &c) const
{
    auto &pagina = c.registro();
    for (const QString donation : {"221", "222", "223", "331"})
        pagina.impValor("DEDUCCION_" + donation,
                        percentOfShare(pagina.impValor("DONATIVO_" + donation),
                                       pagina.curValor("POR_DED_" + donation)));
    PageModel::calcular(c);
}

} // namespace models
