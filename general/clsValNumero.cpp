#include "general/clsValNumero.h"

#include "platform/core/numbers.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"

#include <algorithm>
#include <cmath>

namespace general {

void clsValNumero::strValor(const QString &text)
{
    start(text);
    found_ = {};
    if (text.isEmpty())
        return;

    core::Steps steps("Analizar", core::Steps::Box::Numbered);
    int error = 100;
    Found found;
    steps.run([&] { error = analyse(found); });
    if (error != 0) {
        refuse(error);
        return;
    }
    found_ = found;
    accept(true);
}

void clsValNumero::strSeparadores_Decimales_Validos(const QString &separators)
{
    separators_ = separators;
    strValor(QString(strValor()));
}

int clsValNumero::analyse(Found &found) const
{
    QStringView rest = strValor();
    if (!core::isDigit(rest.front())) {
        if (!QStringView(u"+- ").contains(rest.front()))
            return 1;
        found.sign = rest.front();
        rest = rest.sliced(1);
    }

    const auto end = std::find_if_not(rest.begin(), rest.end(), core::isDigit);
    QStringView whole = rest.first(end - rest.begin());
    rest = rest.sliced(whole.size());
    while (whole.size() > 1 && whole.startsWith(u'0')) {
        whole = whole.sliced(1);
        ++found.leadingZeros;
    }
    found.whole = whole.toString();
    found.wholeValue = core::leadingNumber(whole);

    found.separator = " ";
    if (rest.isEmpty())
        return 0;
    if (!separators_.isEmpty() && !separators_.contains(rest.front()))
        return 2;
    found.separator = rest.front();
    found.decimals = rest.sliced(1).toString();
    if (!core::allDigits(found.decimals))
        return 3;
    found.decimalsValue = core::leadingNumber(found.decimals);
    return 0;
}

bool clsValNumero::booEs_Cero() const
{
    return booFmt_Correcto() && found_.wholeValue == 0 && found_.decimalsValue == 0;
}

QString clsValNumero::strEntero_con_miles(const QString &separator) const
{
    return core::groupDigits(found_.whole, separator.left(1));
}

double clsValNumero::dblValor_Numerico() const
{
    const double size =
        found_.decimalsValue / std::pow(10.0, intNum_Decimales()) + found_.wholeValue;
    return booNegativo() ? -size : size;
}

} // namespace general
