#include "platform/core/codepage.h"
#include "platform/core/collection.h"
#include "platform/core/dates.h"
#include "platform/core/steps.h"
#include "platform/core/value.h"
#include "tests/support/environment.h"

using namespace core;

TEST(Value, ConvertsOnReading)
{
    EXPECT_EQ(Value().toText(), "");
    EXPECT_EQ(Value().toCurrency(), Currency());
    EXPECT_FALSE(Value().toDate().isValid());
    EXPECT_EQ(Value(true).toInt(), -1);
    EXPECT_EQ(Value(2.5).toInt(), 2);
    EXPECT_EQ(Value("1.234,5").toCurrency(), Currency(1234.5));
    EXPECT_EQ(Value(Currency(1234.5)).toText(), "1234,5");
    EXPECT_THROW(Value("doce").toInt(), Error);
    EXPECT_THROW(Value(3e9).toInt(), Error);
    EXPECT_THROW(Value(Null()).toText(), Error);
}

TEST(Value, OrdersNumbersBeforeTexts)
{
    EXPECT_EQ(Value(5), Value(Currency(5)));
    EXPECT_NE(Value(5), Value("5"));
    EXPECT_LT(Value(9), Value("1"));
    EXPECT_LT(Value("B"), Value("a"));
    EXPECT_LT(Value(true), Value(false));
    EXPECT_EQ(Value(), Value(0));
    EXPECT_EQ(Value(), Value(""));
    EXPECT_NE(Value(Null()), Value(Null()));
}

TEST(Collection, FindsKeysInAnyLetterCase)
{
    Collection<int> items;
    items.add(1, "AÑO");
    items.add(3);
    items.insertBefore(2, 2, "b");
    EXPECT_EQ(items["año"], 1);
    EXPECT_EQ(items["B"], 2);
    EXPECT_EQ(items[3], 3);
    try {
        items.add(4, "Año");
        FAIL();
    } catch (const Error &error) {
        EXPECT_EQ(error.number(), Error::KeyExists);
        EXPECT_TRUE(error.description().contains("Año"));
    }
    EXPECT_THROW(items[4], Error);
    EXPECT_THROW(items.remove("c"), Error);

    const Collection<int> copy = items;
    items.remove("b");
    EXPECT_EQ(items.count(), 2);
    EXPECT_EQ(copy["B"], 2);
}

TEST(Collection, LosesTheCurrentItemWhileIterating)
{
    Collection<int> items;
    for (int i = 1; i <= 5; ++i)
        items.add(i, QString::number(i));
    int visited = 0;
    for (const int item : items) {
        ++visited;
        if (item % 2)
            items.remove(QString::number(item));
    }
    EXPECT_EQ(visited, 5);
    EXPECT_EQ(items.count(), 2);
}

TEST(Dates, CarryOver)
{
    EXPECT_EQ(makeDate(2003, 13, 1), QDate(2004, 1, 1));
    EXPECT_EQ(makeDate(2003, 1, 32), QDate(2003, 2, 1));
    EXPECT_EQ(makeDate(2003, 0, 0), QDate(2002, 11, 30));
    EXPECT_EQ(makeDate(2003, -12, 1), QDate(2001, 12, 1));
    EXPECT_EQ(readDate("9-5-2003"), QDate(2003, 5, 9));
    EXPECT_FALSE(readDate("31/02/2003").isValid());
    EXPECT_EQ(dateSerial(QDate(2003, 12, 31)), 37986);
}

TEST(CodePage, KeepsOneCharacterAByte)
{
    QByteArray all;
    for (int code = 0; code < 256; ++code)
        all += static_cast<char>(code);
    EXPECT_EQ(toAnsi(fromAnsi(all)), all);
    EXPECT_EQ(toOem(fromOem(all)), all);
    EXPECT_EQ(toAnsi("N\u0303andú €").size(), 7);
    EXPECT_EQ(ansiText("a😀b→"), "a?b?");
    EXPECT_EQ(upper("ßñé"), "ßÑÉ");
}

using StepsTest = support::Test;

TEST_F(StepsTest, GoOnAfterAFailure)
{
    Steps steps("Validar");
    bool reached = false;
    steps.run([] { throw Error(Error::Overflow); });
    steps.run([&] { reached = true; });
    EXPECT_TRUE(reached);
    EXPECT_FALSE(steps.ok());
    EXPECT_FALSE(steps.met([]() -> bool { throw Error(Error::TypeMismatch, "Roto"); }));
    ASSERT_EQ(machine.notices.count(), 2);
    EXPECT_EQ(machine.notices.last().title, "Validar");
    EXPECT_EQ(machine.notices.last().text, "Roto");

    Steps numbered("[ServApp]: Iniciar", Steps::Box::Numbered);
    numbered.run([] { throw Error(Error::NoObject, "Falta"); });
    EXPECT_EQ(machine.notices.last().text, "[91]:Falta");
}
