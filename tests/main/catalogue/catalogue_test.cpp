#include "main/catalogue/ficheros.h"
#include "platform/core/bytefile.h"
#include "platform/core/clock.h"
#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/paths.h"
#include "platform/core/textfile.h"
#include "tests/main/program.h"
#include "tests/support/damage.h"

#include <QCryptographicHash>
#include <QFileInfo>

#include <filesystem>

using catalogue::clsGestorDeclaraciones;
using catalogue::NuevaDeclaracion;
using core::Answer;
using core::Database;

namespace {

// Boxes of a return file that is not open.
void store(const QString &file, const std::map<int, QString> &boxes)
{
    Database data;
    ASSERT_EQ(data.open(file), Database::Opening::Opened);
    for (const auto &[number, value] : boxes)
        catalogue::GrabarPartida(data, number, value);
}

QString box(const QString &file, int number)
{
    Database data;
    EXPECT_EQ(data.open(file, Database::Access::ReadOnly), Database::Opening::Opened);
    return catalogue::strRecuperarPartida(data, number);
}

} // namespace

class Catalogue : public test::MainProgram {
protected:
    clsGestorDeclaraciones &returns() { return program->objGestorDeclaraciones(); }
    QString path(const QString &file) const
    {
        return core::joinPath(program->strCarpetaDatos(), file);
    }
    QString make(const std::map<int, QString> &boxes = {})
    {
        QString file;
        EXPECT_TRUE(returns().booNuevaDeclaracion({NuevaDeclaracion::Vacia, 0}, file));
        store(path(file), boxes);
        return file;
    }
    // Every return of the list with its name.
    QStringList listed()
    {
        returns().Refresh();
        QStringList names;
        for (const auto &row : returns().lstDeclaraciones())
            names += row->strValor("FICHERO") + ' ' + row->strValor("NOMBRE");
        return names;
    }
};

TEST_F(Catalogue, TellsWhatAReturnHolds)
{
    const struct {
        std::map<int, QString> boxes;
        const char *item;
        const char *value;
    } cases[] = {
        {{{1, "A48000001"}}, "NIF", "A48000001"},
        {{{2, "L'Atelier"}}, "NOMBRE", "L'Atelier"},
        {{{37, "X"}}, "TIPO_MODELO", "B"},
        {{{37, "1"}, {38, "S"}}, "TIPO_MODELO", "A"},
        {{{37, "N"}}, "TIPO_MODELO", "N"},
        {{{482, "20030101"}}, "PERIODO_INICIO", "2003/01/01"},
        {{{482, "20030101"}}, "EJERCICIO", "2003"},
        {{{483, "2003123"}}, "PERIODO_FIN", ""},
        {{{1213, "200B"}}, "MODELO", "200B"},
        {{{1221, "20040620"}}, "PRINT_FECHA", "2004/06/20"},
        {{{1221, "20040620I"}}, "PRINT_TIPO", "Internet"},
    };
    for (const auto &[boxes, item, value] : cases) {
        const QString file = make(boxes);
        returns().Refresh();
        EXPECT_EQ(returns().objDeclaracion(" " + file.toLower())->strValor(item), value) << item;
    }
}

TEST_F(Catalogue, FollowsTheFolder)
{
    const QString file = make({{2, "Uno"}});
    core::writeLines(path("X.S03"), {"no return"});
    core::createFolder(path("Y.S03"));
    EXPECT_EQ(listed(), QStringList(file + " Uno"));
    EXPECT_EQ(returns().lngActualizarDirectorio(), 0);

    store(path(file), {{2, "Otra razón social, que ocupa más"}});
    returns().DeclaracionGuardada(file);
    EXPECT_EQ(listed(), QStringList(file + " Otra razón social, que ocupa más"));
    core::moveFile(path(file), path(".old-7-" + file)); // by a replacement that was cut off
    EXPECT_EQ(listed(), QStringList(file + " Otra razón social, que ocupa más"));

    // The return is saved, also when its row is not.
    program->objBDEscritura().booCerrar();
    store(path(file), {{2, "Otra razón social, que ocupa poco"}});
    returns().DeclaracionGuardada(file);
    EXPECT_EQ(listed(), QStringList(file + " Otra razón social, que ocupa poco"));
    ASSERT_TRUE(program->objBDEscritura().booAbrir());

    core::moveFile(path(file), path("2003ZZZZ.s03"));
    EXPECT_EQ(listed(), QStringList("2003ZZZZ.S03 Otra razón social, que ocupa poco"));

    start();
    EXPECT_EQ(returns().lstDeclaraciones().intCount(), 1);
    core::deleteFile(path("2003ZZZZ.s03"));
    start();
    EXPECT_EQ(returns().lstDeclaraciones().intCount(), 0);
    EXPECT_EQ(machine.notices.count(), 0);
}

TEST_F(Catalogue, IsMadeAnewWhenItIsDamaged)
{
    const QString file = make({{2, "Uno"}});
    const QString base = core::joinPath(program->strCarpetaTrabajo(), "JV200W03.MDB");
    program.reset();
    const QByteArray sound = core::ByteFile(base).readAll();
    const auto write = [&](const QByteArray &bytes) {
        core::ByteFile damaged(base, core::ByteFile::Mode::Replace);
        damaged.append(bytes);
        damaged.commit();
    };
    const struct {
        const char *what;
        std::function<void()> damage;
    } cases[] = {
        {"empty", [&] { write({}); }},
        {"cut", [&] { write(sound.first(5000)); }},
        {"overwritten",
         [&] { write(QByteArray(sound).replace(4096, 3000, QByteArray(3000, 'x'))); }},
        {"without tables",
         [&] {
             core::deleteFile(base);
             Database().create(base);
         }},
        {"with a wrong index", [&] { support::spoilIndex(base, "CABECERA_DECLARACION 2"); }},
    };
    for (const auto &[what, damage] : cases) {
        program.reset();
        damage();
        machine.notices.clear();
        start();
        // One that is only empty gets its tables without a word.
        EXPECT_EQ(machine.notices.count(), what == QString("without tables") ? 0 : 1) << what;
        EXPECT_EQ(listed(), QStringList(file + " Uno")) << what;
    }
    // A return that cannot be read has lost its row with the old one.
    core::writeLines(path("ROTA.S03"), {"damaged"});
    program.reset();
    write({});
    machine.notices.clear();
    start();
    ASSERT_EQ(machine.notices.count(), 2);
    EXPECT_TRUE(machine.notices.last().text.endsWith("\r\nROTA.S03"));
    // That of the locks holds nothing to be told.
    program.reset();
    core::writeLines(core::joinPath(core::folderName(base), "QK03RED.mdb"), {"damaged"});
    machine.notices.clear();
    start();
    EXPECT_EQ(machine.notices.count(), 0);
    EXPECT_TRUE(program->objGestorRed().booConectarAccesoExclusivo());
    // One that somebody uses is none of those.
    program.reset();
    Database other;
    ASSERT_EQ(other.open(base), Database::Opening::Opened);
    machine.notices.clear();
    start();
    EXPECT_EQ(machine.notices.count(), 0);
}

TEST_F(Catalogue, TellsFilesApartWhoseNamesDifferInLetterCase)
{
    const QString first = make({{2, "PRIMERA"}});
    const QString second = make({{2, "SEGUNDA"}});
    core::moveFile(path(first), path("2003AAAA.S03"));
    QFile::rename(path(second), path("") + "2003aaaa.S03");
    QStringList names = listed();
    ASSERT_EQ(names.size(), 2);
    EXPECT_TRUE(names.contains("2003AAAA.S03 PRIMERA"));
    Database::remove(path("2003AAAA.S03"));
    names = listed();
    ASSERT_EQ(names.size(), 1);
    EXPECT_TRUE(names[0].endsWith(" SEGUNDA"));
    EXPECT_TRUE(program->bouMain().booAbrir(names[0].section(' ', 0, 0)));
    ASSERT_TRUE(program->bouMain().booCerrarDeclaracion());

    QFile::rename(path(names[0].section(' ', 0, 0)), path("") + " con blanco.S03");
    names = listed();
    ASSERT_EQ(names.size(), 1);
    EXPECT_TRUE(names[0].endsWith(" SEGUNDA")) << names[0].toStdString();

    // One file under two names, as in a folder that finds it in any letter case.
    const QString upper = names[0].section(' ', 0, 0);
    const QString lower = path("") + upper.toLower();
    std::filesystem::create_hard_link(path(upper).toStdString(), lower.toStdString());
    EXPECT_EQ(listed(), names);
    EXPECT_TRUE(QFile::exists(lower));
}

TEST_F(Catalogue, LeadsToNoFileOutsideOfItsFolder)
{
    core::copyFile(path(make()), machine.path("X.S03"));
    Database catalogue;
    const QString base = core::joinPath(program->strCarpetaTrabajo(), "JV200W03.MDB");
    ASSERT_EQ(catalogue.open(base), Database::Opening::Opened);
    for (const char *name : {"../X.S03", "..\\X.S03", ".."})
        catalogue.execute(
            "INSERT INTO CABECERA_DECLARACION (FICHERO, TIPO_FICHERO) VALUES (?, 'A')", {name});
    catalogue.close();
    start();
    EXPECT_EQ(listed().size(), 1);
}

TEST_F(Catalogue, ClearsAwayWhatWasLeftHalfMade)
{
    const QStringList old = {".new-aBcDeF", "2003ABCD.TMP", "2003ABCD.TMP-journal"};
    for (const QString &name : old) {
        core::createFile(path(name));
        core::fileTime(path(name), machine.clock.now().addDays(-2));
    }
    core::createFile(path("2003EFGH.TMP")); // somebody is making it
    core::fileTime(path("2003EFGH.TMP"), machine.clock.now());
    core::createFile(path("aBcDeF.tmp")); // and this is an old one that he is restoring
    core::fileTime(path("aBcDeF.tmp"), machine.clock.now().addDays(-30));
    core::FileLock restoring;
    ASSERT_TRUE(restoring.take(path("aBcDeF.tmp-lock"), core::FileLock::Kind::Shared));
    start();
    EXPECT_EQ(core::listFiles(program->strCarpetaDatos(), ".*"), QStringList());
    EXPECT_EQ(core::listFiles(program->strCarpetaDatos(), "*.TMP"),
              QStringList({"2003EFGH.TMP", "aBcDeF.tmp"}));
}

TEST_F(Catalogue, KeepsThePrintStamp)
{
    const QString file = make();
    returns().Refresh();
    returns().RegistrarFechaHora(file, "I");
    const QString base = core::joinPath(program->strCarpetaTrabajo(), "JV200W03.MDB");
    program.reset();
    Database older; // made by a program that knew less
    ASSERT_EQ(older.open(base), Database::Opening::Opened);
    older.execute("ALTER TABLE CABECERA_DECLARACION DROP COLUMN FICHERO_ANTERIOR");
    older.close();
    start();
    EXPECT_EQ(machine.notices.count(), 0);
    // An older copy of it was restored.
    store(path(file), {{2, "Cambiada"}, {1221, "20040630"}, {1346, "23:15:00"}});
    returns().DeclaracionGuardada(file);
    returns().Refresh();
    // A share that has gone comes back.
    const QString data = program->strCarpetaDatos();
    core::moveFile(data, data + "-gone");
    returns().Refresh();
    core::moveFile(data + "-gone", data);
    // It cannot be looked at for a while.
    core::moveFile(path(file), path("gone"));
    ASSERT_TRUE(QFile::link(path(file), path(file)));
    returns().Refresh();
    core::moveFile(path("gone"), path(file));
    returns().Refresh();
    const auto row = returns().objDeclaracion(file);
    ASSERT_TRUE(row);
    EXPECT_EQ(row->strValor("NOMBRE"), "Cambiada");
    EXPECT_EQ(row->strValor("PRINT_FECHA"), "2004/07/01");
    EXPECT_EQ(row->strValor("PRINT_HORA"), "10:30:00");
    EXPECT_EQ(row->strValor("PRINT_TIPO"), "Internet");

    // It was printed on another machine since.
    store(path(file), {{1221, "20040702"}});
    returns().DeclaracionGuardada(file);
    returns().Refresh();
    EXPECT_EQ(row->strValor("PRINT_FECHA"), "2004/07/02");
    EXPECT_EQ(row->strValor("PRINT_HORA"), "23:15:00");
    EXPECT_EQ(row->strValor("PRINT_TIPO"), "");

    // Somebody who shares the folder filed it.
    Database shared;
    ASSERT_EQ(shared.open(base), Database::Opening::Opened);
    shared.execute("UPDATE CABECERA_DECLARACION SET PRINT_FECHA = '2004/07/03', PRINT_HORA = "
                   "'09:00:00', PRINT_TIPO = 'Internet'");
    store(path(file), {{1221, "20040703"}, {1346, "09:00:00"}});
    core::fileTime(path(file), machine.clock.now());
    returns().Refresh();
    EXPECT_EQ(row->strValor("PRINT_FECHA"), "2004/07/03");
    EXPECT_EQ(row->strValor("PRINT_TIPO"), "Internet");
}

TEST_F(Catalogue, MakesAReturnUnderANameOfItsOwn)
{
    core::createFile(path("2003BCDE.S03"));
    core::createFile(path("2003FGHI.TMP")); // somebody else is making it
    const QString file = make();
    EXPECT_EQ(file, "2003JKLM.S03");
    EXPECT_EQ(QFileInfo(path(file)).permissions() & 0x0077, QFile::Permissions());
    EXPECT_EQ(core::fileSize(path("2003BCDE.S03")), 0);

    // A failure leaves nothing behind.
    QString none;
    const QStringList before = core::listFiles(program->strCarpetaDatos());
    const auto base = returns().lstDeclaraciones().objDefinicion()->objCrearRegistro();
    EXPECT_FALSE(returns().booNuevaDeclaracion(
        {NuevaDeclaracion::EjercicioActual, 0, path("MISSING.S03"), base}, none));
    EXPECT_EQ(none, "");
    EXPECT_EQ(core::listFiles(program->strCarpetaDatos()), before);
    EXPECT_EQ(machine.notices.last().text, "No se puede crear la nueva declaración");
}

TEST_F(Catalogue, TakesOverAReturnOfThisYear)
{
    const QString base = make(
        {{1, "A48000001"}, {2, "Uno"}, {37, "1"}, {482, "20030101"}, {1213, "200B"}, {88, "1"}});
    returns().Refresh();
    support::spoilIndex(path(base), "PARTIDAS 1"); // it is read all the same
    QString file;
    ASSERT_TRUE(returns().booNuevaDeclaracion(
        {NuevaDeclaracion::EjercicioActual, 0, path(base), returns().objDeclaracion(base)}, file));
    const std::map<int, QString> expected = {
        {1, "A48000001"}, {2, "Uno"}, {37, "1"}, {1213, "200B"}, {1229, ""}, {482, ""}, {88, ""}};
    for (const auto &[number, value] : expected)
        EXPECT_EQ(box(path(file), number), value) << number;
}

TEST_F(Catalogue, TakesOverTheListsOfPeopleWithTheirTicks)
{
    const std::map<int, QString> ticks = {{3801, "1"}, {3802, "1"}, {3803, "1"}, {1214, "1"}};
    const QString base = make(ticks);
    store(path(base), {{27, "1"}}); // it is a transparent entity
    Database data;
    ASSERT_EQ(data.open(path(base)), Database::Opening::Opened);
    const QStringList lists = {"ADMINISTRADORES", "ESTABLECIMIENTOS", "PARTICIPACIONESB1",
                               "PARTICIPACIONESB2", "SOCIOS"};
    for (const QString &list : lists)
        data.execute("INSERT INTO " + list + " (CLAVE_INSERCION) VALUES ('1')");
    data.execute("UPDATE SOCIOS SET BASE = 50");
    data.close();

    returns().Refresh();
    QString file;
    ASSERT_TRUE(returns().booNuevaDeclaracion(
        {NuevaDeclaracion::EjercicioActual, 0, path(base), returns().objDeclaracion(base)}, file));
    for (const auto &[number, value] : ticks)
        EXPECT_EQ(box(path(file), number), value) << number;
    ASSERT_EQ(data.open(path(file)), Database::Opening::Opened);
    for (const QString &list : lists)
        EXPECT_EQ(data.query("SELECT COUNT(*) FROM " + list)[1][1].toInt(), 1)
            << list.toStdString();
    EXPECT_EQ(data.query("SELECT BASE FROM SOCIOS")[1][1].toInt(), 0);
}

class LastYear : public Catalogue {
protected:
    const QStringList UNKNOWN{"A48000001  Talleres d'Ardenia, SA",
                              "COMPENSACION_BASES - ZCB - 1999", "CON_LIMITE - NADA - 2001", ""};

    void SetUp() override
    {
        const QString folder = machine.path("lastyear");
        core::createFolder(core::joinPath(folder, "DATOS"));
        core::createFile(core::joinPath(folder, "JV200.EXE"));
        core::IniFile(core::joinPath(core::sharedSettingsFolder(), "KVA.INI"))
            .write("Programas de Ayuda", "QK02", core::joinPath(folder, "JV200.EXE"));
        file = core::joinPath(folder, "DATOS/TALLERES.MDB");
        Database data;
        data.create(file);
        data.execute(core::readLines(TEST_FOLDER "/catalogue/lastyear.sql").join('\n'));
        data.close();
        // The first start takes all of them over.
        firstStart();
    }
    // Takes over what is there, and offers the list of what it does not know.
    void firstStart()
    {
        machine.notices.answer(Answer::No);
        start();
    }
    QStringList unknownAmounts() const
    {
        return core::readLines(core::joinPath(core::settingsFolder(), "DEDUCCIONES.TXT"),
                               core::Encoding::Utf8);
    }

    QString file;
};

TEST_F(LastYear, IsTakenOverByTheFirstStart)
{
    ASSERT_EQ(listed().size(), 1);
    const auto row = returns().lstDeclaraciones().objRegistro(1);
    EXPECT_EQ(row->strValor("NOMBRE"), "Talleres d'Ardenia, SA");
    const QString made = path(row->strValor("FICHERO"));
    const std::map<int, QString> expected = {
        {12, "053"},      {16, "13"},  {27, "1"},   {69, "20020315"},
        {70, "20021201"}, {71, ""},    {637, "11"}, {638, ""},
        {641, "12"},      {645, "13"}, {482, ""},   {9999, ""},
        {1213, "200"},    {1887, "A"}, {1888, "A"}, {1229, "TALLERES.MDB"},
        {437, ""}};
    for (const auto &[number, value] : expected)
        EXPECT_EQ(box(made, number), value) << number;

    Database data;
    ASSERT_EQ(data.open(made), Database::Opening::Opened);
    const auto column = [&](const char *sql) {
        QStringList values;
        for (const auto found : data.query(sql))
            values += found[1].isNull() ? "-" : found[1].toText();
        return values.join(' ');
    };
    EXPECT_EQ(column("SELECT PREGUNTA FROM SOCIOS"), "1 -");
    EXPECT_EQ(column("SELECT BASE FROM SOCIOS"), "0 0");
    EXPECT_EQ(column("SELECT EXTRANJERO FROM ADMINISTRADORES"), "1");
    EXPECT_EQ(column("SELECT ARR_EXTRANJERO FROM ESTABLECIMIENTOS"), "1 - -");
    EXPECT_EQ(column("SELECT CONCEPTO || ':' || EJERCICIO || printf(':%g', PENDIENTE) "
                     "FROM DEDUCCION_VALOR ORDER BY PENDIENTE"),
              "SF01:2002:30 DE01:2001:70.25 BF01:2001:250.5 BF01:2002:1000");
    EXPECT_EQ(unknownAmounts(), UNKNOWN);
    EXPECT_EQ(machine.notices.count(), 1);

    // A second start takes nothing over, even when the list is empty again.
    data.close();
    core::deleteFile(made);
    machine.notices.clear();
    start();
    EXPECT_EQ(listed().size(), 0);
    EXPECT_EQ(machine.notices.count(), 0);
}

TEST_F(LastYear, ListsWhatIsUnknownOfAllReturnsAndWhyOneIsMissing)
{
    const QString folder = core::folderName(file);
    const struct {
        const char *name;
        const char *change;
    } others[] = {{"OTRA.MDB", "UPDATE PARTIDAS SET VALOR = 'Peña, SA' WHERE CONTADORPARTIDA = 2"},
                  {"MALA.MDB", "UPDATE PARTIDAS SET VALOR = 'Mala, SA' WHERE CONTADORPARTIDA = 2; "
                               "UPDATE DIFERIMIENTOS_VALORES SET EJERCICIO = 'MMI'"},
                  {"VIEJA.MDB", "DROP TABLE SOCIOS"}};
    for (const auto &[name, change] : others) {
        core::copyFile(file, core::joinPath(folder, name));
        Database data;
        ASSERT_EQ(data.open(core::joinPath(folder, name)), Database::Opening::Opened);
        data.execute(change);
    }
    core::writeLines(core::joinPath(folder, "ROTA.MDB"), {"no return"});
    core::deleteFile(path(listed()[0].section(' ', 0, 0)));
    program->ficheroINI().write("Instalacion", "PrimeraVez", "S");
    machine.notices.clear();
    firstStart();
    EXPECT_EQ(listed().size(), 2);
    QStringList other = UNKNOWN;
    other[0] = "A48000001  Peña, SA";
    EXPECT_TRUE(unknownAmounts().join('|').contains(UNKNOWN.join('|')));
    EXPECT_TRUE(unknownAmounts().join('|').contains(other.join('|')));
    ASSERT_EQ(machine.notices.count(), 2);
    const QString missing = machine.notices.all()[0].text;
    EXPECT_TRUE(missing.contains("A48000001  Mala, SA\r\n")) << missing.toStdString();
    EXPECT_TRUE(missing.contains("CON_LIMITE - NADA - MMI")) << missing.toStdString();
    EXPECT_TRUE(missing.contains("'SOCIOS'")) << missing.toStdString();
    EXPECT_TRUE(missing.contains("'ROTA.MDB'")) << missing.toStdString();
}

TEST_F(LastYear, EqualLinesAreOneWhenAReturnIsOpened)
{
    const QString made = listed()[0].section(' ', 0, 0);
    Database data;
    ASSERT_EQ(data.open(path(made)), Database::Opening::Opened);
    data.execute("INSERT INTO DEDUCCION_VALOR SELECT * FROM DEDUCCION_VALOR");
    data.close();
    machine.notices.clear();
    ASSERT_TRUE(program->bouMain().booAbrir(made));
    program->bouMain().Ejecutar("CERRAR-DECLARACION");
    ASSERT_EQ(user.form().name(), "frmMain");
    EXPECT_EQ(machine.notices.count(), 0) << machine.notices.last().text.toStdString();
    ASSERT_EQ(data.open(path(made)), Database::Opening::Opened);
    QStringList lines;
    for (const auto line : data.query("SELECT CONCEPTO || EJERCICIO || printf(':%g:%g', GENERADO, "
                                      "PENDIENTE) FROM DEDUCCION_VALOR ORDER BY GENERADO"))
        lines += line[1].toText();
    EXPECT_EQ(lines.join(' '), "SF012002:60:60 DE012001:140.5:140.5 BF012001:501:501 "
                               "BF012002:2000:2000");
}

TEST_F(LastYear, IsTakenOverToItsEndAfterAnInterruption)
{
    core::copyFile(file, core::joinPath(core::folderName(file), "OTRA.MDB"));
    program->ficheroINI().write("Instalacion", "RecuperandoEjAnterior", "S");
    firstStart();
    EXPECT_EQ(listed().size(), 2);
    EXPECT_EQ(unknownAmounts(), UNKNOWN + UNKNOWN);
    start();
    EXPECT_EQ(listed().size(), 2);
}

TEST_F(LastYear, KeepsItsMarkersAndStaffAfterASave)
{
    ASSERT_EQ(listed().size(), 1);
    const QString made = returns().lstDeclaraciones().strValor(1, "FICHERO");
    ASSERT_TRUE(program->bouMain().booAbrir(made));
    program->bouMain().Ejecutar("CERRAR-DECLARACION");
    ASSERT_EQ(user.form().name(), "frmMain");
    for (const int number : {1229, 1887, 1888})
        EXPECT_NE(box(path(made), number), "") << number;
    const std::map<int, QString> staff = {{637, "11"}, {641, "12"}, {645, "23"}};
    for (const auto &[number, value] : staff)
        EXPECT_EQ(box(path(made), number), value) << number;
}

TEST_F(LastYear, StopsAtAYearThatCannotBeRead)
{
    Database data;
    ASSERT_EQ(data.open(file), Database::Opening::Opened);
    data.execute("UPDATE COMPENSACION_BASES SET EJE = 'MMI'");
    data.close();
    const auto &earlier = program->objGestorDeclaracionesAnterior().lstDeclaraciones();
    machine.notices.clear();
    QString made;
    EXPECT_FALSE(returns().booNuevaDeclaracion(
        {NuevaDeclaracion::EjercicioAnterior, 0, file, earlier.objRegistro(1)}, made));
    EXPECT_EQ(machine.notices.all()[0].title, "booImportarTablaDeduccion");
    EXPECT_EQ(core::listFiles(program->strCarpetaDatos(), "*.TMP").size(), 0);
}

// Without a higher number no return that was made before would get the new tables and columns, and
// none could be opened.
TEST_F(Catalogue, GivesEachLayoutOfTheReturnsItsNumber)
{
    Database data;
    ASSERT_EQ(data.open(catalogue::strPlantilla(), Database::Access::ReadOnly),
              Database::Opening::Opened);
    QStringList columns;
    for (const QString &table : data.tables())
        for (const QString &column : data.columns(table))
            columns += table + '.' + column;
    columns.sort();
    const QByteArray mark =
        QCryptographicHash::hash(columns.join(' ').toUtf8(), QCryptographicHash::Md5).toHex();
    const QString number = data.query("SELECT NUMERO FROM VERSION")[1][1].toText();
    EXPECT_EQ((number + ' ' + mark.first(8)).toStdString(), "8 ba2caf1b")
        << "The tables of a return have changed: raise the number in the row of VERSION in "
           "data/base/return.txt, and write it here with the new mark.";
}

class OldLayout : public Catalogue {
protected:
    void SetUp() override
    {
        Catalogue::SetUp();
        file = make({{2, "Uno"}});
        Database data;
        ASSERT_EQ(data.open(path(file)), Database::Opening::Opened);
        number = data.query("SELECT NUMERO FROM VERSION")[1][1].toInt();
        data.execute(
            "UPDATE VERSION SET NUMERO = NUMERO - 1; ALTER TABLE SOCIOS ADD COLUMN OLD TEXT; "
            "INSERT INTO SOCIOS (PREGUNTA, OLD) VALUES ('1', 'x'); "
            "CREATE TABLE OLDER (A TEXT);");
        data.close();
        before = core::ByteFile(path(file)).readAll();
    }

    QString file;
    int number = 0;
    QByteArray before;
};

TEST_F(OldLayout, IsRebuiltWithAllItsRows)
{
    const QString name = core::baseName(file);
    core::writeLines(path(name + ".BAK"), {"older"});
    ASSERT_TRUE(catalogue::booComprobarVersion(*program, file));
    EXPECT_EQ(machine.notices.last().title, "Actualizar Declaración");
    EXPECT_EQ(box(path(file), 2), "Uno");
    Database data;
    ASSERT_EQ(data.open(path(file)), Database::Opening::Opened);
    EXPECT_EQ(data.query("SELECT PREGUNTA FROM SOCIOS")[1][1].toText(), "1");
    EXPECT_EQ(data.query("SELECT NUMERO FROM VERSION")[1][1].toInt(), number);
    data.close();
    EXPECT_EQ(core::listFiles(program->strCarpetaDatos(), name + ".*"),
              QStringList({name + ".2.BAK", name + ".BAK", file}));
    EXPECT_EQ(core::ByteFile(path(name + ".2.BAK")).readAll(), before);
    EXPECT_EQ(core::readLines(path(name + ".BAK")), QStringList("older"));

    machine.notices.clear();
    EXPECT_TRUE(catalogue::booComprobarVersion(*program, file));
    EXPECT_EQ(machine.notices.count(), 0);
}

TEST_F(OldLayout, OfALaterVersionIsConvertedOnlyWhenTheUserWantsIt)
{
    Database data;
    ASSERT_EQ(data.open(path(file)), Database::Opening::Opened);
    data.execute("UPDATE VERSION SET NUMERO = NUMERO + 2");
    data.close();
    before = core::ByteFile(path(file)).readAll();
    machine.notices.answer(Answer::No);
    EXPECT_FALSE(catalogue::booComprobarVersion(*program, file));
    EXPECT_EQ(machine.notices.last().preset, Answer::No);
    EXPECT_EQ(core::ByteFile(path(file)).readAll(), before);
    machine.notices.answer(Answer::Yes);
    EXPECT_TRUE(catalogue::booComprobarVersion(*program, file));
    EXPECT_EQ(box(path(file), 2), "Uno");
    EXPECT_EQ(core::ByteFile(path(core::baseName(file) + ".BAK")).readAll(), before);
}

TEST_F(OldLayout, IsRebuiltAlsoWhenItsVersionIsDamaged)
{
    support::spoilTable(path(file), "VERSION");
    before = core::ByteFile(path(file)).readAll();
    ASSERT_TRUE(catalogue::booComprobarVersion(*program, file));
    EXPECT_EQ(box(path(file), 2), "Uno");
    EXPECT_EQ(core::ByteFile(path(core::baseName(file) + ".BAK")).readAll(), before);
}

TEST_F(OldLayout, StaysAsItIsWhenATableCannotBeCarriedOver)
{
    Database data;
    ASSERT_EQ(data.open(path(file)), Database::Opening::Opened);
    for (const char *table : {"ESTABLECIMIENTOS", "SOCIOS"})
        data.execute(QString("DROP TABLE %1; CREATE TABLE %1 (UNKNOWN TEXT)").arg(table));
    data.close();
    before = core::ByteFile(path(file)).readAll();

    EXPECT_FALSE(program->bouMain().booAbrir(file));
    EXPECT_EQ(machine.notices.count(), 2); // what will be done, and why it was not
    EXPECT_TRUE(
        machine.notices.last().text.startsWith("No se pudieron traspasar los datos de la tabla '"));
    EXPECT_EQ(core::ByteFile(path(file)).readAll(), before);
    EXPECT_EQ(core::listFiles(program->strCarpetaDatos()), QStringList(file));
}

TEST_F(OldLayout, TellsWhyItCannotBeReplaced)
{
    core::createFolder(path(core::baseName(file) + ".BAK")); // in the place of its copy
    EXPECT_FALSE(catalogue::booComprobarVersion(*program, file));
    const QStringList parts = machine.notices.last().text.split("\r\n\r\n");
    ASSERT_EQ(parts.size(), 3);
    EXPECT_TRUE(parts[0].startsWith("Error al renombrar"));
    EXPECT_FALSE(parts[1].isEmpty());
    EXPECT_EQ(core::ByteFile(path(file)).readAll(), before);
}

// Lines that the index did not lead to stayed in the file when their list was saved.
TEST_F(Catalogue, OpensAReturnWithWrongIndexesAndAsksForALookAtItsLists)
{
    const QString file = make();
    Database data;
    ASSERT_EQ(data.open(path(file)), Database::Opening::Opened);
    data.execute("INSERT INTO DEDUCCION_VALOR (CLAVE) VALUES ('NADA')");
    data.close();
    support::spoilIndex(path(file), "DEDUCCION_VALOR 1");
    // Copied it would count as good, but it may come from elsewhere.
    machine.notices.answer(Answer::Abort);
    EXPECT_EQ(catalogue::booCopiarDec(*program, path(file), machine.path("copy.S03")),
              catalogue::Copiada::Terminar);
    EXPECT_TRUE(machine.notices.last().text.contains("ábralo una vez"));
    core::moveFile(path(file), machine.path(file));
    EXPECT_EQ(catalogue::booCopiarDec(*program, machine.path(file), path(file)),
              catalogue::Copiada::Si);

    for (const int boxes : {1, 0}) {
        machine.notices.clear();
        EXPECT_TRUE(program->bouMain().booAbrir(file));
        EXPECT_EQ(machine.notices.count(), boxes);
        EXPECT_EQ(program->objControlMain().objWBD()->estado(), Database::State::Sound);
        ASSERT_TRUE(program->bouMain().booCerrarDeclaracion());
    }
}

// Its rows contradict each other, since the index that kept them apart is lost.
TEST_F(Catalogue, OffersANewFileWhenAReturnIsOpenedThatIsStillDamaged)
{
    const QString file = make({{2, "Uno"}});
    Database data;
    ASSERT_EQ(data.open(path(file)), Database::Opening::Opened);
    data.execute(
        "PRAGMA writable_schema = ON; DELETE FROM sqlite_schema WHERE name = 'PARTIDAS 1'");
    ASSERT_EQ(data.open(path(file)), Database::Opening::Opened);
    data.execute("INSERT INTO PARTIDAS VALUES (2, 'Dos')");
    data.close();
    for (const Answer answer : {Answer::No, Answer::Yes}) {
        machine.notices.clear();
        machine.notices.answer(answer);
        ASSERT_TRUE(program->bouMain().booAbrir(file));
        ASSERT_EQ(machine.notices.count(), 1);
        EXPECT_TRUE(machine.notices.last().text.contains(path(file)));
        const QString now = program->objControlMain().objWBD()->strOrigenDatos();
        EXPECT_EQ(core::fileName(now) == file, answer == Answer::No);
        machine.notices.answer(Answer::No);
        machine.notices.answer(Answer::No);
        ASSERT_TRUE(program->bouMain().booCerrarDeclaracion());
        if (answer == Answer::Yes) {
            EXPECT_EQ(box(now, 2), "Uno");
        }
    }
}

TEST_F(Catalogue, RefusesAReturnThatIsInUse)
{
    const QString file = make();
    Database other;
    ASSERT_EQ(other.open(path(file)), Database::Opening::Opened);
    EXPECT_FALSE(program->bouMain().booAbrir(file));
    EXPECT_EQ(machine.notices.last().title, "Comprobar BD");
}

TEST_F(Catalogue, AsksAgainWhenAnotherUserChangedWhatIsToBeReplaced)
{
    const QString one = make({{2, "Uno"}});
    const QString two = make({{2, "Dos"}});
    struct Questions : core::Notices {
        std::function<void()> meanwhile;
        int asked = 0;
        Answer show(const core::Notice &) override
        {
            if (++asked > 1)
                return Answer::No;
            meanwhile();
            return Answer::Yes;
        }
    } questions;
    core::fileTime(path(two), QDateTime::fromSecsSinceEpoch(0)); // none, as some servers make them
    questions.meanwhile = [&] { core::fileTime(path(two), machine.clock.now()); };
    const core::NoticesScope scope(questions);
    EXPECT_EQ(catalogue::booCopiarDec(*program, path(one), path(two)), catalogue::Copiada::No);
    EXPECT_EQ(questions.asked, 2);
    EXPECT_EQ(box(path(two), 2), "Dos");
}

TEST_F(Catalogue, CopiesOverAnotherReturnWhenTheUserWantsIt)
{
    const QString one = make({{2, "Uno"}});
    const QString two = make({{2, "Dos"}});
    using catalogue::Copiada;
    const struct {
        Answer answer;
        Copiada copied;
        const char *name;
    } cases[] = {{Answer::Cancel, Copiada::Terminar, "Dos"},
                 {Answer::No, Copiada::No, "Dos"},
                 {Answer::Yes, Copiada::Si, "Uno"}};
    for (const auto &[answer, copied, name] : cases) {
        machine.notices.answer(answer);
        EXPECT_EQ(catalogue::booCopiarDec(*program, path(one), path(two)), copied);
        EXPECT_EQ(box(path(two), 2), name);
    }
    EXPECT_TRUE(machine.notices.last().text.contains("Dos\r\n"));

    // Not over one that somebody works on, nor over itself, nor when it is no return.
    Database other;
    ASSERT_EQ(other.open(path(two)), Database::Opening::Opened);
    machine.notices.answer(Answer::Yes);
    machine.notices.answer(Answer::Abort);
    EXPECT_EQ(catalogue::booCopiarDec(*program, path(one), path(two)), Copiada::Terminar);
    EXPECT_EQ(catalogue::booCopiarDec(*program, path(one), path(one)), Copiada::No);
    core::writeLines(path("X.S03"), {"no return"});
    EXPECT_EQ(catalogue::booCopiarDec(*program, path("X.S03"), path(one)), Copiada::No);
    EXPECT_TRUE(machine.notices.last().text.contains("X.S03"));
    // A good one may take the place of one that cannot be read.
    machine.notices.answer(Answer::Yes);
    EXPECT_EQ(catalogue::booCopiarDec(*program, path(one), path("X.S03")), Copiada::Si);
    EXPECT_TRUE(machine.notices.last().text.contains("no se puede leer"));
    EXPECT_EQ(box(path("X.S03"), 2), "Uno");

    EXPECT_EQ(catalogue::booCopiarDec(*program, path(one), machine.path("copy.S03")), Copiada::Si);
    EXPECT_EQ(box(machine.path("copy.S03"), 2), "Uno");
}
