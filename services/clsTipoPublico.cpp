#include "services/clsTipoPublico.h"

#include "general/General.h"
#include "general/clsValFecha.h"
#include "general/clsValNIF.h"
#include "general/clsValNumero.h"
#include "platform/core/steps.h"
#include "services/clsListaValores.h"

namespace services {
namespace {

// Zeros up to the length, behind a leading capital.
QString filledWithZeros(const QString &text, int length)
{
    if (text.front() < u'A' || text.front() > u'Z')
        return core::fit(text, length, core::Side::Right, u'0');
    return text.front() + core::fit(text.sliced(1), length - 1, core::Side::Right, u'0');
}

// "5127836D" and "X123456S" are numbers of persons without their leading zeros.
bool lacksZeros(const QString &number, int length)
{
    general::clsValNIF filled;
    filled.strValorNIF(filledWithZeros(number, length));
    return number.size() < length && filled.booVal_Correcto();
}

QString written(const general::clsValFecha &date, bool yearFirst, bool century,
                const QString &separator)
{
    const QString year = century ? date.strAno_aaaa() : date.strAno_aa();
    const QStringList parts = yearFirst ? QStringList{year, date.strMes_mm(), date.strDia_dd()}
                                        : QStringList{date.strDia_dd(), date.strMes_mm(), year};
    return parts.join(separator);
}

} // namespace

clsTipoPublico::clsTipoPublico(QString strClave, std::shared_ptr<const clsTipoPrivado> privado,
                               Ajustes ajustes, Listas listas)
    : strClave_(std::move(strClave)), privado_(std::move(privado)), ajustes_(std::move(ajustes)),
      listas_(std::move(listas))
{
}

bool clsTipoPublico::booEsDecimal() const
{
    const bool decimalKind = booNumericoDecimal() || booNumericoDoble() ||
                             (booImporte() && privado_->bytDecimalesImporte() != 0);
    return decimalKind && ajustes_.DECIMALES.value_or(1) != 0;
}

int clsTipoPublico::intEnteros() const
{
    return ajustes_.ENTEROS.value_or(privado_ ? privado_->bytEnterosImporte() : 0);
}

int clsTipoPublico::intDecimales() const
{
    return booEsDecimal() ? ajustes_.DECIMALES.value_or(privado_->bytDecimalesImporte()) : 0;
}

bool clsTipoPublico::booConSigno() const
{
    return booNumerico() ? ajustes_.SIGNO == u"S" : throw core::Error(core::Error::TypeMismatch);
}

std::shared_ptr<clsListaValores> clsTipoPublico::objListaValores() const
{
    return booTieneListaValores() && listas_ ? listas_(ajustes_.LISTAVALORES) : nullptr;
}

QString clsTipoPublico::strXtoPValor(const QString &strXValor) const
{
    return core::Steps::silent().value([&]() -> QString {
        if (booFecha())
            return storedDate(strXValor);
        if (booTieneListaValores()) {
            const QString external = lista()->strValorIntToExt(strXValor);
            if (booListaFija() || booBooleano() || !core::blank(external))
                return external;
        }
        return booNumerico() ? shownNumber(strXValor) : strXValor;
    });
}

QString clsTipoPublico::strPtoXValor(const QString &strPValor) const
{
    return core::Steps::silent().value([&]() -> QString {
        if (booFecha())
            return readDate(strPValor, [](const auto &date) { return date.strFecha_aaaammdd(); });
        if (booTieneListaValores()) {
            const QString internal = lista()->strValorExtToInt(strPValor);
            if (booListaFija() || booBooleano() || !core::blank(internal))
                return internal;
        }
        if (!booNumerico())
            return strPValor;
        QString number = strPtoEValor(strPValor);
        const QString &separator = ajustes_.SEPARADORDECIMAL;
        const qsizetype at = separator.isEmpty() ? -1 : number.indexOf(separator);
        return at < 0 ? number : number.replace(at, separator.size(), u'.');
    });
}

QString clsTipoPublico::strPtoEValor(const QString &strPValor, int) const
{
    if (booNumerico() && core::blank(strPValor)) {
        const int decimals = intDecimales();
        return decimals > 0 ? u'0' + ajustes_.SEPARADORDECIMAL + QString(decimals, u'0')
                            : QStringLiteral("0");
    }
    if (booNumerico() && !ajustes_.SEPARADORMILES.isEmpty())
        return QString(strPValor).remove(ajustes_.SEPARADORMILES);
    if (booFecha() && core::blank(strPValor))
        return "  " + strSeparadorFecha() + "  " + strSeparadorFecha() + "    ";
    return strPValor;
}

QString clsTipoPublico::strEtoPValor(const QString &strEValor, int intMaxLong) const
{
    return core::Steps::silent().value([&]() -> QString {
        if (booFecha())
            return readDate(core::trimmed(strEValor), [&](const auto &date) {
                const bool separated = !core::blank(strSeparadorFecha());
                const QString typed = date.booHay_Separador() ? date.strSeparador() : "/";
                return written(date, booAnoPrimero(), ajustes_.CONSIGLO != u"N",
                               separated ? typed : QString());
            });
        const bool listed = booTieneListaValores() && lista()->booExisteValorExt(strEValor);
        if (booNumerico() && !listed) {
            // ",5" is typed for 0,50.
            const QString &separator = ajustes_.SEPARADORDECIMAL;
            const bool bare = !separator.isEmpty() && strEValor.startsWith(separator);
            return shownNumber(bare ? u'0' + strEValor : strEValor);
        }
        if (booNumerico())
            return strEValor;
        if (!booTexto() && !booBooleano())
            return strEValor;
        if (booTieneListaValores() && !listed && (booListaFija() || booBooleano()))
            return {};
        const QString text = booMayusculas() ? core::upper(strEValor) : strEValor;
        if (booBooleano())
            return text;
        const bool filled = intMaxLong > 0 && !core::blank(text) &&
                            (ajustes_.RellenoIzq == u"NIF" ? lacksZeros(text, intMaxLong)
                                                           : !ajustes_.RellenoIzq.isEmpty());
        return general::strNormalizarCadenaANSI(filled ? filledWithZeros(text, intMaxLong) : text);
    });
}

std::shared_ptr<clsListaValores> clsTipoPublico::lista() const
{
    auto found = objListaValores();
    return found ? found : throw core::Error(core::Error::NoObject, {}, ajustes_.LISTAVALORES);
}

// Decimals beyond those of the type are cut, not rounded.
QString clsTipoPublico::shownNumber(const QString &text) const
{
    const bool showZero = ajustes_.MostrarCero == u"S";
    general::clsValNumero number;
    number.strValor(text);
    if (number.booVal_Correcto() && ajustes_.Maximo > 0 &&
        number.dblValor_Numerico() > ajustes_.Maximo)
        number.strValor(QStringLiteral("0"));

    QString shown;
    if (!number.booVal_Correcto()) {
        shown = showZero ? "0" : "";
    } else if (showZero || !number.booEs_Cero()) {
        const QString whole = ajustes_.SEPARADORMILES.isEmpty()
                                  ? number.strValor_Entero()
                                  : number.strEntero_con_miles(ajustes_.SEPARADORMILES.first(1));
        shown = core::trimmed(number.strSigno()) + (whole.isEmpty() ? "0" : whole);
        if (const int decimals = intDecimales(); decimals > 0)
            shown += ajustes_.SEPARADORDECIMAL +
                     core::fit(number.strValor_Decimal(), decimals, core::Side::Left, u'0');
    }
    const bool refused =
        booTieneListaValores() && booListaFija() && !lista()->booExisteValorExt(shown);
    return refused ? QString() : shown;
}

QString clsTipoPublico::storedDate(const QString &strXValor) const
{
    general::clsValFecha date;
    date.Formato(general::tipffaaaammdd);
    date.strValor(strXValor);
    if (!date.booVal_Correcto())
        return {};
    QString separator;
    if (ajustes_.SEPARADOR)
        separator = core::blank(*ajustes_.SEPARADOR) ? "/" : ajustes_.SEPARADOR->first(1);
    return written(date, booAnoPrimero(), true, separator);
}

template<class Writer>
QString clsTipoPublico::readDate(const QString &text, Writer writer) const
{
    general::clsValFecha date;
    date.Formato(booAnoPrimero() ? general::tipffaaaammdd : general::tipffDDMMAAAA);
    date.strValor(text);
    return date.booVal_Correcto() ? writer(date) : QString();
}

} // namespace services
