/*
 * Runs whole returns and compares the codes they report with the expected ones. Most cases start
 * from a return that is right and damage it in one place, so the code can be traced to that
 * damage. Unless a test says otherwise, codes are compared in the order in which they were
 * reported. One test skips the run and reads a file of concepts directly.
 */
#include "platform/core/textfile.h"
#include "tests/ZP200/run.h"

class Faults : public RunTest {};

TEST_F(Faults, StopAReturn)
{
    const auto ordinary = [](const QString &type, const QString &field) {
        return ordinaryReturn().change(type, field);
    };
    const auto simplified = [](const QString &type, const QString &field) {
        return simplifiedReturn().change(type, field);
    };
    // Takes the file by value and returns a copy, so calls can be nested to set two marks on one
    // return.
    const auto mark = [](DataFile file, int number) {
        return file.add("A03MR", {QString("PARTIDA=%1").arg(number), "MARCA=X"});
    };
    // A case that replaces an amount removes the old record first. The comparison is exact to the
    // cent: 26999999 in box 251 against 27000000 in box 272 is already fault 200.
    const struct {
        DataFile file;
        const char *code;
        const char *text; // behind the message
    } cases[] = {
        {simplified("A01", "DEC_CIF=F24681355"), "203", ""},
        {simplified("A01", "CPD_DC=02"), "025", ""},
        {simplified("A01", "CPD_ENTIDAD=")
             .change("A01", "CPD_SUCURSAL=")
             .change("A01", "CPD_DC=")
             .change("A01", "CPD_CUENTA="),
         "026", ""},
        {simplifiedReturn().add(
             "A063C1", {"DESCRIPCION=Compra", "FJ=J", "NOMBRE=Isla", "SIGNO=+", "IMPORTE=1"}),
         "205", ""},
        {ordinaryReturn().remove("A042A1"), "204", ""},
        {ordinaryReturn().remove("A03IM0305").amount(305, 6999950), "202", ""},
        {ordinary("A01", "EJERCICIO=2002"), "004", ""},
        {ordinary("A01", "FECHA_FIN=03012004"), "006", ""},
        {ordinary("A03EP", "EPIGRAFE=4842"), "022", ""},
        {ordinary("A03EP", "EPIGRAFE=1"), "023", ""},
        {ordinary("A01", "ACT_DES_PRI="), "024", ""},
        {ordinaryReturn().remove("A03IM0251").amount(251, 26999999), "200", ""},
        {ordinaryReturn().remove("A03IM0337").amount(337, 1), "201", ""},
        {ordinaryReturn().amount(336, 1), "217", "202"},
        {ordinaryReturn().amount(461, 1), "219", ""},
        {mark(mark(ordinaryReturn(), 10), 12), "214", "(10,12)."},
        {mark(ordinaryReturn(), 650), "225", ""},
        {mark(mark(ordinary("A01", "DEC_CIF=A24681355"), 650), 27), "214", "(650,27)."},
        {ordinaryReturn().remove("A02"), "507", "[A02]"},
        {ordinaryReturn().remove("A01"), "506", ""},
        {ordinaryReturn().amount(9999, 1), "208", ""},
        {ordinaryReturn().amount(14, 1), "209", ""},
    };
    for (const auto &[file, code, behind] : cases) {
        SCOPED_TRACE(code);
        QStringList expected{code};
        // A text of three characters is a second code that the run must report as well, as 202
        // behind 217. Other texts are compared with the end of the message, and an empty one fits
        // any message.
        if (QString(behind).size() == 3)
            expected += behind;
        EXPECT_EQ(run(file), expected);
        EXPECT_EQ(end(), "099");
        EXPECT_TRUE(expected.size() > 1 || text(code).endsWith(behind)) << text(code).toStdString();
        EXPECT_TRUE(paper.drawn.empty());
        // A case that did draw something would otherwise make the cases behind it fail too.
        paper.drawn.clear();
    }
}

// All of them are told at once.
TEST_F(Faults, OfASimplifiedReturn)
{
    DataFile simplified = simplifiedReturn();
    // The faults lie in different records, so the run has to go on looking after the first one to
    // report six codes.
    simplified.change("A01", "DEC_CIF=45127836L")
        .add("A044E1", {"NIF=45127836L", "FJ=F", "RX=R", "NOMBRE_RS=Socia", "COD_PROV=53",
                        "SIGNO=+", "IMPORTE=100", "PARTICIPACION=050.000"})
        .add("A08S", {"RAZON_SOCIAL=Isla", "SIGNO=+", "IMPORTE=1"})
        .amount(305, -700000)
        .remove("A03EP");
    QStringList codes = run(simplified);
    // Sorted because only the set of codes matters here, not their order.
    codes.sort();
    EXPECT_EQ(codes, QStringList({"010", "095", "202", "206", "207", "218"}));
}

TEST_F(Faults, AreFoundByConceptsThatAreReadWhole)
{
    const QString file = machine.path("concepts.txt");
    // Two lines with the same code make one concept with two ranges of years, and the code is
    // looked up in capitals though it is written in small letters. The second line ends early, so
    // its last year reads as 0.
    core::writeLines(file, {"CF||cf01|Uno|Bat|F|45.5|2001|2002|1996|2010",
                            "CF||cf01|Uno|Bat|F|45.5|2003||2003"});
    ZP200::clsConceptoGestor concepts(ZP200::clsConceptoGestor::Clase::Deduccion);
    ASSERT_TRUE(concepts.booCargarFichero(file));
    const auto &concepto = concepts.colConceptos()["CF01"];
    EXPECT_EQ(concepto.curLimite, core::Currency(45.5));
    ASSERT_EQ(concepto.colEjercicios.size(), 2u);
    EXPECT_EQ(concepto.colEjercicios[0].lngEjercicioHasta, 2002);
    EXPECT_EQ(concepto.colEjercicios[0].lngUltimoEjercicio, 2010);
    EXPECT_EQ(concepto.colEjercicios[1].lngUltimoEjercicio, 0);
}

TEST_F(Faults, OfDeductionsOfOtherYears)
{
    // The pending amount is given and not worked out, so that a row can contradict itself: 5 less
    // 2 with 2 pending gives 232.
    struct Row {
        const char *list, *year, *law, *name, *first, *last;
        int amount, applied, pending;
        QStringList codes;
    };
    // The law and the concept are checked against the list they stand in: XXXX is 227 in A105 but
    // 228 in A107. The years are checked against each other, as with a first year of 2001 and a
    // last of 2000. The last row is right and must add no code.
    const Row rows[] = {
        {"A101", "2001", "F", "BF01", "", "", 0, 0, 0, {"230"}},
        {"A101", "2001", "F", "BF01", "", "", 5, 6, -1, {"231"}},
        {"A102", "2001", "F", "DF01", "", "2010", 5, 2, 2, {"232"}},
        {"A103", "2004", "F", "IF01", "", "2010", 5, 2, 3, {"229", "510"}},
        {"A104", "2001", "F", "CF01", "2001", "2000", 5, 2, 3, {"236", "239"}},
        {"A105", "2001", "E", "SF01", "2001", "2010", 5, 2, 3, {"508"}},
        {"A105", "2001", "F", "XXXX", "2001", "2010", 5, 2, 3, {"227"}},
        {"A106", "2001", "F", "CF01", "2000", "2010", 5, 2, 3, {"237", "511"}},
        {"A107", "2001", "F", "SF01", "2004", "2003", 5, 2, 3, {"238", "511"}},
        {"A107", "2001", "E", "SF01", "2002", "2010", 5, 2, 3, {"509"}},
        {"A107", "2001", "F", "XXXX", "2002", "2010", 5, 2, 3, {"228"}},
        {"A107", "2001", "F", "SF01", "2002", "2010", 5, 2, 3, {}},
    };
    DataFile file = ordinaryReturn();
    QStringList expected;
    for (const Row &row : rows) {
        QStringList fields = {QString("EJ_ORIGEN=") + row.year,
                              QString("NORMATIVA=") + row.law,
                              QString("CONCEPTO=") + row.name,
                              QString("PRIMER_ANYO=") + row.first,
                              QString("IM_INICIAL=%1").arg(row.amount),
                              QString("IM_APLICADO=%1").arg(row.applied),
                              QString("IM_PENDIENTE=%1").arg(row.pending)};
        // An empty last year is left out, so the record keeps the default of its format. The first
        // year is written even when empty.
        if (*row.last)
            fields += QString("ULTIMO_ANYO=") + row.last;
        file.add(row.list, fields);
        // Collected row by row, so the run must report the codes in the order of the records.
        expected += row.codes;
    }
    EXPECT_EQ(run(file), expected);
    EXPECT_TRUE(text("229").contains(" [2004 - DOBLE ")) << text("229").toStdString();
    EXPECT_TRUE(text("228").endsWith("[2001 - XXXX]")) << text("228").toStdString();
}

TEST_F(Faults, LeaveTheFirstOfTwoReturnsAlone)
{
    DataFile two = ordinaryReturn();
    two.append(ordinaryReturn());
    // The second return costs one code, and the first is still drawn.
    EXPECT_EQ(run(two), QStringList("223"));
    EXPECT_FALSE(paper.drawn.empty());
}

// An insurer's result is one box, and its profit is repeated in its distribution.
TEST_F(Faults, InTheAccountsOfBanksAndInsurers)
{
    const auto accounts = [](int kind, const QList<std::pair<int, int>> &boxes) {
        DataFile file = ordinaryReturn();
        // The ordinary balance and result must go first, because amounts are added and not
        // replaced. The other boxes of the return stay.
        for (const char *box : {"0272", "0251", "0306", "0337", "0305", "0394"})
            file.remove(QString("A03IM") + box);
        file.add("A03MR", {QString("PARTIDA=%1").arg(kind), "MARCA=X"});
        for (const auto &[box, cents] : boxes)
            file.amount(box, cents);
        return file;
    };
    // Kind 28 has one box for a profit, 774, and one for a loss, 804, which is matched by -7 in
    // 394. Kind 29 has only 1034 with its sign; a profit of 7 there must stand in 1345 too, while
    // a loss needs no such entry. 1345 without 1034 gives 217.
    const struct {
        int kind;
        QList<std::pair<int, int>> boxes;
        QStringList codes;
    } cases[] = {
        {28, {{694, 5}, {731, 5}, {775, 9}, {805, 9}, {774, 7}, {394, 7}}, {}},
        {28, {{694, 5}, {731, 5}, {775, 9}, {805, 9}, {804, 7}, {394, -7}}, {}},
        {28, {{694, 5}, {731, 6}, {775, 9}, {805, 8}}, {"200", "201"}},
        {29, {{897, 5}, {940, 5}, {1034, 7}, {1345, 7}, {394, 7}}, {}},
        {29, {{897, 5}, {940, 5}, {1034, -7}, {394, -7}}, {}},
        {29, {{897, 5}, {940, 5}, {1345, 7}}, {"217"}},
        {29, {{897, 5}, {940, 5}, {1034, 7}, {1345, 7}}, {"202"}},
    };
    for (const auto &[kind, boxes, codes] : cases)
        EXPECT_EQ(run(accounts(kind, boxes)), codes) << kind;
}
