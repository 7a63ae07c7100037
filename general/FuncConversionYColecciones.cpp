#include "general/FuncConversionYColecciones.h"

#include "platform/core/dates.h"
#include "platform/core/numbers.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"

#include <QRegularExpression>

#include <algorithm>

namespace general {

core::Currency curRedondear(core::Currency importe, int decimales)
{
    return core::Steps("Redondear").value([&] {
        return core::Decimal(importe).rounded(std::clamp(decimales, 0, 4)).toCurrency();
    });
}

static QString numero(core::Currency importe, int decimales, const QString &miles,
                      const QString &coma)
{
    const int lugares = std::clamp(decimales, 0, 4);
    const core::Currency redondeado = curRedondear(importe, lugares);
    const core::Decimal cifras(redondeado);
    QString texto = redondeado < core::Currency() ? "-" : "";
    texto += core::groupDigits(cifras.whole, miles);
    if (lugares > 0)
        texto += coma + core::fit(cifras.fraction, lugares, core::Side::Left, u'0');
    return texto;
}

QString strCurrencyMEM_PAN(core::Currency importe, bool miles, int decimales, bool mostrarCero)
{
    if (importe == core::Currency() && !mostrarCero)
        return {};
    return numero(importe, decimales, miles ? "." : "", ",");
}

QString strCurrencyMEM_FIC(core::Currency importe, int decimales)
{
    return importe == core::Currency() ? QString() : numero(importe, decimales, "", ".");
}

QString strFormatearFecha(const QString &texto)
{
    static const QRegularExpression separador("[-/.]");
    const QString fecha = core::trimmed(texto);
    const bool seguidos = core::allDigits(fecha) && (fecha.size() == 6 || fecha.size() == 8);
    const QStringList partes = seguidos ? QStringList{fecha.left(2), fecha.mid(2, 2), fecha.mid(4)}
                                        : fecha.split(separador);
    if (partes.size() != 3)
        return {};
    int ano = partes[2].toInt();
    if (ano < 100)
        ano += ano <= 50 ? 2000 : 1900;
    const QDate dia(ano, partes[1].toInt(), partes[0].toInt());
    return partes[2].isEmpty() || ano > 9999 ? QString() : core::fullDate(dia).replace(u'/', u'-');
}

QString strFechaDDMMYYYY_YYYYMMDD(const QString &texto)
{
    const QString fecha = core::trimmed(texto);
    return fecha.size() == 8 ? fecha.mid(4) + fecha.mid(2, 2) + fecha.left(2) : QString();
}

qint32 lngPAN_MEM(const QString &texto)
{
    return core::Steps("PAN->MEM (long)").value([&] {
        return core::toInt32(core::leadingNumber(texto));
    });
}

bool booPAN_MEM(const QString &texto)
{
    return core::sameText(core::trimmed(texto), u"S");
}

} // namespace general
