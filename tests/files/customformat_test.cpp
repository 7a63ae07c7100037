#include "files/clsFPFichero.h"
#include "files/clsProcesadorFicheros.h"
#include "platform/core/textfile.h"
#include "tests/support/environment.h"

using namespace files;

namespace {

const QStringList example = {
    "[General]",
    "DES_CAS=Ficheros de ejemplo",
    "DES_EUS=@",
    "NUM_FORMATOS=1",
    "[Formato01]",
    "NOMBRE=CABECERA",
    "NUM_CAMPOS=2",
    "[Formato01_Campo01]",
    "NOMBRE=CLASE_REG",
    "OBLIGATORIO=S",
    "CLAVE=S",
    "TIPO=TXT",
    "P_INICIAL=1",
    "LONGITUD=3",
    "VDEF=cab",
    "CONTADOR=0",
    "[Formato01_Campo02]",
    "NOMBRE=IMPORTE",
    "OBLIGATORIO=S",
    "TIPO=NUM",
    "P_INICIAL=4",
    "LONGITUD=12",
    "CONTADOR=15",
};

class CustomFormatTest : public support::Test {
protected:
    bool load(const QStringList &lines)
    {
        core::writeLines(machine.path("formats.ini"), lines);
        machine.notices.clear();
        return formats.booCargar(machine.path("formats.ini"));
    }

    clsFPFichero formats;
};

} // namespace

TEST_F(CustomFormatTest, BuildsRecognisesAndSplitsRecords)
{
    ASSERT_TRUE(load(example));
    EXPECT_EQ(formats.colFormatos["CABECERA"].lnglongitud(), 15);
    Values values;
    values.add("CAB", "CLASE_REG");
    values.add("12345", "IMPORTE");
    const QString record = formats.strGenerarRegistro(" cabecera ", values);
    EXPECT_EQ(record, "CAB000000012345");

    Values found;
    QString name;
    ASSERT_TRUE(formats.booFTO_MAC(record, found, name, true));
    EXPECT_EQ(name, "CABECERA");
    ASSERT_EQ(found.count(), 1);
    EXPECT_EQ(found.text("K_15"), "000000012345");
    EXPECT_EQ(machine.notices.count(), 0);

    Values errors;
    name.clear();
    EXPECT_FALSE(
        formats.booRecuperarValoresRegistro("cab00000001234x", found, name, true, false, &errors));
    EXPECT_EQ(errors.text(1), "El campo 'IMPORTE' es numérico, pero tiene contenido alfanumérico: "
                              "'00000001234x'.");
    EXPECT_FALSE(formats.booRecuperarValoresRegistro("CAB", found, name, true, false, &errors));
    EXPECT_EQ(errors.text(2), "Campo obligatorio vacío: 'IMPORTE'.");
    name.clear();
    EXPECT_FALSE(formats.booFTO_MAC("PIE", found, name, false, false, &errors));
    EXPECT_EQ(errors.text(3), "El registro no pertenece a ninguno de los formatos posibles");
}

TEST_F(CustomFormatTest, WritesAndComparesValuesByType)
{
    const struct {
        const char *type;
        int length;
        const char *value;
        const char *text;
        const char *key;
    } cases[] = {{"NUM", 3, "7", "007", "7"},         {"NUM", 3, "12345", "345", "12345"},
                 {"NUM", 3, "12a", "012", "12"},      {"NUM", 3, "-5", "000", "-5"},
                 {"NUM", 3, "", "000", "0"},          {"NUM", 5, "0012.50", "00012", "12.5"},
                 {"TXT", 5, " abc", "abc  ", "ABC"},  {"TXT", 5, "abcdefg", "abcde", "ABCDEFG"},
                 {"XYZ", 5, "abcdefg", "abcdefg", ""}};
    for (const auto &[type, length, value, text, key] : cases) {
        clsFPCampo campo;
        campo.strNombre = "X";
        campo.strTipo = type;
        campo.lnglongitud = length;
        Values values;
        values.add(value, "X");
        EXPECT_EQ(campo.strObtenerValorSalida(values), text) << type << value;
        EXPECT_EQ(campo.strValorClave(value), key) << type << value;
    }
    EXPECT_EQ(machine.notices.count(), 3);
}

TEST_F(CustomFormatTest, KeepsFieldsInTheirFile)
{
    ASSERT_TRUE(load(example));
    clsFPCampo campo = formats.colFormatos[1].colCampos["IMPORTE"];
    campo.strDescripcionCAS = "Importe";
    campo.booImportable = false;
    ASSERT_TRUE(formats.booModificarCampo("CABECERA", campo));
    ASSERT_TRUE(formats.booGuardar(machine.path("copy.ini")));
    for (const char *file : {"formats.ini", "copy.ini"}) {
        ASSERT_TRUE(formats.booCargar(machine.path(file)));
        const clsFPCampo &loaded = formats.colFormatos[1].colCampos[2];
        EXPECT_EQ(loaded.strDescripcionCAS, "Importe");
        EXPECT_FALSE(loaded.booImportable);
        EXPECT_EQ(loaded.lngContador, 15);
        EXPECT_EQ(loaded.lngNumero, 2);
        EXPECT_EQ(formats.colFormatos[1].colCampos[1].strValorDefecto, "CAB");
    }

    EXPECT_EQ(formats.colFormatos[1].strClaveFormatoINI(), "Formato01");
    campo.lngNumero = 1;
    ASSERT_TRUE(formats.colFormatos[1].booGuardarCampo(machine.path("copy.ini"), campo));
    EXPECT_EQ(core::IniFile(machine.path("copy.ini")).value("Formato01_Campo01", "NOMBRE"),
              "IMPORTE");

    campo.strNombre = "OTRO";
    EXPECT_FALSE(formats.booModificarCampo("CABECERA", campo));
    EXPECT_EQ(machine.notices.last().text,
              "No se pudo encontrar el campo 'OTRO' del formato 'CABECERA'.");
    EXPECT_FALSE(clsFPFichero().booGuardarCampo("CABECERA", "IMPORTE"));
}

TEST_F(CustomFormatTest, KeepsFieldsWhoseNamesHaveSmallLetters)
{
    QStringList lines = example;
    lines.replaceInStrings("NOMBRE=CABECERA", "NOMBRE=Cabecera");
    lines.replaceInStrings("NOMBRE=IMPORTE", "NOMBRE=Importe");
    ASSERT_TRUE(load(lines));
    EXPECT_TRUE(formats.booGuardarCampo("Cabecera", "importe"));
    EXPECT_EQ(machine.notices.count(), 0);
}

TEST_F(CustomFormatTest, StopsAtTheFirstMissingSection)
{
    QStringList lines = example;
    lines.replaceInStrings("NUM_FORMATOS=1", "NUM_FORMATOS=999999999");
    EXPECT_FALSE(load(lines));
    ASSERT_EQ(machine.notices.count(), 1);
    EXPECT_EQ(machine.notices.last().text, "Falta la sección 'Formato02'.");

    lines = example;
    lines.replaceInStrings("LONGITUD=12", "LONGITUD=2000000000");
    EXPECT_FALSE(load(lines));
    EXPECT_TRUE(formats.colFormatos.isEmpty());

    lines = example;
    lines.replaceInStrings("P_INICIAL=4", "P_INICIAL=");
    EXPECT_FALSE(load(lines));
    EXPECT_EQ(machine.notices.last().title, "Cargar campo de formato personalizado");
    EXPECT_FALSE(formats.booCargar(machine.path("missing.ini")));
    EXPECT_EQ(machine.notices.last().title, "Cargar Formato");
}

TEST_F(CustomFormatTest, ImportsACatalogue)
{
    clsProcesadorFicheros procesador;
    ASSERT_TRUE(procesador.booFormatos_Cargar(TEST_FOLDER "/formats.txt"));
    ASSERT_TRUE(formats.booImportarFormato(procesador));
    ASSERT_EQ(formats.colFormatos.count(), 2);
    EXPECT_EQ(formats.colFormatos[2].strNombre, "A03IM");
    const clsFPFormato &imported = formats.colFormatos["S01"];
    EXPECT_EQ(imported.lnglongitud(), 39);
    EXPECT_EQ(imported.colCampos["SALDO"].strTipo, "TXT");
    EXPECT_FALSE(imported.colCampos["RELLENO"].booImportable);
    EXPECT_TRUE(imported.booIdentificarRegistro("S01"));
    // One box for each field of another type, one for the format with a table.
    EXPECT_EQ(machine.notices.count(), 4);

    clsFPFichero chosen;
    Values names;
    names.add("a03im");
    names.add(9);
    EXPECT_FALSE(chosen.booImportarFormato(procesador, &names));
    EXPECT_EQ(chosen.colFormatos.count(), 1);
}
