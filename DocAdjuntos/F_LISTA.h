#pragma once

#include "DocAdjuntos/clsEscrito.h"
#include "interface/clsAgenteInterface.h"

namespace DocAdjuntos {

// The stored letters of one kind, to go on with one of them.
class F_LISTA : public windows::Form {
public:
    F_LISTA(clsEscrito &escrito, interface::clsAgenteInterface &objAgenteInterface)
        : Form("F_LISTA", Kind::Dialog), escrito_(escrito), objAgenteInterface_(objAgenteInterface)
    {
    }

    // The chosen letter, once the window was accepted.
    int lngSecuencia() const;

protected:
    void load() override;

private:
    windows::Table &tabla() const { return control<windows::Table>("lsv"); }
    void CargarLista(const QString &strSecuencia = {});
    void Imprimir();

    clsEscrito &escrito_;
    interface::clsAgenteInterface &objAgenteInterface_;
    bool booPorNIF_ = false;
};

} // namespace DocAdjuntos
