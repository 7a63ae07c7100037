#include "services/clsTipoBD.h"

#include "platform/core/text.h"

namespace services {

QString clsTipoBD::strXtoSQLValor(const QString &strXValor) const
{
    if (core::blank(strXValor))
        return QStringLiteral("NULL");
    if (strClave_ == u"TX")
        return u'\'' + QString(strXValor).replace(u'\'', QStringLiteral("''")) + u'\'';
    if (strClave_ == u"NE")
        return strXValor;
    if (strClave_ == u"ND" || strClave_ == u"NB") {
        const qsizetype comma = strXValor.indexOf(u',');
        return comma < 0 ? strXValor : QString(strXValor).replace(comma, 1, u'.');
    }
    return QStringLiteral("Error: tipo ") + strClave_;
}

core::Value clsTipoBD::varXtoSQLValor(const QString &strXValor) const
{
    if (core::blank(strXValor))
        return {};
    if (strClave_ == u"TX")
        return strXValor;
    bool ok = false;
    const double number = strXtoSQLValor(strXValor).toDouble(&ok);
    return ok ? number : throw core::Error(core::Error::TypeMismatch);
}

} // namespace services
