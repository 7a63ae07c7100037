#include "DocAdjuntos/clsEscrito.h"
#include "DocAdjuntos/imprimir.h"
#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/paths.h"
#include "printing/print/definition.h"
#include "services/clsServApp.h"
#include "tests/support/environment.h"

using namespace DocAdjuntos;

namespace {

class Letter : public support::Test {
protected:
    void SetUp() override
    {
        program.objAppBD().strOrigenDatos(core::joinPath(core::programFolder(), "JV200R03.MDB"));
        program.objAppBD().booSoloLectura(true);
        ASSERT_TRUE(program.objAppBD().booAbrir() && program.Abrir("DECLARACION"));
        core::copyFile(core::joinPath(core::programFolder(), "QKVX03.MDB"), file);
    }

    const QString file = machine.path("letters.mdb");
    services::clsServApp program;
};

} // namespace

TEST(Lines, KeepWordsWholeAndLoseNothing)
{
    const struct {
        QString text;
        int lines;
        QStringList result;
        QString rest;
    } cases[] = {
        {"", 3, {}, ""},
        {"uno dos tres", 3, {"uno dos", "tres"}, ""},
        {"uno dos 3 cuatro", 1, {"uno dos 3"}, "cuatro"},
        {"0123456789", 1, {"0123456789"}, ""},
        {"0123456789\r\nA", 2, {"0123456789", "A"}, ""},
        {"0123456789ABC DE", 3, {"0123456789", "ABC DE"}, ""},
        {"uno\r\n\r\ndos", 3, {"uno", "", "dos"}, ""},
        {"uno\r\ndos\r\n \r\n", 2, {"uno", "dos"}, ""}, // no sheet for what is not there
        {"uno\r\ndos\r\ntres", 2, {"uno", "dos"}, "tres"},
    };
    for (const auto &[text, lines, result, rest] : cases) {
        QString left = text;
        EXPECT_EQ(TextoAColeccion(left, lines, 10), result) << text.toStdString();
        EXPECT_EQ(left, rest) << text.toStdString();
    }
}

TEST_F(Letter, EveryPrintedValueIsAnItemOfItsRecords)
{
    int fields = 0;
    for (const auto &line :
         print::readDefinition(core::joinPath(core::programFolder(), "_VX/_PRN/DEF_IMP_VX.TXT"))) {
        if (line.kind != print::DefinitionLine::Field)
            continue;
        const auto record = program.objGetDefRegistro(line.field(12));
        ASSERT_TRUE(record && record->booExisteItem(line.field(13)))
            << line.fields.join('@').toStdString();
        ++fields;
    }
    EXPECT_GT(fields, 200);
}

TEST_F(Letter, TwoUsersNeitherShareANumberNorUndoEachOther)
{
    const Escrito data{.tipo = Escrito::Requerimiento, .contribuyente = {.strNIF = "B24681355"}};
    clsEscrito one(program, data);
    clsEscrito two(program, data);
    ASSERT_TRUE(one.booAbrir(file) && two.booAbrir(file));
    const auto first = one.Cargar();
    const auto second = two.Cargar();
    first["ESCRITO"]->strValor("NUM_REQ", "A");
    second["ESCRITO"]->strValor("NUM_REQ", "B");
    const auto header = [](const services::Registros &records) {
        services::Registros letter;
        letter.add(records["ESCRITO"], "ESCRITO");
        return letter;
    };
    one.Guardar(header(first), {"NUM_REQ"});
    two.Guardar(header(second), {"NUM_REQ"});
    EXPECT_EQ(one.lngSecuencia(), 1);
    EXPECT_EQ(two.lngSecuencia(), 2);

    // Both in the same letter, in two sections.
    two.Retomar(1);
    second["ESCRITO"]->strValor("ALEGACION", "Motivo\r\n");
    two.Guardar(header(second), {"ALEGACION"});
    first["ESCRITO"]->strValor("EJERCICIO", "2002");
    one.Guardar(header(first), {"EJERCICIO"});
    const auto stored = two.Cargar()["ESCRITO"];
    EXPECT_EQ(stored->strValor("NUM_REQ"), "A");
    EXPECT_EQ(stored->strValor("ALEGACION"), "Motivo\r\n");
    EXPECT_EQ(stored->strValor("EJERCICIO"), "2002");
    EXPECT_EQ(stored->strValor("CON_NIF"), "B24681355");
    EXPECT_EQ(one.Lista(false)->intCount(), 2);
}

TEST_F(Letter, KeepsWhatTheReturnDoesNotSayOfItsPersons)
{
    const Escrito data{.tipo = Escrito::Recurso,
                       .contribuyente = {.strNIF = "B24681355",
                                         .strNombre = "TALLERES",
                                         .strMunicipio = "GETAFE",
                                         .strProvincia = "ARDENIA"},
                       .representante = {.strNIF = "B24681355", .strNombre = "TALLERES"}};
    clsEscrito letter(program, data);
    ASSERT_TRUE(letter.booAbrir(file));
    auto records = letter.Cargar();
    letter.ProponerPersonas(records);
    records["CONTRIBUYENTE"]->strValor("EMAIL", "a@b");
    letter.Guardar(records, {});

    // The next letter, after the company has moved.
    Escrito moved = data;
    moved.contribuyente.strMunicipio = "TORVEGA";
    clsEscrito next(program, moved);
    ASSERT_TRUE(next.booAbrir(file));
    records = next.Cargar();
    next.ProponerPersonas(records);
    EXPECT_EQ(records["CONTRIBUYENTE"]->strValor("MUN"), "TORVEGA");
    EXPECT_EQ(records["CONTRIBUYENTE"]->strValor("EMAIL"), "a@b");
    // The stored letter shows what is stored.
    next.Retomar(1);
    records = next.Cargar();
    next.ProponerPersonas(records);
    EXPECT_EQ(records["CONTRIBUYENTE"]->strValor("MUN"), "GETAFE");
    // He is known where only his number and a new name are typed.
    const auto known = program.objGetDefRegistro("REPRESENTANTE")->objCrearRegistro();
    known->strValor("NIF", "B24681355");
    known->strValor("NOM", "TALLERES SA");
    next.CompletarPersona(*known);
    EXPECT_EQ(known->strValor("NOM") + ' ' + known->strValor("EMAIL"), "TALLERES SA a@b");
}
