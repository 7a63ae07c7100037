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

core::Currency curPAN_MEM(const QString &texto, int decimales)
{
    static const QRegularExpression otros("[^0-9]");
    const QString numero = core::trimmed(texto);
    const qsizetype coma = numero.indexOf(u',');
    core::Decimal cifras(0);
    cifras.negative = numero.startsWith(u'-');
    cifras.whole += numero.left(coma).remove(otros);
    if (coma >= 0)
        cifras.fraction = numero.sliced(coma).remove(otros).left(4);
    return core::Steps("PAN->MEM (currency)").value([&] {
        return cifras.rounded(std::clamp(decimales, 0, 4)).toCurrency();
    });
}

core::Currency curBAS_MEM(const QString &texto, int decimales)
{
    QString pantalla = texto;
    if (const qsizetype punto = pantalla.lastIndexOf(u'.'); punto >= 0)
        pantalla[punto] = u',';
    return curPAN_MEM(pantalla, decimales);
}

core::Currency curTextoACurrency(const QString &texto)
{
    return curPAN_MEM(QString(texto).replace(u'.', u','), 2);
}

core::Currency curFIC_MEM(const QString &texto)
{
    return core::Currency::scaled(curTextoACurrency(texto).scaled() / 100);
}

QString strQuitarDecimalesYMiles(QString texto)
{
    return texto.remove(u'.').remove(u',');
}

QString strFormatearFecha(const QString &texto, QChar separador, Meses meses)
{
    static const QRegularExpression separadores("[-/.]");
    const QString fecha = core::trimmed(texto);
    const bool seguidos = core::allDigits(fecha) && (fecha.size() == 6 || fecha.size() == 8);
    const QStringList partes = seguidos ? QStringList{fecha.left(2), fecha.mid(2, 2), fecha.mid(4)}
                                        : fecha.split(separadores);
    if (partes.size() != 3 || partes[2].isEmpty())
        return {};
    const int dia = partes[0].toInt();
    const int mes = partes[1].toInt();
    int ano = partes[2].toInt();
    if (ano < 100)
        ano += ano <= 50 ? 2000 : 1900;
    const bool existe = meses == Meses::Calendario
                            ? QDate::isValid(ano, mes, dia)
                            : dia >= 1 && dia <= 31 && mes >= 1 && mes <= 12 && ano >= 1;
    if (!existe || ano > 9999)
        return {};
    const auto cifras = [](int parte, int ancho) {
        return QString::number(parte).rightJustified(ancho, u'0');
    };
    return cifras(dia, 2) + separador + cifras(mes, 2) + separador + cifras(ano, 4);
}

QString strFormatearHora(const QString &texto)
{
    static const QRegularExpression otros("[^0-9:]");
    const QString hora = QString(texto).remove(otros);
    const QStringList partes = hora.split(u':');
    if (hora.isEmpty() || partes.size() > 3)
        return {};
    const auto parte = [&](int i) {
        const QString cifras = partes.value(i);
        bool cabe = true;
        const int numero = cifras.toInt(&cabe);
        return cabe || cifras.isEmpty() ? numero : -1;
    };
    return QTime(parte(0), parte(1), parte(2)).toString("HH:mm:ss");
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

bool booMarcado(const QString &texto)
{
    return booPAN_MEM(texto) || core::sameText(core::trimmed(texto), u"X");
}

} // namespace general
