#include "printing/objects/formas.h"

#include "general/FuncConversionYColecciones.h"
#include "platform/core/numbers.h"
#include "platform/core/text.h"

#include <algorithm>
#include <cmath>

namespace objects {
namespace {

using general::strCurrencyMEM_FIC;
using general::strCurrencyMEM_PAN;
using Valor = ValorPropiedad;

QString texto(const Valor &v)
{
    return core::trimmed(v.valor.toText());
}
QString oCero(const QString &texto)
{
    return texto.isEmpty() ? "0" : texto;
}
QString textoOCero(const Valor &v)
{
    return oCero(texto(v));
}
QString sinCero(const Valor &v)
{
    const QString result = texto(v);
    return result.isEmpty() || v.valor.toDouble() == 0 ? QString() : result;
}

QString importePartida(const Valor &v)
{
    return strCurrencyMEM_FIC(v.valor.toCurrency(), 2).remove(u'.');
}

QString fecha(const Valor &v)
{
    return general::strFormatearFecha(v.valor.toText());
}
QString fechaFichero(const Valor &v)
{
    return general::strFechaDDMMYYYY_YYYYMMDD(fecha(v).remove(u'-'));
}
QString fechaPartida(const Valor &v)
{
    return v.conTextos ? general::strFechaDDMMYYYY_YYYYMMDD(v.valor.toText()) : QString();
}

QString realPantalla(const Valor &v)
{
    return strCurrencyMEM_PAN(v.valor.toCurrency(), false, v.decimales);
}
QString realFichero(const Valor &v)
{
    return oCero(strCurrencyMEM_FIC(v.valor.toCurrency(), v.decimales));
}
QString realPartida(const Valor &v)
{
    const auto factor = static_cast<qint64>(std::pow(10, std::clamp(v.decimales, 0, 14)));
    return strCurrencyMEM_FIC(v.valor.toCurrency() * factor, 0);
}

QString codigo(const Valor &v)
{
    const QString escrito = texto(v);
    const auto numero = core::strictNumber(escrito);
    if (!numero)
        return escrito;
    const core::Decimal entero = core::Decimal(*numero).rounded(0);
    return (entero.negative ? "-" : "") +
           core::fit(entero.whole, std::max<int>(v.cifras, static_cast<int>(entero.whole.size())),
                     core::Side::Right, u'0');
}

QString marca(const Valor &v)
{
    return v.valor.toBool() ? "X" : QString();
}

struct Tipo {
    const char *nombre;
    bool numerico;
    Conversion formas[3]; // in the order of Forma
};

constexpr Tipo tipos[] = {
    {"IMPORTE",
     true,
     {[](const Valor &v) { return strCurrencyMEM_PAN(v.valor.toCurrency(), true, 2); },
      [](const Valor &v) { return oCero(strCurrencyMEM_FIC(v.valor.toCurrency(), 2)); },
      importePartida}},
    {"ENTERO_EDIT",
     true,
     {[](const Valor &v) { return strCurrencyMEM_PAN(v.valor.toCurrency(), true, 0); },
      [](const Valor &v) { return oCero(strCurrencyMEM_FIC(v.valor.toCurrency(), 0)); },
      [](const Valor &v) { return strCurrencyMEM_FIC(v.valor.toCurrency(), 0); }}},
    {"REAL", true, {realPantalla, realFichero, realPartida}},
    {"PORCENTAJE", true, {realPantalla, realFichero, realPartida}},
    {"FECHA", false, {fecha, fechaFichero, fechaPartida}},
    {"TEXTO", false, {texto, texto, texto}},
    {"EPIGRAFE", false, {texto, texto, nullptr}},
    {"MARCA", false, {texto, texto, nullptr}},
    {"LOGICO",
     false,
     {marca, marca, [](const Valor &v) { return v.valor.toBool() ? QString("1") : QString(); }}},
    {"CODIGO", true, {codigo, textoOCero, sinCero}},
    {"ENTERO", true, {sinCero, textoOCero, sinCero}},
};

const Tipo *buscar(const QString &tipoDato)
{
    const auto found = std::ranges::find_if(
        tipos, [&](const Tipo &tipo) { return tipoDato == QLatin1String(tipo.nombre); });
    return found == std::end(tipos) ? nullptr : found;
}

} // namespace

Conversion buscarConversion(const QString &tipoDato, Forma forma)
{
    const Tipo *tipo = buscar(tipoDato);
    return tipo ? tipo->formas[static_cast<int>(forma)] : nullptr;
}

bool esNumerico(const QString &tipoDato)
{
    const Tipo *tipo = buscar(tipoDato);
    return tipo && tipo->numerico;
}

} // namespace objects
