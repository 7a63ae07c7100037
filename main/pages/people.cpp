// The windows that name persons and entities, and the pages of their lists.
#include "main/pages/hooks.h"
#include "main/pages/places.h"
#include "platform/core/notices.h"
#include "platform/windows/table.h"

namespace pages {

using services::clsDefPantaItem;
using windows::CheckBox;

namespace {

// Which of these items the window shows.
const clsDefPantaItem *suya(const PlantillaPagina &pagina,
                            std::initializer_list<const char *> items)
{
    for (const char *item : items)
        if (const auto *encontrada = pagina.defPantalla().objDefItemByOrigenDato(item))
            return encontrada;
    return nullptr;
}

QString mensaje(const PlantillaPagina &pagina, const char *codigo)
{
    return pagina.program().objServApp().strMensaje("PERSONA", codigo);
}

// A resident lives in a province, anybody else in a country; and his number tells whether he is a
// person.
class Persona : public Hook {
protected:
    // Most are residents: who adds them types their number first, not the tick above it.
    void configured(PlantillaPagina &pagina) override
    {
        pagina.control(*suya(pagina, {"NIF", "CIF"})).focus();
    }

    void shown(PlantillaPagina &pagina) override
    {
        const bool fuera = noResidente(pagina);
        const QString nombre = mensaje(pagina, fuera ? "2" : "1");
        pagina.etiqueta("PROVINCIA").caption(nombre);
        auto &lugar = pagina.campo("PROVINCIA");
        lugar.strDescripcion(nombre);
        auto &tipos = pagina.program().objServApp();
        lugar.objTipo(tipos.objGetTipo(fuera ? "PAIS" : "PROVINCIA"));
        numero(pagina);
        if (const auto *persona = suya(pagina, {"FJ", "F_J"})) {
            auto &campo = pagina.control<interface::edText>(*persona);
            campo.booDeSalida(!fuera);
            campo.buttonVisible(fuera);
        }
        if (const auto *sujeta = suya(pagina, {"MARCA_SUJ_PAS"}))
            pagina.control(*sujeta).enabled(fuera);
    }

    // Mostly the number stands there before anybody tells whose it is.
    void changed(PlantillaPagina &pagina, const clsDefPantaItem &) override
    {
        numero(pagina).releer();
    }

    void left(PlantillaPagina &pagina, const clsDefPantaItem &item, bool) override
    {
        if (item.strOrigenDato == u"PROVINCIA")
            completarLugar(pagina, item, noResidente(pagina) ? "LISTAPAISES" : "LISTAPROVINCIAS");
        else if (item.strOrigenDato == u"PARTICIPACION" &&
                 pagina.registro(item.strAsociado).booVacio(item.strOrigenDato))
            core::notices().inform(pagina.caption(), mensaje(pagina, "3"));
    }

private:
    // That of a non-resident is taken as it is typed.
    static interface::edText &numero(const PlantillaPagina &pagina)
    {
        const bool fuera = noResidente(pagina);
        auto &campo = pagina.control<interface::edText>(*suya(pagina, {"NIF", "CIF"}));
        campo.objTipo(pagina.program().objServApp().objGetTipo(fuera ? "NIF_EXTRANJERO" : "NIF"));
        campo.Caracteres(fuera ? interface::carTodos : interface::carSinSignos);
        return campo;
    }

    static bool noResidente(const PlantillaPagina &pagina)
    {
        const auto *marca = suya(pagina, {"MARCA", "MARCA_NO_RESI"});
        return marca && pagina.control<CheckBox>(*marca).ticked();
    }
};

// Its key tells whether somebody lets the place, and for a rent or not.
class Establecimiento : public Persona {
    // What the key asks for is there before the Tab key leaves it.
    void configured(PlantillaPagina &pagina) override
    {
        pagina.campo("CLAVE").onChange = [&pagina] { mostrarPaneles(pagina); };
    }

    void shown(PlantillaPagina &pagina) override
    {
        Persona::shown(pagina);
        mostrarPaneles(pagina);
    }

    static void mostrarPaneles(PlantillaPagina &pagina)
    {
        const QString clave = core::trimmed(pagina.campo("CLAVE").text());
        if (!QStringList{"", "PR", "CE", "AR"}.contains(clave))
            return;
        panel(pagina, "NIF").visible(clave == u"CE" || clave == u"AR");
        panel(pagina, "IMPORTE_ALQ").visible(clave == u"AR");
        pagina.fit();
    }

    void left(PlantillaPagina &pagina, const clsDefPantaItem &item, bool changed) override
    {
        if (item.strOrigenDato == u"PROVINCIA_EST")
            completarLugar(pagina, item, "LISTAPROVINCIAS");
        else
            Persona::left(pagina, item, changed);
    }

    static windows::Control &panel(PlantillaPagina &pagina, const char *item)
    {
        return pagina.control("fraPanel",
                              pagina.defPantalla().objDefItemByOrigenDato(item)->intPanel);
    }
};

// Either there are rows, or it is ticked that there is nothing to tell.
class Relacion : public Hook {
    void shown(PlantillaPagina &pagina) override
    {
        pagina.controlDe("MARCA").enabled(pagina.control<windows::Table>("lsv").count() == 0);
    }
};

class Establecimientos : public Relacion {
    bool adding(PlantillaPagina &pagina, const clsDefPantaItem &) override
    {
        if (!pagina.registro("REL_EST_G").booValor("MARCA"))
            return true;
        core::notices().inform(pagina.caption(),
                               pagina.program().objServApp().strMensaje("REL_EST_G", "8"));
        return false;
    }
};

// Groupings know all their partners.
class Socios : public Hook {
    void shown(PlantillaPagina &pagina) override
    {
        const auto &regimen = pagina.registro("REG_FIS");
        if (regimen.booValor("UTE") || regimen.booValor("AIE") || regimen.booValor("AEIE"))
            pagina.controlDe("MARCA_PORC_SOCIOS").enabled(false);
    }
};

} // namespace

std::unique_ptr<Hook> persona()
{
    return std::make_unique<Persona>();
}

std::unique_ptr<Hook> establecimiento()
{
    return std::make_unique<Establecimiento>();
}

std::unique_ptr<Hook> establecimientos()
{
    return std::make_unique<Establecimientos>();
}

std::unique_ptr<Hook> relacion()
{
    return std::make_unique<Relacion>();
}

std::unique_ptr<Hook> socios()
{
    return std::make_unique<Socios>();
}

} // namespace pages
