#pragma once

#include "pgc/Formulas.h"
#include "pgc/Mensajes.h"
#include "platform/windows/form.h"

namespace pgc {

class ClsTablaPartidas;

// The formulas of one form of the return, to be changed, checked and printed.
class F_PGC : public windows::Form {
public:
    // With balances it also tells what formulas come to.
    F_PGC(Formulas &formulas, const Mensajes &mensajes, const QString &strModelo,
          const ClsTablaPartidas *partidas = nullptr)
        : Form("F_PGC"), formulas_(formulas), mensajes_(mensajes), strModelo_(strModelo),
          partidas_(partidas)
    {
    }

protected:
    void load() override;
    void closeAsked() override { salir(); }

private:
    windows::Table &grid() const { return control<windows::Table>("grdPGC"); }
    windows::Table &lista(int index) const { return control<windows::Table>("lst", index); }
    QString texto(int codigo) const { return mensajes_.strMensaje(codigo, "F_PGC"); }
    const Formula *elegida() const;

    void EstablecerEstado(bool resultados);
    void CargarGrid(int fila = 1);
    void Modificar();
    void Evaluar();
    void Comprobar();
    void ListaPartidasConSigno();
    void ImprimirLista();
    void salir();

    Formulas &formulas_;
    const Mensajes &mensajes_;
    QString strModelo_;
    const ClsTablaPartidas *partidas_;
    std::vector<Formula> datos_; // as the grid shows them
    bool resultados_ = false;    // of a check are shown
};

} // namespace pgc
