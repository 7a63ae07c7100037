#include "platform/windows/clsImpresionPA.h"

#include "platform/core/error.h"
#include "platform/core/notices.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"
#include "platform/windows/pointer.h"

namespace windows {

bool clsImpresionPA::booIniciarImpresion(const QString &strImpresora)
{
    if (objImpresora_)
        return true;
    QString printer;
    for (const QString &name : printers().names())
        if (core::sameText(core::trimmed(name), core::trimmed(strImpresora)))
            printer = name;
    objImpresora_ = printers().open({.title = strTitulo(),
                                     .owner = strTitular(),
                                     .printer = printer,
                                     .landscape = booHorizontal_});
    return objImpresora_ != nullptr;
}

void clsImpresionPA::AddItem(const QString &strLinea)
{
    if (booOnLine_)
        voidImprimirLinea(strLinea);
    else
        colLineas_.append(strLinea);
}

void clsImpresionPA::voidImprimirLinea(const QString &strLinea, bool booNegrita, bool booSubrayado)
{
    if (objImpresora_)
        objImpresora_->line(strLinea, {intTamañoLetra(), booNegrita, booSubrayado});
}

void clsImpresionPA::voidNuevaPagina()
{
    if (objImpresora_)
        objImpresora_->endPage();
}

bool clsImpresionPA::voidFinalizarImpresion()
{
    if (!objImpresora_)
        return true;
    core::Steps steps(strTitulo());
    const bool printed = steps.met([&] { return objImpresora_->endDocument(); });
    objImpresora_.reset();
    Clear();
    if (!printed && !steps.error())
        core::notices().inform(
            strTitulo(),
            core::inLanguage("No se ha podido imprimir el documento. Compruebe la impresora.",
                             "Ezin izan da dokumentua inprimatu. Egiaztatu inprimagailua."));
    return printed;
}

bool clsImpresionPA::booImprimirBatch(const QString &strImpresora)
{
    return booImprimirBatch(strImpresora, QStringList(colLineas_));
}

bool clsImpresionPA::booImprimirBatch(const QString &strImpresora, const QStringList &colLineas)
{
    for (int copia = 1; copia <= intCopias_; ++copia) {
        if (!booIniciarImpresion(strImpresora))
            return false;
        const WaitPointer wait;
        for (const QString &linea : colLineas)
            voidImprimirLinea(linea);
        voidNuevaPagina();
    }
    return voidFinalizarImpresion();
}

} // namespace windows
