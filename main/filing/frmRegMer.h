#pragma once

#include "main/fields/frmAsistente.h"

#include <memory>

namespace services {
class clsRegistro;
}

namespace program {
class Mainbas;
}

namespace filing {

// Asks what is wanted for the mercantile registry. The answers can be read when it was completed.
class frmRegMer : public fields::frmAsistente {
public:
    explicit frmRegMer(program::Mainbas &programa) : frmAsistente("frmRegMer"), programa_(programa)
    {
    }

    // The file for the registry's own program, or else forms on paper.
    bool booFichero() const;
    QString strModelo() const; // "N" normal, "A" abridged
    // Last year's return by its full path; empty when none is used.
    QString strFicAnterior() const;
    // Of forms on paper; without them empty and 0.
    QString strImpresora() const;
    int intCopInt() const; // for the company
    int intCopAdm() const; // for the registry

protected:
    void load() override;
    void PasoMostrado() override;
    bool booValidarEstado() override;
    int lngSiguiente() const override;
    QString strSiguiente(bool booFin) const override;

private:
    bool booElegida(const char *strOpcion, int opcion) const;
    bool booRechazar(const char *strCodigo, const char *strControl) const;
    bool booMismaEmpresa() const;
    void Escoger();
    void Anterior(std::shared_ptr<services::clsRegistro> declaracion);
    int copias(int indice) const;

    program::Mainbas &programa_;
    std::shared_ptr<services::clsRegistro> regDeclaracionAnterior_; // its row in the catalogue
};

} // namespace filing
