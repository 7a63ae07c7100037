#pragma once

#include "platform/core/numberedfile.h"
#include "platform/core/property.h"

#include <optional>

namespace general {

// An empty file whose name carries a code, taken as long as the object holds it: it marks one
// running process among several that share a folder.
class clsFicheroUnico {
public:
    clsFicheroUnico() = default;
    ~clsFicheroUnico() { booBorrar(); }
    clsFicheroUnico(const clsFicheroUnico &) = delete;
    clsFicheroUnico &operator=(const clsFicheroUnico &) = delete;

    const QString &strPath() const { return strPath_; }
    void strPath(const QString &strPath); // a blank one is ignored
    core::Property<QString> strPrefijo;
    core::Property<int> intLongitud = 0; // of prefix and code together
    const QString &strFileExt() const { return strFileExt_; }
    void strFileExt(const QString &strFileExt); // with or without its "."; a blank one is ignored

    // Takes the first free code and answers the full name; empty when there is none, or when a file
    // is held already. Arguments take the place of the properties.
    QString strCrear(const std::optional<QString> &path = {},
                     const std::optional<QString> &prefijo = {}, std::optional<int> longitud = {},
                     const std::optional<QString> &fileExt = {}, int intCodigoInicio = 0);

    bool booAbierto() const { return file_.held(); }
    QString strCodigo() const { return strFileName_.isEmpty() ? QString() : file_.code(); }
    const QString &strFileName() const { return strFileName_; }

    // Both answer whether there was a file. A closed one stays on the disk, but not longer than
    // this object.
    bool booCerrar();
    bool booBorrar();

private:
    QString strPath_;
    QString strFileExt_;
    QString strFileName_;
    core::NumberedFile file_;
};

} // namespace general
