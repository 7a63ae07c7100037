#pragma once

#include "platform/core/text.h"

#include <map>
#include <unordered_map>

namespace services {
class clsServApp;
}

namespace models {

// The codes of places, activities and the like: tables of the definitions database with a code, its
// Spanish and its Basque text. The record that describes a list bears its name. Each list is read
// once; letter case is ignored.
class clsListasCodigos {
public:
    explicit clsListasCodigos(services::clsServApp &objSApp) : objSApp_(&objSApp) {}

    // Finds the text of a code, or the code of a text: exactly one of them is given, the other one
    // blank. The language is "CAS", or any other one for Basque.
    bool booObtenerValorLista(QString &strCodigo, QString &strDescripcion, const QString &strIdioma,
                              const QString &strLista);
    // Completes a text of which only the beginning was typed, in exactly these letters.
    bool booBuscarDescripcion(QString &strDescripcion, const QString &strIdioma,
                              const QString &strLista);

    // Whether a code exists.
    bool booValidarSiglas(const QString &strCodigo, const QString &strIdioma);
    bool booValidarClavesEstablecimiento(const QString &strCodigo, const QString &strIdioma);
    bool booValidarTipoParaisos(const QString &strCodigo, const QString &strIdioma);
    bool booValidarEpigrafes(const QString &strCodigo, const QString &strIdioma);
    // Whether a name exists.
    bool booValidarMunicipios(const QString &strNombre, const QString &strIdioma);
    // Whether a name or code exists. Provinces and tax havens give their full code back.
    bool booValidarProvincias(const QString &strNombre, QString &strCodigo,
                              const QString &strIdioma);
    bool booValidarPaises(const QString &strNombre, const QString &strCodigo,
                          const QString &strIdioma);
    bool booValidarParaisosFiscales(const QString &strNombre, QString &strCodigo,
                                    const QString &strIdioma);

private:
    using Index = std::unordered_map<QString, QString, core::TextHash, core::TextEqual>;
    struct Lista {
        Index texto[2];  // by code: Spanish, Basque
        Index codigo[2]; // by text
    };
    const Lista &lista(const QString &nombre);
    bool booCodigo(QString strCodigo, const QString &strIdioma, const QString &strLista);
    bool booLugar(QString strNombre, QString &strCodigo, int digitos, const QString &strIdioma,
                  const QString &strLista);

    services::clsServApp *objSApp_;
    std::map<QString, Lista, core::TextLess> listas_;
};

} // namespace models
