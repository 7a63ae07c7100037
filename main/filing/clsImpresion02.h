#pragma once

#include "main/filing/campos.h"
#include "services/clsListaRegistros.h"

namespace filing {

// Makes the records of the return data file that are no boxes, and adds them to its lines. Each
// member answers False, after one message, when a record cannot be made: the file is then useless.
class clsImpresion02 {
public:
    clsImpresion02(const files::clsProcesadorFicheros &objGesFic, QStringList &colLineas)
        : objGesFic_(objGesFic), colLineas_(colLineas)
    {
    }

    // One record a row. The companies of "A08S" are followed by their administrators, which lie in
    // another list of the return.
    bool booGenerarListaRegistros(const QString &strTipo, const services::clsListaRegistros &lista,
                                  const services::clsRegistro &regDeclaracion);
    // The descriptions of a record ("DESC_1"...), one record each.
    bool BooGenerarA09(const services::clsRegistro &registro, const QString &strTipo);
    bool booGenerarA09_Observaciones(const services::clsRegistro &regDeclaracion);
    // Return, company, contact, activities, account, place and date of signing.
    bool BooGenerarA01(const services::clsRegistro &regDeclaracion);
    // The legal representatives, up to the first one with an empty item.
    bool BooGenerarA02(const services::clsRegistro &registro);

private:
    void fila(const QString &strTipo, Campos campos, const services::clsRegistro &registro);

    const files::clsProcesadorFicheros &objGesFic_;
    QStringList &colLineas_;
};

// What the data file holds besides the boxes, in its order: lists, and records with free texts.
// Those that a kind of return lacks are left out.
struct ListaImpresa {
    const char *strNombre;
    const char *strTipo;
};
extern const std::span<const ListaImpresa> LISTAS;

// The table for the records of a list; empty for an unknown type.
Campos camposDeLista(const QString &strTipo);

} // namespace filing
