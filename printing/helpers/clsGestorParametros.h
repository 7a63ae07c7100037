#pragma once

#include "platform/core/collection.h"
#include "platform/core/property.h"

#include <QString>

namespace helpers {

// A run parameter of a print program, as its configuration file describes it.
struct ParametroEjecucion {
    bool booObligatorio = false;
    QString strControl; // "NUM", "TXT" or none
    QString strSeccion; // where the parameter file holds it
    QString strEntrada;
    QString strNombre;
    int intContador = 0;
    QString strDefecto; // "$(PRINTER)" stands for the usual printer
    QString strCampo; // how the user is asked: "TXT", "SFC" a file, "PRI" a printer, or not at all
};

// The run parameters of a print program. A configuration file says which there are; their values
// come from the parameter file that the caller of the program wrote, or from the user when there is
// none.
class clsGestorParametros {
public:
    core::Property<QString> strFicheroParametros;

    bool booCargar_FicConfiguracion(const QString &p_strFichero);
    // Without a file it asks the user, who may also give up: then p_booAceptado is false.
    bool booCargar_FicParametros(const QString &p_strFichero, bool &p_booAceptado);
    // Tells the first fault.
    bool booValidarParametros(QString &p_strError) const;

    // "KVA" is "S" or "N".
    QString strParametro(const QString &p_strNombre) const;
    void strParametro(const QString &p_strNombre, const QString &p_strValor);
    int lngParametro(const QString &p_strNombre) const;
    QString strParametroCont(int p_intContador) const;
    // Whether the main program started the run.
    bool BooKva() const;

private:
    core::Collection<ParametroEjecucion> colConfiguracion_;
    core::Collection<QString> colParametros_;
};

} // namespace helpers
