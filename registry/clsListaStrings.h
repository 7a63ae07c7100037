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
    // Whether nothing follows the current line, not even a comment.
    bool booEOF() const { return siguiente_ >= lineas_.size(); }
    // Of the current line; empty for an unknown field.
    QString strValor_Campo(const QString &p_strCampo) const;
    // 0 unless it is a number.
    double dblValor_Campo(const QString &p_strCampo) const;
    // Makes the first line with that value the current one.
    bool booBuscar(const QString &p_strCampo, const QString &p_strValor);

private:
    QStringList campos_;
    QStringList lineas_;
    QStringList valores_;
    qsizetype siguiente_ = 0;
    qsizetype datos_ = 0; // the line behind that with the names
};

// Texts by code, in any letter case.
class clsListaStrings {
public:
    // From a file with the fields "CODIGO" and "DESCRIPCION". The first of equal codes counts.
    bool booIniciar(const QString &p_strNF);
    bool booAddString(const QString &p_strCodigo, const QString &p_strString);
    QString strString(const QString &p_strCodigo);
    bool booExiste(const QString &p_strCodigo);
    // Whether the last code that was asked for is there.
    bool booFound() const { return booFound_; }
    int intCount() const { return static_cast<int>(textos_.size()); }

private:
    std::map<QString, QString, core::TextLess> textos_;
    bool booFound_ = false;
};

} // namespace registry
