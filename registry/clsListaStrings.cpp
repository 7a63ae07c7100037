#include "registry/clsListaStrings.h"

#include "general/descomponerRegistro.h"
#include "platform/core/steps.h"
#include "platform/core/textfile.h"

namespace registry {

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
        if (core::sameText(campos_[campo], p_strCampo))
            return valores_.value(campo);
    return {};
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
