#include "main/program/clsGestorRed.h"

#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/inifile.h"
#include "platform/core/notices.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"

namespace program {

using core::Database;
using core::inLanguage;

clsGestorRed::clsGestorRed()
{
    LeerConfiguracionRed();
}

// The first installed file that says "SI" or "NO" decides.
void clsGestorRed::LeerConfiguracionRed()
{
    const QString seccion = "Configuracion Red";
    for (const QString &nombre : core::listFiles(core::programFolder(), "*.INI")) {
        const QString ruta = core::joinPath(core::programFolder(), nombre);
        const core::IniContent ajustes = core::IniFile(ruta).read();
        const QString habilitado = core::upper(ajustes.value(seccion, "Habilitado").value_or(""));
        if (habilitado != u"SI" && habilitado != u"NO")
            continue;
        booHabilitado_ = habilitado == u"SI";
        strCarpetaUsuarios_ = ajustes.value(seccion, "Carpeta Usuarios").value_or("");
        strFicheroConfiguracionRed_ = ruta;
        return;
    }
}

bool clsGestorRed::booInicializar(const QString &strCarpetaUsuarios)
{
    if (!core::blank(strCarpetaUsuarios))
        strCarpetaUsuarios_ = core::trimmed(strCarpetaUsuarios);
    if (!booHabilitado_) {
        core::notices().show(
            {"Ardeniako Kontseilua",
             inLanguage("La Aplicación se ejecutará sin gestión de usuarios en Red.\r\n\r\n"
                        "Comprobar configuración en: '%1'.",
                        "Aplikazioa sareko erabiltzaileen kudeaketarik gabe exekutatuko da.\r\n\r\n"
                        "Egiaztatu konfigurazioa hemen: '%1'.")
                 .arg(strFicheroConfiguracionRed_),
             core::Icon::Warning});
        return true;
    }
    return core::Steps::silent().met([&] {
        core::createFolder(strCarpetaUsuarios_);
        return usuario_.take({strCarpetaUsuarios_, "Usuario_", 4, ".TXT"}, 1);
    });
}

bool clsGestorRed::booConectarAccesoCompartido()
{
    return booConectar(Database::Access::Shared);
}

bool clsGestorRed::booConectarAccesoExclusivo()
{
    if (booConectar(Database::Access::Exclusive))
        return true;
    const Database::Opening motivo = apertura_;
    booConectar(Database::Access::Shared);
    apertura_ = motivo;
    return false;
}

bool clsGestorRed::booConectar(Database::Access acceso)
{
    if (!booHabilitado_)
        return true;
    Desconectar();
    apertura_ = Database::Opening::Refused;
    if (!booActivo()) {
        core::notices().plain(inLanguage("No se puede conectar si el usuario no está dado de alta.",
                                         "Ezin da konektatu erabiltzailea alta emanda ez badago."));
        return false;
    }
    apertura_ = bd_.open(strBD_RED(), acceso);
    if (apertura_ != Database::Opening::Opened)
        return false;
    bloqueos_.emplace(bd_, usuario_);
    if (acceso == Database::Access::Exclusive)
        bloqueos_->intLiberarTodos(); // their holders are gone
    return true;
}

void clsGestorRed::Desconectar()
{
    Desbloquear();
    bloqueos_.reset();
    bd_.close();
}

bool clsGestorRed::booBloquear(const QString &strObjeto, const QString &strValor)
{
    strUsuarioenLinea_.clear();
    if (!booHabilitado_)
        return true;
    if (core::blank(strObjeto)) {
        core::notices().show({inLanguage("Red", "Sarea"),
                              inLanguage("Debe especificar el Objeto que desea bloquear.",
                                         "Blokeatu nahi duzun objektua zehaztu behar duzu."),
                              core::Icon::Warning});
        return false;
    }
    if (!bloqueos_)
        return false;
    const QString valor = core::upper(core::trimmed(strValor));
    if (core::Steps::silent().met([&] {
            return bloqueos_->booAbrirBloqueo(core::upper(core::trimmed(strObjeto)),
                                              valor.isEmpty() ? "-" : valor, {});
        }))
        return true;
    if (const int numero = bloqueos_->strError().section(' ', 0, 0).toInt(); numero > 0)
        strUsuarioenLinea_ = core::fileName(usuario_.name().path(numero));
    return false;
}

void clsGestorRed::Desbloquear(const QString &strObjeto, const QString &strValor)
{
    if (!bloqueos_)
        return;
    const QString objeto = core::upper(core::trimmed(strObjeto));
    const QString valor = core::upper(core::trimmed(strValor));
    if (!valor.isEmpty())
        bloqueos_->intLiberar(objeto, valor);
    else if (!objeto.isEmpty())
        bloqueos_->intCerrarBloqueosEntidad(objeto);
    else
        bloqueos_->intBorrarBloqueos();
}

} // namespace program
