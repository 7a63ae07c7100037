#include "platform/windows/inside.h"
#include "tests/interface/openscreen.h"

#include <QTabWidget>

using services::clsDefMenuItem;

namespace {

// A window with two tabs, a tool bar and a menu of which it has only the first entry.
class Window : public windows::Form {
public:
    Window() : Form("ALTA") {}

protected:
    void load() override
    {
        addMenu("mnuArchivo").add("mnuOpcion", 0);
        area().add<windows::ToolBar>("tbBotonera");
        auto &fichas = area().add<windows::Stack>("tbsFichas", 0, {}, true);
        fichas.add();
        fichas.add();
    }
};

class Menus : public test::OpenScreen {
protected:
    Menus() : OpenScreen("window | ALTA | Alta | Alta") {}

    void SetUp() override
    {
        OpenScreen::SetUp();
        window.show();
    }
    static services::DefMenu menu(const std::vector<std::vector<clsDefMenuItem>> &groups)
    {
        services::DefMenu menu;
        for (const auto &group : groups) {
            menu.add({});
            for (const clsDefMenuItem &item : group)
                menu[menu.count()].add(item);
        }
        return menu;
    }

    Window window;
};

} // namespace

TEST_F(Menus, TabsHaveTheCaptionsOfTheScreen)
{
    services::clsDefPantalla pantalla;
    pantalla.booAddDefPantaItem({.strNombre = "tbsFichas2",
                                 .strControl = "tbsFichas",
                                 .intIndex = 2,
                                 .strTipoControl = "TBS",
                                 .strEtiqueta = "Socios"});
    agent.ItfConfigurarPantalla(window, pantalla);
    const auto *fichas =
        dynamic_cast<QTabWidget *>(windows::Inside::widget(window.control("tbsFichas")));
    ASSERT_NE(fichas, nullptr);
    EXPECT_EQ(fichas->tabText(1), "Socios");
    EXPECT_EQ(machine.notices.count(), 0);
}

TEST_F(Menus, AToolBarHasTheButtonsOfItsView)
{
    const services::DefMenu botones = menu(
        {{{.strAccion = "ABRIR", .strBoton = "abrir", .strVista = "MAIN", .strEtiqueta = "&Abrir"},
          {.strVista = "*", .strEtiqueta = "Sin botón"},
          {.strBoton = "-borrar", .strVista = "LISTA"}}});
    core::Collection<QString> imagenes;
    imagenes.add("warning", "abrir");
    imagenes.add("error", "borrar");
    auto &barra = window.control<windows::ToolBar>("tbBotonera");
    const auto estados = [&] {
        QStringList textos;
        for (const windows::MenuEntry *boton : barra.buttons())
            textos += boton->caption() + (boton->visible() ? boton->enabled() ? "+" : "" : "-");
        return textos.join(' ');
    };
    agent.ItfConfigurarToolBar(barra, botones, imagenes);
    EXPECT_EQ(estados(), "&Abrir+ -+ -");
    EXPECT_EQ(window.control("abrir").tag(), "ABRIR");
    agent.ItfConfigurarToolBar(barra, botones, imagenes, "LISTA");
    EXPECT_EQ(estados(), "&Abrir -+ +");
}

TEST_F(Menus, EntriesAreMadeAndRemovedWhileItRuns)
{
    const auto entrada = [](int index, const char *etiqueta, const char *vista = "*") {
        return clsDefMenuItem{.strControl = "mnuOpcion",
                              .intIndex = index,
                              .strAccion = "VER",
                              .strVista = vista,
                              .strEtiqueta = etiqueta};
    };
    services::DefMenu opciones =
        menu({{}, {entrada(0, "Una"), entrada(1, "Dos"), entrada(2, "Tres", "-")}});
    agent.ItfConfigurarMenuGenerico(window, opciones);
    EXPECT_EQ(window.control("mnuOpcion", 1).caption(), "Dos");
    EXPECT_EQ(window.control("mnuOpcion", 1).tag(), "VER");
    EXPECT_FALSE(window.control("mnuOpcion", 2).visible());
    agent.ItfDescargarMenuGenerico(window, opciones);
    EXPECT_EQ(window.control("mnuOpcion", 0).caption(), "Una");
    EXPECT_EQ(window.findControl("mnuOpcion", 1), nullptr);
}
