#include "registry/clsListaStrings.h"

#include "general/descomponerRegistro.h"
#include "platform/core/steps.h"
#include "platform/core/textfile.h"

#include <algorithm>

namespace registry {

namespace {

// A value as a field of that type and width holds it: numbers with zeros in front, behind their
// sign.
QString justificado(const QString &valor, QChar tipo, int ancho)
{
    if (core::upper(tipo) != u"N")
        return valor.leftJustified(ancho, u' ', true);
    const QString signo = valor.startsWith(u'+') || valor.startsWith(u'-') ? valor.left(1) : "";
    const int cifras = ancho - static_cast<int>(signo.size());
    return signo + valor.sliced(signo.size()).rightJustified(cifras, u'0').right(cifras);
}

} // namespace

bool clsManejadorTxt::booIniciar(const QString &p_strFichero)
{
    *this = {};
    return core::Steps::silent().run([&] {
        for (const QString &linea : core::readLines(p_strFichero))
            if (!core::blank(linea) && !core::trimmed(linea).startsWith(u'#'))
                lineas_ += linea;
        if (LineaInput())
            campos_ = valores_;
    });
}

bool clsManejadorTxt::LineaInput()
{
    if (siguiente_ >= lineas_.size())
        return false;
    valores_ = general::descomponerRegistro(lineas_[siguiente_++], "|");
    return true;
}

QString clsManejadorTxt::strValor_Campo(const QString &p_strCampo) const
{
    for (qsizetype campo = 0; campo < campos_.size(); ++campo)
        if (core::sameText(campos_[campo].section(u':', 0, 0), p_strCampo))
            return valores_.value(campo);
    return {};
}

bool clsManejadorTxt::booBuscar(const QString &p_strCampo, const QString &p_strValor)
{
    const auto campo = std::ranges::find_if(campos_, [&](const QString &uno) {
        return core::sameText(uno.section(u':', 0, 0), p_strCampo);
    });
    const QString formato = campo == campos_.end() ? QString() : campo->section(u':', 1);
    const int ancho = formato.mid(1).toInt();
    const auto clave = [&](const QString &valor) {
        return justificado(valor, formato.front(), ancho);
    };
    if (ancho > 0)
        for (siguiente_ = 1; LineaInput();)
            if (clave(strValor_Campo(p_strCampo)) == clave(p_strValor))
                return true;
    return false;
}

bool clsListaStrings::booIniciar(const QString &p_strNF)
{
    textos_.clear();
    clsManejadorTxt lector;
    if (!lector.booIniciar(p_strNF))
        return false;
    while (lector.LineaInput())
        booAddString(lector.strValor_Campo("CODIGO"), lector.strValor_Campo("DESCRIPCION"));
    return true;
}

bool clsListaStrings::booAddString(const QString &p_strCodigo, const QString &p_strString)
{
    return !core::blank(p_strCodigo) && textos_.try_emplace(p_strCodigo, p_strString).second;
}

QString clsListaStrings::strString(const QString &p_strCodigo) const
{
    const auto found = textos_.find(core::trimmed(p_strCodigo));
    return found == textos_.end() ? QString() : found->second;
}

} // namespace registry
