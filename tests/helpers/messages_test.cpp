#include "platform/core/files.h"
#include "platform/core/textfile.h"
#include "printing/helpers/ClsGestorErrores.h"
#include "printing/helpers/clsGestorMensajes.h"
#include "printing/helpers/clsInterfazAlmac.h"
#include "tests/support/environment.h"

using namespace helpers;

namespace {

class Messages : public support::Test {
protected:
    QString file(const QStringList &lines)
    {
        const QString path = machine.path("lineas.txt");
        core::writeLines(path, lines);
        return path;
    }
};

} // namespace

TEST_F(Messages, ComeInTheLanguageAskedFor)
{
    clsGestorMensajes mensajes;
    mensajes.strFicheroMensajes(file({"400|MEN| Año |Urtea", "400|GRV|Grave|Larria"}));
    ASSERT_TRUE(mensajes.booCargarTabla());
    EXPECT_EQ(mensajes.strMensaje(" 400", "men", "c"), "Año");
    EXPECT_EQ(mensajes.strMensaje("400", "MEN", "E"), "Urtea");
    EXPECT_EQ(mensajes.strMensaje("400", "GRV", "EUS"), "Grave");
    EXPECT_EQ(machine.notices.count(), 0);
    EXPECT_EQ(mensajes.strMensaje("1", "avi", "C"), "");
    EXPECT_EQ(machine.notices.last().text, "No se encuentra el mensaje Tipo: 'AVI', Código: '1'");

    clsGestorMensajes conBlancos(clsGestorMensajes::Blanks::Kept);
    conBlancos.strFicheroMensajes(mensajes.strFicheroMensajes());
    EXPECT_TRUE(conBlancos.booCargarTabla());
    EXPECT_EQ(conBlancos.strMensaje("400", "MEN", "C"), " Año ");
}

TEST_F(Messages, StopAtAFaultyLine)
{
    const struct {
        const char *line;
        int boxes;
    } cases[] = {{"400|MEN|a", 1}, {"", 1}, {"1|MEN|a|b|c", 0}, {"400|men|a|b", 1}};
    for (const auto &[line, boxes] : cases) {
        machine.notices.clear();
        clsGestorMensajes mensajes;
        mensajes.strFicheroMensajes(file({"400|MEN|A|B", line, "500|MEN|C|D"}));
        EXPECT_FALSE(mensajes.booCargarTabla()) << line;
        EXPECT_EQ(machine.notices.count(), boxes) << line;
        EXPECT_EQ(mensajes.strMensaje("400", "MEN", "C"), "A");
    }
}

TEST_F(Messages, LongErrorsTakeSeveralRecords)
{
    QStringList format;
    for (const char *field : {"NUM_DECLARACION|NUM|4", "USO_1|TXT|1", "REFERENCIA|TXT|9",
                              "USO_2|TXT|1", "CODIGO_ERROR|TXT|3", "USO_3|TXT|1",
                              "TIPO_ERROR|TXT|5", "USO_4|TXT|1", "DESCRIPCION_ERROR|TXT|10"})
        format += QString("ERROR|-|%1||||").arg(field);
    ClsGestorErrores errores;
    ASSERT_TRUE(errores.booInicializar(file(format)));
    errores.strFicheroErrores(machine.path("errores.txt"));
    errores.strCodigoErroresEjecucion("999");
    EXPECT_TRUE(errores.booGrabarListaErrores({}));
    EXPECT_TRUE(core::readLines(errores.strFicheroErrores()).isEmpty());

    EXPECT_TRUE(errores.booGrabarError({1, "411", "GRV", "Falta el número", "A48"}));
    EXPECT_TRUE(errores.booGrabarError({1, "412", "AVI", "", "A48"}));
    EXPECT_TRUE(errores.booGrabarErrorEjGrave("", "B"));
    EXPECT_TRUE(errores.booGrabarError({2, "413", "MEN", "abcdefghijklmnopqrstuvw", ""}));
    EXPECT_EQ(core::readLines(errores.strFicheroErrores()),
              QStringList(
                  {"0001 A48       411 GRV   Falta el  ", "0001 A48       000 ----- número    ",
                   "0000 B         999 GRAVE           ", "0002           413 MEN   abcdefghij",
                   "0002           000 ----- klmnopqrst", "0002           000 ----- uvw       "}));

    errores.strFicheroErrores(machine.path("falta/errores.txt"));
    EXPECT_FALSE(errores.booGrabarErrorEjGrave("x", ""));
    EXPECT_EQ(machine.notices.last().title, "Grabar Error");
}

TEST_F(Messages, ObjectsAndTheirPropertiesComeFromTwoFiles)
{
    clsInterfazAlmac almacen;
    std::vector<QStringList> filas;
    EXPECT_FALSE(almacen.booRecuperarDatos({}, {}, {}, filas));
    almacen.strFicheroObjetos(file({"CABECERA", "", " PDF |x"}));
    EXPECT_TRUE(almacen.booRecuperarDatos({"OBJETO"}, {}, {}, filas));
    EXPECT_EQ(filas, std::vector<QStringList>({{"CABECERA"}, {""}, {"PDF", "x"}}));
    almacen.strFicheroPropiedades(machine.path("falta.txt"));
    EXPECT_FALSE(almacen.booRecuperarDatos({"OBJETO", "ORDEN"}, {}, {}, filas));
    EXPECT_EQ(machine.notices.last().title, "Recuperar Datos");
    almacen.strFicheroPropiedades(file({"a\tb|  c|"}));
    filas.clear();
    EXPECT_TRUE(almacen.booRecuperarDatos({"1", "2", "3"}, {}, {}, filas));
    EXPECT_EQ(filas, std::vector<QStringList>({{"ab", "c", ""}}));
}
