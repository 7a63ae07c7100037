#include "models/frame/places.h"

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

} // namespace models
