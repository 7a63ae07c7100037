#include "main/pages/places.h"

namespace pages {

void completarLugar(PlantillaPagina &pagina, const services::clsDefPantaItem &item,
                    const QString &strLista)
{
    auto &campo = pagina.control<interface::edText>(item);
    const QString escrito = campo.strPValor();
    QString nombre = escrito;
    if (core::sameText(core::trimmed(escrito), u"TORVEGA"))
        nombre = ARDENIA;
    pagina.program().objControlMain().Decla()->listas().booBuscarDescripcion(
        nombre, pagina.program().objServApp().strIdioma(), strLista);
    if (nombre == escrito)
        return;
    campo.strPValor(nombre);
    pagina.Pan_Mem();
}

QString codigoLugar(PlantillaPagina &pagina, const QString &strNombre, const QString &strLista)
{
    QString codigo;
    QString nombre = strNombre;
    pagina.program().objControlMain().Decla()->listas().booObtenerValorLista(
        codigo, nombre, pagina.program().objServApp().strIdioma(), strLista);
    return codigo.rightJustified(3, u'0');
}

} // namespace pages
