#include "printing/helpers/clsKvaMD5.h"

#include "platform/core/bytefile.h"
#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/inifile.h"
#include "platform/core/notices.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"
#include "printing/helpers/clsMD5.h"

namespace helpers {
namespace {

using core::Error;
using core::inLanguage;

constexpr int MARK = 35; // "Z", 32 digits, CR LF
constexpr int LONGEST_KEY = 64;

} // namespace

clsKvaMD5::clsKvaMD5()
{
    for (const auto &[folder, name] : {std::pair(core::sharedSettingsFolder(), "KVA.INI"),
                                       std::pair(core::programFolder(), "INSTALACION.INI")})
        if (const QString clave =
                core::IniFile(core::joinPath(folder, name)).value("Sello", "Clave");
            !strClave_ && !clave.isEmpty())
            strClave(clave);
}

void clsKvaMD5::strClave(const QString &strClave)
{
    if (strClave.size() > LONGEST_KEY)
        core::notices().inform("KVA", QString("La longitud de la clave no puede ser superior a %1 "
                                              "caracteres.")
                                          .arg(LONGEST_KEY));
    else
        strClave_ = strClave;
}

void clsKvaMD5::error(const Error &error)
{
    intError_ = qMax(error.number(), 1);
    strError_ = error.description();
}

bool clsKvaMD5::booCalcular(const QString &fichero, int longitudMarca)
{
    intError_ = 0;
    strError_.clear();
    strMD5_.clear();
    if (!strClave_) {
        error(Error(
            Error::InvalidCall,
            inLanguage("Falta la clave del sello: la entrada \"Clave\" de la sección \"Sello\" "
                       "en KVA.INI o INSTALACION.INI.",
                       "Zigiluaren gakoa falta da: \"Sello\" ataleko \"Clave\" sarrera, KVA.INI "
                       "edo INSTALACION.INI fitxategian.")));
        return false;
    }
    clsMD5 digest;
    const QString hex = digest.DigestFileToHexStr(fichero, longitudMarca,
                                                  strClave_->isEmpty() ? std::nullopt : strClave_);
    if (!digest.booProcesoOK()) {
        intError_ = digest.intError();
        strError_ = digest.strError();
        return false;
    }
    strMD5_ = hex;
    strMarcaFichero_ = longitudMarca ? digest.strMarcaFichero() : strMarcaFichero_;
    return true;
}

bool clsKvaMD5::booCodificarFichero(const QString &p_strFichero)
{
    strFicheroCodificado_.clear();
    if (!booCalcular(p_strFichero, 0))
        return false;

    QString marcado = p_strFichero;
    auto steps = core::Steps::silent();
    steps.run([&] {
        if (booUtilizarTemporal_) {
            marcado = core::createTemporaryFile("KVA");
            core::copyFile(p_strFichero, marcado);
        }
        core::ByteFile(marcado, core::ByteFile::Mode::Change)
            .append(QByteArray("Z" + strMD5_.toLatin1() + "\r\n"));
        strFicheroCodificado_ = marcado;
    });
    if (steps.ok())
        return true;
    error(*steps.error());
    if (marcado != p_strFichero)
        core::Steps::silent().run([&] { core::deleteFile(marcado); });
    return false;
}

bool clsKvaMD5::booDeCodificarFichero(const QString &p_strFichero)
{
    if (!booCalcular(p_strFichero, MARK))
        return false;
    if (strMarcaFichero_ == strMD5_)
        return true;
    intError_ = -2;
    strError_ = inLanguage("La clave del fichero no coincide con su contenido.",
                           "Fitxategiaren gakoa ez dator bat haren edukiarekin.");
    return false;
}

void clsKvaMD5::MsgBoxError() const
{
    if (intError_ != 0)
        core::notices().inform("MD5", strError_);
}

} // namespace helpers
