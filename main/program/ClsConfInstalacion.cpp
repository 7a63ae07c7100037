#include "main/program/ClsConfInstalacion.h"

#include "main/program/frmInstalacion.h"
#include "platform/core/database.h"
#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/notices.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"

#include <algorithm>
#include <functional>

namespace program {

using core::inLanguage;
using core::joinPath;

namespace {

const QString SECCION = QStringLiteral("Instalacion");

// Installed empty, and filled in the working folder. By the first two a shared folder is known.
const QStringList ARCHIVOS = {"JV200W03.MDB", "QK03RED.mdb", "QKVX03.MDB"};
constexpr int ARCHIVOS_RED = 2;

QStringList colArchivosRed(const QString &strCarpeta)
{
    QStringList rutas;
    for (const QString &nombre : ARCHIVOS.first(ARCHIVOS_RED))
        if (const QString ruta = joinPath(strCarpeta, nombre); !core::fileMissing(ruta))
            rutas += ruta;
    return rutas;
}

// Never replaces one. Those that it made go again when one of them cannot be used.
void InstalarArchivos(const QString &strCarpeta, const std::function<void()> &Probar)
{
    QStringList hechos;
    try {
        for (const QString &nombre : ARCHIVOS) {
            const QString instalado = strInstalado(nombre);
            const QString ruta = joinPath(strCarpeta, nombre);
            if (!core::fileMissing(ruta) || !core::fileExists(instalado))
                continue;
            core::deleteFile(ruta + "-journal"); // of one that was deleted
            core::copyFile(instalado, ruta);
            hechos += ruta;
        }
        Probar();
    } catch (...) {
        for (const QString &ruta : hechos)
            core::Steps::silent().run([&] { core::deleteFile(ruta); });
        throw;
    }
}

} // namespace

QString strInstalado(const QString &strNombre)
{
    return joinPath(core::programFolder(), "_NEW/" + strNombre);
}

core::FileLock PrepararCarpeta(const QString &strCarpeta)
{
    const QString marca = joinPath(strCarpeta, "INSTALANDO");
    core::FileLock preparando;
    core::Steps pasos = core::Steps::silent();
    const bool tomada =
        pasos.met([&] { return preparando.take(marca, core::FileLock::Kind::Exclusive, 10'000); });
    if (pasos.error()) {
        core::Steps::silent().run([&] { core::deleteFile(marca); });
        throw core::Error(*pasos.error());
    }
    if (!tomada)
        throw core::Error(core::Error::FileFailure,
                          inLanguage("Otro usuario está preparando la carpeta '%1'",
                                     "Beste erabiltzaile bat '%1' karpeta prestatzen ari da")
                              .arg(strCarpeta));
    return preparando;
}

bool InstalarCarpetaRed(const QString &strCarpeta)
{
    // Relative paths and addresses would make folders somewhere else.
    if (!strCarpeta.startsWith('/') || strCarpeta.startsWith("//"))
        throw core::Error(
            core::Error::InvalidCall,
            inLanguage("Indique la ruta completa de una carpeta montada en este ordenador, "
                       "por ejemplo /mnt/sociedades.",
                       "Adierazi ordenagailu honetan muntatutako karpeta baten bide-izen osoa, "
                       "adibidez /mnt/sociedades."));
    core::createFolder(strCarpeta);
    const core::FileLock preparando = PrepararCarpeta(strCarpeta);
    const QStringList habia = colArchivosRed(strCarpeta);
    // One that nobody has used yet comes from an installation that was cut off.
    if (habia.size() == 1 &&
        !core::sameContent(strInstalado(core::fileName(habia.first())), habia.first()))
        throw core::Error(
            core::Error::InvalidCall,
            inLanguage("En la carpeta solo está una de las dos bases de datos compartidas.",
                       "Karpetan partekatutako bi datu-baseetako bat baino ez dago."));
    // Those of another user may be closed to this one, who would not be asked again.
    InstalarArchivos(strCarpeta, [&] {
        for (const QString &nombre : ARCHIVOS.first(ARCHIVOS_RED)) {
            const QString ruta = joinPath(strCarpeta, nombre);
            core::Database bd;
            const auto apertura = bd.open(ruta);
            if (apertura == core::Database::Opening::Refused)
                throw core::Error(core::Error::FileFailure,
                                  core::Database::description(apertura, ruta));
        }
    });
    return habia.size() < ARCHIVOS_RED;
}

// Settings that cannot be read for a moment are no first start, and name no other folder.
QString ClsConfInstalacion::strAjuste(const QString &strClave, const QString &strFalta) const
{
    return ficheroINI_.mustRead().value(SECCION, strClave).value_or(strFalta);
}

QString ClsConfInstalacion::strTipoInstalacion() const
{
    return core::upper(strAjuste("TipoInstalacion", "LOCAL"));
}

bool ClsConfInstalacion::booPreguntar()
{
    frmInstalacion ventana;
    ventana.show();
    if (ventana.wait() == windows::espCancelado)
        return false;
    const QString carpeta = ventana.strCarpetaRed();
    booPrimerPuesto_ = ventana.booPrimerPuesto();
    ficheroINI_.mustChange([&](core::IniContent &ajustes) {
        ajustes.set(SECCION, "TipoInstalacion", carpeta.isEmpty() ? "LOCAL" : "RED");
        ajustes.set(SECCION, "CarpetaRed", carpeta);
    });
    return true;
}

bool ClsConfInstalacion::booCompletarInstalacion()
{
    core::Steps pasos(inLanguage("Instalación", "Instalazioa"));
    return pasos.met([&] {
        booPrimeraVez_ = core::upper(strAjuste("PrimeraVez", "S")) == u"S";
        if (booPrimeraVez_ && !booPreguntar())
            return false;
        const bool local = strTipoInstalacion() == u"LOCAL";
        strCarpetaTrabajo_ = local ? core::workingFolder() : strAjuste("CarpetaRed", {});
        // The folder of a share that is not mounted is empty, and must stay so: what is made there
        // would be hidden later.
        if (strCarpetaTrabajo_.isEmpty() ||
            (!local && colArchivosRed(strCarpetaTrabajo_).isEmpty()))
            throw core::Error(
                core::Error::FileNotFound,
                inLanguage("No se encuentran los datos compartidos en la carpeta de red:\r\n"
                           "%1\r\n\r\nCompruebe que está conectada y vuelva a abrir el programa.",
                           "Ez dira datu partekatuak aurkitu sareko karpetan:\r\n%1\r\n\r\n"
                           "Egiaztatu konektatuta dagoela eta ireki programa berriro.")
                    .arg(strCarpetaTrabajo_));
        const core::FileLock preparando = PrepararCarpeta(strCarpetaTrabajo_);
        InstalarArchivos(strCarpetaTrabajo_, [] {});
        if (booPrimeraVez_)
            ficheroINI_.write(SECCION, "PrimeraVez", "N");
        return true;
    });
}

} // namespace program
