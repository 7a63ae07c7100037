#pragma once

#include "platform/core/collection.h"
#include "platform/core/property.h"
#include "platform/windows/form.h"

namespace dialogs {

// How a return is put out: language, printer, pages, place and date of signature; then it is
// printed, or the file for the internet is written.
class FormOpciones : public windows::Form {
public:
    FormOpciones();

    core::Property<core::Collection<QString>> colMensajes; // captions, with keys "K_" and a number
    core::Property<bool> booInternet;
    core::Property<bool> booPresEnPlazo;
    core::Property<QString> strIdiomaPorDefecto;
    core::Property<bool> booIntervaloPaginas;
    core::Property<QString> strMensajeSinImpresora;
    core::Property<QString> strLocalidad; // proposed, then as it was when a button was pressed

    bool booImprimir() const { return printing_; }
    bool booFichero() const { return filing_; }
    QString strIdiomaImpresion() const; // "C" or "E"
    QString strPresEnPlazo() const;     // "N": filed late
    const QString &strImpresora() const { return printer_; }
    const QString &strIntervaloPaginas() const { return pages_; }
    const QString &strFechaFirma() const { return date_; }

protected:
    void load() override;

private:
    QString text(const char *spanish, const char *basque) const;
    void loadLanguages(windows::Panel &panel);
    void loadPages(windows::Panel &panel);
    void loadSignature(windows::Panel &panel);
    void loadCommands(windows::Panel &buttons);
    void run(bool print);

    QString printer_;
    QString pages_;
    QString date_;
    bool printing_ = false;
    bool filing_ = false;
};

} // namespace dialogs
