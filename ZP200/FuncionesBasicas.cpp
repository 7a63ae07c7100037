#include "ZP200/FuncionesBasicas.h"

#include "general/General.h"
#include "platform/core/codepage.h"
#include "platform/core/text.h"

#include <algorithm>

namespace ZP200 {

bool booConvertir_Cadena_HOST(QString &linea)
{
    QString limpia = general::strNormalizarCadenaANSI(core::ansiText(linea)).replace(u'*', u' ');
    linea.swap(limpia);
    return linea.size() == limpia.size();
}

bool booCero(const QString &numero)
{
    return std::ranges::none_of(numero, [](QChar cifra) { return cifra >= u'1' && cifra <= u'9'; });
}

QString Version::texto() const
{
    const QString corta = QString("%1.%2").arg(mayor).arg(menor);
    return borrador() ? corta + QString(".%1").arg(revision) : corta;
}

QString strVersionAplicacion(const Version &version, bool booKva, const QString &sufijo)
{
    return u'V' + version.texto() + (booKva ? " 1" : " 2") +
           (core::blank(sufijo) ? QString() : u'-' + sufijo);
}

} // namespace ZP200
