#pragma once

#include "platform/core/text.h"
#include "services/clave.h"
#include "services/clsTipoPrivado.h"

#include <QString>

#include <memory>
#include <unordered_map>
#include <vector>

namespace services {

class clsDefRegistro;
class clsListaRegistros;
class clsRegistro;

// Where a record or list of the return lies: the items to follow from the root record.
struct Paso {
    QString strCampo;
    bool booLista = false;
};
using Ruta = std::vector<Paso>;
// The routes of the whole return, by the name of the item that holds the record or list.
using Rutas = std::unordered_map<QString, Ruta, core::TextHash, core::TextEqual>;

// Tells whether a definition is in use, so that the cache keeps it.
class iDefinicion {
public:
    virtual ~iDefinicion() = default;
    // Owners besides the cache.
    virtual int lngDependenciasActivas() const = 0;
};

struct clsDefRegistroItem {
    QString strNombre{};
    std::shared_ptr<const clsTipoPrivado> objTipo{};
    int lngContador = 0; // the box number under which the value is stored
    QString strSigno{};  // "+": must not be negative, "-": must not be positive
    bool booObligatorio = false;
    QString strDefinicion{}; // what a record or list item holds, if not the one named like the item
    QString strDescripcion{};
    int intIndice = 0; // from 1
    std::shared_ptr<clsDefRegistro> objSubDefinicion{};

    Kind kind() const { return objTipo ? objTipo->kind() : kind::None; }
};

// The items of one kind of record. Makes the records and lists of that kind.
class clsDefRegistro : public iDefinicion, public std::enable_shared_from_this<clsDefRegistro> {
public:
    const QString &strNombre() const { return strNombre_; }
    void strNombre(const QString &strNombre) { strNombre_ = strNombre; }
    const QString &strDescripcion() const { return strDescripcion_; }
    void strDescripcion(const QString &descripcion) { strDescripcion_ = descripcion; }

    // The routes of the return; only its root record has them.
    const std::shared_ptr<const Rutas> &colRuta() const { return colRuta_; }
    void colRuta(std::shared_ptr<const Rutas> colRuta) { colRuta_ = std::move(colRuta); }

    // Whether new records get their sub-records and sub-lists at once.
    bool booCargaRecursiva() const { return booCargaRecursiva_; }
    void booCargaRecursiva(bool recursiva) { booCargaRecursiva_ = recursiva; }

    int intCount() const { return static_cast<int>(items_.size()); }
    // None for a name or position that does not exist.
    clsDefRegistroItem *objDefItem(const Clave &clave);
    const clsDefRegistroItem *objDefItem(const Clave &clave) const;
    bool booExisteItem(const Clave &clave) const { return objDefItem(clave); }
    // An item whose name exists already is left out.
    void AddDefItem(clsDefRegistroItem item);
    auto begin() { return items_.begin(); }
    auto end() { return items_.end(); }
    auto begin() const { return items_.begin(); }
    auto end() const { return items_.end(); }

    std::shared_ptr<clsRegistro> objCrearRegistro();
    std::shared_ptr<clsListaRegistros> objCrearListaRegistros();

    // The record or list of this name in the return with that root record.
    std::shared_ptr<clsRegistro> objRutaRegistro(const clsRegistro &regDatosDeclaracion) const;
    std::shared_ptr<clsListaRegistros>
    objRutaListaRegistros(const clsRegistro &regDatosDeclaracion) const;

    int lngDependenciasActivas() const override;

private:
    QString strNombre_;
    QString strDescripcion_;
    std::shared_ptr<const Rutas> colRuta_;
    std::vector<clsDefRegistroItem> items_;
    std::unordered_map<QString, int, core::TextHash, core::TextEqual> indices_;
    bool booCargaRecursiva_ = false;
};

} // namespace services
