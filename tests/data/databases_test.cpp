#include "data/compiler/compiler.h"
#include "platform/core/database.h"
#include "platform/core/textfile.h"
#include "tests/support/definitions.h"
#include "tests/support/environment.h"

#include <QFile>
#include <QRegularExpression>

namespace {

class Databases : public support::Test {
protected:
    // The rows of a query, cells joined by "|".
    QStringList rows(const QString &sql, const QString &file = "JV200R03.MDB")
    {
        core::Database database;
        EXPECT_EQ(database.open(machine.path(file), core::Database::Access::ReadOnly),
                  core::Database::Opening::Opened);
        QStringList result;
        for (const core::Rows::Row &row : database.query(sql)) {
            QStringList cells;
            for (int column = 1; column <= row.count(); ++column)
                cells += row[column].isNull() ? "" : row[column].toText();
            result += cells.join('|');
        }
        return result;
    }

    void compile(const QString &sheet) { support::compileSheets(sheet, machine.path("")); }
};

const QString fiveBoxes = R"(
page    | CARTERA_200 | Cartera | Zorroa
forms   | 200 N
section | BALANCE
heads   | Coste | Kostua | Valor | Balioa
box  | COSTE  | 3101:612 | IMPORTE | + !      | edText 0       | Coste | Kostua
box  | VALOR  | 3102     | IMPORTE |          | edText 1 same col 2 | Valor | Balioa
panel | Otros datos | Beste datu batzuk
box  | COTIZA | 3103     | MARCA   | CARACTER | chk 0          | Cotiza en bolsa | Burtsan kotizatzen du
box  | FECHA  | 3104     | FECHA   |          | edText 2 out   | Fecha | Data
button | cmdPantalla 0 | OTRA | 7
panel
box  | NOMBRE | 3105     | TEXTO 40 |         | edText 3       | Nombre | Izena
show | DECLARACION.MODELO | edText 4
note | 50 | El signo no es correcto: | Zeinua ez da zuzena:
)";

} // namespace

TEST_F(Databases, HoldARecordWithItsItems)
{
    compile(fiveBoxes);
    EXPECT_EQ(rows("SELECT drPosicion, drCampo, drObligatorio, drTipo, drContador, drSigno, "
                   "drDescripcionCAS, drDescripcionEUS FROM DefRegistros "
                   "WHERE drNombre = 'CARTERA_200' ORDER BY drPosicion"),
              (QStringList{"0||||0||Cartera|Zorroa", "1|COSTE|S|IM|3101|+|Coste|Kostua",
                           "2|VALOR||IM|3102||Valor|Balioa",
                           "3|COTIZA||BO|3103||Cotiza en bolsa|Burtsan kotizatzen du",
                           "4|FECHA||FE|3104||Fecha|Data", "5|NOMBRE||TX|3105||Nombre|Izena"}));
    EXPECT_EQ(rows("SELECT drTipo, drDefinicion, drDescripcionCAS FROM DefRegistros "
                   "WHERE drNombre = 'DECLARACION' AND drCampo = 'CARTERA_200'"),
              QStringList{"REG|CARTERA_200|Cartera"});
    EXPECT_EQ(rows("SELECT MODELO, TIPO FROM REGLAS_MODELO WHERE REGISTRO = 'CARTERA_200'"),
              QStringList{"200|N"});
    EXPECT_EQ(rows("SELECT RECUPERAR, TIPO FROM [PARTIDAS MAESTRO] WHERE CONTADOR = 3103"),
              QStringList{"CARACTER|MR"});
}

TEST_F(Databases, TellTheWriterOfTheDataFileWhereValuesLie)
{
    compile(fiveBoxes + R"(
sheet | 20007 | Cartera | Zorroa
boxes | CARTERA_200 | COSTE FECHA
sheet | 20005 | Cartera | Zorroa
boxes | CARTERA_200 | COSTE
)");
    EXPECT_EQ(rows("SELECT MODELO, APARTADO, PARTIDA, NOMBRE, CAMPO, TIPO, DES_CAS FROM "
                   "LST_MAESTRO WHERE CONTADOR BETWEEN 3101 AND 3105 ORDER BY CONTADOR"),
              (QStringList{"200N|5|612|CARTERA_200|COSTE|IM|Cartera: Coste",
                           "200N|1|3102|CARTERA_200|VALOR|IM|Cartera: Valor",
                           "200N|0|3103|CARTERA_200|COTIZA|MR|Cartera: Cotiza en bolsa",
                           "200N|0|3104|CARTERA_200|FECHA|FE|Cartera: Fecha",
                           "200N|0|3105|CARTERA_200|NOMBRE|TX|Cartera: Nombre"}));
    EXPECT_EQ(rows("SELECT APARTADO FROM APARTADOS_PDF WHERE MODELO = '200' AND TIPO = 'N'"),
              (QStringList{"0", "1", "5"}));
}

TEST_F(Databases, ComeWithTheFormatsOfTheDataFile)
{
    data::Compiler compiler;
    compiler.readBase(SHEETS_FOLDER);
    compiler.readText("sheet", "format | A03IM | | VALOR NUM 14\n"
                               "format | A042B1 A042B2 | B1 B2 | FJ TIPO_PERS | SIGNO - 1\n"
                               "object | B1 | rows\nproperty | TIPO_PERS | TEXTO 1 | Uno | Bat\n"
                               "object | B2 | rows\nproperty | TIPO_PERS | TEXTO 1 | Uno | Bat");
    EXPECT_TRUE(compiler.write(machine.path("")));
    EXPECT_EQ(
        compiler.formats(),
        (QStringList{"A03IM|-|TIPO_REG|TXT|5|A03IM|S", "A03IM|-|PARTIDA|NUM|4",
                     "A03IM|-|VALOR|NUM|14||||||", "A042B1|-|TIPO_REG|TXT|6|A042B1|S",
                     "A042B1|-|F4E_FJ|TXT|1|||||B1|TIPO_PERS", "A042B1|-|F4E_SIGNO|TXT|1||||||",
                     "A042B1|-|FIN|TXT|1|.", "A042B2|-|TIPO_REG|TXT|6|A042B2|S",
                     "A042B2|-|F4E_FJ|TXT|1|||||B2|TIPO_PERS", "A042B2|-|F4E_SIGNO|TXT|1||||||",
                     "A042B2|-|FIN|TXT|1|."}));
}

TEST_F(Databases, HoldAScreenThatAWindowCanLayOut)
{
    compile(fiveBoxes);
    EXPECT_EQ(
        rows("SELECT dpControl || dpIndex, dpTipoControl, dpOrigenDato, dpDeSalida, "
             "dpControlEtiqueta || dpIndexEtiqueta, dpTextoCAS, dpPanel, dpLinea, dpColumna, "
             "dpPantalla, dpArgumento FROM DefPantallas WHERE dpPosicion > 0 "
             "ORDER BY dpPosicion"),
        (QStringList{"lblColumna1|LBL|||lblColumna1|Coste|0|1|1||",
                     "lblColumna2|LBL|||lblColumna2|Valor|0|1|2||",
                     "edText0|TBX|COSTE||lbl0|Coste|0|2|1||", "edText1|TBX|VALOR|||Valor|0|2|2||",
                     "fraPanel1|FRA|||fraPanel1|Otros datos|0|3|1||",
                     "chk0|CHK|COTIZA||chk0|Cotiza en bolsa|1|4|1||",
                     "edText2|TBX|FECHA|S|lbl2|Fecha|1|5|1||", "cmdPantalla0|BOT|||||1|5|0|OTRA|7",
                     "edText3|TBX|NOMBRE||lbl3|Nombre|0|6|1||",
                     "edText4|TBX|MODELO|S|lbl4|Modelo de la declaración|0|7|1||"}));
    EXPECT_EQ(rows("SELECT dpTextoEUS, dpPagina FROM DefPantallas WHERE dpPosicion = 0"),
              QStringList{"Zorroa|S"});
    EXPECT_EQ(rows("SELECT Registro FROM DefPantallas_DefRegistros"), QStringList{"CARTERA_200"})
        << "an item that is only shown must not be written back";
    EXPECT_EQ(rows("SELECT meTextoEUS FROM MENSAJES_VALIDACION"),
              QStringList{"Zeinua ez da zuzena:"});
    EXPECT_EQ(rows("SELECT APARTADO FROM GE_REGISTRO WHERE NOMBRE = 'CARTERA_200'"),
              QStringList{"BALANCE"});
}

TEST_F(Databases, GiveEachListATableInTheEmptyReturn)
{
    compile(R"(
page   | LISTA | Lista | Zerrenda
forms  | all
list   | FILAS | lsv 0
column | NOMBRE | 60
column | IMPORTE | 40 | Total | Guztira
window | FILA | Fila | Lerroa
record | FILAS
table  | TABLA | return | IMPORTE=VALOR
box | NOMBRE  | | TEXTO 30 | ! | edText 0 | Nombre | Izena
box | IMPORTE | | IMPORTE  |   | edText 1 | Importe | Zenbatekoa
)");
    EXPECT_EQ(rows("SELECT daField, daCampo, daTipo, daClave FROM DefAccesoBD "
                   "WHERE daNombre = 'FILAS' ORDER BY daPosicion"),
              (QStringList{"TABLA|||", "CLAVE_INSERCION|CLAVE_INSERCION|TX|1", "NOMBRE|NOMBRE|TX|",
                           "VALOR|IMPORTE|IM|"}));
    EXPECT_EQ(rows("SELECT dgOrigenDato, dgAncho, dgTextoCAS FROM DefListas "
                   "WHERE dgNombre = 'FILAS' ORDER BY dgPosicion"),
              (QStringList{"NOMBRE|60|Nombre", "IMPORTE|40|Total"}));
    EXPECT_EQ(rows("SELECT dpPantalla, dpArgumento, dpPuntos FROM DefPantallas "
                   "WHERE dpTipoControl = 'LSV'"),
              QStringList{"FILA|NOMBRE|7"})
        << "the window of a row, and what names it";

    core::Database empty;
    ASSERT_EQ(empty.open(machine.path("_NEW/NEW.MDB")), core::Database::Opening::Opened);
    empty.execute("INSERT INTO TABLA (CLAVE_INSERCION, VALOR) VALUES ('1', 2.5), ('1', 3)");
    EXPECT_GT(empty.query("SELECT NUMERO FROM VERSION")[1][1].toInt(), 0);
    empty.execute("INSERT INTO PARTIDAS (CONTADORPARTIDA) VALUES (1)");
    EXPECT_THROW(empty.execute("INSERT INTO PARTIDAS (CONTADORPARTIDA) VALUES (1)"), core::Error);
}

TEST_F(Databases, HoldOptionsForTheEntriesOfAValueList)
{
    compile(R"(
page  | REGIMEN | Régimen | Araubidea
forms | all
box   | GRAVAMEN | 3501 | TIPO_IIC | | opb1 0-1 | Tipo de gravamen | Karga-tasa
type   | TIPO_IIC | IM | LISTAVALORES=TIPO_IIC LISTAFIJA=S DECIMALES=1
values | TIPO_IIC
value  | 1    | 1    | 1 %    | % 1
value  | 32.5 | 32,5 | 32,5 % | % 32,5
)");
    EXPECT_EQ(rows("SELECT dpControl, dpIndex, dpControlEtiqueta FROM DefPantallas "
                   "WHERE dpPosicion > 0 ORDER BY dpPosicion"),
              (QStringList{"opb1|0|lblopb1", "opb1|1|"}));
    EXPECT_EQ(rows("SELECT DECIMALES, SEPARADORDECIMAL, LISTAVALORES FROM TiposNumericos "
                   "WHERE CLAVE = 'TIPO_IIC'"),
              QStringList{"1|,|TIPO_IIC"});
    EXPECT_EQ(rows("SELECT lvValorInt, lvValorExt, lvTextoEUS FROM ListasValores "
                   "WHERE lvClave = 'TIPO_IIC' ORDER BY lvIndice"),
              (QStringList{"1|1|% 1", "32.5|32,5|% 32,5"}));
}

TEST_F(Databases, HoldCalculationMenusAndMessagesInTheirOrder)
{
    compile(fiveBoxes + R"(
window | OTRA | Otra | Beste bat
uses   | CARTERA_200
calculate | OTRA        | COMUN | NO_PATRIMONIAL
calculate | CARTERA_200 | 200
menu  | MAIN
entry | 1 | mnuAyuda 1 | ATCONSULTAS | -ayuda | * | &Ayuda | &Laguntza | check
longmessage | ATENCI | 1 | Uno\nDos | Bat\nBi
)");
    EXPECT_EQ(rows("SELECT ORDEN, MODELO, DEFCALCULO, TIPO FROM CALCULO ORDER BY ORDEN"),
              (QStringList{"1|COMUN|OTRA|NO_PATRIMONIAL", "2|200|CARTERA_200|"}));
    EXPECT_EQ(rows("SELECT * FROM DefMenus"),
              QStringList{"MAIN|1|mnuAyuda|1|ATCONSULTAS|-ayuda|*|S|&Ayuda|&Laguntza"});
    EXPECT_EQ(rows("SELECT meTextoCAS FROM MENSAJESLARGOS"), QStringList{"Uno\nDos"});
}

TEST_F(Databases, StayWhenTheSheetsHaveFaults)
{
    compile(fiveBoxes);
    data::Compiler compiler;
    compiler.readBase(SHEETS_FOLDER);
    compiler.readText("sheet", "nada\nvalues | L");
    EXPECT_FALSE(compiler.write(machine.path("")));
    EXPECT_EQ(compiler.faults().size(), 2);
    EXPECT_EQ(rows("SELECT COUNT(*) FROM DefPantallas"), QStringList{"11"});
}

TEST_F(Databases, NeedNoSheetForThePageOfAButton)
{
    data::Compiler compiler;
    compiler.readText("sheet", fiveBoxes);
    EXPECT_EQ(compiler.missingPages(), QStringList{"OTRA (sheet:11)"});
}

// The examples of the manual that begin with a page are complete sheets.
TEST_F(Databases, CanBeMadeFromTheExamplesOfTheManual)
{
    const QString manual =
        core::readLines(SHEETS_FOLDER "/README.md", core::Encoding::Utf8).join('\n');
    int examples = 0;
    for (const QString &block : manual.split("```")) {
        if (!block.startsWith("\n# data/pages/") && !block.startsWith("\npage "))
            continue;
        ++examples;
        data::Compiler compiler;
        compiler.readBase(SHEETS_FOLDER);
        compiler.readText("README.md", block);
        EXPECT_TRUE(compiler.write(machine.path(""))) << compiler.faults().join('\n').toStdString();
    }
    EXPECT_EQ(examples, 3);
}

// What the print module reads of a form, its lists and its texts.
TEST_F(Databases, ComeWithTheFilesOfThePrintModule)
{
    const auto lines = [&](const char *path) {
        return core::readLines(machine.path(QString("MODIMP/") + path));
    };
    compile(R"(
page    | CUENTA | Cuenta | Kontua
forms   | 200
box     | SALDO | 3101:612 | IMPORTE | ! | edText 0 | Saldo | Saldoa
box     | TOPE  | 3102     | IMPORTE |   | edText 1 | Tope  | Muga
object  | SOCIOS | rows
property | NIF 5200 | NIF !   | NIF | IFZ
property | ANYO     | ENTERO 4 | Año | Urtea
property | SALDO    | CUENTA.SALDO
sheet   | 20004 | Uno | Bat
prints  | | 1 | SOCIOS | CUENTA.TOPE
stack   | full
panels  | CUENTA
heading | Socios | Bazkideak
rows    | SOCIOS | 10 | NIF 20 ANYO 20 SALDO 30
sheet   | 20041 | Dos | Bi
stack   | full
rows    | SOCIOS | 20 | ANYO 20 NIF 20
format  | A113 | SOCIOS | NIF | ANYO | SALDO NUM
code    | S113 | 3 | SOCIOS
reports | MODIMP/_TAB/MENSAJES_200.TXT
report  | GRV | 095 | Falta un dato | Datu bat falta da
page    | TEXTOS | Textos | Testuak
box     | CLAVE | 3103 | CLAVE   | | edText 0 | Clave | Gakoa
box     | NOTA  | 3104 | TEXTO 9 | | edText 1 | Nota  | Oharra
type    | CLAVE | TX | LISTAVALORES=CLAVE
values  | CLAVE
value   | 01 | 01 | Uno | Bat
)");
    EXPECT_EQ(lines("_OBJ/OBJ_200.TXT"), QStringList{"SOCIOS"});
    EXPECT_EQ(
        lines("_OBJ/PRO_200.TXT"),
        (QStringList{"SOCIOS|1|NIF|NIF|IFZ|STR|S||9||5200||X|TEXTO|0||9|T|9|S|0|",
                     "SOCIOS|2|ANYO|Año|Urtea|STR|N||4||5000||X|TEXTO|0||4|D|4|S|0|",
                     "SOCIOS|3|SALDO|Saldo|Saldoa|CUR|S||14||5001||X|IMPORTE|2||14|E|14|S|0|"}))
        << "a year in a row is a text: it has no thousands point";
    EXPECT_EQ(lines("_PRN/DEF_HOJAS.TXT"),
              (QStringList{"20004|N|1|SOCIOS|5200|10|20042", "20041|N|N||5000|20|20041",
                           "20042|N|A||5200|74|20042"}))
        << "a list that shares its page goes on alone, on one that nobody wrote";
    EXPECT_TRUE(lines("_PRN/PAR200.PRN").contains("612@3101@N@"));
    EXPECT_TRUE(lines("_PRN/APARTAD.PRN").contains("200@004@B@3101@IM"));
    EXPECT_TRUE(lines("_PRN/APARTAD.PRN").contains("200@000@B@3103@TX")) << "a key of digits";
    EXPECT_TRUE(lines("_PRN/APARTAD.PRN").contains("200@000@*@3104@TX")) << "no number";
    EXPECT_EQ(lines("_TAB/MENSAJES_200.TXT"),
              QStringList{"095|GRV|Falta un dato|Datu bat falta da"});
    EXPECT_EQ(lines("_PRN/DEF_IMP_200.TXT").filter("@TOPE@").value(0).section('@', 10, 10), "B")
        << "an item that every return has is no reason to print the page";
    EXPECT_EQ(rows("SELECT MODELO, PAGINA, DES_EUS FROM HOJAS_IMPRESO ORDER BY MODELO, ORDEN"),
              (QStringList{"200|4|Bat", "200|41|Bi", "200A|4|Bat", "200A|41|Bi", "200B|4|Bat",
                           "200B|41|Bi"}));
}

TEST_F(Databases, OfferTheLooseSheetsThatAReturnCanReach)
{
    compile(R"(
page   | SUMA | Suma | Batura
forms  | 200 N
box    | TOTAL | 3101 | IMPORTE | | edText 0 | Total | Guztira
button | cmdPantalla 0 | DETALLE | | Detalle | Xehetasuna
page   | DETALLE | Detalle | Xehetasuna
forms  | 200
box    | PARTE | 3102 | IMPORTE | | edText 0 | Parte | Zatia
sheet  | 20004 | Uno | Bat
stack  | full
panels | DETALLE
)");
    EXPECT_EQ(rows("SELECT MODELO, PAGINA FROM HOJAS_IMPRESO"), QStringList("200|4"));
}

// A summary says on paper which of its details it takes off.
TEST_F(Databases, ComeWithFormsThatCanBeAddedUp)
{
    compile(R"(
page   | SUMA | Suma | Batura
forms  | 200
record | SUMA
box    | VENTAS | 3101 | IMPORTE | | edText 0 | Ventas | Salmentak
show   | GASTOS.TOTAL | edText 1
page   | GASTOS | Detalle | Xehetasuna
record | GASTOS | SUMA
box    | LUZ   | 3102 | IMPORTE | | edText 0 | Luz | Argia
box    | TOTAL | 3103 | IMPORTE | | edText 1 out | Gastos | Gastuak
signs  | SUMA | -GASTOS
sheet  | 20004 | Uno | Bat
stack  | full
panels | SUMA
panels | GASTOS
)");
    const QString drawing = core::readLines(machine.path("MODIMP/_WMF/20004.SVG")).join(u' ');
    QStringList texts;
    static const QRegularExpression text(">([^<> ]+)</text>");
    for (const auto &found : text.globalMatch(drawing))
        texts.append(found.captured(1));
    EXPECT_EQ(texts.join(u' '), "Suma Ventas 3101 Gastos (-) 3103 Detalle Luz 3102 Gastos 3103");
}

// A letter prints its pages by their own codes, and finds its values by record and item.
TEST_F(Databases, ComeWithFormsThatAreNoPagesOfTheReturn)
{
    compile(R"(
record   | CARTA | -
box      | NUMERO | | TEXTO 10 | | | Número | Zenbakia
box      | LINEA  | | TEXTO 50 | | | Línea  | Lerroa
document | _VX/_WMF | ../_PRN/DEF_IMP_VX.TXT | 10
sheet    | 20001 | Carta | Gutuna
stack    | full
cells    | CARTA.NUMERO
rows     | CARTA | 17 | LINEA 100
)");
    const QStringList lines = core::readLines(machine.path("_VX/_PRN/DEF_IMP_VX.TXT"));
    ASSERT_EQ(lines.size(), 6);
    EXPECT_EQ(lines[0], "P@20001@Carta@20001.SVG@N@");
    EXPECT_EQ(lines[3], "P@20011@Gutuna@20011.SVG@N@");
    EXPECT_EQ(lines[4].section('@', 10, 12), "S@CARTA@NUMERO");
    EXPECT_EQ(lines[5].section('@', 15, 15), "S") << "a line of the list";
    EXPECT_NE(lines[4].section('@', 5, 5), lines[5].section('@', 5, 5));
    EXPECT_TRUE(QFile::exists(machine.path("_VX/_WMF/20011.SVG")));
}
