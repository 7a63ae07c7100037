#pragma once

#include "platform/windows/printer.h"

namespace print {

// What the pages and fields print on. A document begins with its first output.
class Documento {
public:
    // How values are written.
    QString strTipoLetra = "COURIER NEW";
    double dblTamañoLetra = 8;
    // What is laid over every sheet of a draft; nothing for a valid one.
    QString strBorradorWMF;

    QString strImpresora;
    QString strTitulo;

    void apaisado(bool lying);
    void nuevaPagina();
    bool finalizar();

    // One value at the place of its field, in the font of values. A longer one has narrower
    // letters, so that it takes no more room than so many characters; 0 for any length.
    bool texto(windows::Twips lugar, const QString &valor, int caracteres);
    bool imagen(windows::Twips lugar, const QString &fichero);
    // The page itself and the marks of a draft.
    bool fondo(const QString &fichero);
    bool borrador();

private:
    windows::Printer *printer();
    // Chooses the font of values and answers how far below the place of a field its text begins.
    double prepararLetra();

    std::unique_ptr<windows::Printer> printer_;
    bool apaisado_ = false;
    bool rechazado_ = false; // the user gave no file to print into
};

} // namespace print
