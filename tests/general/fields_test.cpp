#include "general/basVAL_GEN.h"
#include "general/clsControlMarcas.h"
#include "tests/support/environment.h"

using namespace general;

TEST(Fields, IdentificationNumberOfAKind)
{
    const struct {
        const char *number, *kind;
        bool valid, formatCorrect;
    } cases[] = {{"45127836L", "", true, true},
                 {" 45127836L ", "NIF", true, true},
                 {"45127836L", "CIF", false, true},
                 {"45127836A", "", false, false},
                 {"B24681354", "CIF", true, true},
                 {"B24681354", "NIF", false, true},
                 {"", "", false, false}};
    for (const auto &[number, kind, valid, formatCorrect] : cases) {
        bool format = !formatCorrect;
        EXPECT_EQ(booValidarNif_Cif(number, kind, format), valid) << number << kind;
        EXPECT_EQ(format, formatCorrect) << number << kind;
    }
}

TEST(Fields, ControlCharacter)
{
    const struct {
        const char *number;
        bool foreign;
        const char *control;
    } cases[] = {{"45127836", false, "L"},
                 {"B2468135", false, "5"},
                 {"B2468135", true, "E"},
                 {"45127836L", false, ""}};
    for (const auto &[number, foreign, expected] : cases) {
        QString control = "?";
        EXPECT_TRUE(booObtenerDigControl(number, foreign, control));
        EXPECT_EQ(control, expected) << number;
    }
    QString control = "?";
    EXPECT_FALSE(booObtenerDigControl(" ", false, control));
    EXPECT_EQ(control, "?");
}

TEST(Fields, TextsWithAForm)
{
    for (const char *telephone : {"", "  ", " 123456789 ", "0123456789"})
        EXPECT_TRUE(booValidarTelefono(telephone)) << telephone;
    for (const char *telephone : {"12345678", "012345678", "943 12 34 56", "+34943123456"})
        EXPECT_FALSE(booValidarTelefono(telephone)) << telephone;

    EXPECT_TRUE(booValidarNombre("Ane Goñi", "FL"));
    EXPECT_FALSE(booValidarNombre("Ane Goñi", "F"));
    EXPECT_TRUE(booValidarNombre("GOÑI,ANE.M", "F"));
    EXPECT_FALSE(booValidarNombre(" ., ", "J"));
    EXPECT_TRUE(booValidarNombre(".", ""));
    EXPECT_FALSE(booValidarNombre(" ", ""));

    for (const char *group : {"0100", "0181", "0109", "9999", "0181a", "0100 "})
        EXPECT_TRUE(boValidarGrupo(group)) << group;
    for (const char *group : {"0110", "0180", "0081", "01815", "123", "0100\n", "0181AB"})
        EXPECT_FALSE(boValidarGrupo(group)) << group;
}

TEST(Fields, BankAccount)
{
    const struct {
        const char *bank, *branch, *control, *account;
        bool obligatory, valid;
    } cases[] = {{"1234", "5678", "01", "0123456789", false, true},
                 {" 1234", "5678 ", "01 ", "0123456789", true, true},
                 {"1", "1", "65", "1", true, true},
                 {"1234", "5678", "10", "0123456789", false, false},
                 {"1234", "5678", "1", "0123456789", false, false},
                 {"ABCD", "EFGH", "00", "IJKLMNOPQR", false, false},
                 {"", "", "", " ", false, true},
                 {"", "", "", "", true, false},
                 {"1234", "", "01", "0123456789", false, false}};
    for (const auto &[bank, branch, control, account, obligatory, valid] : cases)
        EXPECT_EQ(booValidarDatosBancarios(bank, branch, control, account, obligatory), valid)
            << bank << branch << control << account;
}

using FieldsTest = support::Test;

TEST_F(FieldsTest, Dates)
{
    EXPECT_TRUE(booValidarFecha(" 1.2.2003 "));
    EXPECT_FALSE(booValidarFecha("31/02/2003"));
    EXPECT_FALSE(booValidarFecha(" "));

    using Parts = std::array<QString, 3>;
    EXPECT_EQ(DescomponerFecha("1/2/3"), (Parts{"1", "2", "2003"}));
    EXPECT_EQ(DescomponerFecha("01-02-2003"), (Parts{"01", "02", "2003"}));
    EXPECT_EQ(DescomponerFecha("01.02.2003"), (Parts{"01022003", "", "2004"}));
    EXPECT_EQ(DescomponerFecha("1/2/3/4"), (Parts{"1", "2", "2034"}));
    EXPECT_EQ(DescomponerFecha("1/2/12003"), (Parts{"1", "2", "2004"}));

    QDate date(2000, 1, 1);
    EXPECT_TRUE(datConvertirFecha(" ", date));
    EXPECT_FALSE(datConvertirFecha("31/02/2003", date));
    EXPECT_EQ(date, QDate(2000, 1, 1));
    EXPECT_TRUE(datConvertirFecha("1-2-3", date));
    EXPECT_EQ(date, QDate(2003, 2, 1));

    int days = 7;
    EXPECT_FALSE(booDiasTranscurridos(date, {}, days));
    EXPECT_EQ(days, 7);
    EXPECT_TRUE(booDiasTranscurridos(QDate(2004, 3, 1), QDate(2004, 2, 28), days));
    EXPECT_EQ(days, -2);

    EXPECT_TRUE(booFechaPertenecienteAlPeriodo(date, date, date));
    EXPECT_FALSE(booFechaPertenecienteAlPeriodo(date, date.addDays(1), date.addDays(2)));
    EXPECT_FALSE(booFechaPertenecienteAlPeriodo({}, date, date));
}

TEST(clsControlMarcas, ExcludesBothWays)
{
    const clsControlMarcas ticks;
    EXPECT_EQ(ticks.intCount(), 28);
    EXPECT_EQ(ticks.lngContador(1), 18);
    EXPECT_EQ(ticks.lngContador(28), 1886);
    EXPECT_EQ(ticks.lngContador(0), -1);
    EXPECT_EQ(ticks.lngContador(29), -1);

    const auto excluded = [&](int box) {
        std::vector<int> others;
        for (int i = 1; i <= ticks.intCount(); ++i)
            if (!ticks.booCompruebaIncomp(box, ticks.lngContador(i)))
                others.push_back(ticks.lngContador(i));
        return others;
    };
    using Boxes = std::vector<int>;
    EXPECT_EQ(excluded(28), Boxes());
    EXPECT_EQ(excluded(31), Boxes{30});
    EXPECT_EQ(excluded(29), (Boxes{21, 36, 40, 41, 42, 1353, 1885}));
    EXPECT_EQ(excluded(1886), (Boxes{18, 19, 20, 21, 23, 27, 36, 37, 38, 39, 1885}));
    EXPECT_EQ(excluded(22), Boxes()); // not in the table
}
