#include "platform/core/database.h"
#include "tests/models/openreturn.h"

namespace {

using Lookups = test::OpenReturn;

TEST_F(Lookups, FindsTheCodeOfATextAndTheTextOfACode)
{
    auto &lists = control.Decla()->listas();
    const struct {
        const char *list, *code, *text, *language, *foundCode, *foundText;
        bool found;
    } cases[] = {
        {"LISTASIGLAS", " CL ", "", "CAS", "CL", "Calle", true},
        {"LISTASIGLAS", "cl", "", "EUS", "cl", "Kalea", true},
        {"LISTASIGLAS", "", "KALEA", "EUS", "CL", "KALEA", true},
        {"LISTASIGLAS", "", "Kalea", "CAS", "", "Kalea", false},
        {"LISTASIGLAS", " XX", "", "CAS", "XX", "", false},
        {"LISTASIGLAS", " ", "", "CAS", "", "", false},
        {"LISTAPROVINCIAS", "", "a coruña", "CAS", "15", "a coruña", true},
    };
    for (const auto &c : cases) {
        QString code = c.code;
        QString text = c.text;
        EXPECT_EQ(lists.booObtenerValorLista(code, text, c.language, c.list), c.found) << c.text;
        EXPECT_EQ(code, c.foundCode);
        EXPECT_EQ(text, c.foundText);
    }
    EXPECT_EQ(machine.notices.count(), 0);
}

TEST_F(Lookups, CompletesABeginning)
{
    const auto complete = [&](QString text) {
        return control.Decla()->listas().booBuscarDescripcion(text, "CAS", "LISTAMUNICIPIOS")
                   ? text
                   : "none: " + text;
    };
    EXPECT_EQ(complete(" MA"), "MALVERINDA");
    EXPECT_EQ(complete("MARJAL"), "MARJALUNDA");
    EXPECT_EQ(complete("ma"), "none: ma");
    EXPECT_EQ(complete("ALVERUNDAS"), "none: ALVERUNDAS");
    EXPECT_EQ(complete("ZZ"), "none: ZZ");
}

TEST_F(Lookups, PlacesGiveTheirFullCode)
{
    auto &lists = control.Decla()->listas();
    QString code = "8";
    EXPECT_TRUE(lists.booValidarProvincias("", code, "CAS"));
    EXPECT_EQ(code, "08");
    code.clear();
    EXPECT_TRUE(lists.booValidarProvincias("ARDENIA", code, "EUS"));
    EXPECT_EQ(code, "53");
    code.clear();
    EXPECT_TRUE(lists.booValidarParaisosFiscales("ANDORRA", code, "CAS"));
    EXPECT_EQ(code, "043");
    EXPECT_TRUE(lists.booValidarPaises("", "1", "CAS"));
    code.clear();
    EXPECT_FALSE(lists.booValidarProvincias("", code, "CAS"));
    EXPECT_FALSE(lists.booValidarProvincias("ATLANTIS", code, "CAS"));
    EXPECT_TRUE(lists.booValidarMunicipios("ALVERUNDA", "EUS"));
    EXPECT_FALSE(lists.booValidarEpigrafes("", "CAS"));
}

// The print module refuses a heading without its section, and the page has room for 60 characters.
TEST_F(Lookups, ActivityHeadingsCanBeFiled)
{
    core::Database definitions;
    ASSERT_EQ(definitions.open(PROGRAM_FOLDER "/JV200R03.MDB", core::Database::Access::ReadOnly),
              core::Database::Opening::Opened);
    for (const auto row : definitions.query("SELECT * FROM LISTAEPIGRAFES "
                                            "WHERE CODIGO NOT GLOB '[01239][0-9][0-9][0-9]*' "
                                            "OR max(length(DES_CAS), length(DES_EUS)) > 60"))
        ADD_FAILURE() << row["CODIGO"].toText().toStdString();
}

// Countries that are tax havens too have one name and one code.
TEST_F(Lookups, TaxHavensAreCountries)
{
    core::Database definitions;
    ASSERT_EQ(definitions.open(PROGRAM_FOLDER "/JV200R03.MDB", core::Database::Access::ReadOnly),
              core::Database::Opening::Opened);
    EXPECT_EQ(definitions.query("SELECT COUNT(*) FROM LISTAPARAISOS")[1][1].toInt(), 48);
    for (const auto row : definitions.query("SELECT DES_CAS FROM LISTAPARAISOS EXCEPT "
                                            "SELECT h.DES_CAS FROM LISTAPARAISOS h "
                                            "JOIN LISTAPAISES USING (CODIGO, DES_CAS, DES_EUS)"))
        ADD_FAILURE() << row["DES_CAS"].toText().toStdString();
    for (const char *list : {"LISTAPAISES", "LISTAMUNICIPIOS", "LISTAPROVINCIAS"})
        for (const auto row :
             definitions.query(QString("SELECT DES_CAS FROM %1 WHERE DES_CAS <> DES_EUS OR "
                                       "length(DES_CAS) > 40 GROUP BY DES_CAS UNION "
                                       "SELECT DES_CAS FROM %1 GROUP BY DES_CAS "
                                       "HAVING COUNT(*) > 1 UNION "
                                       "SELECT CODIGO FROM %1 GROUP BY CODIGO HAVING COUNT(*) > 1")
                                   .arg(list)))
            ADD_FAILURE() << list << ' ' << row["DES_CAS"].toText().toStdString();
}

// The rows of a person on one page are offered on others.
TEST_F(Lookups, OffersThePersonsOfTheReturn)
{
    const auto list = control.Decla()->objLista("REL_ADM_LST");
    for (const char *name : {"ANE", "JON"}) {
        const auto person = list->objAddRegistro();
        person->strValor("NOMBRE", name);
        person->booValor("MARCA", true);
    }
    control.booCalcular();
    const auto offered = control.Decla()->lrgDatosImportacion();
    ASSERT_TRUE(offered);
    ASSERT_GE(offered->intCount(), 2);

    models::Registros page;
    page.add(list->objDefinicion()->objCrearRegistro(), "REL_ADM_LST");
    control.VolcadoDatosImportacion(page, "REL_ADM_LST", 2);
    EXPECT_EQ(page[1]->strValor("NOMBRE"), "JON");
    EXPECT_TRUE(page[1]->booValor("MARCA"));
}

} // namespace
