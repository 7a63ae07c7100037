#pragma once

#include "platform/core/property.h"
#include "platform/windows/printer.h"

namespace windows {

// Prints plain lines of text in a font of fixed pitch, at once or collected for several copies.
//
//   clsImpresionPA impresion;
//   impresion.ImpresionOnLine();
//   if (!impresion.booIniciarImpresion(strImpresora))
//       return;
//   impresion.voidImprimirLinea("Relación", true);
//   impresion.voidNuevaPagina();
//   impresion.voidFinalizarImpresion();
class clsImpresionPA {
public:
    core::Property<QString> strTitulo;          // of the document
    core::Property<QString> strTitular;         // whose it is, for the name of a PDF
    core::Property<double> intTamañoLetra = 8.; // in points, from the next line on

    // How often booImprimirBatch prints; a negative number is ignored.
    void intCopias(int copias) { intCopias_ = copias < 0 ? intCopias_ : copias; }

    // Lines are collected, as in the beginning, or printed at once. Both drop what was collected.
    void ImpresionBatch() { modo(false); }
    void ImpresionOnLine() { modo(true); }
    // For the next document.
    void OrientacionHorizontal() { booHorizontal_ = true; }
    void OrientacionVertical() { booHorizontal_ = false; }

    // Without a printer of this name, in any letter case, the desktop's own is taken. False when
    // the user gave no file to print into.
    bool booIniciarImpresion(const QString &strImpresora = {});
    void AddItem(const QString &strLinea);
    // These do nothing until printing was begun.
    void voidImprimirLinea(const QString &strLinea, bool booNegrita = false,
                           bool booSubrayado = false);
    void voidNuevaPagina();
    // False, after the user was told, when the document could not be printed.
    bool voidFinalizarImpresion();

    // The collected lines, or those given, as one document in which each copy begins a page.
    bool booImprimirBatch(const QString &strImpresora = {});
    bool booImprimirBatch(const QString &strImpresora, const QStringList &colLineas);
    void Clear() { colLineas_.clear(); }

private:
    void modo(bool booOnLine)
    {
        booOnLine_ = booOnLine;
        Clear();
    }

    int intCopias_ = 1;
    bool booOnLine_ = false;
    bool booHorizontal_ = false;
    QStringList colLineas_;
    std::unique_ptr<Printer> objImpresora_; // while a document is being printed
};

} // namespace windows
