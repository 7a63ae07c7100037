#pragma once

#include "printing/objects/clsgestorObjetos.h"

#include <QStringList>

#include <map>

namespace ZP200 {

// The lists of a return as they are printed: for each property a column of texts, found by its
// counter. Row 0 is the first, and one row of all columns of a list belongs to one record.
class clsListados {
public:
    explicit clsListados(const objects::clsgestorObjetos &gestor) : gestor_(gestor) {}

    // Appends a value as the data file holds it, amounts in cents. Answers its row.
    int intGuardar(const QString &objeto, const QString &propiedad, const QString &valor,
                   bool recortar = true);

    // The column of a counter; none when nothing was stored.
    const QStringList *buscar(int contador) const;
    // The text of a row, or the last one; empty when there is none.
    QString strValor(int contador, int fila) const;
    QString strUltimo(int contador) const;
    int intFilas(int contador) const;

private:
    const objects::clsgestorObjetos &gestor_;
    std::map<int, QStringList> columnas_;
};

} // namespace ZP200
