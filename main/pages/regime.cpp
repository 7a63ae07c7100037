#include "general/FuncConversionYColecciones.h"
#include "main/pages/PlantillaPagina.h"
#include "main/pages/hooks.h"
#include "models/identification/identification.h"
#include "models/identification/marks.h"
#include "models/tax/regimes.h"
#include "platform/core/notices.h"

namespace pages {

using services::clsDefPantaItem;
using services::clsRegistro;

namespace {

constexpr int tipoDeEntidad = 91; // the text over the kinds of transparent entity

// The marks restrain one another, and some have values that depend on them.
class Regimen : public Hook {
    void configured(PlantillaPagina &pagina) override { ajustar(pagina); }
    void stored(PlantillaPagina &pagina) override { ajustar(pagina); }

    void ajustar(PlantillaPagina &pagina)
    {
        clsRegistro &regimen = pagina.registro("REG_FIS");
        std::set<QString> marcadas;
        for (const auto &item : *regimen.objDefinicion())
            if (item.kind() == services::kind::Truth && regimen.booValor(item.intIndice))
                marcadas.insert(item.strNombre);
        auto &control = pagina.program().objControlMain();
        marcas_ = models::regimeMarks(*regimen.objDefinicion(), marcadas,
                                      control.Decla()->strModelo(), control.strPrimeraLetra());
        for (const QString &marca : marcadas)
            regimen.booValor(marca, marcas_.ticked.contains(marca));

        if (!marcada("INST_INV_COL"))
            regimen.impValor("INST_INV_COL_POR", 0);
        if (!marcada("ENT_GRP_SOC"))
            regimen.strValor("GRUPO", {});
        clsRegistro &transparente = pagina.registro("TIP_ENT_TRAN");
        if (!marcada("ENT_TRAN_FIS"))
            for (const auto &item : *transparente.objDefinicion())
                transparente.strXValor(item.intIndice, {});
    }

    void shown(PlantillaPagina &pagina) override
    {
        for (const clsDefPantaItem &item : pagina.defPantalla()) {
            if (item.booEsCheckBox())
                pagina.control(item).enabled(marcas_.allowed.contains(item.strOrigenDato));
            else if (item.strAsociado == u"TIP_ENT_TRAN")
                activar(pagina, item, marcada("ENT_TRAN_FIS"));
            else if (item.strOrigenDato == u"GRUPO")
                activar(pagina, item, marcada("ENT_GRP_SOC"));
            else if (item.strOrigenDato == u"INST_INV_COL_POR")
                activar(pagina, item, marcada("INST_INV_COL"));
        }
        pagina.control("lbl", tipoDeEntidad).enabled(marcada("ENT_TRAN_FIS"));
    }

    // A value that depends on a mark. What a transparent entity says of itself is always seen, but
    // for the fields of its dates.
    static void activar(PlantillaPagina &pagina, const clsDefPantaItem &item, bool activo)
    {
        const bool transparente = item.strAsociado == u"TIP_ENT_TRAN";
        windows::Control &control = pagina.control(item);
        control.enabled(activo);
        control.visible(activo || (transparente && item.booEsOptionButton()));
        if (item.strControlEtiqueta.isEmpty())
            return;
        windows::Control &etiqueta = pagina.control(item.strControlEtiqueta, item.intIndexEtiqueta);
        etiqueta.enabled(activo);
        etiqueta.visible(activo || transparente);
    }

    // "Untick all".
    void pressed(PlantillaPagina &pagina, const clsDefPantaItem &) override
    {
        for (const clsDefPantaItem &item : pagina.defPantalla())
            if (item.booEsCheckBox())
                pagina.control<windows::CheckBox>(item).ticked(false);
    }

    bool accepted(PlantillaPagina &pagina) override
    {
        const models::PageContext regimenes(*pagina.program().objControlMain().Decla(),
                                            pagina.strPantalla(), pagina.colRegistros());
        if (!renunciar(pagina, regimenes) || !dejarTransparencia(pagina, regimenes))
            return false;
        for (const QString &registro : models::leftRecords(regimenes))
            regimenes.vaciar(registro, true);
        return true;
    }

    // What the regimes do not admit is deleted, and does not come back with them.
    static bool renunciar(PlantillaPagina &pagina, const models::PageContext &regimenes)
    {
        const auto perdidas = models::notAdmitted(regimenes);
        if (perdidas.empty())
            return true;
        const auto mensaje = [&](const QString &bloque, const QString &codigo) {
            return pagina.program().objServApp().strMensaje(bloque, codigo);
        };
        QString datos;
        for (const models::Item &item : perdidas)
            datos += "\n\n => " + strDato(pagina.registro(item.record), item.name);
        return core::notices().show(
                   {pagina.caption(),
                    mensaje("REG_FIS", "2") + datos + "\n\n" + mensaje("BORRAR", "2"),
                    core::Icon::Question, core::Buttons::YesNo, core::Answer::No}) ==
               core::Answer::Yes;
    }

    static QString strDato(const clsRegistro &registro, const QString &item)
    {
        const auto &definicion = *registro.objDefinicion();
        const auto &defItem = *definicion.objDefItem(item);
        if (defItem.kind() == services::kind::Records)
            return definicion.strDescripcion() + ": " +
                   QString::number(registro.objSubLista(item)->intCount());
        return definicion.strDescripcion() + " - " + defItem.strDescripcion + ": " +
               general::strCurrencyMEM_PAN(registro.curValor(item), true,
                                           defItem.kind() & services::kind::Integer ? 0 : 2, true);
    }

    // Only transparent entities have partners and pass percentages on to them.
    static bool dejarTransparencia(PlantillaPagina &pagina, const models::PageContext &regimenes)
    {
        if (regimenes.holds(models::transparente()) ||
            (!regimenes.booConDatos("SOCIOS") && !regimenes.booConDatos("PORCENTAJE_TRIBUTACION")))
            return true;
        const QString pregunta = pagina.program().objServApp().strMensaje("REG_FIS", "1");
        return core::notices().show({pagina.caption(), pregunta, core::Icon::Question,
                                     core::Buttons::YesNoCancel, core::Answer::No}) ==
               core::Answer::Yes;
    }

    bool marcada(const QString &marca) const { return marcas_.ticked.contains(marca); }

    models::RegimeMarks marcas_;
};

} // namespace

std::unique_ptr<Hook> regimenFiscal()
{
    return std::make_unique<Regimen>();
}

} // namespace pages
