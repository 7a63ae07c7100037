#include "services/clsTipoPrivado.h"

#include "platform/core/dates.h"
#include "platform/core/numbers.h"
#include "platform/core/text.h"

namespace services {
namespace {

Kind kindOf(const QString &key)
{
    static const struct {
        QStringView key;
        Kind kind;
    } kinds[] = {{u"TX", kind::Text},     {u"NE", kind::Integer}, {u"ND", kind::Decimal},
                 {u"NB", kind::Double},   {u"IM", kind::Amount},  {u"FE", kind::Date},
                 {u"BO", kind::Truth},    {u"OBJ", kind::Object}, {u"REG", kind::Record},
                 {u"LREG", kind::Records}};
    for (const auto &entry : kinds)
        if (entry.key == key)
            return entry.kind;
    return kind::None;
}

// Between 0 and -1 the stored form has no zero before the point.
QString withoutLeadingZero(const QString &number)
{
    return number.startsWith(u"-0.") ? u'-' + number.sliced(2) : number;
}

// Eight digits; a month or day out of its range carries over.
QDate storedDate(const QString &text)
{
    if (text.size() < 6)
        return {};
    bool numbers[3] = {};
    const int year = text.first(4).toInt(&numbers[0]);
    const int month = text.sliced(4, 2).toInt(&numbers[1]);
    const int day = text.last(2).toInt(&numbers[2]);
    return numbers[0] && numbers[1] && numbers[2] ? core::makeDate(year, month, day) : QDate();
}

} // namespace

clsTipoPrivado::clsTipoPrivado(QString strClave, std::shared_ptr<const clsTipoBD> objTipoBD,
                               std::shared_ptr<const DigitosImporte> digitos)
    : strClave_(std::move(strClave)), kind_(kindOf(strClave_)),
      objTipoBD_(objTipoBD ? std::move(objTipoBD) : std::make_shared<const clsTipoBD>()),
      digitos_(std::move(digitos))
{
}

int clsTipoPrivado::bytEnterosImporte() const
{
    return booImporte() && digitos_ ? digitos_->bytEnterosImporte : 0;
}

int clsTipoPrivado::bytDecimalesImporte() const
{
    return booImporte() && digitos_ ? digitos_->bytDecimalesImporte : 0;
}

core::Value clsTipoPrivado::varXValorTo(const QString &strXValor) const
{
    switch (kind_) {
    case kind::Text:
        return strXValor;
    case kind::Integer:
        return core::toInt32(core::leadingNumber(strXValor));
    case kind::Double:
        return core::leadingNumber(strXValor);
    case kind::Amount:
    case kind::Decimal:
        return core::storedAmount(strXValor);
    case kind::Date:
        return storedDate(strXValor);
    case kind::Truth:
        return core::blank(strXValor) ? core::Value() : core::Value(strXValor == u"1");
    default:
        return {};
    }
}

QString clsTipoPrivado::strToXValor(const core::Value &valor) const
{
    switch (kind_) {
    case kind::Text:
        return valor.toText();
    case kind::Integer:
        return QString::number(valor.toInt());
    case kind::Double:
        return withoutLeadingZero(core::plainText(valor.toDouble()));
    case kind::Amount:
    case kind::Decimal:
        return withoutLeadingZero(core::plainText(valor.toCurrency()));
    case kind::Date:
        return valor.isNull() ? QString() : core::dateDigits(valor.toDate());
    case kind::Truth:
        if (valor.isEmpty() || valor.isNull())
            return {};
        return valor.toBool() ? QStringLiteral("1") : QStringLiteral("0");
    default:
        return {};
    }
}

} // namespace services
