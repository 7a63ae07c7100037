#include "models/frame/places.h"

#include "models/frame/context.h"
#include "services/clsServApp.h"

namespace models {

QString codigoLugar(entityDeclaracion &declaracion, const QString &strNombre,
                    const QString &strLista, const QString &strDesconocido)
{
    QString codigo;
    QString nombre = strNombre;
    declaracion.listas().booObtenerValorLista(codigo, nombre, declaracion.objSApp().strIdioma(),
                                              strLista);
    return codigo.isEmpty() ? strDesconocido : codigo;
}

void codigoLugar(entityDeclaracion &declaracion, services::clsRegistro &registro,
                 const QString &itemNombre, const QString &itemCodigo, const QString &strLista,
                 const QString &strDesconocido)
{
    const QString nombre = registro.strValor(itemNombre);
    if (!core::blank(nombre))
        registro.strValor(itemCodigo, codigoLugar(declaracion, nombre, strLista, strDesconocido));
}

Items::Check listed(int code, Lookup lookup)
{
    return [=](const PageContext &c, const QString &item) -> Finding {
        auto &declaracion = c.declaracion();
        return lookup(declaracion.listas(), c.registro().strValor(item),
                      declaracion.objSApp().strIdioma())
                   ? 0
                   : code;
    };
}

bool provincia(clsListasCodigos &listas, const QString &nombre, const QString &idioma)
{
    QString codigo;
    return listas.booValidarProvincias(nombre, codigo, idioma);
}

bool pais(clsListasCodigos &listas, const QString &nombre, const QString &idioma)
{
    return listas.booValidarPaises(nombre, {}, idioma);
}

} // namespace models
