#include "platform/core/error.h"
#include "platform/core/numbers.h"
#include "tests/support/environment.h"

#include <QLocale>

using namespace core;

TEST(Currency, StaysExactToTheEndOfItsRange)
{
    const Currency largest = Currency::scaled(std::numeric_limits<qint64>::max());
    EXPECT_EQ(plainText(largest), "922337203685477.5807");
    EXPECT_EQ(plainText(storedAmount("922337203685477.5807")), "922337203685477.5807");
    EXPECT_THROW(largest + Currency::scaled(1), Error);
    EXPECT_THROW(largest * 2, Error);
    EXPECT_THROW(Currency(922337203685478), Error);
    EXPECT_THROW(Currency(1e15), Error);
    EXPECT_EQ(Currency(0.00005), Currency());
    EXPECT_EQ(Currency(1.03125), Currency::scaled(10312));
}

TEST(Currency, MultipliesExactlyWithHalvesToTheEvenNeighbour)
{
    const auto scaled = [](qint64 a, qint64 b) {
        return (Currency::scaled(a) * Currency::scaled(b)).scaled();
    };
    EXPECT_EQ(scaled(5, 1000), 0);
    EXPECT_EQ(scaled(15, 1000), 2);
    EXPECT_EQ(scaled(-15, 1000), -2);
    EXPECT_EQ(scaled(-25, 1000), -2);
    EXPECT_EQ(scaled(12345678901234, 10000), 12345678901234);
}

TEST(Numbers, ReadTheLeadingNumber)
{
    const struct {
        const char *text;
        double number;
    } cases[] = {{"12abc", 12}, {"1,5", 1},    {"", 0},       {" - 1 2.5", -12.5},
                 {"x1", 0},     {"2E3", 2000}, {"2Ex", 2},    {"\t7\n", 7},
                 {".5", 0.5},   {"+", 0},      {"1.2.3", 1.2}};
    for (const auto &[text, number] : cases)
        EXPECT_EQ(leadingNumber(QString(text)), number) << text;
    EXPECT_THROW(leadingNumber(u"1E999"), Error);
}

TEST(Numbers, ReadTheSpanishForm)
{
    const struct {
        const char *text;
        std::optional<double> number;
    } cases[] = {{"1.234,56", 1234.56},
                 {"1234,56", 1234.56},
                 {"-5", -5},
                 {",5", 0.5},
                 {" 7 ", 7},
                 {"1.5", std::nullopt},
                 {"", std::nullopt},
                 {"1,2,3", std::nullopt},
                 {"12a", std::nullopt},
                 {"1.2345", std::nullopt}};
    for (const auto &[text, number] : cases)
        EXPECT_EQ(strictNumber(QString(text)), number) << text;
}

TEST(Numbers, ReadStoredAmounts)
{
    const struct {
        const char *text;
        qint64 scaled;
    } cases[] = {
        {"1234.5", 12345000}, {"1234,5", 12345000}, {"-0.5", -5000}, {"-.5", -5000},
        {"0,5", 5000},        {"0.123456", 1235},   {"", 0},         {"99999999999999999", 0},
        {"-0,25", -2500}};
    for (const auto &[text, scaled] : cases)
        EXPECT_EQ(storedAmount(text).scaled(), scaled) << text;
}

TEST(Numbers, AreWrittenAlikeUnderAnyLocale)
{
    const QLocale before;
    for (const auto &locale : {QLocale("en_US"), QLocale("de_CH"), QLocale("es_ES")}) {
        QLocale::setDefault(locale);
        EXPECT_EQ(spanishText(Currency(1234.5)), "1.234,50");
    }
    QLocale::setDefault(before);

    EXPECT_EQ(spanishText(-1234567.0, 0), "-1.234.567");
    EXPECT_EQ(spanishText(1.005), "1,01");
    EXPECT_EQ(spanishText(999.995), "1.000,00");
    EXPECT_EQ(patternText(7, "0000"), "0007");
    EXPECT_EQ(patternText(0, "###,###,##0"), "0");
    EXPECT_EQ(patternText(32.5, "#0.0000"), "32,5000");
    EXPECT_EQ(patternText(-42, "+000000"), "-000042");
    EXPECT_EQ(patternText(42, "+000000"), "+000042");
    EXPECT_EQ(plainText(Currency(-0.5)), "-0.5");
    EXPECT_EQ(plainText(0.1), "0.1");
}
