#include "ZP200/FuncionesBasicas.h"

#include "platform/core/codepage.h"
#include "platform/core/text.h"

#include <algorithm>

namespace ZP200 {

bool booConvertir_Cadena_HOST(QString &linea)
{
    // By the code of the character in Windows-1252, 16 a line.
    static constexpr char16_t tabla[] = u"                "
                                        u"                "
                                        u" ! #$%& () +,-./"
                                        u"0123456789:;<=>?"
                                        u"@ABCDEFGHIJKLMNO"
                                        u"PQRSTUVWXYZ \\  _"
                                        u" ABCDEFGHIJKLMNO"
                                        u"PQRSTUVWXYZ     "
                                        u"E               "
                                        u"                "
                                        u"  CL Ñ   C    R "
                                        u"                "
                                        u"AAAAAAACEEEEIIII"
                                        u"ÑÑOOOOOX0UUUUYPB"
                                        u"AAAAAAACEEEEIIII"
                                        u"OÑOOOOO/0UUUUYPY";
    static_assert(std::size(tabla) == 256 + 1);
    QString limpia;
    for (const char caracter : core::toAnsi(linea))
        limpia += QChar(tabla[static_cast<unsigned char>(caracter)]);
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
