#include "services/clsDefPantalla.h"
#include "services/clsServApp.h"
#include "services/clstablaValores.h"
#include "tests/support/definitions.h"
#include "tests/support/environment.h"

namespace services {
namespace {

const QString sheets = R"(
type   | TIPO_IIC | IM | LISTAVALORES=TIPO_IIC LISTAFIJA=S DECIMALES=1
values | TIPO_IIC
value  | 1    | 1    | Uno por ciento     | Ehuneko bat
value  | 32.5 | 32,5 | Treinta y dos y medio | Hogeita hamabi eta erdi

page  | REG_FIS | Regímenes fiscales | Zerga-araubideak
forms | all
section | REGIMEN
box   | INST_INV_COL     | 3520 | MARCA    |   | chk 18     | Institución de inversión | Inbertsio erakundea
box   | INST_INV_COL_POR | 3521 | TIPO_IIC | + | edText 1 out | Tipo de gravamen         | Karga-tasa
button | cmdPantalla 0 | REL_SOC | 5
panel | Socios | Bazkideak | beside
list  | REL_SOC_LST | lsv 0
column | NOMBRE | 60
column | PARTE  | 40 | Cuota | Kuota

window | DAT_SOC | Socio | Bazkidea
record | REL_SOC_LST
table  | SOCIOS | return
box | NOMBRE | | TEXTO 60 | ! | edText 0 | Nombre | Izena
box | PARTE  | | IMPORTE  |   | edText 1 | Parte  | Zatia

record | CODIGOS | -
table  | CODIGOS | definitions
box | CODIGO      | | TEXTO 3  | | | Código | Kodea
box | DESCRIPCION | | TEXTO 40 | | | Texto  | Testua
key | 1 | CODIGO | unique
row | A1 | Primero

grid   | SOCIOS | REL_SOC_LST | edit
column | PARTE  | 100

menu  | MAIN
entry | 1 | mnuArchivo | ABRIR  | tbAbrir | * | Abrir  | Ireki
entry | 1 | mnuArchivo | SALIR  |         | * | Cerrar | Itxi | check
entry | 2 | mnuAyuda   | ATCONSULTAS |         | * | Índice | Aurkibidea

message | SALUDO | 1 | Hola | Kaixo
message | SALUDO | 2 | Adiós | Agur
)";

class Definitions : public support::Test {
protected:
    void SetUp() override
    {
        support::compileSheets(sheets, machine.path(""));
        open();
    }

    void open(bool complete = true)
    {
        app.objAppBD().strOrigenDatos(machine.path("JV200R03.MDB"));
        app.objAppBD().booSoloLectura(true);
        ASSERT_TRUE(app.objAppBD().booAbrir());
        ASSERT_EQ(app.Abrir("DECLARACION"), complete);
    }
    // Spoils the definitions as no sheet could.
    void spoil(const QString &sql, bool complete = false)
    {
        app.Cerrar();
        core::Database database;
        ASSERT_EQ(database.open(machine.path("JV200R03.MDB")), core::Database::Opening::Opened);
        database.execute(sql);
        database.close();
        open(complete);
    }

    clsServApp app;
};

TEST_F(Definitions, GiveAScreenWithItsTypesAndColumns)
{
    const auto screen = app.objGetDefPantalla("reg_fis");
    EXPECT_EQ(screen->strTitulo, "Regímenes fiscales");
    EXPECT_TRUE(screen->booPagina);
    EXPECT_EQ(screen->colRegistros, QStringList{"REG_FIS"});
    EXPECT_EQ(app.objGetColRegistros("REG_FIS", "DefPantallas_DefRegistros"), screen->colRegistros);

    const clsDefPantaItem &tick = screen->objDefItem("chk", 18);
    EXPECT_TRUE(tick.booEsCheckBox());
    EXPECT_EQ(tick.intTabIndex, 1);
    EXPECT_EQ(tick.strAsociado, "REG_FIS");
    const clsDefPantaItem &rate = *screen->objDefItemByOrigenDato("INST_INV_COL_POR");
    EXPECT_TRUE(rate.booDeSalida && rate.booEsTextBox());
    EXPECT_EQ(rate.objTipoDato->strXtoPValor("32.5"), "32,5");
    const clsDefPantaItem &button = screen->objDefItem("cmdPantalla", 0);
    EXPECT_EQ(button.strPantalla, "REL_SOC");
    EXPECT_EQ(button.strArgumento, "5");
    EXPECT_EQ(button.intLinea, rate.intLinea);

    const auto columns = screen->objDefListView("lsv0");
    ASSERT_EQ(columns->count(), 2);
    EXPECT_EQ((*columns)[2].strEtiqueta, "Cuota");
    EXPECT_TRUE((*columns)[2].objTipoDato->booImporte());
    EXPECT_EQ(columns, app.objGetDefListView("REL_SOC_LST"));
    EXPECT_EQ((*app.objGetDefEGrid("SOCIOS"))["parte"].intIndex, 1);

    EXPECT_EQ(screen, app.objGetDefPantalla("REG_FIS"));
    EXPECT_EQ(app.objGetDefPantalla("NADA")->intCount(), 0);
    EXPECT_THROW(screen->objDefItem("chk", 99), core::Error);
}

TEST_F(Definitions, FollowTheLanguage)
{
    const auto screen = app.objGetDefPantalla("REG_FIS");
    const auto type = app.objGetTipo("TIPO_IIC");
    EXPECT_EQ(type->objListaValores()->strTexto("1"), "Uno por ciento");
    EXPECT_EQ(app.strMensaje("SALUDO", "1"), "Hola");

    app.strIdioma("XXX");
    EXPECT_EQ(app.strIdioma(), "CAS");
    EXPECT_EQ(screen, app.objGetDefPantalla("REG_FIS"));

    app.strIdioma("eus");
    EXPECT_EQ(app.strIdioma(), "EUS");
    EXPECT_EQ(app.objIdioma()["idClave"].toText(), "EUS");
    EXPECT_EQ(app.objGetDefPantalla("REG_FIS")->strTitulo, "Zerga-araubideak");
    EXPECT_EQ(screen->strTitulo, "Regímenes fiscales");
    EXPECT_EQ(type->objListaValores()->strTexto("1"), "Ehuneko bat");
    EXPECT_EQ(app.strMensaje("SALUDO", "1"), "Kaixo");
    EXPECT_EQ(app.strMensaje("SALUDO", "1", "CAS"), "Hola");
    EXPECT_EQ(app.objGetDefRegistro("REG_FIS")->strDescripcion(), "Zerga-araubideak");
}

TEST_F(Definitions, GiveAReturnWithAllItsRecords)
{
    const auto complete = [&] {
        const auto root = app.objGetDefRegistro("DECLARACION", true)->objCrearRegistro();
        const auto page = root->objRutaRegistro("REG_FIS");
        const auto list = root->objRutaListaRegistros("REL_SOC_LST");
        return page && list && page->objSubLista("REL_SOC_LST") == list && !page->booChanged() &&
               list->objDefinicion()->strNombre() == "REL_SOC_LST";
    };
    EXPECT_TRUE(complete());
    app.strIdioma("EUS");
    EXPECT_NE(app.objGetDefRegistro("DECLARACION"), nullptr); // kept without its records
    EXPECT_TRUE(complete());
    EXPECT_EQ(machine.notices.count(), 0);
    spoil("UPDATE DefRegistros SET drDefinicion = 'DefRegistros:REL_SOC_LST' "
          "WHERE drCampo = 'REL_SOC_LST'",
          true);
    EXPECT_TRUE(complete()) << "with the table before the name";
}

TEST_F(Definitions, RefuseARecordThatContainsItself)
{
    spoil("UPDATE DefRegistros SET drTipo = 'REG', drDefinicion = 'DECLARACION' "
          "WHERE drNombre = 'REG_FIS' AND drCampo = 'INST_INV_COL'");
    EXPECT_EQ(app.objGetDefRegistro("DECLARACION", true), nullptr);
    EXPECT_NE(app.lngErrNum(), 0);
    EXPECT_EQ(machine.notices.last().title, "[ServApp]: objGetDefRegistro, DECLARACION");
}

TEST_F(Definitions, RefuseANameThatLeadsToTwoPlaces)
{
    spoil("UPDATE DefRegistros SET drTipo = 'REG', drDefinicion = 'VERSION', "
          "drCampo = 'REL_SOC_LST' WHERE drNombre = 'DECLARACION' AND drCampo = 'PRINT_HORA'");
    EXPECT_EQ(machine.notices.last().title, "[ServApp]: objGetDefRutaRegistro, DECLARACION");
}

TEST_F(Definitions, TellThatTheRootIsMissing)
{
    spoil("DELETE FROM DefRegistros WHERE drNombre = 'DECLARACION'");
    EXPECT_EQ(machine.notices.last().title, "[ServApp]: objGetDefRutaRegistro, DECLARACION");
}

TEST_F(Definitions, GiveMenusByControl)
{
    const auto menu = app.objGetDefMenu("MAIN");
    ASSERT_EQ(menu->count(), 2);
    const auto &file = (*menu)["mnuArchivo"];
    EXPECT_EQ(file.count(), 2);
    EXPECT_TRUE(file["salir"].booCheck);
    EXPECT_EQ(file[1].strBoton, "tbAbrir");
    EXPECT_EQ(app.objGetDefMenu("NADA"), nullptr);
}

TEST_F(Definitions, FindCodesInTablesOfValues)
{
    const auto codes = app.objTablaValores("CODIGOS");
    EXPECT_EQ(codes->strDescripcion("A1"), "Primero");
    EXPECT_TRUE(codes->booExisteCodigo("A1"));
    EXPECT_FALSE(codes->booExisteCodigo("ZZ"));
    EXPECT_FALSE(codes->booExisteCodigo(" "));
}

TEST_F(Definitions, GiveMessagesWithoutComplaint)
{
    EXPECT_EQ(app.strMensaje("SALUDO", "9"), "");
    const auto *greetings = app.colMensajes("saludo");
    ASSERT_NE(greetings, nullptr);
    EXPECT_EQ((*greetings)["2"], "Adiós");
    EXPECT_EQ(app.colMensajes("NADA"), nullptr);
    EXPECT_EQ(machine.notices.count(), 0);
}

TEST_F(Definitions, RememberTheLastError)
{
    clsServApp closed;
    EXPECT_EQ(closed.strErrDes(), "");
    EXPECT_FALSE(closed.Abrir());
    EXPECT_NE(closed.lngErrNum(), 0);
    EXPECT_EQ(closed.strErrOrigen(), "[ServApp]: Iniciar");
    EXPECT_EQ(machine.notices.last().title, "[ServApp]: Iniciar");
    closed.ResetErr();
    EXPECT_EQ(closed.lngErrNum(), 0);
}

TEST(DefinitionCache, MakesRoomWithinAKind)
{
    const auto held = [](clsCacheObjetos &cache, const char *key) {
        return cache.Objeto<int>(key) != nullptr;
    };
    const auto add = [](clsCacheObjetos &cache, const char *key, clsCacheObjetos::Tipo kind) {
        cache.Add(std::make_shared<int>(), key, kind);
    };
    clsCacheObjetos cache;
    EXPECT_EQ(cache.lngMaxNumObjetosCache(), 100);
    cache.lngMaxNumObjetosCache(2);
    add(cache, "grid", clsCacheObjetos::Sencilla);
    add(cache, "screen", clsCacheObjetos::Pantalla);
    add(cache, "menu", clsCacheObjetos::Sencilla);
    EXPECT_TRUE(!held(cache, "grid") && held(cache, "menu") && held(cache, "screen"));
    add(cache, "screen 2", clsCacheObjetos::Pantalla);
    add(cache, "screen 3", clsCacheObjetos::Pantalla);
    EXPECT_TRUE(held(cache, "menu") && held(cache, "screen 3") && cache.Count() == 2);
}

TEST(DefinitionCache, KeepsRecordDefinitionsInUse)
{
    clsCacheObjetos cache;
    cache.lngMaxNumObjetosCache(2);
    const auto add = [&](const char *key) {
        auto made = std::make_shared<clsDefRegistro>();
        cache.Add(made, key, clsCacheObjetos::Registro);
        return made;
    };
    auto first = add("1");
    const auto record = first->objCrearRegistro();
    first.reset();
    add("2");
    add("3"); // in the place of the idle one
    EXPECT_EQ(cache.Objeto<clsDefRegistro>("2"), nullptr);
    const auto third = cache.Objeto<clsDefRegistro>("3");
    add("4");
    EXPECT_EQ(cache.Count(), 3);
}

} // namespace
} // namespace services
