#pragma once

#include "printing/print/clsCampoImpresion.h"

namespace print {

// A printed page: the picture of the form with the fields on it. Operations answer whether all of
// it could be printed; whatever could be is on the sheet.
class clsPagina {
public:
    explicit clsPagina(const DefinitionLine &linea);

    const QString &strCodigo() const { return strCodigo_; }
    int lngNumCampos() const { return static_cast<int>(campos_.size()); }
    void AgregarCampo(clsCampoImpresion campo) { campos_.push_back(std::move(campo)); }

    QString strPropiedadesGrid() const;
    QString strPropiedadesCampos(int posicion) const; // from 1

    // Whether the sheet is worth its paper: a vital page, or one with a value in a vital field.
    bool booImprimible(const files::Values &datos) const;

    // The form and the marks of a draft.
    bool ImprimirPreImpreso(Documento &documento, const QString &ruta) const;
    bool ImprimirCampos(Documento &documento, const files::Values &datos) const;
    // The fixed fields, then rows taken from the front of the list.
    bool ImprimirFilas(Documento &documento, const files::Values &datos, files::Values &lista,
                       int maximo) const;
    bool ImprimirPrueba(Documento &documento) const;

private:
    QString strCodigo_;
    QString strDescripcion_;
    QString strFichero_;
    QString strTag_;
    bool booVital_;
    std::vector<clsCampoImpresion> campos_;
};

} // namespace print
