/*
 * Sends returns from the program's own folder to another one and fetches them back, by way of the
 * menu of the list. A return is a database file, and the company name written into it shows which
 * copy of a file stands in which folder. The chosen folder and the answers to questions are laid
 * down before a menu entry is run, in the order in which they will be needed.
 */
#include "main/catalogue/ficheros.h"
#include "models/return/partidas.h"
#include "platform/core/bytefile.h"
#include "platform/core/files.h"
#include "platform/core/paths.h"
#include "platform/windows/menu.h"
#include "platform/windows/table.h"
#include "tests/main/program.h"
#include "tests/support/windows/recorded.h"

using core::Answer;
using core::joinPath;

class Transfer : public test::MainProgram {
protected:
    // The manager chooses the file name and gives it back through its second parameter. It comes
    // without a folder, so it is joined to the data folder before the company is written.
    QString make(const char *company)
    {
        QString file;
        EXPECT_TRUE(program->objGestorDeclaraciones().booNuevaDeclaracion({0, 0}, file));
        name(joinPath(program->strCarpetaDatos(), file), company);
        return file;
    }
    static void name(const QString &path, const char *company)
    {
        core::Database database;
        catalogue::Abrir(database, path, core::Database::Access::Shared);
        catalogue::GrabarPartida(database, models::partida::APEL_NOM, company);
    }
    static QString nameIn(const QString &path)
    {
        core::Database database;
        catalogue::Abrir(database, path, core::Database::Access::ReadOnly);
        return catalogue::strRecuperarPartida(database, models::partida::APEL_NOM);
    }
    void choose(int entry) { user.form().control<windows::MenuEntry>("mnuPU", entry).onClick(); }

    support::AnsweredFileDialogs dialogs;
    // Built from dialogs, so it has to be declared after it.
    const windows::FileDialogsScope scope{dialogs};
};

TEST_F(Transfer, ReturnsGoToAnotherFolderAndComeBack)
{
    const QString folder = machine.path("stick");
    core::createFolder(folder);
    const QString first = make("PRIMERA");
    const QString second = make("SEGUNDA");
    core::copyFile(joinPath(program->strCarpetaDatos(), first), joinPath(folder, first));
    // The same file name now holds PRIMERA among the returns and ANTIGUA in the other folder, so
    // exporting two rows meets one conflict.
    name(joinPath(folder, first), "ANTIGUA");

    program->bouMain().Ejecutar("ABRIR");
    user.form().control<windows::Table>("lsv").select({1, 2});
    dialogs.answer = folder;
    machine.notices.answer(Answer::Yes); // export them
    machine.notices.answer(Answer::No);  // the older one stays
    choose(7);
    // The question about exporting, the one about the older file, and a closing notice that names
    // the return left out but not the one copied.
    ASSERT_EQ(machine.notices.count(), 3);
    const QString question = machine.notices.all()[1].text;
    EXPECT_TRUE(question.contains("PRIMERA") && question.contains("ANTIGUA"));
    EXPECT_TRUE(machine.notices.last().text.contains("PRIMERA"));
    EXPECT_FALSE(machine.notices.last().text.contains("SEGUNDA"));
    EXPECT_EQ(nameIn(joinPath(folder, first)), "ANTIGUA");
    EXPECT_EQ(nameIn(joinPath(folder, second)), "SEGUNDA");

    // Back again: one is lost, one is damaged, and a file is no return at all.
    core::deleteFile(joinPath(program->strCarpetaDatos(), second));
    {
        // The braces end the ByteFile before the import needs the file.
        core::ByteFile damaged(joinPath(program->strCarpetaDatos(), first),
                               core::ByteFile::Mode::Change);
        damaged.cut(10);
    }
    core::createFile(joinPath(folder, "TEXT.S03"));
    machine.notices.clear();
    user.when("frmDecLisImportar", [&] {
        const auto &list = user.form().control<windows::Table>("lv");
        EXPECT_EQ(list.count(), 0);
        EXPECT_EQ(user.focused(), "cmdCarpeta(0)");
        user.click("cmdCarpeta");
        // Three files lie in the folder, but the empty TEXT.S03 is not offered.
        ASSERT_EQ(list.count(), 2);
        user.click("cmd(0)");
        EXPECT_EQ(machine.notices.last().text, "No ha marcado ninguna declaración.");
        user.click("cmdSel");
        machine.notices.answer(Answer::Yes);
        machine.notices.answer(Answer::Yes);
        user.click("cmd(0)");
    });
    choose(6);
    // One for the click without a tick, then the two answered with yes. The last of them tells
    // that the damaged file cannot be read, and ANTIGUA then takes its place.
    EXPECT_EQ(machine.notices.count(), 3);
    EXPECT_TRUE(machine.notices.last().text.contains("no se puede leer"));
    EXPECT_EQ(nameIn(joinPath(program->strCarpetaDatos(), first)), "ANTIGUA");
    EXPECT_EQ(user.form().control<windows::Table>("lsv").count(), 2);
    EXPECT_EQ(program->objGestorDeclaraciones().objDeclaracion(first)->strValor("NOMBRE"),
              "ANTIGUA");

    // From the folder of returns itself nothing changes.
    dialogs.answer = program->strCarpetaDatos();
    user.when("frmDecLisImportar", [&] {
        EXPECT_EQ(user.read("Carpeta"), folder); // that of the last time
        EXPECT_EQ(user.focused(), "lv(0)");
        user.click("cmdCarpeta");
        user.click("cmdSel");
        machine.notices.answer(Answer::Yes);
        user.click("cmd(0)");
    });
    choose(6);
    EXPECT_EQ(nameIn(joinPath(program->strCarpetaDatos(), second)), "SEGUNDA");
}
