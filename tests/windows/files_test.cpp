#include "platform/core/files.h"
#include "platform/windows/files.h"
#include "tests/support/environment.h"
#include "tests/support/windows/recorded.h"

#include <QApplication>
#include <QFileDialog>
#include <QLineEdit>
#include <QTest>
#include <QTimer>
#include <QTreeView>

using Files = support::Test;

TEST_F(Files, APdfIsNamedAfterWhatItIsAndWhose)
{
    support::AnsweredFileDialogs dialogs;
    const windows::FileDialogsScope answered(dialogs);
    const struct {
        const char *title, *owner, *name;
    } cases[] = {
        {"Relación de partidas.", "2003 B24681355", "Relación de partidas 2003 B24681355.pdf"},
        {"Recurso", "1T/2003 B24681355", "Recurso 1T 2003 B24681355.pdf"},
        {"Municipios", "", "Municipios.pdf"},
    };
    for (const auto &[title, owner, name] : cases) {
        windows::savePdf(title, owner);
        EXPECT_EQ(dialogs.asked.back().name, name);
    }
}

TEST_F(Files, ANameTypedWithoutItsKindGetsIt)
{
    core::createFile(machine.path("Ibaialde S.L.pdf"));
    machine.notices.answer(core::Answer::Yes); // replaces it
    windows::FileDialogs dialogs;
    for (const auto &[typed, saved] : {std::pair("carta", "carta.pdf"),
                                       {"carta.PDF", "carta.PDF"},
                                       {"Ibaialde S.L", "Ibaialde S.L.pdf"}}) {
        QTimer::singleShot(0, [text = typed] {
            auto *dialog = qobject_cast<QFileDialog *>(QApplication::activeModalWidget());
            ASSERT_NE(dialog, nullptr);
            dialog->findChild<QLineEdit *>()->setText(text);
            QMetaObject::invokeMethod(dialog, "accept");
        });
        EXPECT_EQ(
            dialogs.save(
                {.folder = machine.path(""), .name = "Escrito.pdf", .kinds = {{"PDF", "*.pdf"}}}),
            machine.path(saved));
    }
}

// The server of a folder may answer again just after the dialog has looked for the file in vain.
TEST_F(Files, AFileThatTheDialogDidNotSeeIsNotReplacedUnasked)
{
    QTimer::singleShot(0, [this] {
        auto *dialog = qobject_cast<QFileDialog *>(QApplication::activeModalWidget());
        ASSERT_NE(dialog, nullptr);
        QObject::connect(dialog, &QDialog::accepted,
                         [this] { core::createFile(machine.path("carta.pdf")); });
        dialog->findChild<QLineEdit *>()->setText("carta.pdf");
        QMetaObject::invokeMethod(dialog, "accept");
    });
    machine.notices.answer(core::Answer::Yes);
    EXPECT_EQ(windows::FileDialogs().save({.folder = machine.path("")}), machine.path("carta.pdf"));
    EXPECT_EQ(machine.notices.count(), 1);
}

// While one types, Qt selects folders on the way that its list does not show.
TEST_F(Files, ATypedFolderIsTheOneThatIsMeant)
{
    for (const char *folder : {"A/shown", "A2"})
        core::createFolder(machine.path(folder));
    QTimer::singleShot(0, [this] {
        auto *dialog = qobject_cast<QFileDialog *>(QApplication::activeModalWidget());
        ASSERT_NE(dialog, nullptr);
        EXPECT_TRUE(QTest::qWaitForWindowActive(dialog));
        dialog->findChild<QLineEdit *>()->setText(machine.path("A2"));
        const auto *list = dialog->findChild<QTreeView *>();
        list->selectionModel()->select(list->rootIndex().parent(),
                                       QItemSelectionModel::ClearAndSelect |
                                           QItemSelectionModel::Rows);
        QMetaObject::invokeMethod(dialog, "accept");
    });
    EXPECT_EQ(windows::FileDialogs().folder({.folder = machine.path("A/shown")}),
              machine.path("A2"));
}
