#include "main/pages/PlantillaLista.h"

#include "general/FuncConversionYColecciones.h"
#include "platform/core/steps.h"

namespace pages {

using core::inLanguage;

namespace {

enum Boton { Nuevo, Modificar, Borrar, Salir };

} // namespace

void PlantillaLista::addCommands()
{
    hacerListas();
    const auto deLista = [this](Boton index, const char *comando, const QString &texto) {
        lista().boton(comando, addButton("cmd", index, texto, {}));
    };
    deLista(Nuevo, "NUEVO", inLanguage("&Nuevo", "&Berria"));
    deLista(Modificar, "MODIFICAR", inLanguage("&Modificar", "&Aldatu"));
    deLista(Borrar, "BORRAR", inLanguage("&Borrar", "&Ezabatu"));
    addButton("cmdImprimir", 0, inLanguage("&Imprimir listado", "I&nprimatu zerrenda"), [this] {
        lista().imprimir();
    }).icon("printer");
    auto &fin = addButton("cmd", Salir, inLanguage("&Salir", "&Irten"), [this] { salir(); });
    fin.answersEscape();
    lista().ofrecer(fin);
}

// A field that holds nothing else tells how many rows there are.
void PlantillaLista::shown()
{
    for (const services::clsDefPantaItem &item : defPantalla())
        if (item.booEsTextBox() && item.strOrigenDato.isEmpty())
            control<interface::edText>(item).text(
                general::strCurrencyMEM_PAN(lista().intCount(), true, 0, true));
    PlantillaPagina::shown();
}

void PlantillaLista::salir()
{
    const bool guardado = Guardar();
    Mem_Pan();
    // It keeps the focus unless a fault has a field.
    core::Steps("CMD_CLICK").run([&] { lista().focus(); });
    if (guardado)
        accept();
}

// The page may have ended without anybody leaving it.
void PlantillaLista::closed()
{
    if (Estado() == windows::espAceptado)
        Guardar();
}

} // namespace pages
