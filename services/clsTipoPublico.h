#pragma once

#include "platform/core/text.h"
#include "services/clsTipoPrivado.h"

#include <QString>

#include <functional>
#include <memory>
#include <optional>

namespace services {

class clsListaValores;

// How a field shows a value and takes it from the user. Four texts are told apart: the stored one
// ("1234.5"), the one shown ("1.234,50"), the one that is edited ("1234,50") and back.
class clsTipoPublico {
public:
    // The columns of a type as they stand in its table.
    struct Ajustes {
        std::optional<int> LONGITUD{};
        std::optional<int> ENTEROS{};
        std::optional<int> DECIMALES{};
        QString SEPARADORDECIMAL{};
        QString SEPARADORMILES{}; // empty: no groups
        std::optional<QString> SEPARADOR{};
        QString FORMATO{};  // "AMD": year first
        QString CONSIGLO{}; // "N": years with two digits
        QString MASCARA{};
        QString MAYUSCULAS{};
        QString CARACTERES{};
        QString SIGNO{};
        // Not empty: zeros on the left up to the length. "NIF": only when they make a valid number
        // of a person.
        QString RellenoIzq{};
        double Maximo = 0; // 0: none
        QString MostrarCero{};
        QString LISTAVALORES{};
        QString LISTAFIJA{};
        QString TABLAVALORES{};
    };
    // Gives the value list of a name in the current language.
    using Listas = std::function<std::shared_ptr<clsListaValores>(const QString &)>;

    clsTipoPublico(QString strClave, std::shared_ptr<const clsTipoPrivado> objTipoPrivado,
                   Ajustes ajustes, Listas listas = {});

    const QString &strClave() const { return strClave_; }
    const std::shared_ptr<const clsTipoPrivado> &objTipoPrivado() const { return privado_; }
    Kind kind() const { return privado_ ? privado_->kind() : kind::None; }

    int intMaxLong() const { return ajustes_.LONGITUD.value_or(0); }
    int intEnteros() const;
    int intDecimales() const;
    bool booEsDecimal() const;
    bool booConSigno() const; // error 13 unless it is a number
    bool booConMiles() const { return !ajustes_.SEPARADORMILES.isEmpty(); }
    const QString &strSeparadorDecimal() const { return ajustes_.SEPARADORDECIMAL; }
    QString strSeparadorFecha() const { return ajustes_.SEPARADOR.value_or(QString()); }
    const QString &strMascara() const { return ajustes_.MASCARA; }
    bool booMayusculas() const { return ajustes_.MAYUSCULAS == u"S"; }
    const QString &strCaracteres() const { return ajustes_.CARACTERES; }

    const QString &strListaValores() const { return ajustes_.LISTAVALORES; }
    bool booTieneListaValores() const { return !core::blank(ajustes_.LISTAVALORES); }
    bool booListaFija() const { return ajustes_.LISTAFIJA == u"S"; }
    std::shared_ptr<clsListaValores> objListaValores() const;
    const QString &strTablaValores() const { return ajustes_.TABLAVALORES; }
    bool booTieneTablaValores() const { return !core::blank(ajustes_.TABLAVALORES); }

    bool booTexto() const { return kind() & kind::Text; }
    bool booNumerico() const { return kind() & kind::Number; }
    bool booNumericoEntero() const { return kind() & kind::Integer; }
    bool booNumericoDecimal() const { return kind() & kind::Decimal; }
    bool booNumericoDoble() const { return kind() & kind::Double; }
    bool booImporte() const { return kind() & kind::Amount; }
    bool booFecha() const { return kind() & kind::Date; }
    bool booBooleano() const { return kind() & kind::Truth; }
    bool booObjeto() const { return kind() & kind::Object; }
    bool booListaRegistros() const { return kind() & kind::Records; }
    bool booRegistro() const { return kind() & kind::Record; }

    // Stored to shown and back, when a screen is filled and read.
    QString strXtoPValor(const QString &strXValor) const;
    QString strPtoXValor(const QString &strPValor) const;
    // Shown to edited and back, when a field gets and loses the focus. The length of the field
    // counts for texts that are filled with zeros.
    QString strPtoEValor(const QString &strPValor, int intMaxLong = 0) const;
    QString strEtoPValor(const QString &strEValor, int intMaxLong = 0) const;

private:
    bool booAnoPrimero() const { return ajustes_.FORMATO == u"AMD"; }
    std::shared_ptr<clsListaValores> lista() const;
    QString shownNumber(const QString &text) const;
    QString storedDate(const QString &strXValor) const;
    template<class Writer>
    QString readDate(const QString &text, Writer writer) const;

    QString strClave_;
    std::shared_ptr<const clsTipoPrivado> privado_;
    Ajustes ajustes_;
    Listas listas_;
};

} // namespace services
