/*
 * Tests how a return becomes paper or a file for filing online. The first half writes the data
 * file for the print module, reads it back by the names of its fields and checks the tables of
 * fields against the formats. The second half runs the whole way from the button of the page, with
 * a shell script in place of the print module, and checks what is said and recorded after each way
 * in which the module can end. The script has to be laid down before the button is clicked.
 */
#include "files/ClsFormato.h"
#include "main/filing/clsImpresion.h"
#include "main/filing/clsImpresion02.h"
#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/paths.h"
#include "tests/main/filing/standin.h"

#include <QRegularExpression>
#include <QTimer>

namespace {

// Writes the open return into a data file and reads single fields from its lines. The helpers
// reach into the return that is open at the moment of the call, so newReturn has to come first.
class DataFile : public test::MainProgram {
protected:
    const services::clsRegistro &root() const
    {
        return *program->objControlMain().Decla()->regDeclaracion();
    }
    services::clsRegistro &record(const char *name) const
    {
        return *program->objControlMain().Decla()->objRegistro(name);
    }
    // Every call appends another record to the list, so its result has to be kept to fill several
    // items of one row.
    std::shared_ptr<services::clsRegistro> row(const char *list) const
    {
        return program->objControlMain().Decla()->objLista(list)->objAddRegistro();
    }
    // The lines of the data file; none when it could not be made.
    QStringList write() const
    {
        return program->objGesImpresion().booGenerarFicheroImpresion(file, root())
                   ? core::readLines(file)
                   : QStringList();
    }
    // The format knows where the field lies in the line. Blanks around the value are cut off, so
    // the padding is not compared.
    QString read(const QString &line, const char *key) const
    {
        return core::trimmed(program->objGesFic().strFTO_ExtraerCampo(line, key));
    }

    const QString file = machine.path("datos.txt");
};

} // namespace

TEST_F(DataFile, HoldsTheWholeReturn)
{
    static const struct {
        const char *form;
        QStringList lines; // in this order
    } cases[] = {
        {"200",
         {"A03TX0001B24681355", "A03EP00141842", "A03FE048201/01/2003", "A03TX1213200",
          "A03PR220900000000030.000", "A03N03603+00000000000007", "A03IM0272+00000027000000",
          "A03IM0251+00000027000000", "A03IM0305+00000007000000", "A03IM0306+00000050000000",
          "A03IM0480+00000002400000"}},
        {"201",
         {"A03TX0001B24681355", "A03TX1213201", "A03IM0251+00000001000000",
          "A03IM0272+00000001000000", "A03IM0305+00000000700000", "A03IM0306+00000006000000",
          "A03IM0480-00000000060000"}},
    };
    // Other lines may stand between the expected ones; only their order is fixed.
    for (const auto &[form, lines] : cases) {
        newReturn(form);
        completeReturn();
        record("DATOS_IMPRESIÓN").strValor("IDIOMA", "C");
        record("DATOS_IMPRESIÓN").strValor("FEC_MES", "Julio");
        const QStringList written = write();
        ASSERT_GT(written.size(), lines.size());
        // The place of the line found before. It starts at -1, so that the first line may be at 0.
        qsizetype at = -1;
        for (const QString &line : lines) {
            qsizetype next = 0;
            // Searches from the top each time. A line that is missing leaves next at the size, and
            // one that stands too early leaves it at or below the last place, so the two checks
            // tell these faults apart.
            while (next < written.size() && core::trimmedRight(written[next]) != line)
                ++next;
            EXPECT_GT(next, at) << line.toStdString();
            EXPECT_LT(next, written.size()) << line.toStdString();
            at = next;
        }
        for (const QString &line : written) {
            files::Values faults;
            // Holds every line against its format, also those that are not expected by name.
            EXPECT_TRUE(program->objGesFic().booVerificarRegistro(line, faults))
                << line.toStdString();
        }
        static const std::pair<const char *, const char *> head[] = {
            {"F1E_EJERCICIO", "2003"},
            {"F1E_REFERENCIA", "Ref-2003"},
            {"F1E_FECHA_INICIO", "01012003"},
            {"F1E_RAZON_SOCIAL", "TALLERES PEÑA"},
            {"F1E_NUMERO", "7"},
            {"F1E_COD_MUN", "001"},
            {"F1E_PER_NOM", "GIL PEÑA ANA"},
            {"F1E_PER_TELEFONO", "900123457"},
            {"F1E_CPD_DC", "01"},
            {"F1E_FIR_MES", "Julio"},
            {"F1E_ORIGEN", "1"},
            {"F1E_IDIOMA", "C"},
            {"F1E_MONEDA", "E"},
        };
        for (const auto &[key, value] : head)
            EXPECT_EQ(read(written[0], key), value) << key;
        EXPECT_EQ(read(written[0], "F1E_MODELO"), form);
        EXPECT_EQ(read(written[1], "F2E_NOMBRE"), "GIL PEÑA ANA");
        EXPECT_EQ(read(written[1], "F2E_FECHA"), "05032001");
        // The completed return has one representative, so only the second line is an A02.
        EXPECT_FALSE(written[2].startsWith("A02"));
        // The next form needs a return of its own, so this one is closed first.
        program->bouMain().booCerrarDeclaracion();
    }
}

TEST_F(DataFile, RowsAndFreeTextsFollowTheBoxes)
{
    newReturn("200");
    // From here on each list gets what its format treats in a special way, and the expected lines
    // below follow the order of the file.
    const auto administrator = row("REL_ADM_LST");
    administrator->strValor("NIF", "45127836L");
    administrator->strValor("NOMBRE", "GIL PEÑA ANA");
    administrator->strValor("PROVINCIA", "FRANCIA");
    administrator->strValor("COD_PRO", "001");
    administrator->booValor("MARCA", true);
    const auto credit = row("DETALLE_DCL");
    credit->lngValor("EJERCICIO", 2001);
    credit->strValor("LIMITE", "45,5");
    credit->curValor("PENDIENTE", core::Currency::scaled(-12345600));
    // The first two kinds give one line each, an A102 and an A103. The question mark belongs to no
    // format and gives none.
    for (const char *kind : {"N", "I", "?"})
        row("DETALLE_DI")->strValor("TIPO", kind);
    // An empty text, one with blanks in front, one with a tab and one that begins with the sign
    // used as a mark.
    for (const char *text : {"", "  dos", "tres\t3", "<5"})
        row("OBSERVACIONES")->strValor("TEXTO", text);
    // The second text stays empty, and the gap must not give a line.
    record("OTRAS_CORR_G").strValor("DESC_1", "Uno");
    record("OTRAS_CORR_G").strValor("DESC_3", "Tres");

    QStringList written = write();
    // The header, the representatives and the boxes are tested above, so only the lines from lists
    // and free texts remain.
    written.removeIf([](const QString &line) {
        return line.startsWith(u"A01") || line.startsWith(u"A02") || line.startsWith(u"A03");
    });
    // One administrator, two descriptions, four remarks, two lines from DETALLE_DI and one credit.
    ASSERT_EQ(written.size(), 10);
    EXPECT_EQ(read(written[0], "F4E_NOM_PROV"), "FRANCIA");
    // The stored code 001 is not used for this address abroad; the file gets 99.
    EXPECT_EQ(read(written[0], "F4E_COD_PROV"), "99");
    EXPECT_EQ(read(written[1], "F9E_COMENTARIO"), "Uno");
    EXPECT_EQ(read(written[2], "F9E_COMENTARIO"), "Tres");
    // A text that is empty or begins with a blank gets this sign in first place, so "  dos"
    // becomes "< dos".
    EXPECT_EQ(read(written[3], "F9E_COMENTARIO"), "<");
    EXPECT_EQ(read(written[4], "F9E_COMENTARIO"), "< dos");
    EXPECT_EQ(read(written[4], "F9E_LITERAL"), "");
    EXPECT_EQ(read(written[5], "F9E_COMENTARIO"), "tres 3");
    EXPECT_EQ(read(written[6], "F9E_COMENTARIO"), "<5");
    // The mark tells that the sign belongs to the text itself. In the line of "< dos" this field
    // is empty.
    EXPECT_EQ(read(written[6], "F9E_LITERAL"), "X");
    EXPECT_TRUE(written[7].startsWith("A102") && written[8].startsWith("A103"));
    EXPECT_EQ(read(written[9], "F10E_EJ_ORIGEN"), "2001");
    // The percentage is written with three decimals and no comma: 45,5 times 1000.
    EXPECT_EQ(read(written[9], "F10E_PORCENTAJE"), "45500");
    // The scaled value has two digits more than the file: -12345600 becomes -123456.
    EXPECT_EQ(read(written[9], "F10E_IM_PENDIENTE").toLongLong(), -123456);
}

TEST_F(DataFile, NamesEveryRepresentative)
{
    newReturn("200");
    completeReturn();
    // Fills the third place and leaves the second empty, so the gap must not end the search.
    answer({{"REP_LEGALES", "NIF_3", "45127836L"},
            {"REP_LEGALES", "APEL_NOM_3", "TERCERA"},
            {"REP_LEGALES", "FECHA_3", "20010305"},
            {"REP_LEGALES", "NOTARIA_3", "RUIZ"}});
    const QStringList written = write().filter(QRegularExpression("^A02"));
    ASSERT_EQ(written.size(), 2);
    EXPECT_EQ(read(written[1], "F2E_NOMBRE"), "TERCERA");
    // Without the notary of the first one no A02 line comes out, not even that of the third.
    answer({{"REP_LEGALES", "NOTARIA_1", ""}});
    EXPECT_TRUE(write().filter(QRegularExpression("^A02")).isEmpty());
}

TEST_F(DataFile, IsAllOrNothing)
{
    newReturn("200");
    // Expects that nothing is written, that no file is left behind and that one notice gives the
    // value concerned. The old notices are cleared first, so that the count is that of this
    // attempt.
    const auto refused = [&](const char *text) {
        machine.notices.clear();
        EXPECT_TRUE(write().isEmpty());
        EXPECT_FALSE(core::fileExists(file));
        EXPECT_EQ(machine.notices.count(), 1);
        EXPECT_TRUE(machine.notices.last().text.contains(text))
            << machine.notices.last().text.toStdString();
    };
    // Shows that the return can be written as it is, so the refusals below come from the values
    // set there. The file is then deleted, or its mere presence would look like a failure.
    EXPECT_FALSE(write().isEmpty());
    core::deleteFile(file);
    // With two decimals this takes 15 digits, while the amounts in the A03IM lines above have 14.
    record("ACTIVO_200").curValor("TESORERIA", 1'000'000'000'000);
    refused("Valor: '1.000.000.000.000,00'");
    // Taken back, so that the next refusal has only one possible cause.
    record("ACTIVO_200").curValor("TESORERIA", 0);
    row("DETALLE_DCL")->strValor("LIMITE", "100");
    // The limit of 100 with its three decimals, one digit more than the 45500 that is accepted
    // above.
    refused("100000");
}

// A value that no table knows is not printed: either that is meant, or an item has a wrong name.
TEST_F(DataFile, KnowsAllRowsOfTheReturn)
{
    // Items that are meant to have no field. A new item of a list has to be put either here or
    // into the table of fields.
    static const QStringList notPrinted = {
        "LIMITE",        "CLAVE",         "CLAVE_INSERCION", "CLAVE_INSERCION2",
        "MARCA",         "DES_NORMATIVA", "DES_TIPO",        "DES_CONCEPTO",
        "TIPO",          "COD_PRO_EST",   "PROVINCIA_EST",   "PROVINCIA",
        "MARCA_SUJ_PAS", "PAIS",
    };
    newReturn("200");
    for (const auto &[list, type] : filing::LISTAS) {
        if (QString(type).startsWith("A09"))
            continue;
        if (!root().objDefinicion()->colRuta()->contains(list)) {
            // Goes on with the next list, so that one run shows every wrong name.
            ADD_FAILURE() << "The return has no list " << list;
            continue;
        }
        // Made from the definition and not added to the list, so the return itself stays
        // unchanged.
        const auto row = root().objRutaListaRegistros(list)->objDefinicion()->objCrearRegistro();
        for (const auto &item : *row->objDefinicion()) {
            // Null when the table has no row for the item.
            const filing::Campo *field =
                buscarCampo(filing::camposDeLista(type), item.strNombre, QString(type));
            if (!field) {
                EXPECT_TRUE(notPrinted.contains(item.strNombre) || QString(type) == "A101")
                    << "main/filing/campos.cpp has no row for " << list << '.'
                    << item.strNombre.toStdString();
                continue;
            }
            // One item may fill several fields, whose names are separated by blanks. Each must
            // exist in the format, and the function of the item must give exactly as many values.
            const QStringList keys = field->strClaves.toString().split(' ');
            for (const QString &key : keys)
                EXPECT_GT(program->objGesFic().lngLongitudCampo(type, {}, key), 0)
                    << "The format " << type << " has no field " << key.toStdString();
            EXPECT_EQ(field->forma(*row, item).size(), keys.size())
                << "The function of " << list << '.' << item.strNombre.toStdString()
                << " fills another number of fields";
            // Gives every known item a value, so that the assignment below has something to
            // convert in each field.
            row->strXValor(item.strNombre, item.kind() == services::kind::Date ? "20031231" : "1");
        }
        EXPECT_NO_THROW(filing::Linea(program->objGesFic(), type)
                            .asignar(filing::camposDeLista(type), *row, QString(type)))
            << type << ": " << machine.notices.last().text.toStdString();
    }
}

// What the print module reads of a list is written, or its rows would be missing on paper.
TEST_F(DataFile, HasEveryListOfTheForms)
{
    QStringList missing;
    // Begins with all formats and takes away those that a list provides. What is left at the end
    // would never be written.
    for (const files::ClsFormato &format : program->objGesFic().colFormatos())
        missing += format.strNombre();
    for (const auto &[list, type] : filing::LISTAS)
        missing.removeAll(type);
    // Header, representatives and boxes; and the administrators of an entity, who follow it.
    missing.removeIf([](const QString &type) { return type < u"A04" || type == u"A08A"; });
    EXPECT_EQ(missing, QStringList()) << "main/filing/clsImpresion02.cpp has no list for them";
}

namespace {

// Runs the page for printing with a script as the module. The errors it writes, pairs of a code
// and a type, decide how the program judges the run.
class Printing : public test::StandIn {
protected:
    // The module writes these codes and types into its error file, and a document to enclose.
    void endsWith(const Errors &errors)
    {
        script(module, writing(errors) + "echo Poder > \"$(value FICHEROSALIDA)\"");
    }
    // Prints with the options that stand there, but for the place.
    void print()
    {
        user.when("F_IMPRESORA", [&] {
            user.type("txt(0)", "getafe");
            user.click("Cmd(0)");
        });
        user.click("cmd(1)");
    }
    // The date of printing in the first row of the list, or an empty text when there is no row. It
    // suits the tests that have just one return.
    QString printed() const
    {
        const auto &returns = program->objGestorDeclaraciones().lstDeclaraciones();
        return returns.intCount() ? returns.strValor(1, "PRINT_FECHA") : QString();
    }

    const QString module = "MODIMP/QKM03";
};

} // namespace

TEST_F(Printing, OnlyAGoodEndCountsAsPrinted)
{
    newReturn("200");
    completeReturn();
    // Compared again at the end, to show that no run leaves a file in the temporary folder.
    const QStringList before = core::listFiles(core::temporaryFolder());
    // Code 098 alone means a good end, but not when a GRV error came before it. Code 099 is a bad
    // end, with the texts of the errors if there are any. After 504 nothing is said, and without
    // any of these codes the notice says that the module gave no result.
    const struct {
        Errors errors;
        const char *message; // none: nothing is said
    } ends[] = {
        {{{"094", "MEN"}, {"220", "GRV"}, {"098", "MEN"}}, "Texto 220"},
        {{{"050", "GRAVE"}, {"000", "-----"}, {"099", "MEN"}}, "Texto 050 Texto 000"},
        {{{"000", "GRV"}, {"099", "MEN"}}, "Texto 000"},
        {{{"099", "MEN"}}, "No se ha podido imprimir"},
        {{{"094", "MEN"}, {"504", "MEN"}}, nullptr},
        {{{"094", "MEN"}}, "sin indicar si"},
        {{}, "sin indicar si"},
    };
    for (const auto &[errors, message] : ends) {
        endsWith(errors);
        machine.notices.clear();
        print();
        // The button must be ready for another attempt after every end.
        EXPECT_TRUE(user.form().control("cmd", 1).enabled());
        EXPECT_EQ(machine.notices.count(), message ? 1 : 0);
        EXPECT_TRUE(machine.notices.last().text.contains(message ? message : ""))
            << machine.notices.last().text.toStdString();
    }
    // A module that is killed or ends with a fault has written no errors, and is judged like one
    // that gives no result.
    for (const char *commands : {"kill -9 $$", "exit 1"}) {
        script(module, commands);
        machine.notices.clear();
        print();
        EXPECT_TRUE(machine.notices.last().text.contains("sin indicar si"));
    }
    const QString file = script(module, "exit 0");
    // Without the right to execute, the file is found but cannot be started, which is told
    // otherwise than a file that is missing.
    chmod(file.toLocal8Bit(), 0600);
    print();
    EXPECT_TRUE(machine.notices.last().text.contains("No se ha podido iniciar"));
    core::deleteFile(file);
    print();
    EXPECT_TRUE(machine.notices.last().text.startsWith("No se encuentra"));
    const QByteArray temporary = qgetenv("TMPDIR");
    qputenv("TMPDIR", "/proc"); // where nobody can make a file
    print();
    EXPECT_TRUE(machine.notices.last().text.contains("'/proc'"));
    // Put back before the next run, which needs its temporary files again.
    qputenv("TMPDIR", temporary);
    // None of the ends so far may have marked the return as printed.
    EXPECT_EQ(printed(), "");

    endsWith({{"094", "MEN"}, {"098", "MEN"}});
    machine.notices.clear();
    // This window comes only after a good end, so it gets its steps only now.
    user.when("frmJustificantes", [&] { user.press("Return"); });
    print();
    EXPECT_EQ(machine.notices.count(), 0);
    EXPECT_NE(printed(), "");
    // The return itself tells it, should it be restored or the list be made anew.
    const auto row = program->objGestorDeclaraciones().lstDeclaraciones().objRegistro(1);
    row->strValor("PRINT_FECHA", "");
    row->strValor("PRINT_TIPO", "");
    EXPECT_TRUE(program->objGestorDeclaraciones().booRecuperarValores(*row));
    EXPECT_NE(printed(), "");
    EXPECT_EQ(row->strValor("PRINT_TIPO"), "Impresos");
    // Reads what was passed to the module in its parameters.
    const auto given = [&](const char *key) { return parameter("Parametros", key); };
    // One copy for each of the two, joined as texts and not added up.
    EXPECT_EQ(given("COPIASINTERESADO") + given("COPIASADMINISTRACION"), "11");
    EXPECT_EQ(given("IMPRESORA") + given("IMPRESORAELEGIDA") + given("KVA") + given("IDIOMA"),
              "HPSSC");
    // The data file is gone as soon as the module has ended, while the file of errors remains for
    // the time being.
    EXPECT_FALSE(core::fileExists(given("FICHERODATOS")));
    EXPECT_TRUE(core::fileExists(given("FICHEROERRORES")));

    // Printed, but without bar code.
    endsWith({{"094", "MEN"}, {"526", "MEN"}, {"000", "-----"}, {"529", "MEN"}, {"098", "MEN"}});
    user.when("frmJustificantes", [&] { user.press("Return"); });
    print();
    EXPECT_EQ(machine.notices.count(), 1);
    // The type of dashes continues the text before it, so 000 is joined to 526 with a blank. The
    // next error, 529, begins a new line. The codes 094 and 098 add no text.
    EXPECT_EQ(machine.notices.last().text, "Texto 526 Texto 000\r\nTexto 529");

    user.press("Alt+D, C");
    EXPECT_EQ(core::listFiles(core::temporaryFolder()), before);
}

TEST_F(Printing, MarksAReturnThatNoListKnows)
{
    newReturn("201");
    completeReturn();
    const QString file = program->objControlMain().objWBD()->strOrigenDatos();
    program->bouMain().booCerrarDeclaracion();
    // Copied past the manager, so its list has no row under this name.
    core::copyFile(file, core::joinPath(core::folderName(file), "2003COPY.S03"));
    program->objBDEscritura().booCerrar();
    ASSERT_TRUE(program->bouMain().booAbrir("2003COPY.S03"));
    endsWith({{"098", "MEN"}});
    user.when("frmJustificantes", [&] { user.press("Return"); });
    print();
    // Read from the return itself, as printed() would look at the first row of the list, which is
    // not this copy.
    EXPECT_NE(program->objControlMain().Decla()->regDeclaracion()->strValor("PRINT_FECHA"), "");
}

TEST_F(Printing, AReturnIsFiledOnline)
{
    newReturn("200");
    completeReturn();
    services::clsRegistro &account = *program->objControlMain().Decla()->objRegistro("DATOS_BAN");
    // Without any part of the account the filing is refused, before the window of the printer
    // appears.
    for (const char *item : {"BANCO", "SUCURSAL", "DIG_CONT", "NUM_CTA"})
        account.strValor(item, "");
    endsWith({{"098", "MEN"}});
    user.click("cmd(2)");
    EXPECT_EQ(machine.notices.count(), 1);
    EXPECT_TRUE(machine.notices.last().text.contains("cuenta bancaria"));

    account.strValor("NUM_CTA", "0123456789");
    // Files once and answers each window that comes up on the way. The file is named after the NIF
    // and the form.
    const auto file = [&](bool tick) {
        user.when("F_IMPRESORA", [&] {
            EXPECT_TRUE(user.read("txtFichero").endsWith("INTERNET/B24681355.200"));
            user.click("Cmd(0)");
        });
        user.when("frmMsgInformativo", [&] { user.press("Return"); });
        user.when("frmJustificantes", [&] { user.press("Return"); });
        // Only the first filing gets steps for this window, where a box is ticked. The second is
        // run without them, as the window should no longer appear.
        if (tick)
            user.when("F_ARDENLINE", [&] {
                user.click("chk");
                user.click("cmd(1)");
            });
        user.click("cmd(2)");
    };
    machine.notices.clear();
    file(true);
    file(false); // it is not asked again
    EXPECT_EQ(machine.notices.count(), 0);
}

TEST_F(Printing, WhoseFilingRunMadeNoFileKnowsWhichFiguresStand)
{
    newReturn("200");
    completeReturn();
    const QString filed = machine.path("documents/INTERNET/B24681355.200");
    // Runs one filing with the given end and returns the last notice. The answer is laid down for
    // the runs that find an older file.
    const auto file = [&](const Errors &errors) {
        endsWith(errors);
        machine.notices.clear();
        machine.notices.answer(core::Answer::Yes); // replaces the older one
        user.when("F_IMPRESORA", [&] { user.click("Cmd(0)"); });
        user.when("frmMsgInformativo", [&] { user.press("Return"); });
        user.click("cmd(2)");
        return machine.notices.last().text;
    };
    const Errors cancelled = {{"504", "MEN"}};
    // The same error twice, though its text may appear only once in the notice.
    const Errors failed = {{"220", "GRV"}, {"220", "GRV"}, {"099", "MEN"}};
    const QString none = "No se ha generado el fichero '" + filed + "'.";
    EXPECT_EQ(file(cancelled), none);
    EXPECT_EQ(file(failed), none + "\n\nTexto 220");

    core::writeLines(filed, {"before"});
    // A fixed time, as the notice gives the date of the older file to the minute.
    core::fileTime(filed, QDateTime(QDate(2004, 7, 5), QTime(12, 30)));
    const QString older = "No se ha generado un fichero nuevo. El anterior, con los importes "
                          "del 05/07/2004 12:30, sigue en: " +
                          filed;
    EXPECT_EQ(file(cancelled), older);
    EXPECT_EQ(file(failed), older + "\n\nTexto 220");
    // A run without any result adds a text of its own below, so only the first line is compared.
    EXPECT_EQ(file({}).section('\n', 0, 0), older);
    machine.notices.clear();
    // Giving up before the module is started has to say the same about the older file.
    user.when("F_IMPRESORA", [&] { user.press("Escape"); });
    user.click("cmd(2)");
    EXPECT_EQ(machine.notices.last().text, older);
    EXPECT_EQ(core::readLines(filed), QStringList("before"));

    // So does one that is refused.
    services::clsRegistro &account = *program->objControlMain().Decla()->objRegistro("DATOS_BAN");
    for (const char *item : {"BANCO", "SUCURSAL", "DIG_CONT", "NUM_CTA"})
        account.strValor(item, "");
    machine.notices.clear();
    user.click("cmd(2)");
    EXPECT_EQ(machine.notices.count(), 2); // first why
    EXPECT_EQ(machine.notices.last().text, older);
    // The account is needed again, or the next run would be refused before it reaches the module.
    account.strValor("NUM_CTA", "0123456789");

    // Where something opens texts, they say the same.
    script("../xdg-open", "cp \"$1\" '" + machine.path("opened") + "'");
    // The script keeps a copy of the text that the program hands over to be opened, and that copy
    // is compared with the notice, line by line.
    file(failed);
    EXPECT_EQ(core::readLines(machine.path("opened"), core::Encoding::Utf8),
              QStringList({older, "", "Texto 220"}));
}

TEST_F(Printing, TheFilingFileOfAnotherUserIsNotReplacedUnasked)
{
    newReturn("200");
    completeReturn();
    const QString filed = machine.path("documents/INTERNET/B24681355.200");
    core::createFolder(core::folderName(filed));
    // This module really makes a filing file, with a text that must not end up in the place of the
    // other user's file.
    script(module, writing({{"098", "MEN"}}) + "echo mio > \"$(value FICHEROINTERNET)\"");
    const Rival rival(filed);
    user.when("F_IMPRESORA", [&] { user.click("Cmd(0)"); });
    user.when("frmMsgInformativo", [&] { user.press("Return"); });
    user.click("cmd(2)");
    // It is asked twice, and without a yes the text of the other user stays.
    EXPECT_EQ(rival.questions, 2);
    EXPECT_EQ(core::readLines(filed), QStringList("otro"));
}

// He may read it much later.
TEST_F(Printing, WhoReadsWhyThereIsNoFilingFileKeepsNobodyFromMakingIt)
{
    newReturn("200");
    completeReturn();
    // Receives the notices in place of the usual ones and looks at the lock at the very moment
    // when a notice is shown. Afterwards it would be too late to see whether the lock was held
    // while somebody was reading.
    struct Reader : core::Notices {
        core::Answer show(const core::Notice &notice) override
        {
            ++notices;
            EXPECT_FALSE(core::FileLock::heldByAnybody(lock)) << notice.text.toStdString();
            return notice.preset;
        }
        int notices = 0;
        QString lock;
        core::NoticesScope scope{*this};
    } reader;
    // The lock lies in the data folder, under the name of the filing file with an ending of its
    // own.
    reader.lock = core::joinPath(program->strCarpetaDatos(), "B24681355.200.TMP-lock");
    endsWith({{"220", "GRV"}, {"099", "MEN"}});
    user.when("F_IMPRESORA", [&] { user.click("Cmd(0)"); });
    user.when("frmMsgInformativo", [&] { user.press("Return"); });
    user.click("cmd(2)");
    // Makes sure that a notice was shown and the lock was looked at.
    EXPECT_EQ(reader.notices, 1);
}

TEST_F(Printing, ThePrintModuleIsWaitedForAlsoAtTheEnd)
{
    newReturn("200");
    completeReturn();
    const QString go = machine.path("go");
    // The module waits until the file go exists, so the test decides when it ends.
    script(module, "while [ ! -e '" + go + "' ]; do sleep 0.01; done\n" +
                       writing({{"098", "MEN"}}) + "echo Poder > \"$(value FICHEROSALIDA)\"");
    QTimer meanwhile;
    // Runs from the event loop while the program waits for the module. Until the parameters are
    // there it is too early, and the timer simply tries again.
    QObject::connect(&meanwhile, &QTimer::timeout, [&] {
        if (!core::fileExists(machine.path("parameters.ini")))
            return;
        // Stopped first, so that the steps below are done only once.
        meanwhile.stop();
        for (const windows::Control *control : user.form().controls())
            EXPECT_FALSE(control->enabled()) << control->name().toStdString();
        // The wish to close is kept and not carried out at once: the return stays open as long as
        // the module works.
        user.closeWindow();
        EXPECT_TRUE(program->objControlMain().booAbierta());
        // Lets the module end. Without it, print() would never come back.
        core::createFile(go);
    });
    meanwhile.start(1);
    print();
    // Once the module has ended the window closes after all, but the good end has been recorded
    // before.
    EXPECT_EQ(program->bouMain().ventana().Estado(), windows::espCancelado);
    EXPECT_FALSE(program->objControlMain().booAbierta());
    EXPECT_EQ(machine.notices.count(), 0);
    EXPECT_NE(printed(), "");
}

TEST_F(Printing, AReturnWithFaultsOrWithoutItsAccountStays)
{
    newReturn("201");
    // The new return is still empty, and each of these buttons has to refuse it with a single
    // notice.
    for (const char *button : {"cmd(1)", "cmd(2)", "cmd(5)", "cmd(3)"}) {
        machine.notices.clear();
        user.click(button);
        EXPECT_EQ(machine.notices.count(), 1);
        EXPECT_TRUE(machine.notices.last().text.startsWith("No se puede continuar"));
    }
    completeReturn();
    // Now the account is the only thing missing, and this return, with money to be paid back,
    // cannot do without it.
    for (const char *item : {"BANCO", "SUCURSAL", "DIG_CONT", "NUM_CTA"})
        program->objControlMain().Decla()->objRegistro("DATOS_BAN")->strValor(item, "");
    machine.notices.clear();
    user.click("cmd(1)");
    EXPECT_TRUE(machine.notices.last().text.startsWith("La declaración sale a devolver"));
    EXPECT_EQ(machine.notices.count(), 1);
}
