#include "general/clsControlMarcas.h"
#include "models/identification/marks.h"
#include "models/pagemodels.h"
#include "tests/models/openreturn.h"

using namespace models;

namespace {

class Identification : public test::OpenReturn {
protected:
    // The faults of a page: record, item, code.
    QStringList faults(const QString &page)
    {
        clsValidacionInforme report;
        PageContext context(*control.Decla(), page, {}, &report);
        modelo(page)->booValidar(context);
        QStringList found;
        for (const auto &note : report) {
            found.append(
                QStringList{note.strEntidad, note.strCampo, note.strCodigo}.join(' ').simplified());
            tag = note.strTag;
        }
        return found;
    }

    void fill()
    {
        control.Decla()->regDeclaracion()->strValor("MODELO", "200");
        auto &company = record("DAT_IDEN_EMP_G");
        company.strValor("CIF", "B24681355");
        company.strValor("APEL_NOM", "TALLERES");
        company.strValor("SIGLAS", "CL");
        company.strValor("PROVINCIA", "ARDENIA");
        company.strValor("MUNICIPIO", "ALVERUNDA");
        record("DAT_IDEN_DEC_G").datValor("FECHA_INI", {2003, 1, 1});
        record("DAT_IDEN_DEC_G").datValor("FECHA_FIN", {2003, 12, 31});
        record("PERSONA_CON").strValor("NIF", "45127836L");
        record("PERSONA_CON").strValor("APEL_NOM", "ANE GARCIA");
        record("PERSONA_CON").strValor("TELEFONO", "900123456");
        record("ACTIVIDADES").strValor("EPI_PRINC", "1842");
        record("ACTIVIDADES").strValor("DES_PRINC", "TALLER");
        auto &people = record("REP_LEGALES");
        people.strValor("NIF_1", "45127836L");
        people.strValor("APEL_NOM_1", "ANE GARCIA");
        people.datValor("FECHA_1", {1999, 5, 4});
        people.strValor("NOTARIA_1", "ALVERUNDA");
        record("REG_FIS").booValor("SOC_NOR_ARD", true);
    }

    QString tag; // of the last note
};

using Faults = QStringList;

TEST_F(Identification, ACompleteReturnHasNoFaults)
{
    fill();
    for (const char *page : {"DAT_IDEN_DEC_G", "DAT_IDEN_EMP_G", "REG_FIS"})
        EXPECT_EQ(faults(page), Faults()) << page;
    EXPECT_EQ(faults("FP"), Faults{"DATOS_BAN DIG_CONT 1"});
    EXPECT_EQ(machine.notices.count(), 0);
}

TEST_F(Identification, APeriodLastsAYearAtMost)
{
    fill();
    auto &period = record("DAT_IDEN_DEC_G");
    const struct {
        QDate first, last;
        Faults faults;
        const char *tag;
    } cases[] = {
        {{2003, 12, 31}, {2003, 12, 31}, {}, ""},
        {{2003, 3, 1}, {2004, 2, 28}, {}, ""},
        {{2003, 2, 28}, {2004, 2, 28}, {"DAT_IDEN_DEC_G FECHA_FIN 5"}, ""},
        {{2003, 3, 1}, {2004, 2, 29}, {}, ""},
        {{2003, 3, 1}, {2004, 3, 1}, {"DAT_IDEN_DEC_G FECHA_FIN 5"}, ""},
        {{2004, 1, 1},
         {2004, 2, 1},
         {"DAT_IDEN_DEC_G FECHA_INI 3"},
         " : [01/01/2003 / 31/12/2003]"},
        {{2003, 5, 2},
         {2003, 5, 1},
         {"DAT_IDEN_DEC_G FECHA_FIN 4"},
         " : [02/05/2003 / 31/12/2004]"},
        {{2005, 1, 1},
         {2005, 12, 31},
         {"DAT_IDEN_DEC_G FECHA_INI 3", "DAT_IDEN_DEC_G FECHA_FIN 4"},
         " : [01/01/2003 / 31/12/2004]"},
        {{}, {2003, 5, 1}, {"DAT_IDEN_DEC_G FECHA_INI 1"}, "\r\nFecha de inicio"},
    };
    for (const auto &c : cases) {
        period.datValor("FECHA_INI", c.first);
        period.datValor("FECHA_FIN", c.last);
        tag.clear();
        EXPECT_EQ(faults("DAT_IDEN_DEC_G"), c.faults) << c.last.toString().toStdString();
        EXPECT_EQ(tag, c.tag);
    }
}

// Each case spoils one value of a return that is right.
TEST_F(Identification, EachFaultHasItsNote)
{
    const struct {
        const char *page, *record, *item, *value;
        Faults faults;
    } cases[] = {
        {"DAT_IDEN_DEC_G", "DAT_IDEN_DEC_G", "PER_FIJO", "-3", {"DAT_IDEN_DEC_G PER_FIJO 50"}},
        {"DAT_IDEN_DEC_G", "PERSONA_CON", "NIF", "B24681355", {"PERSONA_CON NIF 1"}},
        {"DAT_IDEN_DEC_G", "PERSONA_CON", "NIF", "45127836A", {"PERSONA_CON NIF 3"}},
        {"DAT_IDEN_DEC_G", "PERSONA_CON", "APEL_NOM", "ANE", {"PERSONA_CON APEL_NOM 2"}},
        {"DAT_IDEN_DEC_G", "PERSONA_CON", "TELEFONO", "", {"PERSONA_CON TELEFONO 5"}},
        {"DAT_IDEN_DEC_G", "ACTIVIDADES", "EPI_PRINC", "", {"ACTIVIDADES EPI_PRINC 1"}},
        {"DAT_IDEN_DEC_G", "ACTIVIDADES", "DES_PRINC", "", {"ACTIVIDADES DES_PRINC 1"}},
        {"DAT_IDEN_DEC_G", "ACTIVIDADES", "EPI_OTRA_3", "99", {"ACTIVIDADES EPI_OTRA_3 2"}},
        {"DAT_IDEN_DEC_G", "REP_LEGALES", "NIF_1", "", {"REP_LEGALES NIF_1 2"}},
        {"DAT_IDEN_DEC_G", "REP_LEGALES", "NIF_1", "B24681355", {"REP_LEGALES NIF_1 3"}},
        {"DAT_IDEN_DEC_G",
         "REP_LEGALES",
         "NOTARIA_2",
         "ALVERUNDA",
         {"REP_LEGALES NIF_2 2", "REP_LEGALES APEL_NOM_2 2", "REP_LEGALES FECHA_2 2"}},
        {"DAT_IDEN_DEC_G", "DATOS_BAN", "BANCO", "1234", {"DATOS_BAN DIG_CONT 1"}},
        {"DAT_IDEN_EMP_G", "DAT_IDEN_EMP_G", "CIF", "45127836L", {"DAT_IDEN_EMP_G CIF 2"}},
        {"DAT_IDEN_EMP_G", "DAT_IDEN_EMP_G", "CIF", "B2468", {"DAT_IDEN_EMP_G CIF 7"}},
        {"DAT_IDEN_EMP_G", "DAT_IDEN_EMP_G", "SIGLAS", "XX", {"DAT_IDEN_EMP_G SIGLAS 4"}},
        {"DAT_IDEN_EMP_G",
         "DAT_IDEN_EMP_G",
         "PROVINCIA",
         "ATLANTIS",
         {"DAT_IDEN_EMP_G PROVINCIA 5"}},
        {"DAT_IDEN_EMP_G", "DAT_IDEN_EMP_G", "MUNICIPIO", "X", {"DAT_IDEN_EMP_G MUNICIPIO 6"}},
        {"DAT_IDEN_EMP_G", "DAT_IDEN_EMP_G", "FAX", "12345678", {"DAT_IDEN_EMP_G FAX 9"}},
        {"DAT_IDEN_EMP_G", "DAT_IDEN_EMP_G", "NUMERO", "943123456", {"DAT_IDEN_EMP_G NUMERO 16"}},
        {"DAT_IDEN_EMP_G", "REG_FIS", "ENT_REG_FIS_2", "1", {"DAT_IDEN_EMP_G CIF 12"}},
        {"DAT_IDEN_EMP_G", "REG_FIS", "ENT_PAR_EXE", "1", {"DAT_IDEN_EMP_G CIF 13"}},
        {"DAT_IDEN_EMP_G", "REG_FIS", "SOC_COT_PRIM", "1", {"DAT_IDEN_EMP_G CIF 15"}},
        {"REG_FIS", "REG_FIS", "COOP_PROT", "1", {"REG_FIS 3"}},
        {"REG_FIS", "REG_FIS", "COOP_AGR", "1", {"REG_FIS 15"}},
        {"REG_FIS", "GAN_PER_SUP_PATR", "PERDIDA", "1", {"REG_FIS 15"}},
        {"REG_FIS", "REG_FIS", "ENT_GRP_SOC", "1", {"REG_FIS GRUPO 5"}},
        {"REG_FIS", "REG_FIS", "INST_INV_COL", "1", {"REG_FIS INST_INV_COL_POR 11"}},
        {"REG_FIS", "REG_FIS", "SOC_NOR_ARD", "0", {"REG_FIS SOC_NOR_ARD 12"}},
        {"REG_FIS", "TRANS_FIS_INT", "TRANS_FIS_INT_NEG", "1", {"REG_FIS ENT_TRAN_FIS_INT 14"}},
        {"REG_FIS", "REG_FIS", "ENT_TRAN_FIS", "1", {"REG_FIS 2"}},
    };
    for (const auto &c : cases) {
        fill();
        const QString before = record(c.record).strXValor(c.item);
        record(c.record).strXValor(c.item, c.value);
        EXPECT_EQ(faults(c.page), c.faults) << c.item << ' ' << c.value;
        record(c.record).strXValor(c.item, before);
    }
    for (const char *item : {"NIF_1", "APEL_NOM_1", "FECHA_1", "NOTARIA_1"})
        record("REP_LEGALES").strXValor(item, {});
    EXPECT_EQ(faults("DAT_IDEN_DEC_G"), Faults{"REP_LEGALES NIF_1 1"});
    EXPECT_EQ(machine.notices.count(), 0);
}

TEST_F(Identification, ATransparentEntityIsDissolved)
{
    fill();
    record("REG_FIS").booValor("ENT_TRAN_FIS", true);
    auto &entity = record("TIP_ENT_TRAN");
    entity.booValor("SOC_PROF", true);
    const struct {
        QDate agreed, dissolved;
        Faults faults;
    } cases[] = {
        {{}, {}, {"TIP_ENT_TRAN FEC_DIS_LIQ 16"}},
        {{2003, 5, 9}, {}, {"TIP_ENT_TRAN FEC_DIS 16"}},
        {{2002, 5, 9}, {2003, 1, 1}, {"TIP_ENT_TRAN FEC_DIS_LIQ 46"}},
        {{2003, 5, 9}, {2003, 5, 8}, {"TIP_ENT_TRAN FEC_DIS 17"}},
        {{2003, 5, 9}, {2004, 6, 30}, {}},
        {{2003, 5, 9}, {2004, 7, 1}, {"TIP_ENT_TRAN FEC_DIS 17"}},
    };
    for (const auto &c : cases) {
        entity.datValor("FEC_DIS_LIQ", c.agreed);
        entity.datValor("FEC_DIS", c.dissolved);
        EXPECT_EQ(faults("REG_FIS"), c.faults);
    }
    EXPECT_EQ(tag, " : [09/05/2003 / 30/06/2004]");
}

TEST_F(Identification, RegimesRestrainOneAnother)
{
    using Marks = std::set<QString>;
    const struct {
        const char *form, *letter;
        Marks ticked, stay, allowed, barred;
    } cases[] = {
        {"200",
         "B",
         {"PEQ_EMP"},
         {"PEQ_EMP"},
         {"PEQ_EMP", "UTE"},
         {"MED_EMP", "ENT_REG_FIS", "ENT_REG_FIS_2", "ENT_PAR_EXE", "EPSV_FON_PEN", "COOP_PROT",
          "COOP_AGR"}},
        // They exclude each other: both fall, and what only they forbade is free again.
        {"200",
         "G",
         {"PEQ_EMP", "MED_EMP", "SOC_NOR_ARD"},
         {"SOC_NOR_ARD"},
         {"PEQ_EMP", "MED_EMP"},
         {}},
        // The letter takes away the mark that forbade another.
        {"200", "B", {"ENT_REG_FIS"}, {}, {"EST_PER", "SOC_PATR"}, {"ENT_REG_FIS"}},
        {"200",
         "F",
         {"COOP_ESP_PROT", "COOP_AGR"},
         {"COOP_ESP_PROT", "COOP_AGR"},
         {"COOP_TRAB_ASO"},
         {"COOP_PROT"}},
        {"200", "F", {"COOP_PROT", "COOP_AGR"}, {"COOP_PROT"}, {}, {"COOP_AGR", "COOP_TRAB_ASO"}},
        {"200A", "A", {"BANCO", "SOC_PATR"}, {"BANCO"}, {"PEQ_EMP"}, {"SOC_PATR"}},
        {"201",
         "G",
         {"SOC_NOR_ARD", "PEQ_EMP"},
         {"PEQ_EMP"},
         {"ENT_REG_FIS", "ENT_REG_FIS_2", "ENT_PAR_EXE", "PEQ_EMP", "ENT_INAT"},
         {"SOC_NOR_ARD"}},
        {"201", "B", {}, {}, {"PEQ_EMP", "ENT_INAT"}, {"ENT_REG_FIS", "MED_EMP", "SOC_NOR_ARD"}},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(QString("%1 %2").arg(c.form, c.letter).toStdString());
        const RegimeMarks marks =
            regimeMarks(*record("REG_FIS").objDefinicion(), c.ticked, c.form, c.letter);
        EXPECT_EQ(marks.ticked, c.stay);
        for (const QString &mark : c.allowed)
            EXPECT_TRUE(marks.allowed.contains(mark)) << mark.toStdString();
        for (const QString &mark : c.barred)
            EXPECT_FALSE(marks.allowed.contains(mark)) << mark.toStdString();
    }
}

// Every box of the table of exclusions is a mark.
TEST_F(Identification, TheTableOfRegimesHasItsMarks)
{
    std::set<int> boxes;
    for (const auto &item : *record("REG_FIS").objDefinicion())
        boxes.insert(item.lngContador);
    const general::clsControlMarcas table;
    for (int n = 1; n <= table.intCount(); ++n)
        EXPECT_TRUE(boxes.contains(table.lngContador(n))) << table.lngContador(n);
}

} // namespace
