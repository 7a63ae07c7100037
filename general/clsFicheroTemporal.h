#pragma once

#include <QString>

namespace general {

// Makes temporary files, one after the other, and remembers the last. None of them is deleted with
// the object; those without a folder of their own go when the program ends. A failure answers an
// empty text or false.
class clsFicheroTemporal {
public:
    // The folder, kept from the first strCrear on; by default the system's for temporary files.
    const QString &strPath() const { return strPath_; }
    void strPath(const QString &strPath) { strPath_ = strPath; }

    // A new empty file with a unique name. With an index the name is made from it, and no file.
    QString strCrear(const QString &strPath = {}, const QString &strPrefijo = "_$$",
                     int intIndice = 0);

    const QString &strNF_Temporal() const { return strNF_Temporal_; }
    bool booCreado() const { return !strNF_Temporal_.isEmpty(); }

    bool booReCrear(); // empties the file, or makes it again
    void Borrar();

private:
    QString strPath_;
    QString strNF_Temporal_;
};

} // namespace general
