#pragma once

#include "files/clsProcesadorFicheros.h"
#include "services/clsListaRegistros.h"

namespace program {
class Mainbas;
}

namespace filing {

// Turns the balances of a bookkeeping program into amounts of the open return. The program LT03
// knows which account goes where.
class clsGestorPGC {
public:
    explicit clsGestorPGC(program::Mainbas &programa) : programa_(programa) {}

    // Reads the layout of such files.
    bool booInicializar();

    // The companies that a file of balances names, and the accounts of one of them: those that
    // follow its name, or all of the file when it has none. Both answer none when the file cannot
    // be read. Nor are accounts taken when the user finds that the last one was cut.
    std::shared_ptr<services::clsListaRegistros> objEmpresas(const QString &strFichero) const;
    bool booCargarCuentas(const QString &strFichero, services::clsRegistro &empresa) const;
    // A company without a name and accounts.
    std::shared_ptr<services::clsRegistro> objCrearEmpresa() const;

    // Fills the items of the return from the accounts of a company. False, after a message, leaves
    // them as they were.
    bool booConvertirPGC_SOC(services::clsRegistro &empresa) const;
    // Lets the user change how accounts become items.
    void Configurar() const;

    // Writes the items into the open return. False when one of them could not be written.
    bool booImportar(const services::clsListaRegistros &partidas) const;

private:
    QString strCampo(const QString &strLinea, const char *strFormato, const char *strNombre) const;
    std::shared_ptr<services::clsRegistro> objPartida(const QString &strLinea) const;
    // Whether the user takes the last account of an unfinished file for whole.
    bool booEntera(const services::clsRegistro &cuenta) const;
    bool booEjecutar(const services::clsListaRegistros *cuentas,
                     services::clsListaRegistros *partidas) const;
    void Describir(services::clsRegistro &partida) const;

    program::Mainbas &programa_;
    files::clsProcesadorFicheros formatos_;
};

} // namespace filing
