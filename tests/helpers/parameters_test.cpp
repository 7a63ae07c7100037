#include "platform/core/folders.h"
#include "platform/core/inifile.h"
#include "platform/core/paths.h"
#include "platform/core/textfile.h"
#include "printing/helpers/clsGestorParametros.h"
#include "tests/support/environment.h"
#include "tests/support/windows/user.h"

using namespace helpers;

namespace {

class Parameters : public support::Test {
protected:
    Parameters()
    {
        core::writeLines(machine.path("conf.txt"),
                         {"S|TXT|Parametros|FICHEROERRORES|F_ERRORES|1|||SFC", "",
                          "N|NUM|Parametros|COPIASINTERESADO|COP_INT|2||0|TXT",
                          "N||Parametros|IMPRESORA|IMPRESORA|3||$(PRINTER)|PRI",
                          "N|TXT|Parametros|IDIOMA|IDIOMA|4||C"});
        EXPECT_TRUE(parameters.booCargar_FicConfiguracion(machine.path("conf.txt")));
    }

    clsGestorParametros parameters;
    bool accepted = false;
};

} // namespace

TEST_F(Parameters, ComeFromTheFileOfTheCaller)
{
    const core::IniFile file(machine.path("par.ini"));
    const QString path = "/" + QString(400, u'x');
    file.write("Parametros", "FICHEROERRORES", path);
    file.write("Parametros", "KVA", "s");
    ASSERT_TRUE(parameters.booCargar_FicParametros(file.path(), accepted));
    EXPECT_TRUE(accepted);
    EXPECT_EQ(parameters.strParametro("f_errores"), path);
    EXPECT_EQ(parameters.lngParametro("COP_INT"), 0);
    EXPECT_EQ(parameters.strParametroCont(4), "C");
    EXPECT_EQ(parameters.strParametro("KVA"), "S");
    QString error;
    EXPECT_TRUE(parameters.booValidarParametros(error));

    parameters.strParametro("COP_INT", "dos");
    EXPECT_FALSE(parameters.booValidarParametros(error));
    EXPECT_EQ(error, "Error en Fichero de Parámetros. No hay un dato numérico en la entrada "
                     "'COPIASINTERESADO' de la sección 'Parametros'");
    parameters.strParametro("F_ERRORES", "");
    EXPECT_FALSE(parameters.booValidarParametros(error));
    EXPECT_TRUE(error.contains("Se espera un valor en la entrada 'FICHEROERRORES'"));
    EXPECT_EQ(machine.notices.count(), 0);
    EXPECT_EQ(parameters.strParametro("FALTA"), "");
    EXPECT_EQ(machine.notices.last().title, "strParametro");
}

TEST_F(Parameters, AreAskedForWithoutAFile)
{
    support::User user;
    user.when("frmCargarParametros", [&] {
        user.type("txtEntradaParametro(1)", "/tmp/errores.txt");
        user.type("txtEntradaParametro(2)", "3");
        user.click("cmdAceptar");
    });
    ASSERT_TRUE(parameters.booCargar_FicParametros({}, accepted));
    EXPECT_TRUE(accepted);
    EXPECT_EQ(parameters.strParametro("F_ERRORES"), "/tmp/errores.txt");
    EXPECT_EQ(parameters.lngParametro("COP_INT"), 3);
    EXPECT_FALSE(parameters.BooKva());

    user.when("frmCargarParametros", [&] {
        EXPECT_EQ(user.read("txtEntradaParametro(2)"), "3");
        user.closeWindow();
    });
    parameters.booCargar_FicParametros({}, accepted);
    EXPECT_FALSE(accepted);
}

TEST_F(Parameters, OfThePrintModuleAreInstalled)
{
    const core::IniFile file(machine.path("par.ini"));
    file.write("Parametros", "FICHEROERRORES", "errores.txt");
    clsGestorParametros installed;
    ASSERT_TRUE(installed.booCargar_FicConfiguracion(
        core::joinPath(core::programFolder(), "MODIMP/_TAB/PAR_ENTRADA_200.TXT")));
    ASSERT_TRUE(installed.booCargar_FicParametros(file.path(), accepted));
    QString error;
    EXPECT_TRUE(installed.booValidarParametros(error)) << error.toStdString();
    EXPECT_EQ(installed.strParametro("TIPO_CARACTERES"), "ANSI");
    EXPECT_EQ(installed.strParametro("GENERAR_PDF"), "S");
}
