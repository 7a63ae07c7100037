#pragma once

#include "main/catalogue/clsGestorDeclaraciones.h"
#include "main/return-window/boundaryMainDeclaracion.h"
#include "main/startup/Mainbas.h"
#include "main/startup/boundaryMain.h"
#include "main/startup/frmMain.h"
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

    // Makes an empty return of this form and opens it.
    void newReturn(const QString &form)
    {
        QString file;
        ASSERT_TRUE(program->objGestorDeclaraciones().booNuevaDeclaracion({0, 0}, file));
        ASSERT_TRUE(program->bouMain().bouMainDeclaracion().booAbrirDeclaracion(file, form));
        program->bouMain().Ejecutar("ABRIR-DECLARACION");
    }
    services::clsRegistro &company() const
    {
        return *program->objControlMain().Decla()->objRegistro("DAT_IDEN_EMP_G");
    }

    std::unique_ptr<startup::Mainbas> program;
    support::User user;
};

} // namespace test
