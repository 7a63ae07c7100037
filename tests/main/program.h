#pragma once

#include "main/catalogue/clsGestorDeclaraciones.h"
#include "main/return-window/boundaryMainDeclaracion.h"
#include "main/startup/Mainbas.h"
#include "main/startup/boundaryMain.h"
#include "main/startup/frmMain.h"
#include "tests/models/openreturn.h"
#include "tests/support/environment.h"
#include "tests/support/windows/user.h"

namespace test {

// The main program after its start, and somebody who uses it.
class MainProgram : public support::Test {
protected:
    void SetUp() override { start(); }

    // Ends the program, if it runs, and starts it again.
    void start()
    {
        program.reset();
        program = std::make_unique<startup::Mainbas>();
        ASSERT_TRUE(program->Main());
    }

    // Makes an empty return of form "201", "200", "200B" or "200A" in the windows of the catalogue,
    // which open it.
    void newReturn(const QString &form)
    {
        user.when("frmDeclaracionNueva", [&] {
            user.click("opbModo(0)");
            user.click("cmd(1)");
            user.click(QString("opbModelo(%1)")
                           .arg(QStringList{"201", "200", "200B", "200A"}.indexOf(form)));
            user.click("cmd(1)");
        });
        user.when("frmMsgInformativo", [&] { user.press("Return"); });
        program->bouMain().Ejecutar("ABRIR");
        user.click("cmd(0)");
        ASSERT_EQ(user.form().name(), "frmDeclaracion");
    }
    // See the function of that name. The return must be saved or computed afterwards.
    void answerLists() { test::answerLists(*program->objControlMain().Decla()); }
    services::clsRegistro &company() const
    {
        return *program->objControlMain().Decla()->objRegistro("DAT_IDEN_EMP_G");
    }

    std::unique_ptr<startup::Mainbas> program;
    support::User user;
};

} // namespace test
