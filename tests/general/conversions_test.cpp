#include "general/FuncConversionYColecciones.h"
#include "platform/core/numbers.h"
#include "tests/support/environment.h"

using namespace general;

TEST(Conversions, AmountsOfTexts)
{
    using Conversion = core::Currency (*)(const QString &, int);
    const Conversion texto = [](const QString &t, int) { return curTextoACurrency(t); };
    const Conversion centimos = [](const QString &t, int) { return curFIC_MEM(t); };
    const struct {
        Conversion conversion;
        const char *text;
        int decimals;
        const char *amount;
    } cases[] = {{curPAN_MEM, "1.234,567", 2, "1234.57"},
                 {curPAN_MEM, "12,34567", 4, "12.3456"}, // cut, then rounded
                 {curPAN_MEM, "-0,005", 2, "-0.01"},
                 {curPAN_MEM, " +1 234,5 ", 2, "1234.5"},
                 {curPAN_MEM, "", 2, "0"},
                 {curPAN_MEM, "abc", 2, "0"},
                 {curBAS_MEM, "1234.5", 3, "1234.5"},
                 {curBAS_MEM, "1.234.5", 3, "1234.5"},
                 {curBAS_MEM, "025.500", 3, "25.5"},
                 {texto, "1234.5", 2, "1234.5"},
                 {texto, "-00000012345", 2, "-12345"},
                 {centimos, "-00000012345", 2, "-123.45"},
                 {centimos, "99999999999999", 2, "999999999999.99"}};
    for (const auto &[conversion, text, decimals, amount] : cases)
        EXPECT_EQ(core::plainText(conversion(text, decimals)), amount) << text;
    EXPECT_EQ(strQuitarDecimalesYMiles("-1.234,56"), "-123456");
}

TEST(Conversions, Dates)
{
    const struct {
        const char *text, *strict, *lenient;
    } cases[] = {{"010203", "01-02-2003", "01/02/2003"},
                 {"1/2/75", "01-02-1975", "01/02/1975"},
                 {"31022003", "", "31/02/2003"},
                 {"2003-02-01", "", ""},
                 {"01.13.2003", "", ""},
                 {"00000000", "", ""},
                 {" 5-3-2003 ", "05-03-2003", "05/03/2003"},
                 {"", "", ""}};
    for (const auto &[text, strict, lenient] : cases) {
        EXPECT_EQ(strFormatearFecha(text), strict) << text;
        EXPECT_EQ(strFormatearFecha(text, u'/', Meses::De31Dias), lenient) << text;
    }
}

TEST(Conversions, Times)
{
    const std::pair<const char *, const char *> cases[] = {
        {"23:59:59", "23:59:59"},  {"24:00:00", ""}, {"9:5", "09:05:00"},
        {" 7 : 30 h", "07:30:00"}, {"12:60:00", ""}, {"99999999999:0", ""},
        {"1:2:3:4", ""},           {"", ""}};
    for (const auto &[text, time] : cases)
        EXPECT_EQ(strFormatearHora(text), time) << text;
}

TEST(Conversions, Marks)
{
    for (const char *marked : {"S", " x ", "X"})
        EXPECT_TRUE(booMarcado(marked));
    for (const char *other : {"", "N", "SI"})
        EXPECT_FALSE(booMarcado(other));
}
