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
    addButton("cmd", Nuevo, inLanguage("&Nuevo", "&Berria"), {});
    addButton("cmd", Modificar, inLanguage("&Modificar", "&Aldatu"), {});
    addButton("cmd", Borrar, inLanguage("&Borrar", "&Ezabatu"), {});
    addButton("cmdImprimir", 0, inLanguage("&Imprimir listado", "I&nprimatu zerrenda"), [this] {
        lista().imprimir();
    }).icon("printer");
    addButton("cmd", Salir, inLanguage("&Salir", "&Irten"), [this] { salir(); }).answersEscape();
}

void PlantillaLista::configured()
{
    PlantillaPagina::configured();
    const auto boton = [this](int index) -> windows::Button & {
        return control<windows::Button>("cmd", index);
    };
    lista().boton("NUEVO", boton(Nuevo));
    lista().boton("MODIFICAR", boton(Modificar));
    lista().boton("BORRAR", boton(Borrar));
    lista().ofrecer(boton(Salir));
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
