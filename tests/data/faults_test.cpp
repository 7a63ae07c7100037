#include "data/compiler/compiler.h"
#include "tests/support/environment.h"

#include <QFileInfo>

namespace {

// Line 1 to 4 of each sheet below unless it says otherwise: a page with one box.
const QString page = "page | PAGINA | Página | Orria\n"
                     "forms | 200 N\n"
                     "section | PYG\n"
                     "box | A | 3005 | IMPORTE | | edText 0 | Uno | Bat\n";

struct Case {
    const char *name;
    QString sheet;
    QStringList faults; // without "sheet:" in front
};

void PrintTo(const Case &test, std::ostream *out)
{
    *out << test.name;
}

class Faults : public testing::TestWithParam<Case> {};

QStringList faultsOf(const QString &sheet, const QString &folder)
{
    data::Compiler compiler;
    compiler.readBase(SHEETS_FOLDER);
    compiler.readText("sheet", sheet);
    compiler.write(folder);
    return compiler.faults();
}

const Case cases[] = {
    {"UnknownLine", "bocs | A", {"1: there is no line \"bocs\""}},
    {"UnknownCell", page + "uses | PAGINA | B", {"5: uses has no cell for \"B\""}},
    {"UnknownMark",
     page + "box | B | 3006 | IMPORTE | x",
     {"5: \"x\" is no mark, or one too many", "5: box without its texts"}},
    {"UnknownWord",
     page + "box | B | 3006 | IMPORTE | | edText 1 at 7 | Dos | Bi",
     {"5: \"at\" says nothing about a control", "5: \"7\" says nothing about a control"}},
    {"MissingType", page + "box | B | 3006", {"5: box without its type"}},
    {"MissingLanguage",
     page + "box | B | 3006 | IMPORTE | | | Dos",
     {"5: box without its Basque text"}},
    {"DesignMark",
     page + "text | lbl 7 | Texto_ | Testua *",
     {"5: \"Texto_\" ends with \"_\"", "5: \"Testua *\" ends with \"*\""}},
    {"DoubledBlanks",
     page + "text | lbl 7 | Un  texto | Testua",
     {"5: doubled blanks in \"Un  texto\""}},
    {"ForeignCharacter",
     page + "text | lbl 7 | Uno → dos | Testua",
     {"5: Windows-1252 has no \"→\" (in \"Uno → dos\")"}},
    {"NumberTwiceOnAForm",
     page + "record | OTRO\nbox | B | 3005 | IMPORTE | | | Dos | Bi",
     {"6: box 3005 is also PAGINA.A (sheet:4), both on form 200"}},
    {"NumberOfThePrintModule",
     page +
         "box | B | 5001 | IMPORTE | | | Dos | Bi\nbox | C | 3006:5002 | IMPORTE | | | Tres | Hiru",
     {"5: the numbers from 5000 to 6099 belong to the print module: nothing is stored under 5001"}},
    {"NumberSharedWithAnotherMeaning",
     page + "forms | 201\nrecord | OTRO\nbox | B | 3005:7 | IMPORTE | | | Dos | Bi",
     {"7: box 3005 is also PAGINA.A (sheet:4): this one prints 7, is carried as \"\", the other "
      "prints 3005, is carried as \"\""}},
    {"PrintedNumberTwice",
     page + "box | B | 3006:3005 | IMPORTE | | | Dos | Bi",
     {"5: the printed number 3005 is also that of PAGINA.A (sheet:4)"}},
    {"NumberInASharedRecord",
     page + "holds | UNO | DATOS\nholds | DOS | DATOS\nrecord | DATOS\n"
            "box | B | 3006 | IMPORTE | | | Dos | Bi",
     {"8: box 3006 has several places: DATOS is held more than once (sheet:6)"}},
    {"ItemTwice",
     page + "box | a | 3006 | IMPORTE | | | Dos | Bi",
     {"5: item a is also in sheet:4"}},
    {"RecordTwice", page + "record | pagina", {"5: record pagina is also in sheet:4"}},
    {"ListAndRecordOfOneName",
     page + "holds | UNO | DATOS\nrecord | DATOS\nrecord | UNO | DATOS",
     {"7: the return has a UNO already (sheet:5): the programs find its records and lists by "
      "their names"}},
    {"HolderUnknown", page + "record | B | NADA", {"5: B lies in NADA, which has no sheet"}},
    {"HeldByItself",
     page + "record | B | C\nrecord | C | B",
     {"5: B holds itself", "6: C holds itself"}},
    {"HolderOnFewerForms",
     page + "forms | all\nrecord | B | PAGINA",
     {"6: B would never be saved on 200A, 200B, 201: PAGINA, which holds it, is not there"}},
    {"NoForm", "record | B", {"1: B belongs to no form: a forms line is missing above it"}},
    {"RowsWithoutATable",
     page + "list | FILAS\nrecord | FILAS\nbox | B | | IMPORTE",
     {"6: the rows of FILAS would never be saved: they have no table in the return"}},
    {"TwoListsInATable",
     page + "list | UNO\nlist | DOS\nrecord | UNO\ntable | T | return\n"
            "record | DOS\ntable | T | return",
     {"10: a list in the table T stands in sheet:8 already"}},
    {"NumberInARow",
     page +
         "list | FILAS\nrecord | FILAS\ntable | FILAS | return\nbox | B | 7 | IMPORTE | | | B | B",
     {"8: box 7 is not in the return: FILAS is stored in a table and needs no number"}},
    {"UnknownNames",
     page + "box | B | 3006 | DINERO | | | Dos | Bi\nlist | FILAS\nshow | PAGINA.C | edText 3\n"
            "uses | OTRO",
     {"5: there is no type DINERO", "6: there is no record FILAS", "7: there is no item PAGINA.C",
      "8: there is no record OTRO"}},
    {"UnknownSection",
     "section | NADA\nblock | X\nnote | 1 | Uno | Bat",
     {"1: there is no section NADA"}},
    {"UnknownValueList", "type | T | TX | LISTAVALORES=NADA", {"1: there is no value list NADA"}},
    {"ListShownWithoutColumns",
     page + "list | FILAS\nshow | PAGINA.FILAS | lsv 0\nrecord | FILAS\ntable | FILAS | return",
     {"6: FILAS has no columns in sheet:5"}},
    {"ListNamedByWhatItsRowsLack",
     page + "list | FILAS | lsv 0 | | NOMBRE OTRO | lying 8\ncolumn | NOMBRE | 50\n"
            "button | cmd1 0 | BORRAR\nbutton | cmd1 1 | NUEVO\n"
            "panel | Uno | Bat\nbutton | cmd1 2 | NUEVO\n"
            "record | FILAS\ntable | FILAS | return\nbox | NOMBRE | | TEXTO 9 | | | Uno | Bat",
     {"5: there is no item FILAS.OTRO", "10: NUEVO stands below no list"}},
    {"ControlTwice",
     page + "box | B | 3006 | IMPORTE | | edtext 0 lbl 1 | Dos | Bi",
     {"5: the control edtext 0 stands in sheet:4 already"}},
    {"LabelTwice",
     page + "box | B | 3006 | IMPORTE | | edText 1 lbl 0 | Dos | Bi",
     {"5: the control lbl 0 stands in sheet:4 already"}},
    {"TickOnAnAmount",
     page + "box | B | 3006 | IMPORTE | | chk 0 | Dos | Bi",
     {"5: B is neither yes or no nor has a value list"}},
    {"TooManyOptions",
     page + "type | T | TX | LISTAVALORES=L\nvalues | L\nvalue | 1 | 1\nvalue | 2 | 2\n"
            "box | B | 3006 | T | | opb 0-2 | Dos | Bi",
     {"9: L has 2 entries: its controls are opb 0-1"}},
    {"ValueListFaults",
     "values | L\nvalues | M\nvalue | 1 | 1\nvalue | 1 | 2\nvalue | 3 | 2",
     {"1: the value list L is empty", "4: the internal value \"1\" stands in sheet:3 already",
      "5: the external value \"2\" stands in sheet:4 already"}},
    {"CodeTwice",
     page + "note | 1 | Uno | Bat\nnote | 1 | Dos | Bi",
     {"6: the code 1 of PAGINA stands in sheet:5 already"}},
    {"NotesInNoSection",
     "block | X\nnote | 1 | Uno | Bat",
     {"2: the faults of X belong to no section"}},
    {"NotesInTwoSections",
     "section | PYG\nblock | X\nnote | 1 | Uno | Bat\nsection | CUOTA\nnote | 2 | Dos | Bi",
     {"4: the faults of X belong to two sections, CUOTA and PYG (sheet:1)"}},
    {"CalculatedTwice",
     page + "calculate | PAGINA | 200\ncalculate | PAGINA | COMUN",
     {"6: the calculation of PAGINA stands in sheet:5 already"}},
    {"DeductionFaults",
     "forms | all\nrecord | D\nholds | DATOS | T\nrecord | T\n"
     "deduction | K | D | DATOS | LINEAS | Uno | Bat\n"
     "concept | C1 | 2002-2001 | F | | | | Uno | Bat\nconcept | c1 | 2000 | F | | | | Uno | Bat\n"
     "deferral | L | D | DATOS | DATOS | Uno | Bat\n"
     "values | DEDUCCION_NORMATIVA\nvalue | E | E | Uno | Bat",
     {"5: there is no item D.LINEAS", "6: \"2001\" is no number from 2002 on",
      "6: DEDUCCION_NORMATIVA has no value F", "7: the concept c1 stands in sheet:6 already",
      "7: DEDUCCION_NORMATIVA has no value F", "8: no deduction L stands above its deferral"}},
    {"MenuFaults",
     "menu | M\nentry | 1 | mnuA 0 | ABRIR\nentry | 1 | mnuA 1 | abrir\nentry | 2 | mnuA 2",
     {"3: the action abrir of mnuA stands in sheet:2 already",
      "3: there is neither a page nor a command abrir",
      "4: mnuA has another level or letter case in sheet:2"}},
    {"TablesThatDifferInCase",
     "record | B | -\ntable | DEFMENUS | definitions\nrecord | C | -\ntable | T | definitions\n"
     "record | D | -\ntable | t | definitions",
     {"2: there is a table DefMenus already", "6: there is a table T already"}},
    {"ColumnsThatDifferInCase",
     "record | B | -\ntable | T | definitions\nbox | UNO | | TEXTO\nrecord | C | -\n"
     "table | T | definitions\nbox | uno | | TEXTO",
     {"6: the table T has a column UNO already, of type TX"}},
    {"YearsOfTwoDigits",
     "type | F | FE | CONSIGLO=N",
     {"1: CONSIGLO=N: a year of two digits would be read back a century early"}},
    {"FormsThatSayNothing",
     "boxes | NADA\nsheet | 30001 | Uno | Bat\nsheet | 20001 | Uno | Bat\n"
     "sheet | 20001 | Uno | Bat | upright\nstack | up\nboxes | NADA\ncells | NADA.X\n"
     "rows | NADA | 5 | X 9",
     {"1: boxes belongs to no sheet", "2: \"30001\" is no page of form 200 or 201",
      "4: \"upright\" is not \"lying\"", "4: page 20001 is also in sheet:3",
      "5: \"up\" is not left, right or full", "6: there is no sheet NADA",
      "7: there is no value NADA.X", "8: NADA is no list with columns and their widths"}},
    {"FormsOfNoPage",
     page + "signs | PAGINA | =A +A\nsheet | 20001 | Uno | Bat\nstack | full\npanels | NADA",
     {"5: \"+A\" is no - or = and an item of PAGINA", "8: there is no page NADA"}},
    {"FormsThatHaveNoRoom",
     page +
         "object | FILAS | rows\nproperty | IMP | IMPORTE | Uno | Bat\n"
         "property | OTRO | TEXTO 9 | Dos | Bi\n"
         "sheet | 20001 | Uno | Bat\nstack | full\nrows | FILAS | 5 | IMP 14 OTRO 80\n"
         "rows | FILAS | 90 | OTRO 4\n"
         "sheet | 20002 | Uno | Bat\nstack | right\nboxes | PAGINA\nstack | right\n"
         "boxes | PAGINA\nheading | " +
         QString(99, 'W') + " | Bat\nformat | A05 | FILAS | IMP | OTRO\ncode | S05 | S05 | FILAS",
     {"10: FILAS.IMP has room for 14 characters: an amount takes 16",
      "11: FILAS.OTRO has room for 3 characters of 9", "11: rows lies below the end of page 20001",
      "11: FILAS.OTRO lies outside the paper", "16: PAGINA.A lies on PAGINA.A",
      "17: \"" + QString(99, 'W') + "\" does not fit"}},
    {"ListsThatWouldGetLost",
     "object | UNA | rows\nproperty | NOMBRE | TEXTO 9 | Uno | Bat\n"
     "object | DOS | rows\nproperty | NOMBRE | TEXTO 9 | Uno | Bat\n"
     "format | A113 | DOS | NOMBRE 8 | CORTO NOMBRE 8 cut | NADA | OTRO - \n"
     "code | S114 | 4 | DOS\nsheet | 20041 | Uno | Bat\nstack | full\n"
     "rows | UNA | 5 | NOMBRE 90\nrows | DOS | 5 | NOMBRE 90",
     {"5: NOMBRE has room for 8 characters of 9", "5: there is no property DOS.NADA",
      "5: OTRO has no length", "9: no format fills UNA", "10: no code S113 names DOS"}},
    {"ListsThatWouldLoseAValue",
     "object | UNA | rows\nproperty | NOMBRE | TEXTO | Uno | Bat\n"
     "property | OTRO | TEXTO 9 | Dos | Bi\nformat | A113 | UNA | NOMBRE\n"
     "code | S113 | 4 | UNA\nsheet | 20041 | Uno | Bat\nstack | full\n"
     "rows | UNA | 5 | NOMBRE 50 OTRO 50",
     {"4: UNA.NOMBRE takes a text of any length", "5: the rows of S113 begin with 3",
      "8: no format fills UNA.OTRO"}},
    {"ListOnNoPage",
     page + "list | FILAS\nrecord | FILAS\ntable | FILAS | return\n"
            "box | B | | TEXTO 9 | | | Dos | Bi\nobject | FILAS | rows\nproperty | B | FILAS.B",
     {"9: FILAS stands on no page of form 200"}},
    {"ObjectsThatSayNothing",
     "property | A | TEXTO\nobject | O | list\nobject | P\nproperty | A 7 | NADA.X | Uno | Bat\n"
     "property | B 7 | TEXTO 5\nproperty | a | TEXTO | Uno | Bat\nreport | MEN | 1 | Uno | Bat\n"
     "format | A01 | P | C 3",
     {"1: property belongs to no object", "2: \"list\" is not \"rows\" or \"boxes\"",
      "4: there is no box NADA.X", "5: B has no texts", "5: the counter 7 is that of A (sheet:4)",
      "6: property a is also in sheet:4", "7: report belongs to no reports"}},
};

} // namespace

TEST_P(Faults, AreNamedWithFileAndLine)
{
    support::Environment machine;
    QStringList expected;
    for (const QString &fault : GetParam().faults)
        expected += "sheet:" + fault;
    EXPECT_EQ(faultsOf(GetParam().sheet, machine.path("made")).join('\n').toStdString(),
              expected.join('\n').toStdString());
    EXPECT_FALSE(QFileInfo::exists(machine.path("made/JV200R03.MDB")));
}

INSTANTIATE_TEST_SUITE_P(Sheets, Faults, testing::ValuesIn(cases),
                         [](const auto &test) { return std::string(test.param.name); });
