#include "general/ClsValNifIntra.h"
#include "general/clsValBanco.h"
#include "general/clsValFecha.h"
#include "general/clsValNIF.h"
#include "general/clsValNumFijo.h"
#include "general/clsValNumero.h"
#include "tests/support/environment.h"

using namespace general;

namespace {

// Shape right and value wrong are different answers.
enum State { Wrong, Shape, Valid };

State state(const clsValidacion &validator)
{
    return validator.booVal_Correcto() ? Valid : validator.booFmt_Correcto() ? Shape : Wrong;
}

} // namespace

TEST(clsValNumero, TellsShapeAndFault)
{
    const struct {
        const char *text;
        State expected;
        int error;
        double value;
    } cases[] = {{"-007,50", Valid, 0, -7.5}, {"000", Valid, 0, 0},   {"+.5", Valid, 0, 0.5},
                 {"-", Valid, 0, 0},          {" 5", Valid, 0, 5},    {"1.", Valid, 0, 1},
                 {".5", Wrong, 1, 0},         {"12a", Wrong, 2, 0},   {"1.2.3", Wrong, 3, 0},
                 {"1.234,56", Wrong, 3, 0},   {"1,5E9", Wrong, 3, 0}, {"", Wrong, 0, 0}};
    clsValNumero number;
    for (const auto &[text, expected, error, value] : cases) {
        number.strValor(text);
        EXPECT_EQ(state(number), expected) << text;
        EXPECT_EQ(number.intError(), error) << text;
        EXPECT_EQ(number.dblValor_Numerico(), value) << text;
    }
}

TEST(clsValNumero, GivesTheParts)
{
    clsValNumero number;
    number.strValor("-001234567,050");
    EXPECT_EQ(number.strSigno(), "-");
    EXPECT_TRUE(number.booNegativo());
    EXPECT_FALSE(number.booPositivo());
    EXPECT_EQ(number.intNum_Ceros_Izquierda(), 2);
    EXPECT_EQ(number.strValor_Entero(), "1234567");
    EXPECT_EQ(number.strEntero_con_miles(), "1.234.567");
    EXPECT_EQ(number.strSeparador_Decimal(), ",");
    EXPECT_EQ(number.strValor_Decimal(), "050");
    EXPECT_EQ(number.dblValor_Decimal(), 50);

    number.strSeparadores_Decimales_Validos(".");
    EXPECT_EQ(number.intError(), 2);
    EXPECT_EQ(number.strValor_Entero(), "");
    number.strSeparadores_Decimales_Validos("");
    EXPECT_TRUE(number.booVal_Correcto());

    number.strValor("000");
    EXPECT_TRUE(number.booEs_Cero());
    EXPECT_EQ(number.strValor_Entero(), "0");
    EXPECT_EQ(number.intNum_Ceros_Izquierda(), 2);
    EXPECT_FALSE(number.booEs_Decimal());
    EXPECT_EQ(number.strSeparador_Decimal(), " ");
    EXPECT_EQ(number.strSigno(), "");
}

using clsValNumeroTest = support::Test;

TEST_F(clsValNumeroTest, TellsANumberThatIsTooLarge)
{
    clsValNumero number;
    number.strValor(QString(400, u'9'));
    EXPECT_FALSE(number.booFmt_Correcto());
    EXPECT_EQ(number.intError(), 100);
    EXPECT_EQ(machine.notices.count(), 1);
}

TEST(clsValFecha, ReadsDayFirst)
{
    const struct {
        const char *text;
        int error;
        const char *digits;
    } cases[] = {{"1/2/2003", 0, "20030201"},
                 {"01-02-03", 0, "20030201"},
                 {"01.02.2003", 0, "20030201"},
                 {"01022003", 0, "20030201"},
                 {"010203", 0, "20030201"},
                 {"1/2/3", 0, "20030201"},
                 {"01/022003", 0, "20030201"},
                 {"01/01/04", 0, "20040101"},
                 {"01/01/29", 0, "20290101"},
                 {"01/01/30", 0, "19300101"},
                 {"30/06/200", 3, ""},
                 {"29/02/2004", 0, "20040229"},
                 {"29/02/2000", 0, "20000229"},
                 {"01/02-2003", 2, ""},
                 {" 1/2/2003", 1, ""},
                 {"01/02/20031", 4, ""},
                 {"01/02/", 3, ""},
                 {"1022003", 3, ""},
                 {"00/05/2003", 10, "20030500"},
                 {"01/00/2003", 11, "20030001"},
                 {"31/04/2003", 14, "20030431"},
                 {"31/02/2003", 14, "20030231"},
                 {"30/02/2003", 15, "20030230"},
                 {"29/02/2003", 16, "20030229"},
                 {"29/02/1900", 16, "19000229"},
                 {"01/01/1499", 13, "14990101"},
                 {"01/01/2501", 12, "25010101"},
                 {"", 0, ""}};
    clsValFecha date;
    for (const auto &[text, error, digits] : cases) {
        date.strValor(text);
        EXPECT_EQ(date.intError(), error) << text;
        EXPECT_EQ(date.booFmt_Correcto(), *digits != 0) << text;
        EXPECT_EQ(date.booVal_Correcto(), *digits != 0 && error == 0) << text;
        EXPECT_EQ(date.strFecha_aaaammdd(), digits) << text;
    }
}

TEST(clsValFecha, ReadsYearFirst)
{
    clsValFecha date;
    date.strValor("20030201");
    EXPECT_EQ(date.intError(), 13);
    date.Formato(tipffaaaammdd);
    EXPECT_TRUE(date.booVal_Correcto());
    for (const char *text : {"2003/02/01", "2003-2-1"}) {
        date.strValor(text);
        EXPECT_TRUE(date.booVal_Correcto()) << text;
        EXPECT_EQ(date.strFecha(), "20030201");
    }
    for (const char *text : {"030201", "03/02/01"}) {
        date.strValor(text);
        EXPECT_EQ(date.intError(), 1) << text;
    }
}

TEST(clsValFecha, WritesItsForms)
{
    clsValFecha date;
    date.strValor("9-5-03");
    EXPECT_EQ(date.strFecha_ddmmaa(), "090503");
    EXPECT_EQ(date.strFechaS(), "09-05-2003");
    EXPECT_EQ(date.strFechaS_ddmmaaaa("/"), "09/05/2003");
    EXPECT_EQ(date.strFechaS_aammdd(" "), "03-05-09");
    EXPECT_EQ(date.strAno(), "03");
    EXPECT_EQ(date.intAno_con_siglo(), 2003);
    date.strValor("09052003");
    EXPECT_EQ(date.strFechaS_aaaammdd(), "2003/05/09");
    EXPECT_FALSE(date.booHay_Separador());
    date.strValor("09052003x");
    EXPECT_EQ(date.strFechaS(), "");
}

TEST(clsValFecha, AnalysesAgainAfterASetting)
{
    clsValFecha date;
    date.strValor("01x02x2003");
    EXPECT_EQ(date.intError(), 1);
    date.strSeparadores_Validos("");
    EXPECT_TRUE(date.booVal_Correcto());
    date.intAno_Menor_Valido(1400);
    EXPECT_EQ(date.intAno_Menor_Valido(), 1500);
    date.intAno_Menor_Valido(2004);
    EXPECT_EQ(date.intError(), 13);
    date.intAno_Mayor_Valido(2004);
    EXPECT_EQ(date.intAno_Mayor_Valido(), 2500);
}

TEST(clsValNIF, ChecksNumbers)
{
    const struct {
        const char *text;
        State expected;
        int error;
    } cases[] = {{"45127836L", Valid, 0},   {"K3817264T", Valid, 0}, {"X4826153V", Valid, 0},
                 {" b24681355 ", Valid, 0}, {"B2468135E", Valid, 0}, {"Q7351924A", Valid, 0},
                 {"N2468135E", Valid, 0},   {"W3817264T", Valid, 0}, {"Q73519241", Shape, 4},
                 {"N24681355", Shape, 4},   {"B24681354", Shape, 4}, {"45127836A", Shape, 0},
                 {"00000001R", Shape, 0},   {"45127836", Wrong, 2},  {"451278361L", Wrong, 1},
                 {"K381726AT", Wrong, 4},   {"Z4826153V", Wrong, 4}, {"4512783AL", Wrong, 3},
                 {"B2468A355", Wrong, 5},   {"", Wrong, 0}};
    clsValNIF number;
    for (const auto &[text, expected, error] : cases) {
        number.strValor(text);
        EXPECT_EQ(state(number), expected) << text;
        EXPECT_EQ(number.intError(), error) << text;
    }
}

TEST(clsValNIF, TellsTheKind)
{
    clsValNIF number;
    number.strValor("B24681354");
    EXPECT_TRUE(number.booPJSociedadLimitada());
    EXPECT_FALSE(number.booPF());
    EXPECT_EQ(number.strDigito_Control(), "5");
    EXPECT_EQ(number.strLetra_Control(), "E");
    number.strValor("N24681355");
    EXPECT_EQ(number.strDigito_Control(), "");

    // The same text is another number when it is asked for as an entity's.
    number.strValor("W24681355");
    EXPECT_TRUE(number.booPFProvisionalKva());
    EXPECT_FALSE(number.booVal_Correcto());
    number.strValorCIF("W24681355");
    EXPECT_TRUE(number.booPJProvisionalKva());
    EXPECT_TRUE(number.booVal_Correcto());
    number.strValorNIF("B24681355");
    EXPECT_EQ(number.intError(), 4);
    EXPECT_FALSE(number.booPJ());
}

TEST(clsValNIF, FillsWithZerosAndLetsUnknownNumbersPass)
{
    clsValNIF number;
    number.booAutoFormato(true);
    const std::pair<const char *, const char *> cases[] = {
        {"B123456", "B00123456"}, {"1234567A", "01234567A"}, {"1234567", "01234567"}};
    for (const auto &[typed, held] : cases) {
        number.strValor(typed);
        EXPECT_EQ(number.strValor(), held);
    }
    EXPECT_EQ(number.intError(), 2);
    number.booDesconocido(true);
    EXPECT_TRUE(number.booVal_Correcto());
    number.strValor("abc");
    EXPECT_EQ(number.strValor(), "ABC");
    EXPECT_TRUE(number.booVal_Correcto());
    EXPECT_EQ(number.intError(), 0);
}

TEST(clsValNumFijo, ChecksNumbers)
{
    const struct {
        const char *text;
        State expected;
        int error;
    } cases[] = {{" 1234567e ", Valid, 0}, {"U1234567E", Valid, 0}, {"0000000C", Valid, 0},
                 {"1234567A", Shape, 0},   {"123456E", Wrong, 2},   {"123456789E", Wrong, 1},
                 {"12a4567E", Wrong, 5},   {"UA234567E", Wrong, 5}, {"", Wrong, 0}};
    clsValNumFijo number;
    for (const auto &[text, expected, error] : cases) {
        number.strValor(text);
        EXPECT_EQ(state(number), expected) << text;
        EXPECT_EQ(number.intError(), error) << text;
    }
    number.booAutoFormato(true);
    number.strValor("123E");
    EXPECT_EQ(number.strLetraControl(), "N");
    number.strValor("U123");
    EXPECT_EQ(number.strValor(), "U0000123");
}

TEST(clsValBanco, ChecksTheControlDigits)
{
    const struct {
        const char *bank, *branch, *control, *account;
        bool valid;
    } cases[] = {{"1234", "5678", "01", "0123456789", true},
                 {"1234", "5678", "1", "123456789", true},
                 {"001234", "05678", "001", "000123456789", true},
                 {"9999", "0", "11", "1000000000", true},
                 {"30", "0", "78", "10", true},
                 {"1234", "5678", "10", "0123456789", false},
                 {"0", "5678", "01", "123456789", false},
                 {"12a4", "5678", "01", "0123456789", false},
                 {"1234", "5678", "", "12345678", false}};
    EXPECT_FALSE(clsValBanco().booValidar());
    for (const auto &[bank, branch, control, account, valid] : cases) {
        clsValBanco validator;
        validator.strEntidad(bank);
        validator.strSucursal(branch);
        validator.strDC(control);
        validator.strCuenta(account);
        EXPECT_EQ(validator.booValidar(), valid) << bank << branch << control << account;
    }
}

TEST(ClsValNifIntra, ChecksByCountry)
{
    const struct {
        const char *country, *number;
        bool valid;
    } cases[] = {
        {"DE", "381294756", true},   {"DE", "38129475X", false},  {"DE", "38129475", false},
        {"AT", " U48215937 ", true}, {"FR", "A1234567890", true}, {" GB ", "12345", true},
        {"GB", "1234567890", false}, {"ES", "B24681355", false},  {"de", "381294756", false}};
    for (const auto &[country, number, valid] : cases) {
        ClsValNifIntra validator;
        validator.strCodPais(country);
        validator.strNifIntraComunitario(number);
        EXPECT_EQ(validator.booValidarNifIntracomunitario(), valid) << country << number;
    }
}
