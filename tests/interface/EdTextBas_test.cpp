#include "interface/EdTextBas.h"

#include <gtest/gtest.h>

using namespace interface;

namespace {

// "12|34" is the text 1234 with the caret in its middle, "1[23]4" with 23 selected.
Edicion leer(QString text)
{
    const auto at = [&](QChar mark) {
        const auto found = static_cast<int>(text.indexOf(mark));
        text.remove(mark);
        return found;
    };
    const int caret = at(u'|');
    const int begin = at(u'[');
    const int end = at(u']');
    return begin < 0 ? Edicion{text, caret, 0} : Edicion{text, begin, end - begin};
}

std::string escribir(const std::optional<Edicion> &edicion)
{
    return edicion ? QString(edicion->texto).insert(edicion->inicio, u'|').toStdString()
                   : "refused";
}

struct Caso {
    const char *antes;
    const char *teclas;
    const char *despues;
};

template<class Filtro>
void probar(const Filtro &filtro, std::initializer_list<Caso> casos)
{
    for (const Caso &caso : casos) {
        SCOPED_TRACE(std::string(caso.antes) + " + " + caso.teclas);
        std::optional<Edicion> edicion = leer(caso.antes);
        for (const QChar tecla : QString(caso.teclas))
            edicion = edicion ? teclear(filtro, *edicion, tecla) : std::nullopt;
        EXPECT_EQ(escribir(edicion), caso.despues);
    }
}

template<class Filtro>
void probarPegar(const Filtro &filtro, std::initializer_list<Caso> casos)
{
    for (const Caso &caso : casos) {
        SCOPED_TRACE(std::string(caso.antes) + " + " + caso.teclas);
        EXPECT_EQ(escribir(pegar(filtro, leer(caso.antes), caso.teclas)), caso.despues);
    }
}

} // namespace

TEST(EdTextBas, Numeros)
{
    const typFiltroNumero importe{.Signo = true, .Enteros = 6, .Decimales = 2};
    probar(importe, {
                        {"|", "12", "12|"},
                        {"12|", ".", "12,|"},
                        {"12|", ",5", "12,5|"},
                        {"12,5|", ".", "refused"},
                        {"12|,50", ",", "12,|50"},
                        {"123|456", ",", "refused"}, // it would have three decimals
                        {"12,50|", "1", "refused"},
                        {"12,|50", "1", "12,1|0"},
                        {"123456|", "7", "refused"},
                        {"123456|,00", "7", "refused"},
                        {"1|23", "9", "19|3"},
                        {"12|,50", "3", "123|,50"},
                        {"|12", "-", "-|12"},
                        {"1|2", "-", "refused"},
                        {"|-12", "-", "-|12"},
                        {"|-12", "5", "5|12"},
                        {"|", "a", "refused"},
                        {"[1234,50]", "500", "500|"},
                        {"1[23]4,50", "9", "19|4,50"},
                    });
    probar(typFiltroNumero{.Signo = false, .Enteros = 3, .Decimales = 0},
           {{"|12", "-", "refused"}, {"12|", ".", "refused"}, {"12|", "3", "123|"}});
    probarPegar(importe, {
                             {"[0,00]", "1.234,5\r\n", "1234,5|"},
                             {"[0,00]", "1234.50", "refused"},
                             {"[0,00]", "12 €", "refused"},
                             {"1|2", "3", "13|2"},
                             {"[0,00]", "1.234.567,00", "refused"},
                         });
}

TEST(EdTextBas, Fechas)
{
    const typFiltroFecha fecha;
    probar(fecha, {
                      {"|  /  /    ", "12", "12/|  /    "},
                      {"|  /  /    ", "12/05/2003", "12/05/2003|"},
                      {"|  /  /    ", "1/", "refused"},
                      {"12|/05/2003", "/", "12/|05/2003"},
                      {"12|/05/2003", "3", "refused"},
                      {"12/05/2003|", "3", "refused"},
                      {"[12/05/2003]", "3", "3| /  /    "},
                      {"12/[05]/2003", "1", "12/1| /2003"},
                      {"|", "1", "1| /  /    "},
                  });
    probarPegar(fecha, {
                           {"|  /  /    ", " 31-12-2003", "31/12/2003|"},
                           {"|  /  /    ", "31122003", "refused"},
                           {"|  /  /    ", "31/12/20a3", "refused"},
                       });
    EXPECT_EQ(completar(fecha, "12/0/2003", 4), "12/0 /2003");
    EXPECT_EQ(completar(fecha, "1205/2003", 2), "12/05/2003");
    EXPECT_EQ(completar(fecha, "", 0), "  /  /    ");
}

TEST(EdTextBas, Textos)
{
    probar(typFiltroTexto{.Mayusculas = true}, {{"|", "añá1", "AÑá1|"}, {"A[B]C", "x", "AX|C"}});
    probar(typFiltroTexto{.Caracteres = carSinNumeros}, {{"|", "a", "a|"}, {"|", "1", "refused"}});
    const typFiltroTexto numeros{.Caracteres = carNumeros};
    probar(numeros, {{"|", "a", "refused"}, {"|", "1", "1|"}});
    probarPegar(numeros, {{"1|2", " 34 ", "134|2"}, {"1|2", "3a", "refused"}});
    probarPegar(typFiltroTexto{.Mayusculas = true}, {{"A[B]C", "xñ", "AXÑ|C"}});
    // A whole file, by mistake.
    EXPECT_EQ(pegar(typFiltroTexto{}, {}, QString(1'000'000, u'x'))->inicio, 1'000'000);
}
