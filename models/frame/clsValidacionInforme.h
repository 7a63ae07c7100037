#pragma once

#include "platform/core/collection.h"

#include <QString>

namespace models {

// One fault. Its text is the message of block and code, a blank and the trimmed tag.
struct clsValidacionNota {
    QString strEntidad;  // the record that holds the field
    int intRegistro = 0; // the row of a list, from 1; 0 for a page
    QString strCampo;    // the item; empty for a fault of the page as a whole
    QString strBloque;   // where the text is looked up, as a rule the record
    QString strCodigo;
    QString strTag;
    QString strFila = {}; // what the row is called
};

// What the validators of one run found, in that order.
class clsValidacionInforme {
public:
    void Add(clsValidacionNota nota, const QString &strKey = {})
    {
        notas_.add(std::move(nota), strKey);
    }
    // A blank tag is left out.
    void AddNota(const QString &strEntidad, int intRegistro, const QString &strCampo,
                 const QString &strBloque, const QString &strCodigo, const QString &strTag = {})
    {
        notas_.add({strEntidad, intRegistro, strCampo, strBloque, strCodigo,
                    core::blank(strTag) ? QString() : strTag});
    }

    int intCount() const { return notas_.count(); }
    // By position from 1 or by key.
    const clsValidacionNota &Item(int posicion) const { return notas_[posicion]; }
    const clsValidacionNota &Item(const QString &strKey) const { return notas_[strKey]; }
    void Remove(int posicion) { notas_.remove(posicion); }
    void Remove(const QString &strKey) { notas_.remove(strKey); }
    auto begin() const { return notas_.begin(); }
    auto end() const { return notas_.end(); }

private:
    core::Collection<clsValidacionNota> notas_;
};

} // namespace models
