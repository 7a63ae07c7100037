#pragma once

#include "platform/core/text.h"

#include <map>
#include <optional>

namespace registry {

// Reads a text file of lines with "|" between their fields. The first line names the fields; lines
// that begin with "#" are comments. A name with type and width, "CODIGO:N5", declares a field that
// can be searched.
class clsManejadorTxt {
public:
    bool booIniciar(const QString &p_strFichero);
    // The next line; false behind the last one.
    bool LineaInput();
    // Of the current line; empty for an unknown field.
    QString strValor_Campo(const QString &p_strCampo) const;
    // Makes the first line with that value the current one.
    bool booBuscar(const QString &p_strCampo, const QString &p_strValor);

private:
    QStringList campos_;
    QStringList lineas_;
    QStringList valores_;
    qsizetype siguiente_ = 0;
};

// Texts by code, in any letter case.
class clsListaStrings {
public:
    // From a file with the fields "CODIGO" and "DESCRIPCION". The first of equal codes counts.
    bool booIniciar(const QString &p_strNF);
    bool booAddString(const QString &p_strCodigo, const QString &p_strString);
    QString strString(const QString &p_strCodigo) const;

private:
    std::map<QString, QString, core::TextLess> textos_;
};

} // namespace registry
