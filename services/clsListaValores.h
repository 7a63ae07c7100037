#pragma once

#include "platform/core/text.h"
#include "services/clave.h"

#include <QString>

#include <unordered_map>
#include <vector>

namespace services {

struct clsListaValoresItem {
    QString strValorInt{}; // as records store it; blank: the same as the external one
    QString strValorExt{}; // as the user sees and types it
    QString strTexto{};
    bool booActivo = true;
};

// The codes that a field can take, in order, with a text for each. External and internal values are
// found in any letter case.
class clsListaValores {
public:
    explicit clsListaValores(QString strNombre = {}) : strNombre_(std::move(strNombre)) {}

    const QString &strNombre() const { return strNombre_; }
    int intCount() const { return static_cast<int>(items_.size()); }
    auto begin() const { return items_.begin(); }
    auto end() const { return items_.end(); }

    // An external value that exists already is left out and logged.
    void AddItem(clsListaValoresItem item);
    void Add(const QString &strTexto, const QString &strValorExt, const QString &strValorInt)
    {
        AddItem({strValorInt, strValorExt, strTexto});
    }

    // By position or external value; one that does not exist is error 5.
    const clsListaValoresItem &Item(const Clave &clave) const;
    QString strValorInt(const Clave &clave) const;
    const QString &strValorExt(const Clave &clave) const { return Item(clave).strValorExt; }
    const QString &strTexto(const Clave &clave) const { return Item(clave).strTexto; }
    bool booActivo(const Clave &clave) const { return Item(clave).booActivo; }
    void booActivo(const Clave &clave, bool activo);

    // These never fail: 0, false or an empty text tell that there is none. Items that are not
    // active are not found, except by the texts.
    int intIndValorInt(QAnyStringView strValorInt) const;
    bool booExisteValorExt(QAnyStringView strValorExt) const;
    QString strValorExtToInt(QAnyStringView strValorExt) const;
    QString strValorIntToExt(QAnyStringView strValorInt) const;
    QString strValorIntToTexto(QAnyStringView strValorInt) const;

private:
    using Indices = std::unordered_map<QString, int, core::TextHash, core::TextEqual>;
    const clsListaValoresItem *buscar(const Indices &indices, QAnyStringView valor) const;

    QString strNombre_;
    std::vector<clsListaValoresItem> items_;
    Indices porExterno_;
    Indices porInterno_;
};

} // namespace services
