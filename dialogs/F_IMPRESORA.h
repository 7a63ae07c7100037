#pragma once

#include "general/clsValFecha.h"
#include "platform/core/collection.h"
#include "platform/core/property.h"
#include "platform/windows/clsManejadorControles.h"
#include "platform/windows/form.h"

#include <QDate>

namespace dialogs {

// Asks what one run of printing needs. Place, copies and printer are remembered for the next one,
// also by the other programs.
//
// The answers are texts by key: LOC place, FEC date, IMP printer, INT copies for the company, ADM
// copies for the authority, FIN file for online filing, IDI language of the forms ("C" or "E"), APL
// deferral and DEU acknowledgement of debt ("S" or "N"), SUS substitutive ("S" or " ") and COM
// complementary return ("C" or " "). FIN and IDI are given before the window is shown.
class F_IMPRESORA : public windows::Form {
public:
    F_IMPRESORA();

    core::Property<QString> strIdioma = QString("C"); // of the window: "C", anything else Basque
    // On paper, or as a file for online filing. That has no place, date and copies.
    core::Property<bool> booImpresion = true;
    core::Property<bool> booHabilDeudaAplaza;
    core::Property<bool> booHabilCompleSustit;
    // Copies for the authority are counted apart. Without them there is one number of copies.
    core::Property<bool> booAdministracion = true;
    core::Property<bool> booIdiomaImpresos = true; // asks for the language of the forms
    core::Property<general::tipFormatoFecha> FormatoFecha = general::tipffDDMMAAAA;

    // An unknown key is told.
    QString strValorParametro(const QString &p_strParametro) const;
    void strValorParametro(const QString &p_strParametro, const QString &valor);
    // The accepted date. Years of two digits are those of this century.
    QDate datFecha() const { return datFecha_; }
    QString strDecripcionMes(int p_lngMes) const; // in the language of the forms

    // Shows it; True when the user accepted.
    bool booMostrar();
    bool booAceptarPulsado() const { return Estado() == windows::espAceptado; }

protected:
    void load() override;

private:
    QString texto(const char *castellano, const char *euskera) const;
    windows::Label &etiquetar(int index, const QString &etiqueta, windows::Control &campo);
    void cargarFirma();
    void cargarFichero();
    void cargarClases();
    void cargarImpresora();
    void ControlesAParametros();
    bool booValidarDatos();
    bool avisar(const QString &mensaje, const char *nombre, int index = 0);

    windows::Panel *campos_ = nullptr;
    int fila_ = 0;
    core::Collection<QString> parametros_;
    windows::clsManejadorControles memoria_;
    QDate datFecha_;
};

} // namespace dialogs
