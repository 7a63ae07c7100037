/*
 * Writes small tables of '@'-separated lines to disk and checks how two classes read them and
 * answer from them. One gives the counter of a box for a kind of company, the other the sections
 * of a form and the type of a counter. Each test loads a table and then queries the same object,
 * and ends with a path that has no table, for which loading must return false.
 */
#include "ZP200/return/clsApartados.h"
#include "ZP200/return/clsContadores.h"
#include "platform/core/textfile.h"
#include "tests/support/environment.h"

using namespace ZP200;

class Boxes : public support::Test {
protected:
    QString file(const QStringList &lines)
    {
        core::writeLines(machine.path("boxes.prn"), lines);
        return machine.path("boxes.prn");
    }
};

TEST_F(Boxes, HaveTheCounterOfTheirKindOfCompany)
{
    clsContadores contadores;
    // A company's own line may stand before or behind the ordinary one.
    ASSERT_TRUE(contadores.booCargar(
        file({"44@33@N@0000", "44@35@B@", "50@71@A@", "50@70@N@", "", "0@120@N@", "12@0@N@"})));
    // Box 44 has an N line and a B line, so A falls back to the N counter 33 while B gets its own
    // 35. Box 12 has counter 0, which is a valid answer. Box 0 is not found, although counter 120
    // leads back to it below.
    const struct {
        char16_t tipo;
        int partida;
        int contador; // -1: no such box
    } cases[] = {{u'N', 44, 33}, {u'A', 44, 33}, {u'B', 44, 35}, {u'N', 50, 70}, {u'A', 50, 71},
                 {u'B', 50, 70}, {u'N', 12, 0},  {u'N', 0, -1},  {u'N', 33, -1}};
    for (const auto &[tipo, partida, contador] : cases) {
        // Starts at -1 because a failed lookup must leave the variable untouched.
        int found = -1;
        EXPECT_EQ(contadores.booObtenerContador(tipo, Partida{partida}, found), contador >= 0);
        EXPECT_EQ(found, contador) << partida;
    }
    EXPECT_EQ(contadores.intPartida(35), 44);
    EXPECT_EQ(contadores.intPartida(120), 0);
    EXPECT_EQ(contadores.strFormatoEspecial(33), "0000");
    EXPECT_EQ(contadores.strFormatoEspecial(71) + contadores.strFormatoEspecial(999), "");

    // Counter 33 comes twice, and so does box 44 for N. Each clash gives a notice and the load
    // returns false, yet reading goes on: 44 keeps its first counter and 46 is still loaded.
    EXPECT_FALSE(contadores.booCargar(file({"44@33@N@", "45@33@N@", "44@34@N@", "46@36@N@"})));
    EXPECT_EQ(machine.notices.count(), 2);
    int kept = 0;
    EXPECT_TRUE(contadores.booObtenerContador(u'N', Partida{44}, kept));
    EXPECT_EQ(kept, 33);
    EXPECT_TRUE(contadores.booObtenerContador(u'N', Partida{46}, kept));
    EXPECT_FALSE(contadores.booCargar(machine.path("none")));
}

TEST_F(Boxes, BelongToSections)
{
    clsApartados apartados;
    // The second line for counter 12 in section 000 is dropped, so its type stays MR. The empty
    // line and the short "20" are skipped without failing the load.
    ASSERT_TRUE(apartados.booCargar(
        file({"200@000@N@12@MR", "200@000@N@15@IM", "200@000@N@12@IM", "200@001@N@20@IM",
              "200@001@A@21@N0", "200@000@*@30@TX", "201@000@N@12@MR", "", "20"})));
    const auto &ordinary = apartados.colApartados("200N");
    ASSERT_EQ(ordinary.size(), 2u);
    ASSERT_EQ(ordinary[0].colCajas.size(), 2u);
    EXPECT_EQ(ordinary[0].colCajas[1].contador, 15);
    EXPECT_EQ(ordinary[0].colCajas[1].strTipo, "IM");
    EXPECT_EQ(ordinary[1].strApartado, "001");
    EXPECT_EQ(apartados.colApartados("201N").size(), 1u);
    EXPECT_EQ(apartados.colApartados("200B").size(), 0u);

    // Without a line of its own a form falls back to the N lines, so 12 is MR on 200B too. The '*'
    // line answers for 30 on 200B, though that form has no sections.
    const struct {
        int contador;
        const char *formulario, *tipo;
    } cases[] = {{12, "200N", "MR"}, {12, "200A", "MR"}, {12, "200B", "MR"}, {21, "200A", "N0"},
                 {21, "200N", ""},   {30, "200B", "TX"}, {12, "201N", "MR"}, {15, "201N", ""}};
    for (const auto &[contador, formulario, tipo] : cases)
        EXPECT_EQ(apartados.strTipoPartida(contador, formulario), tipo) << contador << formulario;
    EXPECT_FALSE(apartados.booCargar(machine.path("none")));
}
