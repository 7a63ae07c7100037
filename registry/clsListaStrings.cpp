#include "registry/clsListaStrings.h"

#include "general/clsValNumero.h"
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
        lineas_ = core::readLines(p_strFichero);
        if (LineaInput())
            campos_ = std::exchange(valores_, {});
        datos_ = siguiente_;
    });
}

bool clsManejadorTxt::LineaInput()
{
    const auto vacia = [](const QString &linea) {
        return core::blank(linea) || core::trimmed(linea).startsWith(u'#');
    };
    while (!booEOF() && vacia(lineas_[siguiente_]))
        ++siguiente_;
    if (booEOF())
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

double clsManejadorTxt::dblValor_Campo(const QString &p_strCampo) const
{
    general::clsValNumero numero;
    numero.strValor(strValor_Campo(p_strCampo));
    return numero.dblValor_Numerico();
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
        for (siguiente_ = datos_; LineaInput();)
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

QString clsListaStrings::strString(const QString &p_strCodigo)
{
    const auto found = textos_.find(core::trimmed(p_strCodigo));
    booFound_ = found != textos_.end();
    return booFound_ ? found->second : QString();
}

bool clsListaStrings::booExiste(const QString &p_strCodigo)
{
    strString(p_strCodigo);
    return booFound_;
}

} // namespace registry
