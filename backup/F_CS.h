#pragma once

#include "backup/lista.h"
#include "platform/windows/form.h"

#include <functional>

namespace backup {

// The returns to copy, or those of a copy, of which the user chooses some.
class F_CS : public windows::Form {
public:
    using Texto = std::function<QString(const QString &strClave)>;

    F_CS(const QString &strNombre, Texto texto, std::vector<Declaracion> declaraciones);

    // What is done with those that are chosen. The window stays open for more.
    std::function<void(const std::vector<Declaracion> &)> onHacer;

protected:
    void load() override;

private:
    void Hacer();

    Texto texto_;
    std::vector<Declaracion> declaraciones_;
    windows::Table *lista_ = nullptr;
    windows::Button *hacer_ = nullptr;
};

} // namespace backup
