#pragma once

#include "interface/clsAgenteInterface.h"
#include "services/clsServApp.h"
#include "tests/support/definitions.h"
#include "tests/support/environment.h"
#include "tests/support/windows/user.h"

namespace test {

// The screen ALTA of some sheets, and somebody who uses it.
class OpenScreen : public support::Test {
protected:
    explicit OpenScreen(const char *sheets) : sheets_(sheets) {}

    void SetUp() override
    {
        support::compileSheets(sheets_, machine.path(""));
        sapp.objAppBD().strOrigenDatos(machine.path("JV200R03.MDB"));
        sapp.objAppBD().booSoloLectura(true);
        ASSERT_TRUE(sapp.objAppBD().booAbrir());
        ASSERT_TRUE(sapp.Abrir());
        screen = sapp.objGetDefPantalla("ALTA");
    }

    services::clsServApp sapp;
    std::shared_ptr<const services::clsDefPantalla> screen;
    interface::clsAgenteInterface agent;
    support::User user;

private:
    const char *sheets_;
};

} // namespace test
