#include "printing/print/documento.h"

#include "platform/core/numbers.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"

#include <QCoreApplication>

namespace print {

windows::Printer *Documento::printer()
{
    if (!printer_ && !rechazado_) {
        printer_ = windows::printers().open(
            {.title = strTitulo.isEmpty() ? QCoreApplication::applicationName() : strTitulo,
             .printer = strImpresora,
             .landscape = apaisado_});
        rechazado_ = !printer_;
    }
    return printer_.get();
}

void Documento::apaisado(bool lying)
{
    apaisado_ = lying;
    if (printer_)
        printer_->landscape(lying);
}

void Documento::nuevaPagina()
{
    if (printer_)
        printer_->endPage();
}

bool Documento::finalizar()
{
    const bool ok = !rechazado_ && (!printer_ || core::Steps("Imprimir Documento").met([&] {
        return printer_->endDocument();
    }));
    printer_.reset();
    rechazado_ = false;
    return ok;
}

double Documento::prepararLetra()
{
    const QString taken = printer_->font(strTipoLetra, dblTamañoLetra);
    if (!core::upper(core::trimmed(taken)).startsWith(core::upper(strTipoLetra)))
        printer_->font("COURIER", dblTamañoLetra);
    // A text of 161 twips, as high as 8 points were once, begins 10 below its place; others are
    // moved so that they end at the same height.
    return 10 + core::toInt32(161 - printer_->size("[").y);
}

bool Documento::texto(windows::Twips lugar, const QString &valor, int caracteres)
{
    if (core::blank(valor))
        return true;
    if (!printer())
        return false;
    lugar.y += prepararLetra();
    return caracteres > 0 && valor.size() > caracteres
               ? printer_->text(lugar, valor, printer_->size(valor.left(caracteres)).x)
               : printer_->text(lugar, valor);
}

bool Documento::imagen(windows::Twips lugar, const QString &fichero)
{
    if (core::blank(fichero))
        return true;
    if (!printer())
        return false;
    lugar.y += prepararLetra();
    return printer_->picture(lugar, core::trimmed(fichero));
}

bool Documento::fondo(const QString &fichero)
{
    return printer() && printer_->picture({0, 0}, fichero);
}

bool Documento::borrador()
{
    if (core::blank(strBorradorWMF))
        return true;
    if (!printer())
        return false;
    bool ok = true;
    for (const windows::Twips lugar :
         {windows::Twips{0, 0}, {4000, 2000}, {4000, 7000}, {4000, 12000}})
        ok = printer_->picture(lugar, core::trimmed(strBorradorWMF), windows::White::Transparent) &&
             ok;
    // Above the head of the form.
    return printer_->text({850, 290}, "Ejemplar no válido para su presentación.") && ok;
}

} // namespace print
