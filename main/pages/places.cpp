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

bool booEsLugar(const services::clsTipoPublico *tipo)
{
    static const QStringList listas = {"LISTAPROVINCIAS", "LISTAMUNICIPIOS", "LISTAPAISES",
                                       "LISTAPARAISOS"};
    return tipo && tipo->booTieneTablaValores() && listas.contains(tipo->strTablaValores());
}

} // namespace pages
