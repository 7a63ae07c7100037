#pragma once

#include "platform/core/collection.h"
#include "platform/core/inifile.h"

namespace windows {
class Form;
}

namespace program {

// The returns that were saved last, the latest first. Six of them stand in the menu of the main
// window and in the settings, where they are written when the program ends.
class clsGestorUltimasDec {
public:
    struct Entrada {
        QString strFichero;
        QString strDescripcion;
    };

    // Returns whose file is no longer in that folder leave the list.
    clsGestorUltimasDec(core::IniFile ficheroINI, QString strCarpetaDatos);
    ~clsGestorUltimasDec();

    // Without a name the list stays as it is.
    void RegistrarDeclaracion(const QString &strFichero, const QString &strDescripcion);
    // An entry, counted from 1; empty when there is none.
    Entrada ObtenerDatos(int intEntrada) const;
    QString strObtenerDeclaracion(int intEntrada) const
    {
        return ObtenerDatos(intEntrada).strFichero;
    }
    void EliminarEntrada(int intEntrada);
    void CargarMenu(windows::Form &frmMain);

private:
    void AgregarEntrada(const QString &strFichero, const QString &strDescripcion, bool booPrimera);
    void ComprobarDeclaraciones();
    bool booExiste(int intEntrada) const
    {
        return intEntrada >= 1 && intEntrada <= colDeclaraciones_.count();
    }

    core::IniFile ficheroINI_;
    QString strCarpetaDatos_;
    core::Collection<Entrada> colDeclaraciones_;
    bool booLeidas_ = false;
};

} // namespace program
