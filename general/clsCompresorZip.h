#pragma once

#include "platform/core/property.h"

#include <QStringList>

namespace general {

// Packs files into a zip archive and unpacks one into a folder. No member shows a message: whoever
// asks tells the user.
class clsCompresorZip {
public:
    core::Property<QString> strPassword; // empty for none
    core::Property<int> lngFiles;        // for its callers alone

    // The paths that wait to be packed, or the names that the last archive gave.
    core::Property<QStringList> colFiles;
    void AddFile(const QString &strFile) { colFiles(colFiles() + QStringList(strFile)); }

    // Packs all waiting files, which wait no longer. An older archive stays unless all of them
    // could be packed.
    bool booComprimir(const QString &strFile);
    // Why it could not.
    const QString &strError() const { return strError_; }

    // An archive in which a name leads to another folder is refused whole.
    bool booDescomprimir(const QString &strFileZip, const QString &strCarpetaDestino);

    // The path of an unpacked file, counted from 1; empty when there is none.
    QString strArchivo(int lngNumArchivo) const;

private:
    QString strCarpetaExtraccion_;
    QString strError_;
};

} // namespace general
