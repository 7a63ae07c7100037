#pragma once

#include "files/values.h"

#include <QStringList>

namespace objects {

// What is known about a property. The order is that of the columns in the table of definitions.
enum class Dato {
    OBJETO,
    ORDEN,
    CAMPO,
    DES_CAS,
    DES_EUS,
    TIPO,
    OBLIGATORIO,
    VAL_DEF,
    NUM,
    TAG,
    CONTADOR,
    PARTIDA,
    SUBPARTIDA,
    TIPO_DATO,
    DECIMALES,
    TIPO_EXT,
    LON_EXT,
    TIPO_SAL,
    LON_SAL,
    ADMITE_NEG,
    CONTADOR_ALTERNATIVO,
    MODALIDAD
};

// The values of an object by property: amounts, whole numbers, truth values and texts.
using Instancia = files::Values;

// The texts of a value for screens and printed forms, for files, and for the table of boxes.
enum class Forma { PAN, FIC, Partidas };

// The definition of one object: its properties, in order.
class clsDefinicionObjeto {
public:
    explicit clsDefinicionObjeto(QString nombre) : strNombre_(std::move(nombre)) {}

    static const QStringList &campos(); // the names of the columns

    const QString &strNombre() const { return strNombre_; }
    const core::Collection<QStringList> &Propiedades() const { return propiedades_; }
    bool booCargarPropiedad(const QStringList &fila);

    // Trimmed and in capitals. A property that does not exist, or a text where a number is asked
    // for, shows a box; then the answer is empty, 0 or False.
    QString texto(Dato dato, const QString &propiedad) const;
    qint32 numero(Dato dato, const QString &propiedad) const;
    bool marcado(Dato dato, const QString &propiedad) const;

    QString strDescripcion(const QString &propiedad, const QString &idioma) const;
    QString strPropiedad(int posicion) const; // from 1
    QStringList ListaPropiedades() const;     // as written
    core::Value varValorDefecto(const QString &propiedad) const;

    bool booCrearObjeto(Instancia &objeto) const;
    QString strValor(Forma forma, const QString &propiedad, const Instancia &objeto,
                     bool texto = false) const;

    // Add a text for each property with a counter, or with a box.
    bool booObtenerMAC(Forma forma, const Instancia &objeto, files::Values &mac,
                       bool contadorAlternativo) const;
    bool booObtenerTablaPartidas(const Instancia &objeto, files::Values &tabla, bool texto) const;

private:
    const QString &valor(Dato dato, const QString &propiedad) const;

    QString strNombre_;
    core::Collection<QStringList> propiedades_;
};

} // namespace objects
