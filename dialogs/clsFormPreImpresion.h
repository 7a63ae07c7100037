#pragma once

#include "platform/core/collection.h"
#include "platform/core/property.h"

namespace dialogs {

// The windows that a program may show before it prints or files a return. For each one the caller
// names it to booInicializar, sets what it takes, shows it and reads the results; whether the next
// one follows is his decision.
class clsFormPreImpresion {
public:
    core::Property<core::Collection<QString>> colMensajes; // captions, with keys "K_" and a number

    // Five letters "S" or "N": no change, address, account, filer, spouse. Empty after Cancel.
    core::Property<QString> strValoresSeleccionados;
    core::Property<bool> booHabilitarConyuge;
    core::Property<QString> strMensajeValidacion;

    core::Property<bool> booInternet;
    core::Property<bool> booPresEnPlazo;
    core::Property<QString> strIdiomaPorDefecto;
    core::Property<bool> booIntervaloPaginas;
    core::Property<QString> strLocalidad;
    core::Property<QString> strMensajeSinImpresora;

    // Results of the last window shown.
    bool booAceptar() const { return results_.accepted; }
    bool booImprimir() const { return results_.printing; }
    bool booGenerarFichero() const { return results_.filing; }
    const QString &strIdiomaImpresion() const { return results_.language; }
    const QString &strImpresora() const { return results_.printer; }
    const QString &strPresEnPlazo() const { return results_.inTime; }
    const QString &strIntervaloPaginas() const { return results_.pages; }
    const QString &strFechaFirma() const { return results_.date; }
    int intTipoTributacion() const { return results_.taxation; } // 1 individual, 2 joint

    // "FormJustificantes", "FormAvisoEuro", "FormOpciones", "FormIdentificativos" or
    // "FormTributacion". Another name is told, and False.
    bool booInicializar(const QString &p_strFormulario);

    void MostrarFormJustificantes();
    void MostrarFormAvisoEuro();
    void MostrarFormOpciones();
    void MostrarFormIdentificativos();
    void MostrarFormTributacion();

private:
    struct Results {
        bool accepted = false;
        bool printing = false;
        bool filing = false;
        QString language;
        QString printer;
        QString inTime;
        QString pages;
        QString date;
        int taxation = 0;
    };
    Results results_;
};

} // namespace dialogs
