#pragma once

#include <QString>

#include <vector>

namespace files {

// Several files packed into one. Each has an entry in front of its data:
//
//   000000024 {12345},{a.txt},{Fact}<CR LF>
//
// The first number is the length of the text in braces with its line end. The container is opened
// anew by every operation. Entries are counted from 1.
class clsFicheroMultiple {
public:
    const QString &strNombre() const { return strNombre_; } // empty while none is open

    bool booAbrir(const QString &fichero);
    bool booCrear(const QString &fichero); // an existing file is emptied
    void Cerrar();

    bool booAgregarFichero(const QString &fichero, const QString &descripcion);
    // Writes one entry, under another name if one is given, or with 0 all of them. Without a folder
    // they go next to the container, and the folder is answered. Whatever path a container holds,
    // nothing is written outside the folder.
    bool booExtraerFichero(int fichero, QString &ruta, const QString &nuevoNombre = {});

    int lngItemNumero() const { return static_cast<int>(colFicheros_.size()); }
    QString strItemNombre(int fichero) const { return item(fichero).nombre; }
    QString strItemDescripcion(int fichero) const { return item(fichero).descripcion; }
    qint64 lngItemTamaño(int fichero) const { return item(fichero).tamaño; }
    qint64 lngItemPosicion(int fichero) const { return item(fichero).posicion; } // from 1

private:
    struct Entry {
        QString nombre;
        QString descripcion;
        qint64 tamaño = 0;
        qint64 posicion = 0;
    };
    Entry item(int fichero) const;
    bool booCargarIndice();
    void extraer(const Entry &entry, const QString &destino) const;

    QString strNombre_;
    std::vector<Entry> colFicheros_;
};

} // namespace files
