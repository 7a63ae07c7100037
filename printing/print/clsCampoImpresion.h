#pragma once

#include "files/values.h"
#include "printing/print/definition.h"
#include "printing/print/documento.h"

namespace print {

// A value that the program itself puts onto a page, in twips and characters.
struct CeldaAnexo {
    int lngPx = 0;
    int lngPy = 0;
    QString strAlineacion; // "D" right, "C" centred, "I" left
    QString strValor;      // or the path of a picture
    int lngLongitud = 0;
    QString strTipo = "T"; // as in a print-definition file
};

// Where a value stands on a sheet, how long it is and under which counter it arrives.
class clsCampoImpresion {
public:
    static clsCampoImpresion deLinea(const DefinitionLine &linea);
    static clsCampoImpresion deAnexo(const CeldaAnexo &celda);

    const QString &strPagina() const { return strPagina_; }
    const QString &strDescripcion() const { return strDescripcion_; }
    bool booVital() const { return booVital_; }
    bool booTabla() const { return booTabla_; } // printed once a row
    const QString &strTag() const { return strTag_; }
    // Whose value it is, as the printing program knows it.
    const QString &strObjeto() const { return strObjeto_; }
    const QString &strPropiedad() const { return strPropiedad_; }

    // Cut and padded to its length; empty, with a box, when the map lacks its counter.
    QString strValor(const files::Values &datos) const;
    // Rows are counted from 1.
    bool ImprimirCampo(Documento &documento, const files::Values &datos, int fila = 1) const;
    bool ImprimirAnexo(Documento &documento, const QString &valor) const;
    bool ImprimirCampoPrueba(Documento &documento) const;

    QString StrDatoPrueba() const;
    QString strPropiedadesGrid() const;

private:
    enum class Tipo { Texto, Numero, Importe, Imagen };

    void tipo(const QString &letra);
    bool buscarValor(const files::Values &datos, const QString &titulo, QString &valor) const;
    QString ajustar(const QString &valor) const;
    bool imprimir(Documento &documento, const QString &valor, int fila = 1) const;

    QString strDescripcion_;
    QString strPagina_;
    QString strAlineacion_;
    QString strTag_;
    QString strObjeto_;
    QString strPropiedad_;
    int lngPx_ = 0;
    int lngPy_ = 0;
    int lngLongitud_ = 0;
    int lngContador_ = 0;
    Tipo tipo_ = Tipo::Texto;
    bool booVital_ = false;
    bool booTabla_ = false;
};

} // namespace print
