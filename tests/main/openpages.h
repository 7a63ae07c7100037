#pragma once

#include "main/pages/plainprogram.h"
#include "tests/models/openreturn.h"
#include "tests/support/windows/user.h"

namespace test {

// An open return whose pages somebody uses.
class OpenPages : public OpenReturn {
protected:
    // Opens a page, lets the user do something there and waits for its end.
    void open(const QString &key, std::function<void()> work)
    {
        user.when(key, std::move(work));
        program.Ejecutar({key});
    }

    pages::PlainProgram program{sapp, control};
    support::User user;
};

} // namespace test
