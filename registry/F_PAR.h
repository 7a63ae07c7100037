#pragma once

#include "platform/windows/clsManejadorControles.h"
#include "platform/windows/form.h"

namespace registry {

// Asks a user who starts the program by hand for what its caller says otherwise: the data files of
// both years, the model, the copies and the printer. The answers stay for the next time.
class F_PAR : public windows::Form {
public:
    F_PAR() : Form("F_PAR", Kind::Dialog) {}

    // What "Aceptar" wrote; empty when the user gave up.
    const QString &strFicheroParametros() const { return strFicheroParametros_; }

protected:
    void load() override;

private:
    void fichero(windows::Panel &panel, int ano);
    void impresion(windows::Panel &panel);
    void recordar();
    void utilizarAnterior();
    void Aceptar();
    bool booRechazar(const QString &mensaje, const char *nombre, int indice) const;
    bool booValidar() const;
    void EscribirParametros(const QString &fichero) const;
    windows::TextBox &camino(int ano) const { return control<windows::TextBox>("txtFichero", ano); }
    int copias(int clase) const;

    windows::clsManejadorControles memoria_;
    QString strFicheroParametros_;
};

} // namespace registry
