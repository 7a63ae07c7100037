#include "general/KVG_COMUN.h"
#include "platform/core/textfile.h"
#include "tests/support/environment.h"

using namespace general;
using core::Currency;

TEST(KVG_COMUN, TakesPathsApart)
{
    const struct {
        const char *path, *folder, *file, *extension, *name;
    } cases[] = {{" C:\\DATOS\\F.TXT ", "C:\\DATOS\\", "F.TXT", "TXT", "F"},
                 {"/datos/Año.mdb", "/datos/", "Año.mdb", "mdb", "Año"},
                 {"F.TXT", "", "F.TXT", "TXT", "F"},
                 {"C:\\DATOS\\", "C:\\DATOS\\", "", "", ""},
                 {"C:\\A.B\\NOMBRE", "C:\\A.B\\", "NOMBRE", "NOMBRE", "NOMBRE"},
                 {"X.tar.gz", "", "X.tar.gz", "gz", "X.tar"},
                 {".ini", "", ".ini", "ini", ""},
                 {"X.", "", "X.", "", "X"}};
    for (const auto &[path, folder, file, extension, name] : cases) {
        EXPECT_EQ(strExtraerRuta(path), folder);
        EXPECT_EQ(strExtraerFichero(path), file);
        EXPECT_EQ(strExtraerExtension(path), extension);
        EXPECT_EQ(strExtraerNombreSinExtension(path), name);
    }
    EXPECT_EQ(strCambiarExtension("C:\\D\\R.MDB", "BAK"), "C:\\D\\R.BAK");
    EXPECT_EQ(strCambiarExtension("R.MDB", ""), "R.");
    EXPECT_EQ(strComponerRuta(" /d ", "F"), "/d/F");
    EXPECT_EQ(strComponerRuta("/d/", "\\F"), "/d/F");
    EXPECT_EQ(strComponerRuta("/d", ""), "/d/");
    EXPECT_EQ(strComponerRuta("", " F "), "F");
}

TEST(KVG_COMUN, ReadsAmounts)
{
    const struct {
        const char *text, *kind;
        double screen, database;
    } cases[] = {{"1.234,56", "E", 1234.56, 1234.56},
                 {"1234,5", "E", 1234.5, 1234.5},
                 {"-1.234,567", "E", -1234.57, -1234.57},
                 {"1.5", "E", 15, 1.5},
                 {"1.234", "E", 1234, 1.23},
                 {"12,3,4", "E", 123.4, 123.4},
                 {"", "E", 0, 0},
                 {" abc ", "E", 0, 0},
                 {"0,005", "E", 0.01, 0.01},
                 {"0,0049", "E", 0, 0},
                 {"- 0,5", "P", -1, -1},
                 {"2,5", "P", 3, 3}};
    for (const auto &[text, kind, screen, database] : cases) {
        EXPECT_EQ(curPAN_VAL(text, kind), Currency(screen)) << text;
        EXPECT_EQ(curBAS_VAL(text, kind), Currency(database)) << text;
    }

    const std::pair<const char *, const char *> formal[] = {
        {"+0012,500", "12.5"}, {"-0", "0"},           {"-", "0"}, {"", "0"},
        {"1.234", "1.234"},    {"1 234,50", "1234.5"}};
    for (const auto &[text, expected] : formal)
        EXPECT_EQ(strFormalizarValorBaseDatos(text), expected) << text;
}

TEST(KVG_COMUN, WritesAmounts)
{
    const struct {
        double amount;
        const char *kind, *database, *screen, *file;
    } cases[] = {{1234.5, "E", "1234.5", "1.234,50", "123450"},
                 {-1234.567, "E", "-1234.57", "-1.234,57", "123457"},
                 {1234567.891, "E", "1234567.89", "1.234.567,89", "123456789"},
                 {100, "E", "100", "100,00", "10000"},
                 {-0.5, "E", "-0.5", "-0,50", "050"},
                 {0.005, "E", "0.01", "0,01", "001"},
                 {-0.004, "E", "0", "", "0"},
                 {1234.5, "P", "1235", "1.235", "1235"}};
    for (const auto &[amount, kind, database, screen, file] : cases) {
        EXPECT_EQ(strCurrencyVAL_BAS(Currency(amount), kind), database);
        EXPECT_EQ(strCurrencyVAL_PAN(Currency(amount), kind), screen);
        EXPECT_EQ(strCurrencyVAL_FIC(Currency(amount), kind), file);
    }
}

TEST(KVG_COMUN, SplitsNumbers)
{
    const struct {
        const char *text, *sign, *whole, *decimals;
    } cases[] = {{"1.234,56", "", "1234", "56"},
                 {" -1.5", "-", "1", "5"},
                 {"1.234.567", "", "1234567", ""},
                 {"+007,50", "+", "007", "50"},
                 {"", "", "", ""}};
    for (const auto &[text, sign, whole, decimals] : cases) {
        QString parts[] = {"?", "?", "?"};
        voidTrocearNumero(text, parts[0], parts[1], parts[2]);
        EXPECT_EQ(parts[0], sign) << text;
        EXPECT_EQ(parts[1], whole) << text;
        EXPECT_EQ(parts[2], decimals) << text;
    }
}

TEST(KVG_COMUN, PutsNumbersTogether)
{
    QString sign, whole, decimals;
    voidTrocearNumeroSeparador(" -01.234,50", u',', sign, whole, decimals);
    const std::pair<QString, const char *> cases[] = {
        {sign + ' ' + whole + ' ' + decimals, "- 1234 5"},
        {strCurrencyVAL_BAS(curCrearCurrency("-", "12", "345", "E"), "E"), "-12.35"},
        {StrValorPantalla("-", "01234", "5", 2, true), "-1.234,50"},
        {StrValorPantalla("+", "1234", "567", 2, false), "1234,56"},
        {StrValorPantalla("", "", "00", 2, true), ""},
        {StrValorPantalla("", "7", "9", 0, true), "7"},
        {strRedondearDecimales("345", 2), "0.35"},
        {strRedondearDecimales("995", 2), "1"},
        {QString::number(lngPotencia(10, 3) + lngPotencia(10, -1)), "1000"},
        {strEliminarCaracteresNoNumericos("A-1.2"), "12"},
        {strEliminarCaracteresNoNumericos("A"), "0"},
        {strEliminarCerosIzquierda("007") + strEliminarCerosIzquierda("000"), "70"},
        {strEliminarCerosDerecha("500") + strEliminarCerosDerecha("000"), "50"},
        {strIncorporarSeparadoresDeMiles(" 1234567", "."), "1.234.567"},
        {strEliminarSeparadoresDeMiles("1.234 .", u'.'), "1234"},
        {QString::number(strBurcarCaracterDesdeElFinal("A\\B\\C", u'\\')), "4"}};
    for (const auto &[found, expected] : cases)
        EXPECT_EQ(found, expected);
}

TEST(KVG_COMUN, JustifiesTexts)
{
    const struct {
        const char *text;
        int kind, alignment, width;
        const char *expected;
    } cases[] = {{" ABC", 31, 11, 5, "ABC  "},  {"ABC", 31, 10, 5, "  ABC"},
                 {"ABC", 31, 12, 6, " ABC  "},  {"ABCDEFG", 31, 10, 4, "ABCD"},
                 {"-123", 33, 10, 6, "000123"}, {"1234567", 33, 10, 4, "4567"},
                 {"AB CDEF", 31, 11, 3, "AB "}};
    for (const auto &[text, kind, alignment, width, expected] : cases)
        EXPECT_EQ(strJustificar(text, kind, alignment, width), expected) << text;
}

using KVG_COMUNTest = support::Test;

TEST_F(KVG_COMUNTest, TellsAnAmountBeyondTheRange)
{
    EXPECT_EQ(curBAS_VAL("922337203685478.5", "E", "Conversiones"), Currency());
    EXPECT_EQ(machine.notices.last().title, "Conversiones:curCrearCurrency");
    EXPECT_EQ(curPAN_VAL("922.337.203.685.477,58", "E").scaled(), 9223372036854775800);
    EXPECT_EQ(machine.notices.count(), 1);
}

TEST_F(KVG_COMUNTest, MakesRowKeys)
{
    EXPECT_EQ(strClaveTemporal(), "2004070110300002");
    EXPECT_EQ(strClaveTemporal(), "2004070110300003");
}

TEST_F(KVG_COMUNTest, WorksOnFiles)
{
    const QString folder = machine.path("A/B");
    EXPECT_TRUE(booCrearRuta(folder));
    EXPECT_TRUE(booCrearRuta(folder));
    EXPECT_FALSE(booCrearDirectorio(folder));
    EXPECT_TRUE(booEsDirectorio(folder));

    const QString file = strComponerRuta(folder, "uno.txt");
    EXPECT_FALSE(booCopiarFichero(file, machine.path("dos.txt")));
    const QString text = machine.notices.last().text;
    EXPECT_EQ(machine.notices.last().title, "KGV_COMUN:booCopiarFichero");
    EXPECT_TRUE(text.startsWith("Origen: " + file + "\r\nDestino: ")) << text.toStdString();

    core::appendLine(file, "texto");
    EXPECT_TRUE(booCopiarFichero(file, machine.path("dos.txt")));
    EXPECT_TRUE(booExisteFichero(machine.path("DOS.TXT")));
    EXPECT_TRUE(booBorrarFichero(file));
    EXPECT_FALSE(booBorrarFichero(file));
    EXPECT_EQ(machine.notices.count(), 1);
}

TEST_F(KVG_COMUNTest, KeepsIniValues)
{
    const QString file = machine.path("JV200.INI");
    const QString value(400, u'ñ');
    EXPECT_EQ(strLeerINI(file, "General", "Ruta", " S "), "S");
    EXPECT_TRUE(EscribirINI(file, "General", "Ruta", value));
    EXPECT_EQ(strLeerINI(file, "GENERAL", "ruta", "S"), value);
    EXPECT_EQ(machine.notices.count(), 0);
    EXPECT_FALSE(EscribirINI(machine.path("falta/JV200.INI/x"), "General", "Ruta", value));
    EXPECT_EQ(machine.notices.count(), 1);
}
