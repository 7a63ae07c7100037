#include "DocAdjuntos/clsEscrito.h"
#include "DocAdjuntos/imprimir.h"
#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/paths.h"
#include "platform/core/textfile.h"
#include "printing/print/definition.h"
#include "services/clsServApp.h"
#include "tests/support/damage.h"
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
        core::copyFile(core::joinPath(core::programFolder(), "_NEW/QKVX03.MDB"), file);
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

// A new letter shares its persons with the older ones.
TEST_F(Letter, ProposesNothingThatTheReturnLacks)
{
    const struct {
        const char *town, *street, *number;
        const char *address;
    } cases[] = {
        {"", "", "", "GETAFE CL MAYOR 12 600"},
        {"GETAFE", "CL MAYOR", "", "GETAFE CL MAYOR 12 600"},
        {"GETAFE", "CL MAYOR", "14", "GETAFE CL MAYOR 14 600"},
        {"GETAFE", "AV SUR", "", "GETAFE AV SUR  600"}, // the number was that of the other street
        {"TORVEGA", "", "", "TORVEGA   600"},
    };
    for (const auto &[town, street, number, address] : cases) {
        clsEscrito letter(program, {.tipo = Escrito::Rectificacion,
                                    .contribuyente = {.strNIF = "B24681355",
                                                      .strNombre = "TALLERES",
                                                      .strDomicilio = street,
                                                      .strNumero = number,
                                                      .strMunicipio = town}});
        ASSERT_TRUE(letter.booAbrir(file));
        auto records = letter.Cargar();
        for (const auto &[item, value] :
             {std::pair("MUN", "GETAFE"), {"VIA", "CL MAYOR"}, {"NUM", "12"}, {"TEL", "600"}})
            records["CONTRIBUYENTE"]->strValor(item, value);
        ASSERT_TRUE(letter.Guardar(records, {}));

        clsEscrito next(program, letter.datos());
        ASSERT_TRUE(next.booAbrir(file));
        records = next.Cargar();
        next.ProponerPersonas(records);
        const services::clsRegistro &company = *records["CONTRIBUYENTE"];
        EXPECT_EQ(company.strValor("MUN") + ' ' + company.strValor("VIA") + ' ' +
                      company.strValor("NUM") + ' ' + company.strValor("TEL"),
                  address);
    }
}

TEST_F(Letter, WhatWasOnlyProposedGivesWayToWhatIsStored)
{
    const Escrito data{.tipo = Escrito::Rectificacion,
                       .contribuyente = {.strNIF = "B24681355",
                                         .strNombre = "TALLERES",
                                         .strMunicipio = "GETAFE",
                                         .strTelefono = "600"}};
    clsEscrito one(program, data);
    clsEscrito two(program, data);
    ASSERT_TRUE(one.booAbrir(file) && two.booAbrir(file));
    const auto open = two.Cargar();
    two.ProponerPersonas(open);
    const auto meanwhile = one.Cargar();
    meanwhile["CONTRIBUYENTE"]->strValor("MUN", "TORVEGA");
    ASSERT_TRUE(one.Guardar(meanwhile, {}));

    ASSERT_TRUE(two.Guardar(open, {}));
    EXPECT_EQ(machine.notices.count(), 0); // there is nothing to decide
    const auto stored = two.Cargar()["CONTRIBUYENTE"];
    EXPECT_EQ(stored->strValor("MUN") + ' ' + stored->strValor("TEL"), "TORVEGA 600");
}

TEST_F(Letter, WhatTwoUsersChangeIsReplacedOnlyWhenTheSecondOneSaysSo)
{
    const Escrito data{.tipo = Escrito::Rectificacion, .contribuyente = {.strNIF = "B24681355"}};
    clsEscrito one(program, data);
    clsEscrito two(program, data);
    ASSERT_TRUE(one.booAbrir(file) && two.booAbrir(file));
    const auto first = one.Cargar();
    first["ESCRITO"]->strValor("ALEGACION", "Uno");
    first["CONTRIBUYENTE"]->strValor("MUN", "GETAFE");
    ASSERT_TRUE(one.Guardar(first, {"ALEGACION"}));
    two.Retomar(1);

    const struct {
        const char *text;
        const char *town;
        std::optional<core::Answer> answer; // none: he is not asked
        const char *stored;
    } cases[] = {
        {"Uno", "GETAFE", {}, "Dos TORVEGA"}, // he only read it
        {"Uno", "TORVEGA", {}, "Dos TORVEGA"},
        {"Tres", "GETAFE", core::Answer::No, "Dos TORVEGA"},
        {"Tres", "GETAFE", core::Answer::Yes, "Tres TORVEGA"},
        {"Uno", "ALDEA", core::Answer::Yes, "Dos ALDEA"},
    };
    for (const auto &[text, town, answer, stored] : cases) {
        SCOPED_TRACE(std::string(text) + ' ' + town);
        const auto store = [](clsEscrito &letter, const services::Registros &records,
                              const char *newText, const char *newTown) {
            records["ESCRITO"]->strValor("ALEGACION", newText);
            records["CONTRIBUYENTE"]->strValor("MUN", newTown);
            return letter.Guardar(records, {"ALEGACION"});
        };
        ASSERT_TRUE(store(one, one.Cargar(), "Uno", "GETAFE"));
        const auto open = two.Cargar();
        ASSERT_TRUE(store(one, one.Cargar(), "Dos", "TORVEGA"));

        machine.notices.clear();
        if (answer)
            machine.notices.answer(*answer);
        EXPECT_EQ(store(two, open, text, town), answer != core::Answer::No);
        EXPECT_EQ(machine.notices.count(), answer ? 1 : 0);
        const auto now = one.Cargar();
        EXPECT_EQ(now["ESCRITO"]->strValor("ALEGACION") + ' ' +
                      now["CONTRIBUYENTE"]->strValor("MUN"),
                  stored);
    }
}

TEST_F(Letter, AnotherNumberIsAnotherPerson)
{
    const Escrito data{.tipo = Escrito::Rectificacion,
                       .representante = {.strNIF = "45127836L", .strNombre = "ZUBIA"}};
    clsEscrito letter(program, data);
    ASSERT_TRUE(letter.booAbrir(file));
    const auto person = [&](const char *number, const char *name, const char *town) {
        const auto records = letter.Cargar();
        records["REPRESENTANTE"]->strValor("NIF", number);
        letter.CompletarPersona(*records["REPRESENTANTE"]);
        records["REPRESENTANTE"]->strValor("NOM", name);
        records["REPRESENTANTE"]->strValor("MUN", town);
        ASSERT_TRUE(letter.Guardar(records, {}));
    };
    person("01234567L", "GIL", "GETAFE");
    person("12345678Z", "ABAD", "");

    const auto records = letter.Cargar();
    letter.ProponerPersonas(records);
    services::clsRegistro &shown = *records["REPRESENTANTE"];
    EXPECT_EQ(shown.strValor("NOM"), "ABAD");
    const struct {
        const char *number;
        const char *telephone; // typed before
        const char *result;
    } cases[] = {
        {"01234567L", "", "GIL GETAFE "},
        {"12345678Z", "600", "ABAD  "},
        {"", "", "ABAD  "},
        {"01234567L", "", "GIL GETAFE "},
        {"87654321X", "600", "  600"},
        {"45127836L", "600", "ZUBIA  600"},
        {"87654321X", "700", "  700"},
    };
    for (const auto &[number, telephone, result] : cases) {
        SCOPED_TRACE(number);
        shown.strValor("TEL", telephone);
        shown.strValor("NIF", number);
        letter.CompletarPersona(shown);
        EXPECT_EQ(shown.strValor("NOM") + ' ' + shown.strValor("MUN") + ' ' + shown.strValor("TEL"),
                  result);
    }
    ASSERT_TRUE(letter.Guardar(records, {}));
    const auto stored = letter.Cargar()["REPRESENTANTE"];
    EXPECT_EQ(stored->strValor("NIF") + stored->strValor("NOM"), "87654321X");
}

TEST_F(Letter, ADamagedFileMakesRoomForAnEmptyOne)
{
    clsEscrito letter(program, {.tipo = Escrito::Rectificacion});
    core::writeLines(file, {"damaged"});
    machine.notices.answer(core::Answer::No);
    EXPECT_FALSE(letter.booAbrir(file));
    EXPECT_EQ(core::readLines(file), QStringList("damaged"));
    machine.notices.answer(core::Answer::Yes);
    ASSERT_TRUE(letter.booAbrir(file));
    EXPECT_TRUE(letter.Guardar(letter.Cargar(), {}));
    EXPECT_EQ(core::readLines(machine.path("letters.BAK")), QStringList("damaged"));
}

// One page is enough to keep the user from all letters, though the file opens.
TEST_F(Letter, AFileThatIsDamagedInsideMakesRoomToo)
{
    clsEscrito letter(program, {.tipo = Escrito::Rectificacion});
    support::spoilTable(file, "RECTIFICACION");
    core::writeLines(machine.path("letters.BAK"), {"older"});
    machine.notices.answer(core::Answer::No);
    EXPECT_FALSE(letter.booAbrir(file));
    machine.notices.answer(core::Answer::Yes);
    ASSERT_TRUE(letter.booAbrir(file));
    EXPECT_TRUE(letter.Guardar(letter.Cargar(), {}));
    EXPECT_TRUE(core::fileExists(machine.path("letters.2.BAK")));
    EXPECT_EQ(core::readLines(machine.path("letters.BAK")), QStringList("older"));
}

TEST_F(Letter, AFileOfAnOlderProgramGetsWhatItLacks)
{
    clsEscrito letter(program, {.tipo = Escrito::Rectificacion});
    core::Database older;
    ASSERT_EQ(older.open(file), core::Database::Opening::Opened);
    older.execute("INSERT INTO RECTIFICACION (SECUENCIA, ALEGACION) VALUES (1, 'Motivo'); "
                  "ALTER TABLE RECTIFICACION DROP COLUMN EJERCICIO; DROP TABLE PERSONAS;");
    ASSERT_TRUE(letter.booAbrir(file)); // while others go on in it
    letter.Retomar(1);
    const auto records = letter.Cargar();
    EXPECT_EQ(records["ESCRITO"]->strValor("ALEGACION"), "Motivo");
    records["ESCRITO"]->strValor("EJERCICIO", "2002");
    records["CONTRIBUYENTE"]->strValor("NIF", "B24681355");
    EXPECT_TRUE(letter.Guardar(records, {"EJERCICIO"}));
    EXPECT_EQ(older.query("SELECT EJERCICIO FROM RECTIFICACION")[1][1].toText(), "2002");
    EXPECT_EQ(older.query("SELECT NIF FROM PERSONAS").count(), 1);
}

TEST_F(Letter, TheLastNumberOfADamagedFileIsTold)
{
    clsEscrito letter(program, {.tipo = Escrito::Rectificacion});
    ASSERT_TRUE(letter.booAbrir(file));
    core::Database other;
    ASSERT_EQ(other.open(file), core::Database::Opening::Opened);
    other.execute("INSERT INTO RECTIFICACION (SECUENCIA) VALUES (2147483647)");
    EXPECT_THROW(letter.Guardar(letter.Cargar(), {}), core::Error);
    EXPECT_EQ(letter.lngSecuencia(), 0);
    EXPECT_EQ(letter.Lista(false)->intCount(), 1);
}
