#pragma once

#include "platform/core/database.h"

#include <vector>

namespace pgc {

// How a box of the return follows from the accounts: a row of CORRESPONDENCIA.
struct Formula {
    int CONTADOR = 0; // of the box: its printed number may change
    QString MODELO;
    QString strDescripcion; // in the language of the run
    int PARTIDA = 0;
    QString CALCULO;
};

// The formulas and accounts of the tool: the installed ones, with what the user changed laid over
// them.
class Formulas {
public:
    Formulas(const QString &strInstalada, const QString &strPropia, const QString &strIdioma)
        : strInstalada_(strInstalada), strPropia_(strPropia),
          strDescripcion_(strIdioma == u"E" ? "DES_EUS" : "DES_CAS")
    {
    }

    // False when a database cannot be opened, or that of the user is damaged. He was asked then
    // whether to try again, or to go back to the installed formulas.
    bool booConectar();

    // All these throw what goes wrong.
    std::vector<Formula> todas(const QString &strModelo);
    std::vector<int> cuentasConSigno(const QString &strModelo);
    void guardar(const Formula &formula);

private:
    bool booRetirarDañada();
    bool booDañada();
    bool booConCambios();
    void TomarDeLaCopia();
    void guardar(int intModelo, int intContador, const QString &strColumna,
                 const QString &strValor);

    QString strInstalada_;
    QString strPropia_;
    QString strDescripcion_; // the column
    core::Database instaladas_;
    core::Database propias_; // open once there are any
};

// Opens a database. When that is refused the user may try again.
bool booConectar(core::Database &bd, const QString &strFichero, core::Database::Access acceso);

} // namespace pgc
