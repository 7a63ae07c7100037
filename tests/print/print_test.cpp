#include "platform/core/files.h"
#include "platform/core/textfile.h"
#include "printing/print/ClsProcesadorImpresion.h"
#include "tests/support/environment.h"
#include "tests/support/windows/recorded.h"

using namespace print;

namespace {

class Print : public support::Test {
protected:
    Print()
    {
        core::createFile(machine.path("FONDO.SVG"));
        core::createFile(machine.path("bloque.bmp"));
        impresion.strRutaArchivo(machine.path({}));
    }

    // A page with one field: "place | counter | kind | alignment | vital | length | row".
    static QString campo(const QString &pagina, const QString &partes)
    {
        const QStringList p = partes.split(u'|');
        return QString("C@%1@%2@%3@@%4@@@%5@%6@%7@OBJ@PRO@%8@Campo@%9")
            .arg(pagina, p[1], p[0], p[2], p[3], p[4], p[5], p[6], p.value(7));
    }
    bool cargar(const QStringList &lines)
    {
        const QString file = machine.path("DEF.TXT");
        core::writeLines(file, lines);
        return impresion.booCargar(file);
    }
    static files::Values valores(const QStringList &pares)
    {
        files::Values result;
        for (qsizetype i = 0; i + 1 < pares.size(); i += 2)
            result.add(pares[i + 1], "K_" + pares[i]);
        return result;
    }
    QStringList textos() const
    {
        QStringList result;
        for (const auto &drawn : printers.drawn)
            if (!drawn.picture)
                result += drawn.text;
        return result;
    }

    support::RecordedPrinters printers;
    windows::PrintersScope scope{printers};
    ClsProcesadorImpresion impresion;
};

} // namespace

TEST_F(Print, ValuesStandInTheirBox)
{
    const struct {
        const char *kind;
        const char *alignment;
        int length;
        const char *value;
        const char *printed;
    } cases[] = {
        {"T", "D", 6, "abc", "   abc"},
        {"T", "I", 6, "abc", "abc   "},
        {"T", "C", 6, "abc", " abc  "},
        {"T", "C", 8, "abc", "   abc  "},
        {"T", "D", 5, "abcdefgh", "defgh"},
        {"T", "I", 5, "abcdefgh", "abcde"},
        {"T", "C", 5, "abcdefgh", "abcde"},
        {"T", "X", 5, "abcdefgh", "abcdefgh"},
        {"T", "D", 0, "abc", nullptr},
        {"T", "D", -1, "abc", "abc"},
        {"T", "I", 5, "   ", nullptr},
        // An amount keeps all its digits.
        {"I", "D", 16, "12.345.678.901,23", "12.345.678.901,23"},
        {"N", "I", 2, "123", "123"},
    };
    for (const auto &[kind, alignment, length, value, printed] : cases) {
        SCOPED_TRACE(QString("%1 %2 %3").arg(alignment).arg(length).arg(value).toStdString());
        printers.drawn.clear();
        ASSERT_TRUE(cargar(
            {"p@h1@Hoja@fondo.svg@s",
             campo("h1", QString("1000|5000|7|%1|%2|N|%3|").arg(kind, alignment).arg(length))}));
        EXPECT_TRUE(impresion.MAC_ImprimirPagina(valores({"7", value}), "H1"));
        ASSERT_EQ(printers.drawn.size(), printed ? 2u : 1u);
        if (printed) {
            EXPECT_EQ(printers.drawn[1].text, printed);
            EXPECT_EQ(printers.drawn[1].place.x, 1000);
            EXPECT_EQ(printers.drawn[1].place.y, 5010);
            const bool longer = length > 0 && QString(printed).size() > length;
            EXPECT_EQ(printers.drawn[1].room, longer ? length * 96 : windows::Printer::unlimited);
        }
    }
    EXPECT_EQ(machine.notices.count(), 0);
}

TEST_F(Print, APageWithoutVitalValuesCostsNoPaper)
{
    ASSERT_TRUE(cargar(
        {"P@H1@Hoja@FONDO.SVG@N", campo("H1", "1|1|1|T|I|S|5|"), campo("H1", "1|1|2|T|I|N|5|")}));
    EXPECT_TRUE(impresion.ImprimirPagina(valores({"1", "  ", "2", "dos"}), "H1", "Título"));
    EXPECT_TRUE(printers.jobs.empty());
    EXPECT_TRUE(impresion.ImprimirPagina(valores({"1", "0", "2", "dos"}), "H1", "Título"));
    EXPECT_EQ(textos(), QStringList({"0    ", "dos  "}));
    EXPECT_EQ(printers.jobs.at(0).title, "Título");
    // Onto a sheet that is printed already.
    printers.drawn.clear();
    impresion.strBorradorWMF(machine.path("bloque.bmp"));
    EXPECT_TRUE(impresion.MAC_ImprimirPagina(valores({"1", "1", "2", "dos"}), "H1", false, false));
    EXPECT_EQ(printers.drawn.size(), 2u);
    EXPECT_EQ(printers.drawn[0].page, 2);
    EXPECT_TRUE(impresion.FinalizarDocumento());
    EXPECT_EQ(printers.paper.documents, 1);
}

TEST_F(Print, AListingTakesAsManySheetsAsItsRowsNeed)
{
    ASSERT_TRUE(cargar({"P@L@Lista@FONDO.SVG@S", campo("L", "500|700|1|T|I|N|4|"),
                        campo("L", "500|5000|2|N|I|N|2|S")}));
    files::Values filas;
    for (int fila = 1; fila <= 12; ++fila)
        filas.addInner().add(QString::number(fila), "K_2");
    EXPECT_TRUE(impresion.MAC_ImprimirListado(valores({"1", "fijo"}), filas, "L", 5, "Socios"));
    EXPECT_TRUE(filas.isEmpty());
    EXPECT_EQ(textos(), QStringList({"fijo", "1 ", "2 ", "3 ", "4 ", "5 ", "fijo", "6 ", "7 ", "8 ",
                                     "9 ", "10", "fijo", "11", "12"}));
    EXPECT_EQ(printers.drawn.back().page, 3);
    EXPECT_EQ(printers.drawn[4].place.y, 5410) << "the third row";
    printers.drawn.clear();
    EXPECT_TRUE(impresion.MAC_ImprimirListado(valores({"1", "fijo"}), filas, "L", 5, "Socios"));
    EXPECT_TRUE(printers.drawn.empty());
}

TEST_F(Print, AnnexCellsSayWhereTheyStand)
{
    ASSERT_TRUE(cargar({"P@A@Anexo@FONDO.SVG@N", campo("A", "1|1|1|T|I|S|5|")}));
    impresion.strBorradorWMF(machine.path("bloque.bmp"));
    impresion.lngOrientacion(2);
    EXPECT_TRUE(impresion.booInicializarImpresora());
    std::vector<CeldaAnexo> celdas = {{100, 200, "d", "12", 4, "I"},
                                      {300, 400, "?", "igual", 2, "T"},
                                      {300, 800, "I", "nada falta  ", 5, "T"},
                                      {500, 600, "I", machine.path("bloque.bmp"), 1, "b"}};
    EXPECT_TRUE(impresion.COL_ImprimirAnexo(celdas, "a"));
    EXPECT_TRUE(celdas.empty());
    EXPECT_EQ(textos(), QStringList({"Ejemplar no válido para su presentación.", "  12", "igual",
                                     "nada falta"}));
    EXPECT_EQ(printers.drawn.size(), 10u);
    EXPECT_EQ(printers.drawn[8].room, 5 * 96);
    EXPECT_TRUE(printers.drawn.back().picture);
    EXPECT_TRUE(printers.drawn.back().landscape);

    celdas = {{1, 2, "I", "falta.bmp", 1, "B"}};
    EXPECT_FALSE(impresion.COL_ImprimirAnexo(celdas, "A"));
    EXPECT_EQ(machine.notices.count(), 0);
}

TEST_F(Print, WhatIsMissingOnTheSheetIsTold)
{
    ASSERT_TRUE(cargar(
        {"P@H1@Hoja@NOHAY.SVG@S", campo("H1", "1|1|5|T|I|N|5|"), campo("H1", "1|1|6|T|I|N|5|")}));
    EXPECT_FALSE(impresion.MAC_ImprimirPagina(valores({"6", "seis"}), "H1"));
    EXPECT_EQ(textos(), QStringList("seis "));
    ASSERT_EQ(machine.notices.count(), 2);
    EXPECT_EQ(machine.notices.all()[0].title, "Imprimir Preimpreso");
    EXPECT_EQ(machine.notices.last().title, "Valor Campo");
    EXPECT_TRUE(machine.notices.last().text.endsWith(" Contador '5'"));

    machine.notices.clear();
    EXPECT_FALSE(impresion.MAC_ImprimirPagina({}, "H2"));
    ASSERT_EQ(machine.notices.count(), 2);
    EXPECT_EQ(machine.notices.last().text, "No se encuentra la página cuyo código es 'H2'");

    printers.paper.fails = true;
    EXPECT_FALSE(impresion.FinalizarDocumento());
}

TEST_F(Print, ATestPrintShowsCountersInAFontThatExists)
{
    printers.unknownFonts += "RARA";
    impresion.TipoLetra(" RARA ");
    impresion.strImpresora("pdf ");
    ASSERT_TRUE(cargar({"P@H1@Hoja@FONDO.SVG@N", campo("H1", "1|1|123|T|I|N|2|"),
                        campo("H1", "1|1|123|T|I|N|3|"), campo("H1", "1|1|123|I|D|N|6|"),
                        campo("H1", "1|1|4|B|I|N|6|")}));
    EXPECT_TRUE(impresion.ImprimirDePrueba("H1"));
    EXPECT_EQ(textos(), QStringList({"XX", "123", "123XXX"}));
    EXPECT_EQ(printers.drawn.back().font, "COURIER");
    EXPECT_EQ(printers.jobs.at(0).printer, "PDF");
    EXPECT_EQ(printers.paper.documents, 1);
}

TEST_F(Print, DefinitionsAreCheckedWhileLoading)
{
    const QString h1 = "P@H1@Hoja@FONDO.SVG@S@tag", h2 = "P@H2@Otra@X@N";
    const struct {
        QStringList lines;
        bool good;
        int pages;
        int boxes;
    } cases[] = {{{"", "  ", "X@1"}, true, 0, 0},
                 {{h1, h2, campo("H1", "1|1|1|T|I|S|5|"), "P@H3"}, false, 2, 1},
                 {{h1, h1}, false, 1, 1},
                 {{campo("H1", "1|1|1|T|I|S|5|")}, false, 0, 1},
                 {{h1, campo("H1", "x|1|1|T|I|S|5|")}, true, 1, 1},
                 {{h1, campo("H1", "1|1|1|Z|I|S|5|")}, true, 1, 1}};
    for (const auto &[lines, good, pages, boxes] : cases) {
        machine.notices.clear();
        EXPECT_EQ(cargar(lines), good) << lines.join(u'\n').toStdString();
        EXPECT_EQ(impresion.lngNumPaginas(), pages);
        EXPECT_EQ(machine.notices.count(), boxes);
    }
    EXPECT_EQ(impresion.strPaginaGrid(1), "H1\tHoja\tFONDO.SVG\tS\tTAG");
    EXPECT_EQ(impresion.strCamposGrid("h1", 1), "Campo\t1\t1\t1\tS");
    EXPECT_EQ(impresion.lngNumCampos("h1"), 1);
    EXPECT_FALSE(impresion.booCargar(machine.path("nohay.txt")));
}
