#pragma once

#include "platform/windows/form.h"

namespace program {

// A document to read and print. The one that there is tells about the direct debit of returns that
// are filed online.
class frmMsgInformativo : public windows::Form {
public:
    // "E" is Basque, anything else Spanish.
    explicit frmMsgInformativo(const QString &strIdioma);

    // Shows it and returns when it is closed. With the tick, the user can ask not to see it again.
    void Mostrar(bool booMostrarCheck = false);

protected:
    void load() override;

private:
    bool booEuskera_;
    bool booMostrarCheck_ = false;
};

} // namespace program
