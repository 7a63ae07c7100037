#pragma once

#include "platform/core/database.h"

#include <map>

namespace windows {
class Form;
}

namespace pgc {

// The title of the boxes that address the user.
inline constexpr char TITULO[] = "Ardeniako Kontseilua";

// The texts of the tool in the language of the run, by group and code.
class Mensajes {
public:
    Mensajes() = default;
    // From T_MENSAJES. "C" is Spanish, "E" Basque. Throws when the table cannot be read.
    Mensajes(core::Database &bd, const QString &strIdioma);

    // Empty, after a message, for a text that is not there.
    QString strMensaje(int codigo, const QString &grupo) const;
    // Gives the controls of a window, and the window itself, the texts that their tags name: "L3"
    // is text 3 of the group.
    void CargarMensajes(windows::Form &form, const QString &grupo, int codigoTitulo) const;

    // With the title above and the icon for information.
    void informar(int codigo, const QString &grupo) const;

private:
    std::map<std::pair<QString, int>, QString> textos_;
};

} // namespace pgc
