#include "files/ClsFormato.h"
#include "files/clsProcesadorFicheros.h"
#include "platform/core/bytefile.h"
#include "platform/core/textfile.h"
#include "tests/support/environment.h"

using namespace files;

namespace {

class ProcessorTest : public support::Test {
protected:
    void SetUp() override
    {
        ASSERT_TRUE(procesador.booFormatos_Cargar(TEST_FOLDER "/formats.txt"));
        ASSERT_EQ(machine.notices.count(), 0);
    }

    // Loads the lines in place of the catalogue.
    bool load(const QStringList &lines)
    {
        core::writeLines(machine.path("formats"), lines);
        machine.notices.clear();
        return procesador.booFormatos_Cargar(machine.path("formats"));
    }
    QString lastText() const { return machine.notices.last().text; }

    QStringList catalogue() const
    {
        QStringList lines;
        const auto append = [&](const Values &texts) {
            for (const core::Value &text : texts)
                lines += text.toText();
        };
        Values report;
        procesador.booObtenerInforme({}, report);
        append(report);
        for (const ClsFormato &formato : procesador.colFormatos()) {
            Values file;
            formato.booFicheroFormato("|", file);
            append(file);
        }
        return lines;
    }

    clsProcesadorFicheros procesador;
};

} // namespace

TEST_F(ProcessorTest, BuildsARecordFieldByField)
{
    QString registro = procesador.strGenerarRegistroValDefecto("a03im ");
    EXPECT_EQ(registro, "A03IM0000+00000000000000");
    EXPECT_TRUE(procesador.booFTO_AsignarValor(registro, "612", "PARTIDA"));
    EXPECT_TRUE(procesador.booFTO_AsignarValor(registro, "123450", "valor", {}, 0, "A03IM"));
    EXPECT_EQ(registro, "A03IM0612+00000000123450");

    Values errores;
    QString formato;
    EXPECT_TRUE(procesador.booFTO_Validar_Extendida(registro, errores, formato));
    EXPECT_EQ(formato, "A03IM");
    EXPECT_EQ(procesador.strFTO_ExtraerCampo(registro, "PARTIDA"), "0612");
    EXPECT_EQ(procesador.lngFTO_ExtraerCampo(registro, "PARTIDA"), 612);
    EXPECT_EQ(procesador.curFTO_ExtraerCampo(registro, "VALOR", {}, 0, true),
              core::Currency(1234.5));
    EXPECT_EQ(machine.notices.count(), 0);

    EXPECT_FALSE(procesador.booFTO_AsignarValor(registro, "1234,50", "VALOR"));
    EXPECT_EQ(registro, "A03IM0612+00000000000000");
    EXPECT_EQ(machine.notices.last().title, "Formatear Valor Fichero");
    EXPECT_EQ(lastText(), "Intenta asignar un valor no numérico '1234,50' en un campo numérico "
                          "'VALOR'");
}

TEST_F(ProcessorTest, RefusesWhatARecordCannotTake)
{
    const QString before = procesador.strGenerarRegistroValDefecto("R01");
    QString registro = before;
    EXPECT_FALSE(procesador.booFTO_AsignarValor(registro, "1", "NADA"));
    EXPECT_EQ(lastText(), "El Nombre del Campo NADA no existe en el Formato R01");
    EXPECT_FALSE(procesador.booFTO_AsignarValor(registro, "1", "CODIGO"));
    EXPECT_FALSE(procesador.booFTO_AsignarValor(registro, "1", ""));
    EXPECT_EQ(lastText(), "Nombre de Campo vacío");
    EXPECT_FALSE(procesador.booFTO_AsignarValor(registro, "1", "CODIGO", "DETALLE", 0));
    EXPECT_FALSE(procesador.booFTO_AsignarValor(registro, "1", "CODIGO", "DETALLE", 4));
    EXPECT_FALSE(procesador.booFTO_AsignarValor(registro, "1", "TIPO", {}, 0, "R02"));
    EXPECT_EQ(machine.notices.last().title, "FTO_AsignarValor");
    EXPECT_EQ(registro, before);

    // One that ends before the field is filled up to it.
    QString shortRecord = "R01";
    EXPECT_TRUE(procesador.booFTO_AsignarValor(shortRecord, "7", "CODIGO", "DETALLE", 1));
    EXPECT_EQ(shortRecord, "R01         0007");
}

TEST_F(ProcessorTest, PlacesTheRowsOfATable)
{
    QString registro = procesador.strGenerarRegistroValDefecto("R01");
    EXPECT_EQ(registro.size(), 60);
    EXPECT_TRUE(procesador.booFTO_AsignarValor(registro, "9", "CODIGO", "DETALLE", 3));
    EXPECT_EQ(registro.mid(44, 4), "0009");
    EXPECT_EQ(procesador.strFTO_ExtraerCampo(registro, "IMPORTE", "DETALLE", 3), "+00000000000");
    EXPECT_EQ(procesador.lngLongitudCampo("R01", "DETALLE", "IMPORTE"), 12);
    EXPECT_EQ(procesador.lngNumFilasTabla("R01", "DETALLE"), 3);
    EXPECT_EQ(machine.notices.count(), 0);
    EXPECT_EQ(procesador.lngLongitudCampo("R01", "", "IMPORTE"), 0);
    EXPECT_EQ(machine.notices.last().title, "Longitud Campo");

    Values summary;
    procesador.colFormatos()["R01"].ObtenerResumen(summary);
    ASSERT_EQ(summary.count(), 7); // a table's fields once, whatever its rows
    EXPECT_EQ(summary.text(5), "    2  NIF               T 9 2  " + QString(38, u' ') +
                                   "DECLARANTE     NIF               ");
}

TEST_F(ProcessorTest, BuildsRecordsFromCollections)
{
    Values byCounter;
    byCounter.add(12, "K_10");
    byCounter.add(core::Currency(-1234.5), "K_11");
    byCounter.add("32.5", "K_12");
    EXPECT_EQ(procesador.strMAC_FTO("S01", byCounter), "S01*@+00012#-0000000123450032.500      ");
    byCounter["K_11"] = "1234,5";
    EXPECT_EQ(procesador.strMAC_FTO("S01", byCounter), "");
    EXPECT_EQ(machine.notices.count(), 1);
    machine.notices.clear();
    byCounter.remove("K_11");
    EXPECT_EQ(procesador.strMAC_FTO("S01", byCounter), "S01*@+00012#+0000000000000032.500      ");
    EXPECT_EQ(lastText(), "No se encuentra el contador '11' en el objeto 'PDF'.");
    EXPECT_EQ(machine.notices.count(), 1);

    Values byPosition;
    byPosition.add("");
    byPosition.add("7");
    EXPECT_EQ(procesador.strCOL_FTO("S01", byPosition), "   *@+00007#+0000000000000000.000      ");

    // The table of a record comes from its own rows in every mode.
    Values byObject;
    byObject.addInner("DECLARANTE").add("12345678Z", "NIF");
    Values &row = byObject.addInner("DETALLE").addInner();
    row.add(5, "CODIGO");
    row.add(-3, "IMPORTE");
    EXPECT_EQ(procesador.strMAO_FTO("R01", byObject),
              "R0112345678Z0005-00000000003" + QString("0000+00000000000").repeated(2));
    byObject.remove("DETALLE");
    machine.notices.clear();
    EXPECT_EQ(procesador.strMAO_FTO("R01", byObject), "");
    EXPECT_EQ(lastText(), "No se encuentra la Tabla 'DETALLE' en el objeto 'DETALLE'.");

    EXPECT_EQ(procesador.strMAC_FTO("S01", {}), "");
    EXPECT_EQ(lastText(), "Intenta generar un registro del tipo 'S01' sin datos.");
    EXPECT_EQ(procesador.strMAC_FTO("S02", byObject), "");
    EXPECT_EQ(lastText(), "No se encuentra el formato 'S02'.");
}

TEST_F(ProcessorTest, ReadsRecordsIntoCollections)
{
    const QString detail = "R0112345678Z0005-000000000030006+000000000040000+00000000000";
    Values datos;
    ASSERT_TRUE(procesador.booFTO_COL(detail, datos));
    ASSERT_EQ(datos.count(), 5);
    EXPECT_EQ(datos.text(2), "12345678Z");
    EXPECT_EQ(datos.inner(4).text(2), "+00000000004");

    ASSERT_TRUE(procesador.booFTO_MAP(detail, datos));
    ASSERT_EQ(datos.count(), 1);
    EXPECT_EQ(datos.inner(1).text("OBJETO"), "DECLARANTE");
    EXPECT_EQ(datos.inner(1).text("PROPIEDAD"), "NIF");
    EXPECT_EQ(datos.inner(1).text("VALOR"), "12345678Z");

    QString formato;
    ASSERT_TRUE(procesador.booFTO_MAC("S01*@+00012#-0000000123450032.500", datos, formato));
    EXPECT_EQ(formato, "S01");
    EXPECT_EQ(datos.count(), 3);
    EXPECT_EQ(datos.text("K_10"), "*@+00012#");
    EXPECT_EQ(procesador.lngFTO_ExtraerCampo("S01*@+00012#", "HOJA"), 0);
    EXPECT_EQ(machine.notices.last().title, "FTO_ExtraerCampo");

    datos.clear();
    ASSERT_TRUE(procesador.booFTO_CamposValoresCOL(detail, datos));
    ASSERT_EQ(datos.count(), 8);
    EXPECT_EQ(datos.inner(8).text("CAMPO"), "IMPORTE3");

    EXPECT_FALSE(procesador.booFTO_COL("X99", datos));
    EXPECT_TRUE(datos.isEmpty());
    Values errores;
    EXPECT_FALSE(procesador.booVerificarRegistro("X99", errores));
    EXPECT_EQ(errores.text(1), "El registro no pertenece a ninguno de los formatos posibles.");
}

TEST_F(ProcessorTest, ListsAMasterWithoutChangingIt)
{
    ASSERT_TRUE(load({"F|-|TIPO|TXT|1|F|S|||CAB|TIPO", "F|TAB|LINEAS|2|2",
                      "F|-|A|NUM|1||||| ROW |A", "F|-|B|NUM|1|||||ROW|B"}));
    Values maestro;
    QString formato;
    ASSERT_TRUE(procesador.booFTO_MAO("F1234", maestro, formato));
    Values first;
    ASSERT_TRUE(procesador.booLstbox_Maestro_For("F", maestro, first));
    Values second;
    ASSERT_TRUE(procesador.booLstbox_Maestro_For("F", maestro, second));
    ASSERT_EQ(first.count(), 14);
    EXPECT_EQ(first.text(7), "    Propiedad  TIPO F");
    EXPECT_EQ(first.text(14), "    Propiedad  B 4");
    for (int i = 1; i <= first.count(); ++i)
        EXPECT_EQ(first.text(i), second.text(i));
}

TEST_F(ProcessorTest, FailsToLoadADamagedCatalogue)
{
    EXPECT_FALSE(procesador.booFormatos_Cargar(machine.path("missing")));
    EXPECT_EQ(machine.notices.last().title, "Carga Formatos");
    EXPECT_TRUE(procesador.colFormatos().isEmpty());

    const QString tooLong = "El formato 'A' es demasiado largo: un registro tiene como máximo "
                            "1000000 caracteres";
    const struct {
        QStringList lines;
        bool loads;
        QString text;
    } cases[] = {
        {{"A|1|X|TXT|1", "B|1|X|TXT|1", "A|1|Y|TXT|1"},
         false,
         "Ya hay un formato con el mismo código"},
        {{"A|TAB|T|1|2", "A|1|X|TXT|1", "B|1|X|TXT|1"},
         false,
         "La tabla 'T' no ha sido cargada correctamente"},
        {{"A|TAB|T|1|2", "A|1|X|TXT|1"}, false, "La tabla 'T' no ha sido cargada correctamente"},
        {{"A|1|X|TXT|1", "a|2|x|TXT|1"}, true, "Ya existe el elemento 'X'"},
        {{"A|TAB|T|1|0", "A|1|X|TXT|1", "A|2|Y|TXT|1"},
         true,
         "La tabla 'T' ya tiene los campos que necesita."},
        {{"A|TAB|T|2000000000|1", "A|1|X|TXT|1"}, false, tooLong},
        {{"A|TAB|T|2000000000|1", "A|1|X|TXT|0"}, false, tooLong},
        {{"A|1|X|TXT|2000000000"}, false, tooLong},
        {{"", "|comment", " a | 1 | x | txt | 1 "}, true, ""},
    };
    for (const auto &[lines, loads, text] : cases) {
        EXPECT_EQ(load(lines), loads) << lines.join(u'/').toStdString();
        QStringList shown;
        for (const core::Notice &notice : machine.notices.all())
            shown += notice.text;
        EXPECT_TRUE(text.isEmpty() ? shown.isEmpty() : shown.contains(text))
            << shown.join(u'/').toStdString();
    }
    EXPECT_EQ(procesador.strNombreFormato(1), "A");
}

TEST_F(ProcessorTest, SavesWhatLoadsAgain)
{
    const QString file = machine.path("saved");
    ASSERT_TRUE(procesador.booFormatos_Guardar(file));
    const QStringList before = catalogue();
    EXPECT_TRUE(before.contains("    Formato: R01  tiene longitud de Registro 60"));
    EXPECT_TRUE(before.contains(" R01  |     2 | NIF                             | TXT |     9 |"
                                "        |   |    | S | DECLARANTE | NIF|   "));
    EXPECT_TRUE(before.contains(" R01  | TAB | DETALLE                         |   3 |  2"));
    ASSERT_TRUE(procesador.booFormatos_Cargar(file));
    EXPECT_EQ(catalogue(), before);

    // A text with the separator would shift the items behind it.
    Values datos = procesador.colFormatos()["R01"].campo("NIF").propiedades();
    datos["CPO_DES"] = "uno|dos";
    ASSERT_TRUE(procesador.booABM_Campo("R01", "NIF", datos, false));
    const QByteArray saved = core::ByteFile(file).readAll();
    EXPECT_FALSE(procesador.booFicheroFor_GuardarCambios());
    EXPECT_EQ(lastText(), "CPO_DES - El texto no puede contener el separador ni saltos de línea");
    procesador.strSeparador("||");
    EXPECT_FALSE(procesador.booFicheroFor_GuardarCambios());
    EXPECT_EQ(lastText(), "El separador debe ser un solo carácter");
    EXPECT_EQ(core::ByteFile(file).readAll(), saved);
}

TEST_F(ProcessorTest, KeepsLongNumbersOfAFormatWhole)
{
    ASSERT_TRUE(load({"A|1234567|X|TXT|3", "A|TAB|T|1000|1", "A|1|Y|TXT|1"}));
    ASSERT_TRUE(procesador.booFicheroFor_GuardarCambios());
    ASSERT_TRUE(procesador.booFormatos_Cargar(machine.path("formats")));
    EXPECT_EQ(procesador.lngNumFilasTabla("A", "T"), 1000);
    EXPECT_EQ(procesador.lngContadorCampo("A", "X"), 1234567);
}

TEST_F(ProcessorTest, EditsTheCatalogue)
{
    EXPECT_FALSE(procesador.booModificarFormato("R01", "s01"));
    EXPECT_EQ(lastText(), "El Formato s01 ya existe");
    EXPECT_TRUE(procesador.booModificarFormato("R01", "r02"));
    EXPECT_EQ(procesador.strNombreFormato(2), "R02");

    Values datos = procesador.colFormatos()["R02"].campo("NIF").propiedades();
    datos["CPO_NOM"] = "CIF";
    EXPECT_TRUE(procesador.booABM_Campo("R02", "NIF", datos, false));
    Values lines;
    EXPECT_FALSE(procesador.booGridCampos_Formato("R02", lines));
    EXPECT_EQ(lines.text(2), "2\tCIF\tTXT\t9\t\t \t\tS\tDECLARANTE\tNIF\t");
    datos["CPO_NOM"] = "TIPO";
    EXPECT_FALSE(procesador.booABM_Campo("R02", "CIF", datos, false));

    machine.notices.clear();
    procesador.InsertarCampoVacio("R02", "CIF");
    EXPECT_EQ(machine.notices.count(), 0);
    procesador.InsertarCampoVacio("R02", "CIF");
    EXPECT_EQ(lastText(), "No puede insertar dos Campos vacíos a la vez");
    EXPECT_TRUE(procesador.booABM_Campo("R02", "", {}, true));
    EXPECT_FALSE(procesador.booABM_Campo("R02", "", {}, true));

    EXPECT_TRUE(procesador.booBorrarFormato("A03IM"));
    EXPECT_FALSE(procesador.booBorrarFormato("A03IM"));
    Values names;
    procesador.ColeccionFormato(names);
    EXPECT_EQ(names.count(), 2);
}

TEST_F(ProcessorTest, WritesTextsByteForByte)
{
    ASSERT_TRUE(load({"T|-|TEXTO|TXT|7"}));
    Values lines;
    lines.add(procesador.strGenerarRegistroValDefecto("T"));
    QString registro = lines.text(1);
    ASSERT_TRUE(procesador.booFTO_AsignarValor(registro, "Ñandú €", "TEXTO"));
    lines[1] = registro;
    const QString file = machine.path("records");
    ASSERT_TRUE(procesador.booCOL_FTX(file, lines, true));
    EXPECT_EQ(core::ByteFile(file).length(), 7);
    EXPECT_EQ(core::readLines(file), QStringList("Ñandú €"));
    lines.add("x");
    ASSERT_TRUE(procesador.booCOL_FTX(file, lines));
    EXPECT_EQ(core::ByteFile(file).length(), 12);
    EXPECT_FALSE(procesador.booCOL_FTX(machine.path("no/folder"), lines));
}

TEST_F(ProcessorTest, ListsADataFileInItsSequence)
{
    ASSERT_TRUE(load({"R|-|TIPO|TXT|3", "R|-|N|NUM|1"}));
    core::writeLines(machine.path("records"), {"INI1", "", "A012", "A023", "FIR4", "A015"});
    Values listing;
    procesador.TratarFicheroDatos(machine.path("records"), listing);
    ASSERT_EQ(listing.count(), 12);
    EXPECT_EQ(listing.text(6), "    Formato: A01");
    EXPECT_EQ(listing.inner(12).text(2), "4");
}

TEST_F(ProcessorTest, WritesValuesForFiles)
{
    const struct {
        double value;
        int decimals;
        const char *separator;
        const char *text;
    } cases[] = {{1234.5, 2, ",", "1234,50"},
                 {-0.5, 0, ",", "-1,"},
                 {7, 3, ".", "7.000"},
                 {-0.001, 2, ",", "-0,00"},
                 {1.005, 2, "", "1,01"}};
    for (const auto &[value, decimals, separator, text] : cases)
        EXPECT_EQ(procesador.strCUR_FIC(core::Currency(value), decimals, separator), text);
}

TEST_F(ProcessorTest, PrintsADocumentForEachFormat)
{
    support::RecordedLines printer;
    EXPECT_TRUE(procesador.booFormato_A_Impresora(printer, {}));
    EXPECT_EQ(printer.documents, 3);
    EXPECT_EQ(printer.lines.back().text, "    Formato: S01  tiene longitud de Registro 39");
    EXPECT_EQ(printer.lines.back().style.points, 8);
    printer.fails = true;
    EXPECT_FALSE(procesador.booFormato_A_Impresora(printer, "r01"));
}
