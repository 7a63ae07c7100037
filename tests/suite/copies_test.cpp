#include "platform/core/files.h"
#include "platform/core/notices.h"
#include "platform/windows/table.h"
#include "tests/suite/accounts.h"
#include "tests/support/windows/recorded.h"

using core::Answer;

namespace {

class Office : public test::Accounts {
protected:
    // A small company with other corrections of 250.000,00.
    void fillIn(const char *name, const char *corrections)
    {
        identify(name, "B24681355", {"chk(8)"});
        accept("cmdApartado(14)", "COR_G", {{18, corrections}});
        user.click("cmd(0)");
    }
    QString quota()
    {
        // The window is open just while the callback runs, so the value is carried out in a
        // variable.
        QString read;
        accept("cmdApartado(15)", "LIQ_CUO_EFE_G", [&] { read = user.read("edText(10)"); });
        return read;
    }
    QString file() const
    {
        return core::fileName(program->objControlMain().objWBD()->strOrigenDatos());
    }
    void selectRows(const char *table, const std::vector<int> &rows) const
    {
        user.form().control<windows::Table>(table).select(rows);
    }
    QString lastNotice() const { return machine.notices.last().text; }

    support::AnsweredFileDialogs dialogs;
    // Refers to the dialogs above and so has to be declared after them.
    const windows::FileDialogsScope scope{dialogs};
};

} // namespace

TEST_F(Office, ACopyBringsALostReturnBack)
{
    newReturn("201");
    newReturn("200");
    fillIn("Talleres Peña, SA", "250000");
    EXPECT_EQ(quota(), "78.750,00");
    const QString name = file();
    newReturn("201");
    user.press("Alt+D, C");

    dialogs.answer = machine.path("");
    // The work is registered first, because the command below opens the window and comes back
    // after it is closed.
    user.when("F_HacerCS", [&] {
        const auto &list = user.form().control<windows::Table>("lstListado");
        ASSERT_EQ(list.count(), 3);
        EXPECT_FALSE(user.canUse(user.form().control("cmdBoton", 0)));
        EXPECT_EQ(list.cell(3, 4), name); // by their names, and two have none
        selectRows("lstListado", {3});
        user.click("cmdBoton(0)");
        EXPECT_EQ(lastNotice(), "Copia de seguridad realizada correctamente");
        // Once more, into the same folder.
        machine.notices.answer(Answer::No);
        user.press("Return");
        EXPECT_TRUE(lastNotice().contains("01/07/2004 10:30:00")) << lastNotice().toStdString();
        user.press("Escape");
    });
    program->bouMain().Ejecutar("GUARDARCOPIA");

    // With the folder emptied, the return can come back from the copy alone.
    for (const QString &lost : core::listFiles(program->strCarpetaDatos()))
        core::deleteFile(core::joinPath(program->strCarpetaDatos(), lost));
    start();
    const auto restore = [&](std::function<void()> work) {
        user.when("F_RecuperarCS", [this, work] {
            user.click("cmdBoton(2)");
            work();
            user.press("Escape");
        });
        program->bouMain().Ejecutar("RESTAURARCOPIA");
    };
    restore([&] {
        user.click("cmdBoton(0)");
        EXPECT_EQ(lastNotice(), "Restauración realizada correctamente");
    });
    ASSERT_TRUE(program->bouMain().booAbrir(name));
    EXPECT_EQ(quota(), "78.750,00");

    // A newer one stays unless the user says otherwise.
    accept("cmdApartado(14)", "COR_G", {{18, "100000"}});
    // Opening the restore window closes the return, so it must be opened again by its file name
    // afterwards.
    restore([&] {
        EXPECT_FALSE(program->objControlMain().booAbierta());
        machine.notices.answer(Answer::No);
        user.click("cmdBoton(0)");
        // No is also the preset answer, so a hasty Return keeps the newer file.
        EXPECT_EQ(machine.notices.last().preset, Answer::No);
        EXPECT_TRUE(lastNotice().contains("TALLERES PEÑA")) << lastNotice().toStdString();
    });
    ASSERT_TRUE(program->bouMain().booAbrir(name));
    // The changed correction is still there, so the declined restore left the file alone.
    EXPECT_NE(quota(), "78.750,00");
    restore([&] {
        machine.notices.answer(Answer::Yes);
        user.click("cmdBoton(0)");
    });
    ASSERT_TRUE(program->bouMain().booAbrir(name));
    EXPECT_EQ(quota(), "78.750,00");
}
