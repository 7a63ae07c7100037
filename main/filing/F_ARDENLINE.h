#pragma once

#include "platform/core/inifile.h"
#include "platform/windows/form.h"

namespace filing {

// Offers the page of the authority where a file is filed online, unless the user does not want to
// be asked any more.
class F_ARDENLINE : public windows::Form {
public:
    // The settings tell whether to ask, and may name the page: section "Ardenline", "Mostrar" and
    // "MostrarCheck" ("S" or not), "WWWCas" and "WWWEus".
    explicit F_ARDENLINE(core::IniFile ajustes);

    struct Mensajes {
        QString pregunta{};
        QString check{};
        QString aviso{};
    };
    // The page is opened when the user says yes; without one in the settings it is that of the
    // argument. True for yes. The language is "E" for Basque, anything else Spanish.
    bool booConectarArdenline(const QString &strIdioma, const Mensajes &mensajes,
                              const QString &strPagina);

protected:
    void load() override;

private:
    bool booAjuste(const QString &strClave) const;

    core::IniFile ajustes_;
    bool booEuskera_ = false;
    Mensajes mensajes_;
};

} // namespace filing
