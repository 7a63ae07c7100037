#pragma once

#include "platform/core/property.h"
#include "platform/windows/form.h"
#include "platform/windows/pointer.h"

namespace dialogs {

// The program's titles in both languages over two short footers.
class FormAcercade : public windows::Form {
public:
    core::Property<QString> strCASTitulo;
    core::Property<QString> strEUSTitulo;
    core::Property<QString> strPieDcho;
    core::Property<QString> strPieIzqdo;
    core::Property<QString> strIdioma;

    // Shows what was set since.
    void Refrescar();

protected:
    explicit FormAcercade(Kind kind);
    void load() override;
};

// The about box: waits until its button is pressed.
class clsFormAcercade : public FormAcercade {
public:
    clsFormAcercade() : FormAcercade(Kind::Dialog) {}
    void Show();

protected:
    void load() override;
};

// The same window without a button, above all others while a program loads. It goes with its
// object.
class clsFormCarga : public FormAcercade {
public:
    clsFormCarga() : FormAcercade(Kind::Tool) {}
    void Show();

protected:
    void closeAsked() override {}

private:
    windows::WaitPointer pointer_;
};

} // namespace dialogs
