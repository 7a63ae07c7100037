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
    const bool punto = text.contains(u'.');
    return begin < 0 ? Edicion{text, caret, 0, punto} : Edicion{text, begin, end - begin, punto};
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
                        {"12|", "'5", "12,5|"},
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
                        {"12,50|", "-", "-12,50|"},
                        {"12|", " 50", "12,50|"},
                        {"12|", " ,5", "12,5|"},
                        {"-12|", "-", "refused"},
                        {"12,|", "-", "12,|"}, // without cents
                        {"[0,00]", "(12", "-12|"},
                        {"|-12", "5", "5|12"},
                        {"|", "a", "refused"},
                        {"[1234,50]", "500", "500|"},
                        {"1[23]4,50", "9", "19|4,50"},
                    });
    probar(typFiltroNumero{.Signo = false, .Enteros = 3, .Decimales = 0, .Miles = false},
           {{"|12", "-", "refused"},
            {"12|", "-", "refused"},
            {"12|", ".", "refused"},
            {"12|", "3", "123|"}});
    probarPegar(importe, {
                             {"[0,00]", "1.234,5\r\n", "1234,5|"},
                             {"[0,00]", "1234.50", "1234,50|"},
                             {"[0,00]", "1 234,50", "1234,50|"},
                             {"[0,00]", "12 50", "refused"},
                             {"[0,00]", "1,234.50", "refused"},
                             {"[0,00]", "12 €", "12|"},
                             {"[0,00]", "(1.234,50)", "-1234,50|"},
                             {"[0,00]", "1.234,-", "1234|"},
                             {"1|2", "3", "13|2"},
                             {"[0,00]", "1.234.567,00", "refused"},
                             {"[0,00]", "12.500-", "-12500|"},
                             {"1|2", "3-", "refused"},
                             {"[0,00]", "12'50", "12,50|"},
                         });
    probarPegar(typFiltroNumero{.Signo = false, .Enteros = 6, .Decimales = 2},
                {{"[0,00]", "-12.500,00", "12500,00|"}, {"[0,00]", "(12.500)", "12500|"}});
}

// As one reads them from paper, and as the screen shows them.
TEST(EdTextBas, MilesConPuntos)
{
    const typFiltroNumero importe{.Signo = true, .Enteros = 9, .Decimales = 2};
    probar(importe, {
                        {"[0,00]", "12.5", "12,5|"},
                        {"[0,00]", "1.41", "1,41|"},
                        {"[0,00]", "1.500", "1.500|"},
                        {"[0,00]", "1 415 000,50", "1.415.000,50|"},
                        {"[0,00]", "-1.415.000,50", "-1.415.000,50|"},
                        {"[0,00]", "1.415.000.5", "1.415.000,5|"},
                        {"[0,00]", "1234.567", "refused"},
                        {"[0,00]", "0.500", "refused"},
                        {"[0,00]", "1.5000", "refused"},
                        {"[0,00]", "1,500", "refused"},
                        {"[0,00]", "1.415,500", "refused"},
                        {"[0,00]", "1.234.567.890", "refused"}, // ten digits
                        {"12,50|", "0", "refused"},
                        {"12|,50", ".50", "12,50|"},
                        {"12|,50", ".500", "refused"},
                        // Digits that are put right later.
                        {"1|.415,00", "9", "1.9|15,00"},
                        {"1.415|,00", "9", "14.159|,00"},
                        {"1.[41]5", "9", "19|5"},
                        {"1|.415", ",", "refused"},
                        {"1.4|15", ",", "14,|15"},
                    });
    probar(typFiltroNumero{.Enteros = 3, .Decimales = 4}, {{"|", "12.5000", "12,5000|"}});
    probarPegar(importe, {{"1.5|00", "2", "15.2|00"},
                          {"1.500|", "000", "1.500.000|"},
                          {"|", "1 415 000,50", "1415000,50|"},
                          {"|", "2003 100,00", "refused"}}); // two columns of a page

    const typFiltroNumero plantilla{.Enteros = 5, .Decimales = 2, .Miles = false};
    probar(plantilla,
           {{"|", "3.12", "3,12|"}, {"|", "3.125", "refused"}, {"|", "3 125", "3.125|"}});
    // Where no thousand has room, a zero too many says nothing.
    const typFiltroNumero porcentaje{.Enteros = 3, .Decimales = 2, .Miles = false};
    probar(plantilla, {{"|", "3.500", "refused"}});
    probar(porcentaje, {{"|", "42,500", "42,50|"}, {"|", "42,505", "refused"}});
    probarPegar(porcentaje, {{"|", "42.5000", "42,50|"}, {"|", "42,505", "refused"}});
    probarPegar(plantilla,
                {{"|", "3.12", "3,12|"}, {"|", "3.125", "refused"}, {"|", "3.125,5", "3125,5|"}});
    // Digits that make no thousand yet.
    const typFiltroNumero toneladas{.Signo = false, .Enteros = 6, .Decimales = 0};
    EXPECT_EQ(escribir(borrar(toneladas, leer("4.567|"), true)), "456|");
    probar(toneladas, {
                          {"|", "4.5", "4,5|"},
                          {"|", "4.567", "4.567|"},
                          {"|", "4.5678", "refused"},
                          {"|", "4567,", "refused"},
                      });
}

TEST(EdTextBas, BorrarNumeros)
{
    const typFiltroNumero importe{.Signo = true, .Enteros = 9, .Decimales = 2};
    const struct {
        const char *antes;
        const char *retroceso;
        const char *suprimir;
    } casos[] = {
        {"123,|45", "123|,45", "123,|5"},
        {"123|,45", "12|,45", "refused"},
        {"123[,]45", "refused", "refused"},
        {"12[3,4]5", "refused", "refused"},
        {"123[,45]", "123|", "123|"},
        {"[123,]45", "|45", "|45"},
        {"[123,45]", "|", "|"},
        {"12,|", "12|", "12,|"},
        {"|12", "|12", "|2"},
        {"1.415|", "1,41|", "1.415|"},
        {"1.415.000|", "141.500|", "1.415.000|"},
        {"1.|415.000", "|415.000", "1|15.000"},
        {"1|.415", "|415", "1|15"},
        {"1.[415].000,50", "1.|000,50", "1.|000,50"},
    };
    for (const auto &caso : casos) {
        SCOPED_TRACE(caso.antes);
        EXPECT_EQ(escribir(borrar(importe, leer(caso.antes), true)), caso.retroceso);
        EXPECT_EQ(escribir(borrar(importe, leer(caso.antes), false)), caso.suprimir);
    }
    probar(importe, {{"123[,]45", "7", "refused"}, {"12[3,4]5", ".", "12,|5"}});
    probarPegar(importe, {{"123[,]45", "7", "refused"}, {"12[3,4]5", "7,8", "127,8|5"}});
}

TEST(EdTextBas, Fechas)
{
    const typFiltroFecha fecha;
    probar(fecha, {
                      {"|  /  /    ", "12", "12/|  /    "},
                      {"|  /  /    ", "12/05/2003", "12/05/2003|"},
                      {"[12/05/2003]", "1/1/03", "01/01/03|  "},
                      {"|  /  /    ", "31-1.2003", "31/01/2003|"},
                      {"|  /  /    ", "20 1,03", "20/01/03|  "},
                      {"|  /  /    ", "/", "refused"},
                      {"01/01/2|   ", "/", "refused"},
                      {"12|/05/2003", "/", "12/|05/2003"},
                      {"12|/05/2003", "3", "refused"},
                      {"12/05/2003|", "3", "refused"},
                      {"[12/05/2003]", "3", "3| /  /    "},
                      {"12/[05]/2003", "1", "12/1| /2003"},
                      {"|", "1", "1| /  /    "},
                  });
    probarPegar(fecha, {
                           {"|  /  /    ", " 31-12-2003", "31/12/2003|"},
                           {"12/05/|2003", "1/1/2003", "01/01/2003|"},
                           {"|  /  /    ", "31122003", "31/12/2003|"},
                           {"12/05/2003|", "12", "refused"},
                           {"|  /  /    ", "2003-12-31", "refused"},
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
    const typFiltroTexto nif{.Caracteres = carSinSignos, .Mayusculas = true};
    probar(nif, {{"|", "b-24681355", "B-24681355|"}, {"B|", "_", "refused"}});
    probarPegar(nif, {{"[B1]", "45.127.836-l", "45.127.836-L|"}, {"|", "nif: 1", "refused"}});
    EXPECT_EQ(sinSignos(nif, "45.127.836-L"), "45127836L");
    probarPegar(numeros, {{"|", "943 12 34 56", "943123456|"}});
    probarPegar(typFiltroTexto{.Mayusculas = true}, {{"A[B]C", "xñ", "AXÑ|C"}});
    // A whole file, by mistake.
    EXPECT_EQ(pegar(typFiltroTexto{}, {}, QString(1'000'000, u'x'))->inicio, 1'000'000);
}
