#pragma once

#include <QString>

#include <vector>

namespace backup {

inline const QString FICHERO_LISTA = QStringLiteral("LISTA03.INI");

// A return of a copy. It lies in the archive of its number.
struct Declaracion {
    int numero = 0;
    QString strNif{};
    QString strNombre{};
    QString strModelo{};
    QString strFichero{};

    QString strArchivo() const { return QStringLiteral("File%1.pkw").arg(numero); }
};

// What the list file of a copy says. A folder without that file is no copy.
struct Lista {
    QString strFecha{};
    QString strHora{};
    int intNumFiles = 0;
    std::vector<Declaracion> declaraciones{};
};

// Of a folder without a copy it is empty. An error when it cannot be read.
Lista LeerLista(const QString &strCarpeta);
// An error when it could not be written.
void EscribirLista(const QString &strCarpeta, const std::vector<Declaracion> &declaraciones);

} // namespace backup
