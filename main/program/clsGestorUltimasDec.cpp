#include "main/program/clsGestorUltimasDec.h"

#include "platform/core/files.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"
#include "platform/windows/form.h"

namespace program {

static constexpr int ENTRADAS = 6;
static const QString SECCION = QStringLiteral("Declaraciones");

clsGestorUltimasDec::clsGestorUltimasDec(core::IniFile ficheroINI, QString strCarpetaDatos)
    : ficheroINI_(std::move(ficheroINI)), strCarpetaDatos_(std::move(strCarpetaDatos))
{
    booLeidas_ = core::Steps::silent().run([&] {
        const core::IniContent contenido = ficheroINI_.mustRead();
        for (int n = 1; n <= ENTRADAS; ++n) {
            const QString numero = QString::number(n);
            AgregarEntrada(contenido.value(SECCION, "Fichero" + numero).value_or(QString()),
                           contenido.value(SECCION, "Descripcion" + numero).value_or(QString()),
                           false);
        }
    });
}

clsGestorUltimasDec::~clsGestorUltimasDec()
{
    if (!booLeidas_) // those that are stored would go
        return;
    core::Steps("Guardar").run([&] {
        ficheroINI_.change([&](core::IniContent &contenido) {
            for (int n = 1; n <= ENTRADAS; ++n) {
                const QString numero = QString::number(n);
                const Entrada datos = ObtenerDatos(n);
                contenido.set(SECCION, "Fichero" + numero, datos.strFichero);
                contenido.set(SECCION, "Descripcion" + numero, datos.strDescripcion);
            }
        });
    });
}

void clsGestorUltimasDec::AgregarEntrada(const QString &strFichero, const QString &strDescripcion,
                                         bool booPrimera)
{
    if (!core::isFileName(strFichero) || strDescripcion.isEmpty())
        return;
    const QString clave = core::upper(core::trimmed(strFichero));
    if (colDeclaraciones_.contains(clave))
        colDeclaraciones_.remove(clave);
    if (booPrimera && !colDeclaraciones_.isEmpty())
        colDeclaraciones_.insertBefore(1, {clave, strDescripcion}, clave);
    else
        colDeclaraciones_.add({clave, strDescripcion}, clave);
}

void clsGestorUltimasDec::RegistrarDeclaracion(const QString &strFichero,
                                               const QString &strDescripcion)
{
    AgregarEntrada(strFichero, strDescripcion, true);
}

clsGestorUltimasDec::Entrada clsGestorUltimasDec::ObtenerDatos(int intEntrada) const
{
    return booExiste(intEntrada) ? colDeclaraciones_[intEntrada] : Entrada();
}

void clsGestorUltimasDec::EliminarEntrada(int intEntrada)
{
    if (booExiste(intEntrada))
        colDeclaraciones_.remove(intEntrada);
}

void clsGestorUltimasDec::ComprobarDeclaraciones()
{
    // While their folder is out of reach all of them stay.
    core::Steps::silent().run([&] {
        for (int n = colDeclaraciones_.count(); n >= 1; --n) {
            if (core::fileMissing(
                    core::joinPath(strCarpetaDatos_, colDeclaraciones_[n].strFichero)))
                colDeclaraciones_.remove(n);
        }
    });
}

void clsGestorUltimasDec::CargarMenu(windows::Form &frmMain)
{
    ComprobarDeclaraciones();
    for (int n = 1; n <= ENTRADAS; ++n) {
        windows::Control &opcion = frmMain.control("mnuDeclaracion", n + 1);
        // The number opens it; an "&" in the name is no access key.
        opcion.caption(QStringLiteral("&%1.- %2")
                           .arg(n)
                           .arg(ObtenerDatos(n).strDescripcion.replace('&', "&&")));
        opcion.visible(booExiste(n));
    }
    frmMain.control("mnuDeclaracion", 8).visible(!colDeclaraciones_.isEmpty());
}

} // namespace program
