/*
 * Follows a value through its forms: the typed value, the stored text, the text shown, the text to
 * edit and the text somebody types. The first tests convert between typed values and stored text
 * alone; the FieldType tests put display settings and a list of values on top of the same storage.
 * Most cases sit in tables run by one loop, and a failing row prints at least its kind.
 */
#include "platform/core/steps.h"
#include "services/clsListaValores.h"
#include "services/clsTipoPublico.h"
#include "tests/support/environment.h"

namespace services {
namespace {

// The second digit count is what an IM field falls back on when its settings name no decimals, so
// the default of 2 is behind results such as "1.234,50".
std::shared_ptr<const clsTipoPrivado> storage(const char *key, int decimals = 2)
{
    return std::make_shared<clsTipoPrivado>(
        key, nullptr, std::make_shared<DigitosImporte>(DigitosImporte{12, decimals}));
}

TEST(StoredForm, IsWrittenInOneWayForEachValue)
{
    // A negative fraction loses its leading zero and a positive one keeps it: -0.5 gives "-.5",
    // 0.5 gives "0.5". NE rounds a half to the even neighbour, so 2.5 becomes 2 but 3.5 becomes 4.
    // An empty amount is stored as "0", while an empty date, flag or text stays "".
    const struct {
        const char *kind;
        core::Value value;
        const char *stored;
    } cases[] = {
        {"IM", core::Currency(0.5), "0.5"},
        {"IM", core::Currency(-0.5), "-.5"},
        {"IM", core::Currency(12.5), "12.5"},
        {"ND", 100, "100"},
        {"IM", {}, "0"},
        {"NE", 2.5, "2"},
        {"NE", 3.5, "4"},
        {"NB", -0.25, "-.25"},
        {"NB", 1234.5678901, "1234.5678901"},
        {"FE", QDate(2003, 5, 9), "20030509"},
        {"FE", {}, ""},
        {"FE", core::Null(), ""},
        {"BO", true, "1"},
        {"BO", false, "0"},
        {"BO", {}, ""},
        {"TX", " O'Neil ", " O'Neil "},
        {"TX", {}, ""},
        {"LREG", {}, ""},
    };
    for (const auto &[kind, value, stored] : cases)
        EXPECT_EQ(storage(kind)->strToXValor(value), stored) << kind;
    // Null is accepted for a date but not for a number, and 3e9 lies beyond a signed 32-bit
    // integer, which ends at 2147483647.
    EXPECT_THROW(storage("NE")->strToXValor(core::Null()), core::Error);
    EXPECT_THROW(storage("NE")->strToXValor(3e9), core::Error);
}

TEST(StoredForm, IsReadBackGenerously)
{
    // Reading accepts more than writing produces: comma or point as decimal sign, blanks before a
    // number and letters after it. Amounts are rounded to four decimals, 0.123456 to 0.1235. A
    // month or day that is too high rolls over, so 20031301 is 1 January 2004, but text without
    // digits gives an invalid date.
    const struct {
        const char *kind;
        const char *stored;
        core::Value value;
    } cases[] = {
        {"IM", "1234.5", core::Currency(1234.5)},
        {"IM", "1234,50", core::Currency(1234.5)},
        {"IM", "-.5", core::Currency(-0.5)},
        {"IM", "-0,25", core::Currency(-0.25)},
        {"IM", "0,25", core::Currency(0.25)},
        {"IM", "0.123456", core::Currency(0.1235)},
        {"IM", "", 0},
        {"NE", "12.5", 12},
        {"NE", " 7x", 7},
        {"FE", "20031231", QDate(2003, 12, 31)},
        {"FE", "20031301", QDate(2004, 1, 1)},
        {"FE", "20030132", QDate(2003, 2, 1)},
        {"FE", "", QDate()},
        {"FE", "abcdefgh", QDate()},
        {"BO", "1", true},
        {"BO", "0", false},
        {"BO", "true", false},
    };
    for (const auto &[kind, stored, value] : cases)
        EXPECT_EQ(storage(kind)->varXValorTo(stored), value) << kind << ' ' << stored;
    // An empty flag is a third state, neither true nor false, and so must not be read as "0".
    EXPECT_TRUE(storage("BO")->varXValorTo("").isEmpty());
    EXPECT_THROW(storage("NE")->varXValorTo("99999999999"), core::Error);
}

class FieldType : public support::Test {
protected:
    using Settings = clsTipoPublico::Ajustes;

    static Settings amount()
    {
        return {.SEPARADORDECIMAL = ",", .SEPARADORMILES = ".", .SIGNO = "S"};
    }
    static Settings date() { return {.SEPARADOR = "/"}; }

    // Each entry has a text, an outer value and an inner one. "F" has no inner value, so it is
    // stored as "F" itself; "V" is switched off and must not be offered by a fixed list. The
    // lookup returns this list for whatever name is asked, and its capture keeps the list alive
    // after the function returns.
    static clsTipoPublico type(const char *kind, Settings settings)
    {
        const auto list = std::make_shared<clsListaValores>("LISTA");
        list->Add("1 %", "1", "1");
        list->Add("32,5 %", "32,5", "32.5");
        list->Add("Física", "F", "");
        list->Add("Vieja", "V", "viejo");
        list->booActivo("V", false);
        return clsTipoPublico("T", storage(kind), std::move(settings),
                              [list](const QString &) { return list; });
    }
};

TEST_F(FieldType, ShowsStoredValues)
{
    Settings withZero = amount();
    withZero.MostrarCero = "S";
    Settings limited = withZero;
    // Built on withZero so that the value above the maximum can be seen to turn into zero: 1000.01
    // shows "0,00" and not a blank.
    limited.Maximo = 1000;
    Settings yearFirst = date();
    yearFirst.FORMATO = "AMD";
    Settings listed = {.LISTAVALORES = "LISTA"};
    Settings fixed = {.LISTAVALORES = "LISTA", .LISTAFIJA = "S"};
    Settings rate = amount();
    rate.LISTAVALORES = "LISTA";
    rate.LISTAFIJA = "S";
    // Surplus decimals are cut and not rounded: -1234.567 shows ",56". An impossible day such as
    // 20030532 shows nothing here, although varXValorTo would roll it over. A value found in the
    // list is shown as the list writes it, "32,5" and not "32,50"; an unknown one survives in an
    // open list and vanishes in a fixed one.
    const struct {
        const char *kind;
        Settings settings;
        const char *stored;
        const char *shown;
    } cases[] = {
        {"IM", amount(), "1234.5", "1.234,50"},
        {"IM", amount(), "-1234.567", "-1.234,56"},
        {"IM", amount(), "-.5", "-0,50"},
        {"IM", amount(), "0", ""},
        {"IM", withZero, "0", "0,00"},
        {"IM", limited, "1000.01", "0,00"},
        {"FE", date(), "20030509", "09/05/2003"},
        {"FE", {}, "20030509", "09052003"},
        {"FE", yearFirst, "20030509", "2003/05/09"},
        {"FE", date(), "20030532", ""},
        {"TX", {}, "camión", "camión"},
        {"TX", listed, "f", "F"},
        {"TX", listed, "otro", "otro"},
        {"TX", fixed, "otro", ""},
        {"TX", fixed, "viejo", ""},
        {"IM", rate, "32.5", "32,5"},
        {"IM", rate, "2", ""},
        {"BO", {}, "1", "1"},
    };
    for (const auto &[kind, settings, stored, shown] : cases)
        EXPECT_EQ(type(kind, settings).strXtoPValor(stored), shown) << kind << ' ' << stored;
}

TEST_F(FieldType, ReadsWhatIsShown)
{
    Settings fixed = {.LISTAVALORES = "LISTA", .LISTAFIJA = "S"};
    Settings rate = amount();
    rate.LISTAVALORES = "LISTA";
    Settings yearFirst = date();
    yearFirst.FORMATO = "AMD";
    // Amounts keep all their decimals on this way, "1234.50", where strToXValor would write
    // "1234.5".
    const struct {
        const char *kind;
        Settings settings;
        const char *shown;
        const char *stored;
    } cases[] = {
        {"IM", amount(), "1.234,50", "1234.50"},
        {"IM", amount(), "", "0.00"},
        {"IM", rate, "32,5", "32.5"},
        {"IM", rate, "40,00", "40.00"}, // the list is open: what it lacks must not be lost
        {"FE", date(), "31/12/2003", "20031231"},
        {"FE", yearFirst, "2003/12/31", "20031231"},
        {"FE", date(), "", ""},
        {"TX", fixed, "F", "F"},
        {"TX", fixed, "X", ""},
        {"TX", {.LISTAVALORES = "LISTA"}, "X", "X"},
    };
    for (const auto &[kind, settings, shown, stored] : cases)
        EXPECT_EQ(type(kind, settings).strPtoXValor(shown), stored) << kind << ' ' << shown;
}

TEST_F(FieldType, GivesTheTextToEdit)
{
    // Editing drops the thousands separators. Blank input still gives a text with its full layout:
    // zeros for numbers, and for a date two, two and four blanks around the separators.
    EXPECT_EQ(type("IM", amount()).strPtoEValor("1.234,56"), "1234,56");
    EXPECT_EQ(type("IM", amount()).strPtoEValor(""), "0,00");
    EXPECT_EQ(type("NE", {}).strPtoEValor(" "), "0");
    EXPECT_EQ(type("FE", date()).strPtoEValor(""), "  /  /    ");
    EXPECT_EQ(type("FE", {}).strPtoEValor(""), "        ");
    EXPECT_EQ(type("TX", {}).strPtoEValor("camión"), "camión");
}

TEST_F(FieldType, TakesTypedTexts)
{
    Settings filled = {.RellenoIzq = "S"};
    const Settings person = {.MAYUSCULAS = "S", .RellenoIzq = "NIF"};
    Settings fixed = {.LISTAVALORES = "LISTA", .LISTAFIJA = "S"};
    Settings rate = amount();
    rate.LISTAVALORES = "LISTA";
    rate.LISTAFIJA = "S";
    Settings shortYear = date();
    shortYear.CONSIGLO = "N";
    // Padding fills up to the length of 9 passed below, with the zeros after a leading letter, and
    // longer input keeps its last nine characters. With "NIF" it applies only if the check letter
    // fits: 5127836 leaves 9 when divided by 23, which is D, but 1234567 leaves 19, which is L and
    // not T. In free text accents go while Ñ stays, and each quote, bracket or tab becomes one
    // blank.
    const struct {
        const char *kind;
        Settings settings;
        const char *typed;
        const char *shown;
    } cases[] = {
        {"IM", amount(), "1234,5", "1.234,50"},
        {"IM", amount(), ",5", "0,50"},
        {"IM", amount(), "-,5", "-0,50"},
        {"IM", amount(), ",", ""},
        {"IM", amount(), "abc", ""},
        {"IM", rate, "1", "1"},
        {"IM", rate, "7", ""},
        {"TX", filled, "B123", "B00000123"},
        {"TX", filled, "123", "000000123"},
        {"TX", person, "5127836d", "05127836D"},
        {"TX", person, "X123456S", "X0123456S"},
        {"TX", person, "45127836", "45127836"}, // its letter is still missing
        {"TX", person, "1234567T", "1234567T"}, // no number of this country
        {"TX", person, "B123", "B123"},
        {"TX", filled, "", ""},
        {"TX", filled, "1234567890", "234567890"},
        {"TX", {}, "camión", "CAMION"},
        {"TX", {}, "año", "AÑO"},
        {"TX", {}, "L'«Übô»\t[1] €/ç", "L  UBO   1  E/C"},
        {"TX", fixed, "f", "F"},
        {"TX", fixed, "X", ""},
        {"TX", fixed, "V", ""},
        {"BO", {.LISTAVALORES = "LISTA"}, "X", ""},
        {"FE", date(), "31-12-2003", "31-12-2003"},
        {"FE", date(), "31122003", "31/12/2003"},
        {"FE", date(), "  /  /    ", ""},
        {"FE", shortYear, "31122003", "31/12/03"},
        {"FE", {}, "31/12/2003", "31122003"},
    };
    for (const auto &[kind, settings, typed, shown] : cases)
        EXPECT_EQ(type(kind, settings).strEtoPValor(typed, 9), shown) << kind << ' ' << typed;
}

TEST_F(FieldType, HasTheDecimalsOfTheCurrencyUnlessItHasItsOwn)
{
    EXPECT_EQ(type("IM", {}).intDecimales(), 2);
    // An explicit 0 must win over the 2 of the currency, so zero cannot serve as the mark for "not
    // set".
    EXPECT_EQ(type("IM", {.DECIMALES = 0}).intDecimales(), 0);
    EXPECT_FALSE(type("IM", {.DECIMALES = 0}).booEsDecimal());
    EXPECT_EQ(type("TX", {.DECIMALES = 2}).intDecimales(), 0);
    EXPECT_FALSE(type("NE", {.SIGNO = "s"}).booConSigno());
    EXPECT_THROW(type("FE", {}).booConSigno(), core::Error);
}

// Outer values are compared without regard to case, so "a" repeats "A" and is left out, giving a
// count of 2. A repeated inner value does not keep its entry out: "B" stays, but "1" still leads
// to the first entry, "A".
TEST_F(FieldType, LogsValuesThatAListHasTwice)
{
    clsListaValores list;
    list.Add("Uno", "A", "1");
    list.Add("Dos", "a", "2");
    list.Add("Tres", "B", "1");
    EXPECT_EQ(list.intCount(), 2);
    EXPECT_EQ(list.strValorIntToExt("1"), "A");
    EXPECT_EQ(list.strTexto("b"), "Tres");
    EXPECT_THROW(list.strTexto("C"), core::Error);
}

} // namespace
} // namespace services
