#pragma once

#include "main/catalogue/clsListaDeclaraciones.h"

#include <optional>

namespace catalogue {

// The returns of this year: here they are opened, made, deleted, and brought from and to other
// places.
class frmDeclaracionLista : public windows::Form {
public:
    explicit frmDeclaracionLista(program::Mainbas &programa);

protected:
    void load() override;

private:
    void Nuevo();
    void Abrir();
    void Borrar();
    QString strDescripcion(const QStringList &ficheros) const;
    void Imprimir();
    void Importar();
    void Exportar();

    program::Mainbas &programa_;
    std::optional<clsListaDeclaraciones> lista_;
};

} // namespace catalogue
