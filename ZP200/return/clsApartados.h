#pragma once

#include <QString>

#include <map>
#include <vector>

namespace ZP200 {

// A section of a form: its boxes as the bar code carries them.
struct clsApartado {
    struct Caja {
        int contador;
        QString strTipo; // "IM", "MR", ...
    };

    QString strApartado; // "000" whole numbers and marks, "NAV" ships, else a sheet
    std::vector<Caja> colCajas;
};

// The sections of all forms and the kinds of their boxes, from the installed sections file. Forms
// are named by number and kind of company: "200N", "200B", "200A", "201N".
class clsApartados {
public:
    bool booCargar(const QString &fichero);

    // None for a form that the file lacks.
    const std::vector<clsApartado> &colApartados(const QString &formulario) const;
    // "IM" and so on, as the data file says it; empty for a box that the form lacks.
    QString strTipoPartida(int contador, const QString &formulario) const;

private:
    std::map<QString, std::vector<clsApartado>> formularios_;
    std::map<std::pair<QString, int>, QString> tipos_;
};

} // namespace ZP200
