#pragma once

#include "platform/core/error.h"

#include <QString>

#include <optional>

namespace helpers {

// Seals a file with a keyed digest in a last line, and checks such a seal: it proves that the file
// was sealed by the suite and has not changed since.
//
// The key is a setting (section "Sello", key "Clave") of the user's KVA.INI or else of the
// installation's INSTALACION.INI, the same wherever seals are to agree. Without it no file is
// sealed, unless the caller sets a key.
class clsKvaMD5 {
public:
    clsKvaMD5();

    // Whether the mark goes to a temporary copy, which is the caller's to delete, or to the file
    // itself.
    bool booUtilizarTemporal() const { return booUtilizarTemporal_; }
    void booUtilizarTemporal(bool temporal) { booUtilizarTemporal_ = temporal; }
    // At most 64 characters; an empty text seals without a key.
    void strClave(const QString &strClave);

    bool booCodificarFichero(const QString &p_strFichero);
    bool booDeCodificarFichero(const QString &p_strFichero);

    QString strMD5() const { return strMD5_; }
    // What the last check read in the file.
    QString strMarcaFichero() const { return strMarcaFichero_; }
    // The file that the last seal marked.
    QString strFicheroCodificado() const { return strFicheroCodificado_; }

    // 0, -2 when the content does not match its mark, else a positive number.
    int intError() const { return intError_; }
    bool booClaveIncorrecta() const { return intError_ == -2; }
    QString strError() const { return strError_; }
    void MsgBoxError() const;

private:
    bool booCalcular(const QString &fichero, int longitudMarca);
    void error(const core::Error &error);

    std::optional<QString> strClave_; // none: the installation has no key
    QString strMD5_;
    QString strMarcaFichero_;
    QString strFicheroCodificado_;
    QString strError_;
    int intError_ = 0;
    bool booUtilizarTemporal_ = true;
};

} // namespace helpers
