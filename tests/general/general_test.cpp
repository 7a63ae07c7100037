#include "general/General.h"
#include "platform/core/numbers.h"
#include "tests/support/environment.h"

using namespace general;
using core::Currency;

TEST(General, RoundsHalvesUpwards)
{
    const struct {
        double number;
        int decimals;
        double rounded;
    } numbers[] = {{2.5, 0, 3},      {-2.5, 0, -2},    {-2.6, 0, -3}, {2.4449, 2, 2.44},
                   {1250, -2, 1300}, {1234, -2, 1200}, {7, 0, 7},     {1.005, 2, 1.00},
                   {1e300, -400, 0}, {1e-5, 400, 0}};
    for (const auto &[number, decimals, rounded] : numbers)
        EXPECT_EQ(dblRound(number, decimals), rounded) << number;

    const struct {
        const char *amount;
        int decimals;
        const char *rounded;
    } amounts[] = {{"2.345", 2, "2.35"},
                   {"-2.345", 2, "-2.34"},
                   {"1.005", 2, "1.01"},
                   {"2.34", 4, "2.34"},
                   {"-0.5", 0, "0"},
                   {"1250", -2, "1300"},
                   {"1249.9999", -2, "1200"},
                   {"9300000000000.55", 1, "9300000000000.6"},
                   {"922337203685477.5807", 2, "922337203685477.58"},
                   {"-922337203685477.5808", 2, "-922337203685477.58"},
                   {"5", -20, "0"}};
    for (const auto &[amount, decimals, rounded] : amounts)
        EXPECT_EQ(core::plainText(curRound(core::storedAmount(amount), decimals)), rounded)
            << amount;
    EXPECT_THROW(curRound(core::storedAmount("922337203685477.5807"), 0), core::Error);
}

TEST(General, CutsDownwards)
{
    EXPECT_EQ(dblTruncar(2.579, 2), 2.57);
    EXPECT_EQ(dblTruncar(-2.571, 2), -2.58);
    EXPECT_EQ(dblTruncar(-2.57, 1), -2.6);
    EXPECT_EQ(dblTruncar(5, -1), 5);
    EXPECT_EQ(dblTruncar(2.5, 400), 2.5);
}

TEST(General, AlignsNumbersAndTexts)
{
    EXPECT_EQ(strAlinNumeroDer("-7", 4), "-007");
    EXPECT_EQ(strAlinNumeroDer("-12", 5), "-0012");
    EXPECT_EQ(strAlinNumeroDer("12345", 3), "345");
    EXPECT_EQ(strAlinNumeroDer("-7", 1), "-");
    EXPECT_EQ(strAlinNumeroDer("-7", 0), "-7");
    EXPECT_EQ(strAlinNumeroIzq("12", 4), "1200");
    EXPECT_EQ(strAlinNumeroIzq("+12345", 4), "+123");
    EXPECT_EQ(strAlinNumeroIzq("7", 3, ""), "7");

    EXPECT_EQ(strAlinCadenaIzq("ab", 4), "ab  ");
    EXPECT_EQ(strAlinCadenaDer("ab", 4, "*-"), "**ab");
    EXPECT_EQ(strAlinCadenaDer("abc", 2), "bc");
    EXPECT_EQ(strAlinCadenaDer("abc", -1), "abc");
    EXPECT_EQ(strAlinCadenaCen("ab", 3, "*"), "*ab");
    EXPECT_EQ(strAlinCadenaCen("ab", 5, "*"), "*ab**");
    EXPECT_EQ(strAlinCadenaCen("ab", 7, "*"), "***ab**");
    EXPECT_EQ(strAlinCadenaCen("ab", 9, "*"), "***ab****");
    EXPECT_EQ(strAlinCadenaCen("ab", 6, "*"), "**ab**");
    EXPECT_EQ(strAlinCadenaCen("abc", 2), "ab");
}

TEST(General, SplitsTexts)
{
    const struct {
        const char *text;
        int count;
        QStringList pieces;
    } cases[] = {{"a|b|", 2, {"a", "b"}},
                 {"a||b", 3, {"a", "", "b"}},
                 {"|a", 2, {"", "a"}},
                 {"|", 1, {""}},
                 {"", 0, {""}}};
    for (const auto &[text, count, pieces] : cases) {
        QStringList found;
        EXPECT_EQ(intTrocear(text, "|", found), count) << text;
        EXPECT_EQ(found, pieces) << text;
    }
}

TEST(General, ReplacesTexts)
{
    EXPECT_EQ(strSustituirString("Abcabc", "a", "x"), "Abcxbc");
    EXPECT_EQ(strSustituirString("Abcabc", "a", "x", false, -1), "xbcxbc");
    EXPECT_EQ(strSustituirString("Abcabc", "a", "x", true, 0), "Abcabc");
    EXPECT_EQ(strSustituirString("1.000.000", ".", "", true, -1), "1000000");
    EXPECT_EQ(strSustituirString("aaaa", "aa", "a", true, -1), "a");
    EXPECT_EQ(strSustituirString("O'Hara's", "'", "''", true, -1), "O''Hara''s");
}

TEST(General, ConvertsBetweenTheCodePages)
{
    EXPECT_EQ(strAnsiToOem("año"), "a¤o");
    EXPECT_EQ(strOemToAnsi("a¤o"), "año");
}

TEST(General, EmptiesCollections)
{
    auto items = std::make_shared<core::Collection<int>>();
    EXPECT_EQ(lngClearColeccion(*items), 0);
    items->add(1);
    items->add(2);
    EXPECT_EQ(lngBorrarColeccion(items), 2);
    EXPECT_EQ(items, nullptr);
    EXPECT_EQ(lngBorrarColeccion(items), 0);
}

using GeneralTest = support::Test;

TEST_F(GeneralTest, ReadsAndWritesIniFiles)
{
    const QString ini = machine.path("a.ini");
    QStringList keys;
    EXPECT_EQ(INI_intLeerSeccion(ini, "a", keys), 0);
    EXPECT_EQ(keys, QStringList(""));
    EXPECT_EQ(INI_strLeerString(ini, "a", "b", "x"), "x");
    const QString longPath = QString("/ñ").repeated(200);
    EXPECT_NE(INI_intEscribirString(ini, "a", "b", longPath), 0);
    EXPECT_EQ(INI_strLeerString(ini, "a", "b", "x"), longPath);
    EXPECT_EQ(INI_intLeerSeccion(ini, "a", keys), 1);
    EXPECT_EQ(INI_intEscribirString(machine.path("falta/a.ini"), "a", "b", "c"), 0);
    EXPECT_TRUE(booExisteFile(ini));
    EXPECT_TRUE(booExisteFile(machine.path("")));
    EXPECT_FALSE(booExisteFile(" "));
    EXPECT_TRUE(booExisteFile(strGetTempPath()));
}
