#include "files/ClsCampo.h"
#include "tests/support/environment.h"

using namespace files;

namespace {

constexpr const char *refused = nullptr;

// A definition with its keys, as an editor of formats hands it over.
Values definition(const QString &type, const QString &length, const QString &fixed = {})
{
    Values datos;
    datos.add("-", "CPO_CON");
    datos.add("CAMPO", "CPO_NOM");
    datos.add(type, "CPO_TIP");
    datos.add(length, "CPO_LON");
    datos.add(fixed, "CPO_CIE");
    for (const char *key : {"CPO_DEF", "CPO_DES", "CPO_OBL", "CPO_OBJ", "CPO_PRO", "CPO_VIS"})
        datos.add("", key);
    return datos;
}

void change(Values &datos, const char *key, const QString &text)
{
    datos[key] = text;
}

ClsCampo field(const QString &type, int length, const QString &fixed = {})
{
    ClsCampo campo;
    campo.AsignarPropiedades(definition(type, QString::number(length), fixed), true);
    qsizetype inicial = 1;
    campo.booAgregar_LngIni_Campos(false, inicial, 0);
    return campo;
}

} // namespace

using FieldTest = support::Test;

TEST_F(FieldTest, FormatsValuesByTypeOrRefusesThem)
{
    const struct {
        const char *type;
        int length;
        const char *value;
        const char *text; // "refused" gives the field's zeros and a box
        const char *zeros = nullptr;
    } cases[] = {
        {"CENT", 10, "1234.5", "0000123450"},
        {"CENT", 10, "1234.56", "0000123456"},
        {"CENT", 10, "+1234.5", "0000123450"},
        {"CENT", 10, "0.10", "0000000010"},
        {"CENT", 10, "12345678.5", "1234567850"},
        {"CENT", 10, "1234.500", "0000123450"},
        {"CENT", 10, "", "0000000000"},
        {"CENT", 10, "1234.567", refused, "0000000000"},
        {"CENT", 10, "-1234.5", refused, "0000000000"},
        {"CENT", 10, "1234,5", refused, "0000000000"},
        {"CENT", 10, "123456789.5", refused, "0000000000"},
        {"CENT", 10, " 1234.5", refused, "0000000000"},
        {"CENT", 10, "1.2.3", refused, "0000000000"},
        {"CENT+-", 10, "1234.5", "+000123450"},
        {"CENT+-", 10, "-1234.5", "-000123450"},
        {"CENT+-", 10, "", "+000000000"},
        {"CENT+-", 10, "-0", "-000000000"},
        {"CENT3", 10, "1234.5", "0001234500"},
        {"CENT3+-", 10, "-1.005", "-000001005"},
        {"DEC3", 8, "12.5", "0012.500"},
        {"DEC3", 8, "12", "0012.000"},
        {"DEC3", 8, "1.2345", refused, "0000.000"},
        {"DEC3+-", 9, "-12.5", "-0012.500"},
        {"DEC3+-", 9, "12.5", "+0012.500"},
        {"DEC3+-", 9, "1-2", refused, "+0000.000"},
        {"NUM", 5, "42", "00042"},
        {"NUM", 5, " 42 ", "00042"},
        {"NUM", 5, "000042", "00042"},
        {"NUM", 5, "4\t2\r\n", "00042"},
        {"NUM", 5, "-42", refused, "00000"},
        {"NUM", 5, "+42", refused, "00000"},
        {"NUM", 5, "4.2", refused, "00000"},
        {"NUM", 5, "123456", refused, "00000"},
        {"NUM+-", 5, "42", "+0042"},
        {"NUM+-", 5, "-42", "-0042"},
        {"NUM+-", 5, "", "+0000"},
        {"NUM+-", 5, "-", refused, "+0000"},
        {"NUM+-", 5, "1-2", refused, "+0000"},
        {"NE+", 5, "42", "*@+00042#"},
        {"NE+-", 5, "-42", "*@-0042#"},
        {"NNE+", 5, "*&+00042#", refused, "*&+00000#"},
        {"INE+", 3, "7", "*\\+007#"},
        {"TXT", 6, "ab c", "ab c  "},
        {"TXT", 6, "  ab", "ab    "},
        {"TXT", 6, "ABCDEFGH", "ABCDEF"},
        {"TXT", 6, "N\u0303u😀→x", "Ñu??x "},
    };
    for (const auto &[type, length, value, text, zeros] : cases) {
        SCOPED_TRACE(QString("%1 %2 '%3'").arg(type).arg(length).arg(value).toStdString());
        machine.notices.clear();
        QString record;
        EXPECT_EQ(field(type, length).BooAsignarValor(record, value, 0), text != refused);
        EXPECT_EQ(record, QString(text != refused ? text : zeros));
        EXPECT_EQ(machine.notices.count(), text != refused ? 0 : 1);
    }

    QString record;
    field("DEC3", 8).BooAsignarValor(record, "1,5", 0);
    EXPECT_EQ(machine.notices.last().title, "Formatear Valor Fichero");
    EXPECT_EQ(machine.notices.last().text, "Intenta asignar un valor no numérico con 3 decimales "
                                           "'1,5' en un campo numérico 'CAMPO'");
}

TEST_F(FieldTest, ChecksItsContentInARecord)
{
    const struct {
        const char *type;
        int length;
        const char *record;
        int faults;
    } cases[] = {
        {"NUM", 4, "0012", 0},      {"NUM", 4, "00 2", 1},      {"NUM", 4, "", 0},
        {"NUM+-", 4, "+012", 0},    {"NUM+-", 4, "0012", 1},    {"NUM+-", 4, "", 1},
        {"DEC3", 6, "12.500", 0},   {"DEC3", 6, "12,500", 1},   {"DEC3", 6, "", 0},
        {"DEC3+-", 6, "+2.500", 0}, {"DEC3+-", 6, "12.500", 1}, {"CENT", 4, "ABCD", 0},
        {"NE+", 3, "*@+012#", 0},   {"NE+", 3, "*@-012#", 1},   {"NE+", 3, "", 2},
    };
    for (const auto &[type, length, record, faults] : cases) {
        Values errores;
        EXPECT_EQ(field(type, length).booVerificarRegistro(record, 0, errores), faults == 0);
        EXPECT_EQ(errores.count(), faults) << type << " '" << record << "'";
    }
}

TEST_F(FieldTest, ChecksADefinition)
{
    const struct {
        const char *type;
        const char *length;
        const char *fixed;
        const char *fault; // the first one, as key - message
    } cases[] = {
        {"TXT", "3", "A01", ""},
        {"TXT", "2", "A01",
         "CPO_CIE - La longitud del valor ciego no puede superar la longitud del campo"},
        {"TXT", "", "", "CPO_LON - La longitud de un campo no puede ser 0"},
        {"TXT", "1a", "", "CPO_LON - Dato no Numérico"},
        {"num", "4", "", "CPO_TIP - No se encuentra el tipo del campo 'num'"},
        {"NUM+-", "1", "", "CPO_LON - La longitud del campo no puede ser inferior a 2"},
        {"DEC3+-", "5", "", "CPO_LON - La longitud del campo no puede ser inferior a 6"},
        {"DEC3", "5", "", ""},
        {"DEC3", "4", "", "CPO_LON - La longitud del campo no puede ser inferior a 5"},
        {"CENT", "2", "", "CPO_LON - La longitud del campo no puede ser inferior a 3"},
        {"CENT3+-", "4", "", "CPO_LON - La longitud del campo no puede ser inferior a 5"},
        {"NUM+-", "5", "12", "CPO_CIE - Dato no Numérico con signo"},
        {"NUM+-", "5", "+12", ""},
        {"DEC3+-", "7", "1.500", "CPO_CIE - Dato no Numérico con 3 decimales"},
        {"DEC3+-", "7", "+1.500", ""},
        {"NUM", "2", "Filler", ""},
    };
    for (const auto &[type, length, fixed, fault] : cases) {
        Values errores;
        const QString expected = fault;
        EXPECT_EQ(ClsCampo::booValidarCampo(definition(type, length, fixed), errores),
                  expected.isEmpty());
        const QString found = errores.isEmpty() ? QString()
                                                : errores.inner(1).text("CAMPO") + " - " +
                                                      errores.inner(1).text("MENSAJE");
        EXPECT_EQ(found, expected) << type << length << fixed;
    }

    // A fixed value is only looked at when all else is right.
    Values datos = definition("NUM", "2", "A");
    change(datos, "CPO_CON", " 5");
    change(datos, "CPO_OBJ", "PDF");
    Values errores;
    EXPECT_FALSE(ClsCampo::booValidarCampo(datos, errores));
    ASSERT_EQ(errores.count(), 2);
    EXPECT_EQ(errores.inner(1).text("MENSAJE"), "Dato No Numérico, Ni Guión");
    EXPECT_EQ(errores.inner(2).text("CAMPO"), "CPO_PRO");
}

TEST_F(FieldTest, TakesItsAttributesLeniently)
{
    Values datos = definition(" num ", "4.5", "a01");
    change(datos, "CPO_CON", " 12 ");
    change(datos, "CPO_DEF", " s");
    change(datos, "CPO_OBL", "SI");
    change(datos, "CPO_DES", " Número ");
    change(datos, "CPO_VIS", " oculto , texto");
    ClsCampo campo;
    campo.AsignarPropiedades(datos, true);
    EXPECT_EQ(campo.lngContador(), 12);
    EXPECT_EQ(campo.strTipoCampo(), "NUM");
    EXPECT_EQ(campo.intLongCampo(), 4);
    EXPECT_EQ(campo.strCampoCiego(), "A01");
    EXPECT_TRUE(campo.booDefineTipo());
    EXPECT_FALSE(campo.booObligatorio());
    EXPECT_EQ(campo.strCampoDescripcion(), " Número ");
    EXPECT_FALSE(campo.booImportable());

    // Without its last comma an attribute is none, and a length that is no number changes nothing.
    change(datos, "CPO_VIS", "FILLER");
    change(datos, "CPO_LON", "x");
    campo.AsignarPropiedades(datos, true);
    EXPECT_TRUE(campo.booImportable());
    EXPECT_EQ(campo.intLongCampo(), 4);

    datos.remove("CPO_NOM");
    campo.AsignarPropiedades(datos, true);
    EXPECT_EQ(campo.strNombreCampo(), "CAMPO");
    EXPECT_EQ(machine.notices.last().title, "Asignar Propiedades");
}
