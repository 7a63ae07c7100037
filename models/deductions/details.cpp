#include "models/deductions/applicationdate.h"
#include "models/deductions/deductionmodels.h"
#include "models/frame/rates.h"

namespace models {

using core::Currency;
using services::clsRegistro;

namespace {

// Items end with BASE, PORC and IMP.
struct Concept {
    const char *name;
    int percentage;
};
const Concept WITH_LIMIT[] = {
    {"ACT_FIJ_MAT_NUE", 10}, // 35 under the special regime
    {"FOMENTO", 10},          {"BIENES", 15},           {"PROD_CINE", 20},
    {"EDI_LIB", 5},           {"RES_INV", 10},          {"IMASD", 30},
    {"IMASD_BIS", 50},        {"DED_ADI_IMASD", 10},    {"ACT_INNO_TEC", 10},
    {"ACT_INNO_TEC_BIS", 15}, {"MED_AMB", 15},          {"ACT_EXP", 25},
    {"PLAN_PEN", 10},         {"LOCAL_EDU_INF", 10},    {"APRO_ENRG_RENV", 15},
    {"AGRP_INT_ECO", 25},     {"SOC_FON_CAP_RIES", 20}, {"SOC_PRO_EMP", 20},
};

// What the distribution of profits gives to the reserve for productive investments.
Sum reserve(const char *modelo, const char *item)
{
    return {.target = "RES_INV_BASE",
            .terms = QString("DISTRIBUCION_%1.%2").arg(modelo, item),
            .when = form(modelo)};
}
const Sums BASES = {
    {"ACT_FIJ_MAT_NUE_BASE", "ACT_FIJ_MAT_NUE_G.TOTAL"},
    reserve("200", "DIS_INV_PROD"),
    reserve("200A", "RES_INV"),
    reserve("200B", "RES_INV"),
    reserve("201", "RES_INV"),
    {.target = "AGRP_INT_ECO_BASE", .when = form("201")},
};

// An amount that must not be there.
Rule filled(const char *item, int code, const Condition &when)
{
    return {.left = item, .comparison = Differs, .code = code, .when = when};
}

const QString RESEARCH = "IMASD_IMP +IMASD_BIS_IMP +ACT_INNO_TEC_IMP +ACT_INNO_TEC_BIS_IMP";

Page withLimit()
{
    QString total = "DED_CON_LIM_IMPU_IMP +DED_CON_LIM_GEN_IMP";
    for (const auto &[name, percentage] : WITH_LIMIT)
        total += QString(" +%1_IMP").arg(name);
    const Condition untilMay([](const PageContext &c) {
        return c.registro("DAT_IDEN_DEC_G").datValor("FECHA_FIN") <= QDate(2003, 5, 9);
    });
    return {.records = {"DED_CON_LIM_DT", "ART_452NF"},
            .inner = {"ACT_FIJ_MAT_NUE_G"},
            .sums = {{"TOTAL", total},
                     {"DED_SUM_40", "TOTAL", RESEARCH},
                     {"DED_SUM_45", "TOTAL -DED_SUM_40"},
                     {"DED_CON_LIM_G.DED_CON_LIM_PENDIENTE"}},
            .rules = {{.left = "RES_INV_PORC",
                       .comparison = Differs,
                       .right = "10",
                       .code = 349,
                       .when = !zero("RES_INV_PORC") && untilMay},
                      {.left = "APRO_ENRG_RENV_BASE",
                       .code = 359,
                       .when = unticked("PEQ_EMP", "MED_EMP")},
                      {"DED_ADI_IMASD_BASE", Greater, "IMASD_BASE +IMASD_BIS_BASE", 358}},
            .firstFaultOnly = true};
}
// After the date of application.
const Rules WITH_LIMIT_RULES = {
    filled("AGRP_INT_ECO_BASE", 371, unticked("AEIE", "AIE")),
    filled("AGRP_INT_ECO_BASE", 360, patrimonial()),
    filled("RES_INV_BASE", 360, patrimonial()),
};

// The percentage ends the names of its items without its decimals.
struct Line {
    const char *name;
    const char *ending;
    Currency percentage;
};
const Line WITHOUT_LIMIT[] = {
    {"ADQ_VAL", "5", 5},
    {"ADQ_VAL", "6", Currency::scaled(65'000)},
    {"ADQ_VAL", "8", Currency::scaled(85'000)},
    {"ADQ_BVK", "10", Currency::scaled(105'000)},
    {"ADQ_BVK", "15", 15},
    {"GAS_FOR", "10", 10},
    {"GAS_FOR", "15", 15},
};

Page withoutLimit()
{
    QString total = "IMP1_EJER_INCR +IMP2_EJER_INCR +DED_SIM_LIM_IMPUT +DED_SIM_LIM_GEN";
    for (const auto &line : WITHOUT_LIMIT)
        total += QString(" +%1_IMP_%2").arg(line.name, line.ending);
    return {.records = {"DED_SIN_LIM_DT", "ART_452NF"},
            .sums = {{"TOTAL", total}},
            .signs = {{}},
            .rules = {{"GAS_FOR_BASE_15", Greater, "GAS_FOR_BASE_10", 575}},
            .firstFaultOnly = true};
}
const Rules WITHOUT_LIMIT_RULES = {
    filled("ADQ_BVK_BASE_15", 372, patrimonial()), filled("ADQ_BVK_BASE_10", 372, patrimonial()),
    filled("ADQ_VAL_BASE_8", 372, patrimonial()),  filled("ADQ_VAL_BASE_6", 372, patrimonial()),
    filled("ADQ_VAL_BASE_5", 372, patrimonial()),
};

// The percentage is shown only where there is something to deduct.
void deduct(clsRegistro &pagina, const QString &base, const QString &percentageItem,
            const QString &amount, Currency percentage)
{
    const Currency from = pagina.impValor(base);
    pagina.impValor(percentageItem, from == 0 ? Currency() : percentage);
    pagina.impValor(amount, percentOfBase(from, percentage));
}

// New permanent jobs pay an amount a person in two groups of employees. When one group shrank, the
// other one is paid for the growth of both together.
void deductJobs(clsRegistro &pagina, bool special)
{
    const Currency amounts[] = {Currency::scaled(special ? 45'075'900 : 36'060'700),
                                Currency::scaled(special ? 75'126'500 : 66'111'300)};
    const auto jobs = [&](const QString &group, const char *year) {
        return pagina.curValor(group + "_EJER_" + year);
    };
    for (const char *year : {"ANT1", "ANT2"})
        pagina.curValor(QString("TOTAL_EJER_") + year, jobs("DET1", year) + jobs("DET2", year));
    for (const char *group : {"DET1", "DET2", "TOTAL"})
        pagina.curValor(QString(group) + "_EJER_INCR", jobs(group, "ANT2") - jobs(group, "ANT1"));

    const Currency growth[] = {jobs("DET1", "INCR"), jobs("DET2", "INCR")};
    const Currency total = jobs("TOTAL", "INCR");
    const bool both = growth[0] > 0 && growth[1] > 0;
    for (const int group : {0, 1}) {
        const Currency paid = total <= 0 || growth[group] <= 0 ? 0 : both ? growth[group] : total;
        pagina.impValor(QString("IMP%1_EJER_INCR").arg(group + 1), paid * amounts[group]);
    }
}

void applicationOfRegime(PageContext &c, const Rules &later)
{
    if (!c.booDetenido() && applicationDate(c, "ART_452NF.MARCA", "ART_452NF.FEC_SOLICITUD",
                                            c.registro("DAT_IDEN_DEC_G").datValor("FECHA_FIN")))
        c.reglas(later, true);
}

void addRegime(References &names, const Rules &later)
{
    names.add(Terms("ART_452NF.MARCA ART_452NF.FEC_SOLICITUD DAT_IDEN_DEC_G.FECHA_FIN"));
    for (const int code : DATE_NOTES)
        names.note({}, code);
    names.add(later);
}

} // namespace

clsDED_CON_LIM_DT::clsDED_CON_LIM_DT() : PageModel(withLimit()) {}

void clsDED_CON_LIM_DT::calcular(PageContext &c) const
{
    c.calcular("ACT_FIJ_MAT_NUE_G");
    c.sumas(BASES);
    auto &pagina = c.registro();
    const bool special = c.registro("ART_452NF").booValor("MARCA");
    for (const auto &[name, percentage] : WITH_LIMIT) {
        const QString item = name + QString("_");
        const bool raised = special && item == u"ACT_FIJ_MAT_NUE_";
        deduct(pagina, item + "BASE", item + "PORC", item + "IMP", raised ? 35 : percentage);
    }
    c.sumas(page().sums);
}

void clsDED_CON_LIM_DT::validar(PageContext &c) const
{
    PageModel::validar(c);
    applicationOfRegime(c, WITH_LIMIT_RULES);
}

void clsDED_CON_LIM_DT::referencias(References &names) const
{
    for (const auto &[name, percentage] : WITH_LIMIT)
        names.add(Terms(QString("%1_BASE %1_PORC").arg(name)));
    names.add(BASES);
    addRegime(names, WITH_LIMIT_RULES);
}

clsDED_SIN_LIM_DT::clsDED_SIN_LIM_DT() : PageModel(withoutLimit()) {}

void clsDED_SIN_LIM_DT::calcular(PageContext &c) const
{
    auto &pagina = c.registro();
    for (const auto &line : WITHOUT_LIMIT) {
        const auto item = [&](const char *part) {
            return QString("%1_%2_%3").arg(line.name, part, line.ending);
        };
        deduct(pagina, item("BASE"), item("PORC"), item("IMP"), line.percentage);
    }
    deductJobs(pagina, c.registro("ART_452NF").booValor("MARCA"));
    PageModel::calcular(c);
}

void clsDED_SIN_LIM_DT::validar(PageContext &c) const
{
    PageModel::validar(c);
    applicationOfRegime(c, WITHOUT_LIMIT_RULES);
}

void clsDED_SIN_LIM_DT::referencias(References &names) const
{
    for (const auto &line : WITHOUT_LIMIT)
        names.add(Terms(QString("%1_BASE_%2 %1_PORC_%2").arg(line.name, line.ending)));
    for (const char *group : {"DET1", "DET2", "TOTAL"})
        names.add(Terms(QString("%1_EJER_ANT1 %1_EJER_ANT2 %1_EJER_INCR").arg(group)));
    addRegime(names, WITHOUT_LIMIT_RULES);
}

} // namespace models
