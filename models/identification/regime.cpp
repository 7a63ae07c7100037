#include "general/basVAL_GEN.h"
#include "models/identification/identification.h"
#include "models/identification/marks.h"
#include "models/return/entityDeclaracion.h"
#include "platform/core/text.h"
#include "services/clsServApp.h"

namespace models {

namespace {

const QString TRANSPARENT = "TIP_ENT_TRAN";
const QDate LAST_DISSOLUTION(TAX_YEAR + 1, 6, 30);

const Condition KIND = ticked("TIP_ENT_TRAN.SOC_VAL", "TIP_ENT_TRAN.SOC_MER_TEN",
                              "TIP_ENT_TRAN.SOC_PROF", "TIP_ENT_TRAN.SOC_ART_DEPOR");
const Condition COOPERATIVE = ticked("COOP_PROT", "COOP_ESP_PROT", "COOP_NO_PROT");
const Condition SIMPLIFIED =
    ticked("ENT_REG_FIS", "ENT_REG_FIS_2", "ENT_PAR_EXE", "PEQ_EMP", "ENT_INAT");
const Condition FOREIGN_INCOME =
    !zero("TRANS_FIS_INT.TRANS_FIS_INT_POS") || !zero("TRANS_FIS_INT.TRANS_FIS_INT_NEG");

// The pages of a regime that no calculation empties for the others.
const std::pair<QString, Condition> PAGES[] = {
    {"GAN_PER_INF_PATR", patrimonial()},        {"GAN_PER_SUP_PATR", patrimonial()},
    {"TRANS_FIS_INT", tfInternacional()},       {"SOCIOS", transparente()},
    {"PORCENTAJE_TRIBUTACION", transparente()},
};

// The texts that explain what a group number looks like.
constexpr int GROUP_RULES[] = {7, 8, 9, 10};

// A transparent entity is of some kind, and is dissolved: its shareholders agree on it within the
// year and it ends half a year later at most.
void transparent(PageContext &c)
{
    if (!c.holds(KIND)) {
        c.nota(2);
        return;
    }
    const auto fault = [&](int code, const QString &item, const QString &tag = {}) {
        c.nota(code, {TRANSPARENT, item}, tag, "REG_FIS");
    };
    for (const char *item : {"FEC_DIS_LIQ", "FEC_DIS"})
        if (c.holds(empty(Item(TRANSPARENT, item)))) {
            fault(16, item, c.descripcion({TRANSPARENT, item}));
            return;
        }
    const auto &entity = c.registro(TRANSPARENT);
    const QDate agreed = entity.datValor("FEC_DIS_LIQ");
    const QDate dissolved = entity.datValor("FEC_DIS");
    if (c.holds(badDate(Item(TRANSPARENT, "FEC_DIS_LIQ"))))
        fault(44, "FEC_DIS_LIQ");
    else if (agreed.year() != TAX_YEAR)
        fault(46, "FEC_DIS_LIQ");
    else if (c.holds(badDate(Item(TRANSPARENT, "FEC_DIS"))))
        fault(44, "FEC_DIS");
    else if (dissolved < agreed || dissolved > LAST_DISSOLUTION)
        fault(17, "FEC_DIS", entreFechas(agreed, LAST_DISSOLUTION));
}

void group(PageContext &c)
{
    const auto &regime = c.registro();
    if (regime.booVacio("GRUPO")) {
        c.nota(5, "GRUPO");
        return;
    }
    if (general::boValidarGrupo(regime.strValor("GRUPO")))
        return;
    QString rules = "\r\n";
    for (int code : GROUP_RULES)
        rules += "\r\n    " + c.declaracion().objSApp().strMensaje("REG_FIS", QString::number(code),
                                                                   {}, "MENSAJES_VALIDACION");
    c.nota(6, "GRUPO", rules);
}

// Marks that do not go with the form, the number or one another, and what only the pages of a
// regime that is over would show: it all counts or is printed until this page is accepted.
void leftovers(PageContext &c, const QString &letter)
{
    const auto &regime = c.registro();
    QStringList left;
    std::set<QString> ticked;
    for (const auto &item : *regime.objDefinicion())
        if (item.kind() == services::kind::Truth && regime.booValor(item.intIndice))
            ticked.insert(item.strNombre);
    const auto shown =
        regimeMarks(*regime.objDefinicion(), ticked, c.declaracion().strModelo(), letter).ticked;
    for (const QString &mark : ticked)
        if (!shown.contains(mark))
            left.append(regime.objDefinicion()->objDefItem(mark)->strDescripcion);
    for (const QString &record : leftRecords(c))
        left.append(c.registro(record).objDefinicion()->strDescripcion());
    if (!left.isEmpty())
        c.nota(15, {}, "\r\n" + left.join("\r\n"));
}

} // namespace

std::vector<QString> leftRecords(const PageContext &regimes)
{
    std::vector<QString> records;
    for (const auto &[record, admits] : PAGES)
        if (!regimes.holds(admits) && regimes.booConDatos(record))
            records.push_back(record);
    return records;
}

void clsREG_FIS::validar(PageContext &c) const
{
    const int before = c.informe()->intCount();
    const QString number = c.declaracion().objRegistro("DAT_IDEN_EMP_G")->strValor("CIF");
    const QString letter = core::upper(core::trimmed(number).left(1));

    if (c.holds(ticked("ENT_TRAN_FIS")))
        transparent(c);
    if (letter == u"F" ? c.holds(!COOPERATIVE && unticked("SOC_AGR_TRANS")) : c.holds(COOPERATIVE))
        c.nota(3);
    if (letter != u"G" && c.holds(ticked("EPSV_FON_PEN")))
        c.nota(4, "EPSV_FON_PEN");
    if (c.holds(ticked("ENT_GRP_SOC")))
        group(c);
    if (c.holds(ticked("INST_INV_COL") && zero("INST_INV_COL_POR")))
        c.nota(11, "INST_INV_COL_POR");
    if (c.holds(form("200", "200A", "200B") && unticked("SOC_NOR_ARD")))
        c.nota(12, "SOC_NOR_ARD");
    if (c.holds(form("201") && !SIMPLIFIED))
        c.nota(13);
    if (c.holds(FOREIGN_INCOME && unticked("ENT_TRAN_FIS_INT")))
        c.nota(14, "ENT_TRAN_FIS_INT");
    if (c.booSinVentana() && c.informe()->intCount() == before)
        leftovers(c, letter);
}

void clsREG_FIS::referencias(References &names) const
{
    for (const auto &condition : {KIND, COOPERATIVE, SIMPLIFIED, FOREIGN_INCOME})
        names.add(condition);
    names.add(Terms("TIP_ENT_TRAN.FEC_DIS_LIQ TIP_ENT_TRAN.FEC_DIS ENT_TRAN_FIS SOC_AGR_TRANS "
                    "EPSV_FON_PEN ENT_GRP_SOC GRUPO INST_INV_COL INST_INV_COL_POR SOC_NOR_ARD "
                    "ENT_TRAN_FIS_INT DAT_IDEN_EMP_G.CIF"));
    for (int code : {2, 3, 4, 5, 6, 11, 12, 13, 14, 15, 16, 17, 44, 46})
        names.note({}, code);
    for (int code : GROUP_RULES)
        names.note({}, code);
}

} // namespace models
