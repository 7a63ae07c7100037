#include "DocAdjuntos/F_SECCION.h"

#include "platform/core/notices.h"
#include "platform/core/steps.h"

namespace DocAdjuntos {

using core::inLanguage;
using services::clsDefPantaItem;

void F_SECCION::configured()
{
    if (strPantalla() != u"F_PERSONAS")
        return;
    // The letter belongs to the company of the return.
    if (!escrito_.datos().contribuyente.strNIF.isEmpty())
        campo("NIF", "CONTRIBUYENTE").booDeSalida(true);
    if (escrito_.datos().tipo != Escrito::Recurso) {
        control("fraPanel", 3).visible(false);
        return;
    }
    control("fraPanel", 1).caption(inLanguage("Recurrente", "Errekurtsogilea"));
    caption(inLanguage("Recurrente y representante", "Errekurtsogilea eta ordezkaria"));
    control("lblTitulo").caption(caption());
}

void F_SECCION::left(const clsDefPantaItem &item, bool changed)
{
    if (!changed || strPantalla() != u"F_PERSONAS" || item.strOrigenDato != u"NIF")
        return;
    core::Steps(caption()).run(
        [&] { escrito_.CompletarPersona(*colRegistros()[item.strAsociado]); });
    Mem_Pan();
}

bool F_SECCION::accepted()
{
    if (const auto falta = faltaEn(defPantalla(), colRegistros(), escrito_.objServApp())) {
        core::notices().inform(caption(), falta->strMensaje);
        objAgenteInterface_.ItfSetFocusOrigenDato(*this, defPantalla(), falta->strCampo,
                                                  falta->strRegistro);
        return false;
    }
    QStringList colCampos;
    for (const clsDefPantaItem &item : defPantalla())
        if (item.strAsociado == u"ESCRITO")
            colCampos += item.strOrigenDato;
    return core::Steps(caption()).met([&] { return escrito_.Guardar(colRegistros(), colCampos); });
}

} // namespace DocAdjuntos
