#pragma once

#include "platform/core/steps.h"
#include "services/clsDefRegistro.h"
#include "services/clsRegistro.h"

#include <QStringList>

#include <span>

namespace files {
class clsProcesadorFicheros;
}

namespace filing {

// The user has been told why a value cannot be written: the whole file is given up.
struct Rechazado {};

// Makes a part of the file. An error is shown under the title; False when something went wrong.
template<class Hacer>
bool generar(const QString &titulo, Hacer &&hacer)
{
    core::Steps pasos(titulo);
    pasos.run([&] {
        try {
            hacer();
        } catch (const Rechazado &) {
            pasos.fail();
        }
    });
    return pasos.ok();
}

// Which fields of the data file an item of the return fills, and in which form. Several names stand
// in one text, with blanks between them.
struct Campo {
    // The values of the fields, in their order.
    using Forma = QStringList(const services::clsRegistro &registro,
                              const services::clsDefRegistroItem &item);

    QStringView strItems;
    QStringView strClaves;
    Forma *forma;
    QStringView strSolo = {}; // of these records alone
};
using Campos = std::span<const Campo>;

// The row of a table that stands for an item, if there is one.
const Campo *buscarCampo(Campos campos, QStringView strItem, QStringView strRegistro);

// The tables, by what the record types begin with. Boxes (A03) are found by the kind of their
// value, the items of representatives (A02) by what stands before their number.
extern const Campos A01, A02, A03, A04, A05, A06, A07, A08, A10, A11;

// A line of the data file in the making.
class Linea {
public:
    Linea(const files::clsProcesadorFicheros &procesador, const QString &strFormato);

    void asignar(QStringView strClave, const QString &strValor);
    void asignar(const Campo &campo, const services::clsRegistro &registro,
                 const services::clsDefRegistroItem &item);
    // All items that the table knows.
    void asignar(Campos campos, const services::clsRegistro &registro, QStringView strRegistro);

    const QString &strTexto() const { return strTexto_; }

private:
    const files::clsProcesadorFicheros &procesador_;
    QString strFormato_;
    QString strTexto_;
};

} // namespace filing
