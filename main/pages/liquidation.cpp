#include "main/pages/PlantillaPagina.h"
#include "main/pages/frmOTRO_TGRAVAMEN.h"
#include "main/pages/hooks.h"
#include "models/tax/corrections.h"
#include "services/clsListaValores.h"

namespace pages {

using services::clsDefPantaItem;

namespace {

// The return as it is stored: pages follow a change of the regime when they are opened next.
models::PageContext declaracion(const PlantillaPagina &pagina)
{
    return {*pagina.program().objControlMain().Decla(), pagina.strPantalla()};
}

// A value that none of its ticks or options shows is none.
void vaciarSinEleccion(PlantillaPagina &pagina, const QString &strOrigenDato)
{
    const clsDefPantaItem &item = *pagina.defPantalla().objDefItemByOrigenDato(strOrigenDato);
    auto &registro = pagina.registro(item.strAsociado);
    const auto lista = item.objTipoDato->objListaValores();
    if (lista->intIndValorInt(registro.strXValor(strOrigenDato)) == 0)
        registro.strXValor(strOrigenDato, {});
}

void atenuarEtiquetas(PlantillaPagina &pagina, std::initializer_list<const char *> items)
{
    for (const char *item : items)
        pagina.etiqueta(item).enabled(false);
}

class Correcciones : public Hook {
    void configured(PlantillaPagina &pagina) override
    {
        const auto c = declaracion(pagina);
        const bool simplificado = c.holds(models::form("201"));
        for (const auto &correccion : models::REGIME_CORRECTIONS) {
            const bool admitida =
                c.holds(correccion.regime) && (correccion.simplified || !simplificado);
            for (const QString &registro : correccion.records)
                pagina.campo(correccion.item, registro).booDeSalida(!admitida);
        }
        pagina.control("cmdPantalla", 0)
            .enabled(!simplificado && c.holds(models::tfInternacional()));
        pagina.control("cmdPantalla", 2).enabled(!simplificado && c.holds(models::patrimonial()));
    }
};

class CuotaEfectiva : public Hook {
    void configured(PlantillaPagina &pagina) override
    {
        const auto c = declaracion(pagina);
        const bool naviera = c.holds(models::naviera());
        panel(pagina, "BAS_IMP").visible(!naviera);
        panel(pagina, "BAS_IMP_NAV").visible(naviera);

        const bool simplificado = c.holds(models::form("201"));
        if (simplificado) {
            atenuarEtiquetas(pagina, {"SOC_RES", "SOC_NO_RES", "SOC_NO_IDE", "BONF_COOP"});
            panel(pagina, "SOC_RES").enabled(false);
        }
        control(pagina, "OTR_GRAVAMEN_MARCA")
            .enabled(!simplificado && !c.holds(models::transparente()));
        // The limits help whoever tests the deductions.
        for (const char *tope : {"CUO_INT_APLICABLE", "TOPE_OTR_BONF", "TOPE_DBL_IMP",
                                 "TOPE_BONF_ART", "TOPE_DCL", "TOPE_DSL"}) {
            control(pagina, tope).colors(0x008080, {});
            control(pagina, tope).visible(pagina.program().booPruebas());
        }
    }

    void stored(PlantillaPagina &pagina) override { vaciarSinEleccion(pagina, "OTR_GRAVAMEN"); }

    void shown(PlantillaPagina &pagina) override
    {
        const bool otro = pagina.registro("LIQ_CUO_EFE_G").booValor("OTR_GRAVAMEN_MARCA");
        for (const clsDefPantaItem &item : pagina.defPantalla())
            if (item.booEsOptionButton())
                pagina.control(item).visible(otro);
        pagina.control("cmdPantalla", 6).visible(otro);
    }

    // The kind of entity tells its rate.
    void pressed(PlantillaPagina &pagina, const clsDefPantaItem &) override
    {
        const auto opcion = [&](int indice) -> windows::OptionButton & {
            return pagina.control<windows::OptionButton>("opb", indice);
        };
        frmOTRO_TGRAVAMEN dialogo(pagina.program());
        dialogo.intOpcion(opcion(1).chosen() ? 1 : opcion(0).chosen() ? 0 : -1);
        dialogo.show();
        if (dialogo.wait() == windows::espAceptado)
            opcion(dialogo.intOpcion()).chosen(true);
    }

    static windows::Control &control(PlantillaPagina &pagina, const QString &strOrigenDato)
    {
        return pagina.control(*pagina.defPantalla().objDefItemByOrigenDato(strOrigenDato));
    }

    // The panel around an item.
    static windows::Control &panel(PlantillaPagina &pagina, const QString &strOrigenDato)
    {
        return pagina.control("fraPanel",
                              pagina.defPantalla().objDefItemByOrigenDato(strOrigenDato)->intPanel);
    }
};

class Resultado : public Hook {
    void configured(PlantillaPagina &pagina) override
    {
        pagina.campo("TOTAL").weight(windows::Control::Weight::Result);
        pagina.etiqueta("TOTAL").weight(windows::Control::Weight::Result);
        const auto c = declaracion(pagina);
        if (c.holds(models::form("201"))) {
            const auto *porcentaje = pagina.defPantalla().objDefItemByOrigenDato("PORC_EST");
            pagina.control("fraPanel", porcentaje->intPanel).enabled(false);
            atenuarEtiquetas(pagina, {"DEV_ATR_RES"});
        } else if (!c.holds(models::ticked("TRIB_CONJ_EST"))) {
            pagina.control("cmdPantalla", 0).enabled(false);
        }
    }

    void stored(PlantillaPagina &pagina) override { vaciarSinEleccion(pagina, "PORC_RECARGO"); }
};

} // namespace

std::unique_ptr<Hook> correcciones()
{
    return std::make_unique<Correcciones>();
}

std::unique_ptr<Hook> cuotaEfectiva()
{
    return std::make_unique<CuotaEfectiva>();
}

std::unique_ptr<Hook> resultado()
{
    return std::make_unique<Resultado>();
}

} // namespace pages
