#include "files/clsFPCampo.h"

#include "files/texts.h"
#include "platform/core/notices.h"
#include "platform/core/numbers.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"

#include <QRegularExpression>

#include <algorithm>
#include <variant>

namespace files {
namespace {

struct Key {
    const char *name;
    const char *otherwise; // the value of a missing key
    std::variant<QString clsFPCampo::*, bool clsFPCampo::*, int clsFPCampo::*> member;
};

// In the order in which they are written.
const Key keys[] = {
    {"NOMBRE", "", &clsFPCampo::strNombre},
    {"OBLIGATORIO", "N", &clsFPCampo::booObligatorio},
    {"CLAVE", "N", &clsFPCampo::booClave},
    {"DES_CAS", "", &clsFPCampo::strDescripcionCAS},
    {"DES_EUS", "@", &clsFPCampo::strDescripcionEUS},
    {"TIPO", "TXT", &clsFPCampo::strTipo},
    {"P_INICIAL", "0", &clsFPCampo::lngPosicionInicial},
    {"LONGITUD", "0", &clsFPCampo::lnglongitud},
    {"LMAX", "0", &clsFPCampo::lngLongitudMaxima},
    {"VDEF", "", &clsFPCampo::strValorDefecto},
    {"IMPORTABLE", "S", &clsFPCampo::booImportable},
    {"MODIFICABLE", "S", &clsFPCampo::booModificable},
    {"TAG", "", &clsFPCampo::strTag},
    {"CONTADOR", "", &clsFPCampo::lngContador},
};

// The number at the beginning, written in its shortest form.
QString shortNumber(QString text)
{
    static const QRegularExpression number("^([+-]?)0*(\\d*)(?:\\.(\\d*?)0*(?!\\d))?");
    const auto match = number.match(text.remove(u' '));
    const QString whole = match.captured(2).isEmpty() ? "0" : match.captured(2);
    const QString fraction = match.captured(3).isEmpty() ? "" : u'.' + match.captured(3);
    const QString digits = whole + fraction;
    return (match.captured(1) == "-" && digits != "0" ? "-" : "") + digits;
}

// The digits before the first other character.
QString leadingDigits(const QString &text)
{
    const auto end = std::find_if_not(text.begin(), text.end(), core::isDigit);
    return text.first(end - text.begin());
}

} // namespace

bool clsFPCampo::booCargar(const core::IniContent &ini, const QString &seccion)
{
    core::Steps steps("Cargar campo de formato personalizado");
    for (const Key &key : keys) {
        const QString text = ini.value(seccion, key.name).value_or(key.otherwise);
        const auto take = [&](auto member) {
            auto &value = this->*member;
            if constexpr (std::is_same_v<decltype(value), QString &>) {
                value = text;
            } else if constexpr (std::is_same_v<decltype(value), bool &>) {
                value = text == "S";
            } else if (*key.otherwise == 0) { // takes any text
                value = core::toInt32(core::leadingNumber(text));
            } else {
                const auto number = wholeNumber(text);
                value = number ? *number : throw core::Error(core::Error::TypeMismatch);
            }
        };
        steps.run([&] { std::visit(take, key.member); });
    }
    strValorDefecto = strValorClave(strValorDefecto);
    return steps.ok();
}

void clsFPCampo::Guardar(core::IniContent &ini, const QString &seccion) const
{
    for (const Key &key : keys) {
        const auto text = [&](auto member) -> QString {
            const auto &value = this->*member;
            if constexpr (std::is_same_v<decltype(value), const QString &>)
                return value;
            else if constexpr (std::is_same_v<decltype(value), const bool &>)
                return value ? "S" : "N";
            else
                return QString::number(value);
        };
        ini.set(seccion, key.name, std::visit(text, key.member));
    }
}

QString clsFPCampo::strExtraerValor(const QString &registro) const
{
    const bool placed = lnglongitud > 0 && lngPosicionInicial > 0;
    return placed ? registro.mid(lngPosicionInicial - 1, lnglongitud) : QString();
}

QString clsFPCampo::strValorClave(const QString &valor) const
{
    if (strTipo == "NUM")
        return shortNumber(valor);
    return strTipo == "TXT" ? core::trimmed(core::upper(valor)) : QString();
}

bool clsFPCampo::booValidar(const QString &valor, bool &errorObligatorio, bool &errorTipo) const
{
    bool blank = strTipo == "TXT" && valor.isEmpty();
    errorTipo = false;
    if (strTipo == "NUM") {
        const QString digits = leadingDigits(valor);
        errorTipo = digits.size() < valor.size();
        blank = digits.count(u'0') == digits.size();
    }
    errorObligatorio = booObligatorio && blank;
    return !errorObligatorio && !errorTipo;
}

QString clsFPCampo::strObtenerValorSalida(const Values &valores) const
{
    const core::Value *found = valores.find(core::trimmed(strNombre));
    QString value = found ? core::trimmed(Values::recordText(*found)) : QString();
    if (strTipo == "NUM") {
        const QString digits = leadingDigits(value);
        if (digits.size() < value.size())
            core::notices().inform("Fichero con Formato Personalizado",
                                   "Intenta asignar un valor no numérico '" + value +
                                       "' al campo '" + strNombre +
                                       "'.\nEl valor que será asignado será: '" + digits + "'");
        return core::fit(digits, lnglongitud, core::Side::Right, u'0');
    }
    return strTipo == "TXT" ? core::fit(value, lnglongitud) : value;
}

void clsFPCampo::ObtenerDatosCampo(Values &datos) const
{
    for (const core::Value &value : std::initializer_list<core::Value>{
             lngPosicionInicial, lngPosicionFinal(), lnglongitud, strTipo, strValorDefecto,
             strNombre, strDescripcionCAS, booObligatorio, booClave, lnglongitud,
             booImportable ? "" : "IMPORTACION_OCULTO"})
        datos.add(value);
}

} // namespace files
