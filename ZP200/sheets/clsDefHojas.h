#pragma once

#include "printing/objects/clsgestorObjetos.h"

#include <QString>

#include <vector>

namespace ZP200 {

// A value on a sheet, in twips and characters.
struct CampoHoja {
    // Where it comes from: "P" and "B" a box, "S" and "N" an object, "L" a column of a list, "T"
    // the blocks of foreign entities. "B" and "N" are no reason to print a sheet.
    QChar uso;
    int contador = 0;
    int lista = -1; // the list to which a column belongs
    int px = 0;
    int py = 0;
    int longitud = 0;
    QString alineacion;
    QString tipo;

    bool esRazon() const { return uso != u'N' && uso != u'B'; }
};

// A sheet of the official forms: what stands on it, and when it is printed.
struct clsDefHoja {
    struct Lista {
        int contador = 0; // of its first column
        int lineas = 0;
        QString strPaginaSiguiente;
    };

    QString strPagina;   // "20015"
    QString strInternet; // "S" only when filing, "N" only when not
    QString strAnexo;    // "1" to "4"
    QString strEspecial; // a condition, as "SOCIOS"
    bool booApaisada = false;
    std::vector<Lista> colListas;
    std::vector<CampoHoja> colCampos;

    QString strModelo() const { return strPagina.left(3); }
    int intNumero() const { return strPagina.mid(3).toInt(); }
    // The same sheet in Basque: 20215.
    QString strPaginaEuskera() const;
};

// All sheets, from the two installed files that describe them.
class clsDefHojas {
public:
    bool booCargar(const QString &hojas, const QString &impresion,
                   const objects::clsgestorObjetos &gestor);

    // Those of a form in their order, without those that only continue others.
    std::vector<const clsDefHoja *> hojas(const QString &modelo) const;
    const clsDefHoja *buscar(const QString &pagina) const { return colDefHojas_.find(pagina); }

private:
    void cargarCampos(const QString &impresion, const objects::clsgestorObjetos &gestor);

    core::Collection<clsDefHoja> colDefHojas_;
};

} // namespace ZP200
