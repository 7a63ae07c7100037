#pragma once

#include "platform/core/text.h"
#include "services/clsDefRegistro.h"

#include <QString>

#include <memory>
#include <vector>

namespace services {

class clsAccesoBD;

// In which column an item of a record is stored.
struct clsDefAccesoBDItem {
    QString strNombre{}; // the item of the record
    std::shared_ptr<const clsTipoPrivado> objTipo{};
    QString strField{};    // the column
    QString strValor{};    // always stored in this column, in place of the record's value
    QString strOperador{}; // comparison in a WHERE clause, " = " if blank
    QString strClaves{};   // numbers of the keys that it belongs to, a digit each: "12"
    int intIndice = 0;     // from 1

    // To this key; to any key for 0.
    bool booEsClave(int intClave = 0) const;
    bool booTieneValor() const { return !core::blank(strValor); }
    QString strSQLField() const;
};

// How the records of one kind are stored in a table, and by which keys they are found. Items that
// belong to a key come first.
class clsDefAccesoBD : public iDefinicion, public std::enable_shared_from_this<clsDefAccesoBD> {
public:
    clsDefAccesoBD();

    const QString &strNombre() const { return strNombre_; }
    void strNombre(const QString &strNombre) { strNombre_ = strNombre; }
    const QString &strTabla() const { return strTabla_; }
    void strTabla(const QString &strTabla) { strTabla_ = strTabla; }
    QString strSQLTabla() const;

    int intCount() const { return static_cast<int>(items_.size()); }
    // None for a name or position that does not exist.
    const clsDefAccesoBDItem *objDefItem(const Clave &clave) const;
    // An item whose name exists already is left out.
    void AddDefItem(clsDefAccesoBDItem item);
    auto begin() const { return items_.begin(); }
    auto end() const { return items_.end(); }

    // The items that belong to a key, as a record.
    const std::shared_ptr<clsDefRegistro> &objDefRegistro() const { return objDefRegistro_; }

    clsAccesoBD objCrearAccesoBD() const;

    int lngDependenciasActivas() const override;

private:
    QString strNombre_;
    QString strTabla_;
    std::vector<clsDefAccesoBDItem> items_;
    std::shared_ptr<clsDefRegistro> objDefRegistro_;
};

} // namespace services
