#include "models/pagemodels.h"
#include "tests/models/openreturn.h"

using core::Currency;
using models::clsValidacionInforme;

namespace {

class People : public test::OpenReturn {
protected:
    using Row = std::shared_ptr<services::clsRegistro>;
    // The items of a row by name, in the form of the screen.
    using Values = std::map<QString, QString>;

    void SetUp() override
    {
        OpenReturn::SetUp();
        record("DAT_IDEN_EMP_G").strValor("CIF", "B24681355");
    }

    services::clsListaRegistros &list(const QString &name)
    {
        return *control.Decla()->objLista(name);
    }

    Row row(const QString &listName, const Values &values)
    {
        const Row made = list(listName).objDefinicion()->objCrearRegistro();
        made->strValor("CLAVE_INSERCION", QString::number(++keys_));
        for (const auto &[item, value] : values)
            made->strXValor(item, value);
        return made;
    }
    Row add(const QString &listName, const Values &values)
    {
        const Row made = row(listName, values);
        list(listName).intAddRegistro(0, made);
        return made;
    }

    // Computes a page or the window of a row and answers its own faults as "ITEM code".
    QString faults(const QString &page, const Row &row = {})
    {
        models::Registros own;
        if (row)
            own.add(row, row->objDefinicion()->strNombre());
        clsValidacionInforme report;
        models::PageContext context(*control.Decla(), page, own, &report);
        models::modelo(page)->booCalcular(context);
        const bool right = models::modelo(page)->booValidar(context);
        QStringList found;
        for (const auto &note : report)
            if (note.intRegistro == 0)
                found.append(core::trimmed(note.strCampo + ' ' + note.strCodigo));
        tag = report.intCount() ? report.Item(1).strTag : QString();
        EXPECT_EQ(right, report.intCount() == 0);
        EXPECT_EQ(machine.notices.count(), 0) << machine.notices.last().text.toStdString();
        return found.join(", ");
    }

    QString tag; // of the first fault that was found last

    // The whole return as after a page: the shares of the partners need the second run.
    void compute()
    {
        control.booCalcular();
        control.booCalcular();
    }

private:
    int keys_ = 0;
};

const QString PERSON = "45127836L";
const QString ENTITY = "A48000004";
const QString COMPANY = "B24681355";

} // namespace

TEST_F(People, EachFaultOfARowHasItsSentence)
{
    const std::map<QString, std::pair<QString, Values>> right = {
        {"DAT_ADM_G",
         {"REL_ADM_LST", {{"NIF", PERSON}, {"NOMBRE", "ANE GARCIA"}, {"PROVINCIA", "ARDENIA"}}}},
        {"DAT_PART_DEC_G",
         {"REL_PAR_DEC_LST",
          {{"CIF", ENTITY}, {"SOC_PAR", "UNO"}, {"PROVINCIA", "AVILA"}, {"NOMINAL", "1"}}}},
        {"DAT_PART_OTR_G",
         {"REL_PAR_OTR_LST",
          {{"CIF", PERSON}, {"SOC_PAR", "ANE GARCIA"}, {"PROVINCIA", "AVILA"}, {"NOMINAL", "1"}}}},
        {"SOCIOS_LST",
         {"SOCIOS_LST",
          {{"NIF", PERSON},
           {"NOMBRE", "ANE GARCIA"},
           {"PROVINCIA", "AVILA"},
           {"PORC_PARTICIP", "30"}}}},
        {"DAT_EST_G",
         {"REL_EST_LST",
          {{"SIGLAS", "CL"},
           {"VIA", "MAYOR"},
           {"MUNICIPIO", "ALVERUNDA"},
           {"PROVINCIA_EST", "ARDENIA"},
           {"CLAVE", "AR"},
           {"NIF", PERSON},
           {"PROVINCIA", "AVILA"},
           {"IMPORTE_ALQ", "1"}}}},
    };
    const struct {
        const char *page;
        Values changed;
        const char *faults;
    } cases[] = {
        {"DAT_ADM_G", {}, ""},
        {"DAT_ADM_G", {{"NIF", ""}}, "NIF 1, FJ 1"},
        {"DAT_ADM_G", {{"NIF", "X"}}, "NIF 11, FJ 1"},
        {"DAT_ADM_G", {{"NOMBRE", "ANE"}}, "NOMBRE 4"},
        {"DAT_ADM_G", {{"NIF", ENTITY}, {"NOMBRE", "ANE"}}, ""},
        {"DAT_ADM_G", {{"PROVINCIA", "FRANCIA"}}, "PROVINCIA 5"},
        {"DAT_ADM_G", {{"MARCA", "1"}, {"NIF", "X"}, {"FJ", "F"}}, "PROVINCIA 6"},
        {"DAT_ADM_G", {{"NIF", COMPANY}}, "NIF 10"},
        {"DAT_PART_DEC_G", {}, ""},
        {"DAT_PART_DEC_G", {{"CIF", PERSON}}, "CIF 2"},
        {"DAT_PART_DEC_G", {{"CIF", "X"}}, "CIF 9"},
        {"DAT_PART_DEC_G", {{"CIF", COMPANY}}, "CIF 8"},
        {"DAT_PART_DEC_G", {{"PROVINCIA", "FRANCIA"}}, "PROVINCIA 4"},
        {"DAT_PART_DEC_G", {{"MARCA", "1"}}, "PROVINCIA 5"},
        {"DAT_PART_DEC_G", {{"PARTICIPACION", "100"}}, ""},
        {"DAT_PART_DEC_G", {{"PARTICIPACION", "100,01"}}, "PARTICIPACION 6"},
        {"DAT_PART_DEC_G", {{"NOMINAL", "0"}}, "NOMINAL 1"},
        {"DAT_PART_OTR_G", {}, ""},
        {"DAT_PART_OTR_G", {{"CIF", COMPANY}}, ""},
        {"DAT_PART_OTR_G", {{"CIF", "X"}}, "CIF 10, FJ 1"},
        {"SOCIOS_LST", {}, ""},
        {"SOCIOS_LST", {{"NIF", COMPANY}}, "NIF 10"},
        {"SOCIOS_LST", {{"NIF", "X"}}, "NIF 11, F_J 1"},
        {"DAT_EST_G", {}, ""},
        {"DAT_EST_G", {{"SIGLAS", "XX"}, {"CLAVE", "XX"}}, "SIGLAS 4, CLAVE 2"},
        {"DAT_EST_G", {{"NIF", ""}, {"IMPORTE_ALQ", "0"}}, "NIF 1, IMPORTE_ALQ 1"},
        {"DAT_EST_G", {{"CLAVE", "CE"}, {"IMPORTE_ALQ", "0"}}, ""},
        {"DAT_EST_G", {{"CLAVE", "PR"}, {"NIF", "X"}, {"PROVINCIA", "X"}}, ""},
        {"DAT_EST_G", {{"MARCA", "1"}, {"NIF", "X"}}, "PROVINCIA 7"},
        {"DAT_EST_G", {{"PROVINCIA_EST", "X"}, {"NIF", "X"}}, "PROVINCIA_EST 6, NIF 8"},
    };
    for (const auto &c : cases) {
        const auto &[name, values] = right.at(c.page);
        Values typed = c.changed;
        typed.insert(values.begin(), values.end());
        EXPECT_EQ(faults(c.page, row(name, typed)), c.faults)
            << c.page << ' ' << (c.changed.empty() ? "" : c.changed.begin()->first.toStdString());
    }
}

// Both faults have the same text.
TEST_F(People, AShareAndACountryAtFaultAreNamed)
{
    const Values holder = {{"CIF", PERSON},
                           {"SOC_PAR", "ANE GARCIA"},
                           {"NOMINAL", "1"},
                           {"PROVINCIA", "AVILA"},
                           {"PARTICIPACION", "160"}};
    EXPECT_EQ(faults("DAT_PART_OTR_G", row("REL_PAR_OTR_LST", holder)), "PARTICIPACION 6");
    EXPECT_EQ(tag, "\r\nPorcentaje de participación");
    Values foreign = holder;
    foreign["MARCA"] = "1";
    foreign["FJ"] = "F";
    EXPECT_EQ(faults("DAT_PART_OTR_G", row("REL_PAR_OTR_LST", foreign)),
              "PROVINCIA 6, PARTICIPACION 6");
    EXPECT_EQ(tag, "\r\nProvincia o país");
}

TEST_F(People, ANumberStandsOnceInAList)
{
    const Values holder = {
        {"CIF", ENTITY}, {"SOC_PAR", "UNO"}, {"PROVINCIA", "AVILA"}, {"NOMINAL", "1"}};
    const Row first = add("REL_PAR_OTR_LST", holder);
    const Row second = add("REL_PAR_OTR_LST", holder);
    EXPECT_EQ(faults("DAT_PART_OTR_G", first->objCopia()), "");
    EXPECT_EQ(faults("DAT_PART_OTR_G", second->objCopia()), "CIF 9");
    EXPECT_EQ(faults("DAT_PART_OTR_G", row("REL_PAR_OTR_LST", holder)), "CIF 9");

    add("VOLUMEN_OPER_LSTG_G", {{"NIF", ENTITY}});
    const auto volume = [&](const QString &name, const QString &number) {
        return faults(name, row(name, {{"NIF", number}}));
    };
    EXPECT_EQ(volume("VOLUMEN_OPER_LSTG_G", ENTITY), "NIF 4");
    EXPECT_EQ(volume("VOLUMEN_OPER_LSTG_G", PERSON), "NIF 2");
    EXPECT_EQ(volume("VOLUMEN_OPER_LSTG_G", "X"), "NIF 3");
    EXPECT_EQ(volume("VOLUMEN_OPER_LSTNR_G", ENTITY), "");
    EXPECT_EQ(volume("VOLUMEN_OPER_LSTNR_G", PERSON), "");
    const Row made = row("VOLUMEN_OPER_LSTNR_G", {{"NIF", PERSON}});
    faults("VOLUMEN_OPER_LSTNR_G", made);
    EXPECT_EQ(made->strValor("CLAVE_INSERCION"), "NO RESIDENTES");
}

// A return that was made from the parent company's names it in its lists, and no window was open.
TEST_F(People, TheWholeReturnIsCheckedRowByRow)
{
    const Values company = {{"NIF", COMPANY}, {"NOMBRE", "UNO"}, {"PROVINCIA", "AVILA"}};
    Values partner = company;
    partner["PORC_PARTICIP"] = "30";
    const Values holding = {
        {"CIF", ENTITY}, {"SOC_PAR", "UNO"}, {"PROVINCIA", "AVILA"}, {"NOMINAL", "1"}};
    Values own = holding;
    own["CIF"] = COMPANY;
    Values administrator = company;
    administrator["COD_PRO"] = "99"; // before the list was corrected
    add("REL_ADM_LST", administrator);
    auto &declarant = record("DAT_IDEN_EMP_G");
    declarant.strValor("PROVINCIA", "Ardenia"); // as last year's program may have it
    declarant.strValor("MUNICIPIO", "Alverunda");
    declarant.strValor("COD_MUN", "999");
    add("SOCIOS_LST", partner);
    const Row bond = add("TEN_VAL_PARA_FISC_LST", {{"TIPO", "C"},
                                                   {"ENTIDAD", "UNO"},
                                                   {"PAIS", "ANDORRA"},
                                                   {"VALOR_ADQUIS", "1"},
                                                   {"PORC_PARTICIPACION", "30"}});
    for (const Values &row : {holding, own, holding})
        add("REL_PAR_DEC_LST", row);
    add("VOLUMEN_OPER_LSTG_G", {{"NIF", ENTITY}});
    add("REL_EMP", {{"NOMBRE", "UNO"}, {"VIA", "RUE"}, {"PAIS", "FRANCIA"}});
    clsValidacionInforme report;
    control.booCalcular(&report);
    QStringList found;
    for (const auto &note : report)
        if (note.intRegistro > 0)
            found.append(note.strBloque + QString(" %1 ").arg(note.intRegistro) + note.strCodigo +
                         ' ' + note.strFila);
    EXPECT_EQ(found, (QStringList{"REL_ADM_LST 1 10 UNO", "REL_PAR_DEC_LST 2 8 UNO",
                                  "REL_PAR_DEC_LST 3 7 UNO", "REL_EMP 1 5 UNO",
                                  "SOCIOS_LST 1 10 " + COMPANY}));
    EXPECT_EQ(list("REL_ADM_LST").strValor(1, "FJ"), "J") << "nobody opened its window";
    EXPECT_EQ(list("REL_ADM_LST").strValor(1, "COD_PRO"), "05");
    EXPECT_TRUE(bond->booVacio("PORC_PARTICIPACION")) << "its window does not show it";
    EXPECT_EQ(declarant.strValor("COD_MUN"), "001");
}

TEST_F(People, CodesAndKindsFollowWhatWasTyped)
{
    const Row partner = row("SOCIOS_LST", {{"NIF", ENTITY},
                                           {"PROVINCIA", "ARDENIA"},
                                           {"MARCA_SUJ_PAS", "1"},
                                           {"COD_PROVINCIA", "7"}});
    const auto follows = [&] {
        faults("SOCIOS_LST", partner);
        return partner->strValor("COD_PROVINCIA") + ' ' + partner->strValor("F_J") + ' ' +
               partner->strValor("MARCA_NO_RESI") + ' ' +
               (partner->booValor("MARCA_SUJ_PAS") ? "1" : "0");
    };
    EXPECT_EQ(follows(), "53 J R 0");
    partner->strValor("NIF", PERSON);
    partner->strValor("PROVINCIA", "");
    EXPECT_EQ(follows(), "53 F R 0");
    partner->strValor("MARCA_NO_RESI", "X");
    partner->booValor("MARCA_SUJ_PAS", true);
    partner->strValor("F_J", "J");
    partner->strValor("PROVINCIA", "FRANCIA");
    EXPECT_EQ(follows(), "001 J X 1");
    partner->strValor("PROVINCIA", "ATLANTIS");
    EXPECT_EQ(follows(), "000 J X 1");

    const Row place = row("REL_EST_LST", {{"PROVINCIA_EST", "ATLANTIS"},
                                          {"CLAVE", "CE"},
                                          {"PROVINCIA", "AVILA"},
                                          {"IMPORTE_ALQ", "5"},
                                          {"NIF", PERSON}});
    faults("DAT_EST_G", place);
    EXPECT_EQ(place->strValor("COD_PRO_EST") + ' ' + place->strValor("COD_PRO"), "00 05");
    EXPECT_EQ(place->impValor("IMPORTE_ALQ"), 5) << "the user may still be trying keys";
    for (const auto &[item, value] : Values{{"SIGLAS", "CL"},
                                            {"VIA", "MAYOR"},
                                            {"MUNICIPIO", "UNO"},
                                            {"PROVINCIA_EST", "ARDENIA"}})
        place->strXValor(item, value);
    EXPECT_EQ(faults("DAT_EST_G", place), "");
    EXPECT_EQ(place->impValor("IMPORTE_ALQ"), 0);
    EXPECT_EQ(place->strValor("NIF"), PERSON);
    place->strValor("CLAVE", "PR");
    EXPECT_EQ(faults("DAT_EST_G", place), "");
    EXPECT_EQ(place->strValor("NIF") + place->strValor("PROVINCIA"), "");
    EXPECT_EQ(place->strValor("COD_PRO"), "000");
}

TEST_F(People, AListIsFilledOrTickedAway)
{
    EXPECT_EQ(faults("REL_ADM_G"), "1");
    for (const QString page : {"REL_EST_G", "REL_PAR_DEC_G", "REL_PAR_OTR_G"}) {
        EXPECT_EQ(faults(page), "1");
        record(page).booValor("MARCA", true);
        EXPECT_EQ(faults(page), "");
    }
    add("REL_PAR_OTR_LST", {{"PARTICIPACION", "60"}});
    const Row second = add("REL_PAR_OTR_LST", {{"PARTICIPACION", "40"}});
    EXPECT_EQ(faults("REL_PAR_OTR_G"), "");
    EXPECT_FALSE(record("REL_PAR_OTR_G").booValor("MARCA")) << "both would be filed";
    second->curValor("PARTICIPACION", Currency(40.01));
    EXPECT_EQ(faults("REL_PAR_OTR_G"), "2");
}

TEST_F(People, PartnersShareTheTaxBase)
{
    struct Partner {
        double share;
        bool abroad = false, taxed = false;
    };
    const struct {
        const char *regime;
        int correction;
        Partner first, second;
        double firstShare, secondShare;
        const char *faults;
        double quota;
    } cases[] = {
        {"ENT_TRAN_FIS", 100'000, {30}, {25, true}, 30'000, 0, "2", 39'475},
        {"AIE", 100'000, {75}, {25, true}, 75'000, 0, "", 8'125},
        {"AIE", 100'000, {74.99}, {25, true}, 74'990, 0, "2", 8'129.8},
        {"AIE", -100'000, {75}, {25, true}, -75'000, 0, "", 0},
        {"ENT_TRAN_FIS", -100'000, {75}, {25}, 0, 0, "", 0},
        {"AEIE", 100'000, {75}, {25, true, true}, 75'000, 25'000, "", -1},
        {"AEIE", 100'000, {75}, {25, true}, 75'000, 0, "", -1},
        {"SOC_NOR_ARD", 100'000, {75}, {35}, 0, 0, "1", -1},
    };
    control.Decla()->regDeclaracion()->strValor("MODELO", "200");
    for (const auto &c : cases) {
        SCOPED_TRACE(c.regime + std::to_string(c.correction));
        record("REG_FIS").booValor(c.regime, true);
        const QString correction = c.correction > 0 ? "AUMENTOS_G" : "DISMINUCIONES_G";
        record(correction).impValor("OTRAS", std::abs(c.correction));
        std::vector<Row> rows;
        for (const Partner &partner : {c.first, c.second}) {
            rows.push_back(add("SOCIOS_LST", {{"MARCA_NO_RESI", partner.abroad ? "X" : "R"}}));
            rows.back()->curValor("PORC_PARTICIP", Currency(partner.share));
            rows.back()->booValor("MARCA_SUJ_PAS", partner.taxed);
        }
        compute();
        EXPECT_EQ(rows[0]->impValor("BASE_IMPONIBLE"), Currency(c.firstShare));
        EXPECT_EQ(rows[1]->impValor("BASE_IMPONIBLE"), Currency(c.secondShare));
        EXPECT_EQ(faults("SOCIOS"), c.faults);
        if (c.quota >= 0) {
            EXPECT_EQ(record("LIQ_CUO_EFE_G").impValor("CUO_INT"), Currency(c.quota));
        }
        record("SOCIOS").booValor("MARCA_PORC_SOCIOS", true);
        EXPECT_EQ(faults("SOCIOS"), QString(c.regime) == "ENT_TRAN_FIS" ? "" : c.faults);
        EXPECT_EQ(record("SOCIOS").booValor("MARCA_PORC_SOCIOS"),
                  QString(c.regime) == "ENT_TRAN_FIS");
        record("SOCIOS").booValor("MARCA_PORC_SOCIOS", false);
        list("SOCIOS_LST").Clear();
        record("REG_FIS").booValor(c.regime, false);
        record(correction).impValor("OTRAS", 0);
    }
}
