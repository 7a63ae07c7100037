#pragma once

#include "platform/core/database.h"
#include "platform/core/text.h"
#include "services/clsTipoPublico.h"

#include <QString>

#include <memory>
#include <unordered_map>

namespace services {

// All types, by their keys. Each kind finds the one below it among those loaded before: types of
// the database, storage types, types of fields.
//
// Failures are logged and nothing is shown; of two types with one key the first stays.
class clsTiposLista {
public:
    int bytEnterosImporte() const { return digitos_->bytEnterosImporte; }
    int bytDecimalesImporte() const { return digitos_->bytDecimalesImporte; }
    // For all amounts at once, also for types already in use.
    void digitosImporte(DigitosImporte digitos) { *digitos_ = digitos; }

    // None when the key is unknown.
    std::shared_ptr<const clsTipoBD> objTipoBD(const QString &clave) const;
    std::shared_ptr<const clsTipoPrivado> objTipoPrivado(const QString &clave) const;
    std::shared_ptr<const clsTipoPublico> objTipo(const QString &clave) const;
    bool booExisteTipo(const QString &clave) const { return publicos_.contains(clave); }

    bool booCargarTiposBD(const core::Rows &filas);
    bool booCargarTiposPrivados(const core::Rows &filas);
    bool booCargarTiposPublicos(const core::Rows &filas, const clsTipoPublico::Listas &listas);

private:
    template<class Type>
    using Tipos =
        std::unordered_map<QString, std::shared_ptr<const Type>, core::TextHash, core::TextEqual>;

    std::shared_ptr<DigitosImporte> digitos_ = std::make_shared<DigitosImporte>();
    Tipos<clsTipoBD> bd_;
    Tipos<clsTipoPrivado> privados_;
    Tipos<clsTipoPublico> publicos_;
};

} // namespace services
