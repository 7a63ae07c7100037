#pragma once

#include "platform/core/value.h"
#include "services/clsTipoBD.h"

#include <QString>

#include <memory>

namespace services {

// What an item can hold. The sets say which kinds an accessor takes.
namespace kind {
enum Kind : unsigned {
    None = 0,
    Text = 1,      // "TX"
    Integer = 2,   // "NE"
    Decimal = 4,   // "ND", held as an amount
    Double = 8,    // "NB"
    Amount = 16,   // "IM", with the decimals of the currency
    Date = 32,     // "FE"
    Truth = 64,    // "BO"
    Object = 128,  // "OBJ"
    Record = 256,  // "REG"
    Records = 512, // "LREG"

    Number = Integer | Decimal | Double | Amount,
    Reference = Object | Record | Records
};
}
using Kind = kind::Kind;

// Digits of an amount in the current currency, shared by the catalogue and all its types.
struct DigitosImporte {
    int bytEnterosImporte = 0;
    int bytDecimalesImporte = 0;
};

// How the value of an item is held and stored. Its key is its kind.
class clsTipoPrivado {
public:
    explicit clsTipoPrivado(QString strClave, std::shared_ptr<const clsTipoBD> objTipoBD = {},
                            std::shared_ptr<const DigitosImporte> digitos = {});

    const QString &strClave() const { return strClave_; }
    Kind kind() const { return kind_; }
    const clsTipoBD &objTipoBD() const { return *objTipoBD_; }

    // 0 for all but amounts.
    int bytEnterosImporte() const;
    int bytDecimalesImporte() const;

    bool booTexto() const { return kind_ & kind::Text; }
    bool booNumerico() const { return kind_ & kind::Number; }
    bool booNumericoEntero() const { return kind_ & kind::Integer; }
    bool booNumericoDecimal() const { return kind_ & kind::Decimal; }
    bool booNumericoDoble() const { return kind_ & kind::Double; }
    bool booImporte() const { return kind_ & kind::Amount; }
    bool booFecha() const { return kind_ & kind::Date; }
    bool booBooleano() const { return kind_ & kind::Truth; }
    bool booObjeto() const { return kind_ & kind::Object; }
    bool booListaRegistros() const { return kind_ & kind::Records; }
    bool booRegistro() const { return kind_ & kind::Record; }

    // Between a value and its stored text: "1234.5", "-.5", "20031231", "1".
    core::Value varXValorTo(const QString &strXValor) const;
    QString strToXValor(const core::Value &valor) const;

    QString strXtoSQLValor(const QString &strXValor) const
    {
        return objTipoBD_->strXtoSQLValor(strXValor);
    }

private:
    QString strClave_;
    Kind kind_;
    std::shared_ptr<const clsTipoBD> objTipoBD_;
    std::shared_ptr<const DigitosImporte> digitos_;
};

} // namespace services
