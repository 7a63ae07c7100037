#include "main/return-window/frmObservaciones.h"
#include "main/return-window/frmUT_ListaErrores.h"
#include "tests/support/recorded.h"

using returnwindow::DescomponerCadena;
using returnwindow::envolver;

static QString xs(int count)
{
    return QString(count, 'x');
}

TEST(Observations, AreCutIntoLinesOf75)
{
    const struct {
        QString text;
        QStringList lines;
    } cases[] = {
        {"", {}},
        {"A\r\n\r\nB", {"A", "", "B"}},
        {"A\r\n", {"A"}},
        {"A\r\n\r\n", {"A", ""}},
        {"A\nB\rC", {"AB", "C"}},
        {xs(80), {xs(75), xs(5)}},
        {xs(75) + ' ' + xs(4), {xs(75), xs(4)}},
        {xs(39) + ' ' + xs(50), {xs(39), xs(50)}},
        {"A\r " + xs(90), {"A", "", xs(75), xs(15)}},
        {"Ventas\t100\u202f000\t−200", {"Ventas 100 000 -200"}}, // copied from other programs
    };
    for (const auto &[text, lines] : cases)
        EXPECT_EQ(DescomponerCadena(text), lines) << text.toStdString();
}

TEST(ErrorList, WrapsAtBlanksAndElseAtTheWidth)
{
    EXPECT_EQ(envolver("uno dos", 10), QStringList({"uno dos"}));
    EXPECT_EQ(envolver("uno dos tres cuatro", 10),
              QStringList({"uno dos ", "   tres ", "   cuatro"}));
    EXPECT_EQ(envolver(xs(25), 10), QStringList({xs(10), "   " + xs(7), "   " + xs(7), "   x"}));
    EXPECT_EQ(envolver("", 10), QStringList({""}));
}
