#pragma once

#include "platform/core/database.h"

#include <vector>

namespace pgc {

// How a box of the return follows from the accounts: a row of CORRESPONDENCIA.
struct Formula {
    int CONTADOR = 0;
    QString MODELO;
    QString strDescripcion; // in the language of the run
    int PARTIDA = 0;
    QString CALCULO;
};

// The formulas and accounts of the tool. The installed ones are used until the user changes one:
// then he gets a database of his own.
class Formulas {
public:
    Formulas(const QString &strInstalada, const QString &strPropia, const QString &strIdioma)
        : strInstalada_(strInstalada), strPropia_(strPropia),
          strDescripcion_(strIdioma == u"E" ? "DES_EUS" : "DES_CAS")
    {
    }

    // False when the database cannot be opened, or is damaged. The user was asked then whether to
    // try again, or to go back to the installed one.
    bool booConectar();

    // All these throw what goes wrong.
    std::vector<Formula> todas(const QString &strModelo);
    std::vector<int> cuentasConSigno(const QString &strModelo);
    void guardar(const Formula &formula);

private:
    bool booRetirarDañada();
    bool booDañada();

    QString strInstalada_;
    QString strPropia_;
    QString strDescripcion_; // the column
    core::Database bd_;
};

// Opens a database. When that is refused the user may try again.
bool booConectar(core::Database &bd, const QString &strFichero, core::Database::Access acceso);

} // namespace pgc
