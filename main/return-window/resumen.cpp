#include "main/return-window/resumen.h"

#include "general/KVG_COMUN.h"
#include "models/return/entityDeclaracion.h"
#include "platform/core/dates.h"
#include "platform/core/log.h"
#include "platform/core/notices.h"
#include "platform/windows/form.h"
#include "services/clsDefRegistro.h"
#include "services/clsServApp.h"

namespace returnwindow {

using services::clsRegistro;

namespace {

const QStringList MODELOS = {"201", "200", "200A", "200B"};

// The item that each field shows: one for each form, or one for all.
const struct {
    const char *control;
    int index;
    const char *origen;
} CAMPOS[] = {
    {"edText", 0,
     "DEBE_201.RESULTADO DEBE_200.BENEFICIO CTA_NOTEC_200A.BENEFICIO DEBE_200B.BENEFICIO"},
    {"edText", 1,
     "HABER_201.RESULTADO HABER_200.PERDIDAS CTA_NOTEC_200A.PERDIDAS HABER_200B.PERDIDAS"},
    {"edText", 2, "ACTIVO_201.TOTAL ACTIVO_200.TOTAL ACTIVO_200A.TOTAL ACTIVO_200B.TOTAL"},
    {"edText", 3, "PASIVO_201.TOTAL PASIVO_200.TOTAL PASIVO_200A.TOTAL PASIVO_200B.TOTAL"},
    {"edText", 4,
     "BASE_REPARTO_201.TOTAL BAS_REPARTO_200.TOTAL BASE_REPARTO_200A.TOTAL BAS_REPA_200B.TOTAL"},
    {"edText", 5,
     "DISTRIBUCION_201.TOTAL DISTRIBUCION_200.TOTAL DISTRIBUCION_200A.TOTAL "
     "DISTRIBUCION_200B.TOTAL"},
    {"edText", 6, "COR_G.RESULTADO"},
    {"edText", 7, "COR_G.BASE_IMP"},
    {"edText", 8, "LIQ_CUO_EFE_G.BAS_LIQ"},
    {"edText", 9, "LIQ_CUO_EFE_G.CUO_INT"},
    {"edText", 10, "LIQ_CUO_EFE_G.CUO_LIQ"},
    {"edText", 11, "LIQ_RDO_G.CUO_EFE"},
    {"edText", 12, "LIQ_RDO_G.CUO_EFE_RED"},
    {"edText", 13, "LIQ_RDO_G.CUO_EJER_IMP"},
    {"edText", 14, "LIQ_RDO_G.CUO_DIFERENCIAL"},
    {"edText", 15, "LIQ_RDO_G.TOTAL"},
    {"pnlDato", 0, "DAT_IDEN_EMP_G.CIF"},
    {"pnlDato", 1, "DAT_IDEN_EMP_G.APEL_NOM"},
    {"pnlDato", 2, "DAT_IDEN_DEC_G.FECHA_INI"},
    {"pnlDato", 3, "DAT_IDEN_DEC_G.FECHA_FIN"},
};

// None, with a line in the log, while the page that brings it is not defined.
std::shared_ptr<clsRegistro> buscar(models::entityDeclaracion &declaracion,
                                    const QString &strCursor, const QString &strCampo)
{
    const auto &rutas = declaracion.objSApp().colRutasDeclaracion();
    const auto registro =
        rutas && rutas->contains(strCursor) ? declaracion.objRegistro(strCursor) : nullptr;
    if (registro && registro->objDefinicion()->booExisteItem(strCampo))
        return registro;
    core::log("summary: " + strCursor + '.' + strCampo + " is not defined");
    return nullptr;
}

QString texto(const clsRegistro &registro, const QString &strCampo)
{
    if (registro.strXValor(strCampo).isEmpty())
        return {};
    switch (registro.objDefinicion()->objDefItem(strCampo)->kind()) {
    case services::kind::Amount:
        return general::strCurrencyVAL_PAN(registro.curValor(strCampo), "E");
    case services::kind::Date:
        return core::fullDate(registro.datValor(strCampo));
    default:
        return registro.strXValor(strCampo);
    }
}

} // namespace

void mostrarResumen(models::entityDeclaracion &declaracion, const windows::Form &formulario)
{
    const qsizetype modelo = MODELOS.indexOf(declaracion.strModelo());
    if (modelo < 0) {
        core::notices().plain(
            core::inLanguage("No se encuentra la colección de controles correspondiente al "
                             "modelo '%1'.",
                             "Ez da aurkitu '%1' ereduari dagokion kontrolen bilduma.")
                .arg(declaracion.strModelo()));
        return;
    }
    for (const auto &campo : CAMPOS) {
        const QStringList origenes = QString(campo.origen).split(' ');
        const QString &origen = origenes.value(modelo, origenes[0]);
        QString strCursor = origen.section('.', 0, 0);
        const QString strCampo = origen.section('.', 1);
        // Only the ordinary return of a patrimonial company has a quota of its own.
        if (strCampo == u"CUO_INT" && MODELOS[modelo] == u"200" && declaracion.booPatrimonial())
            strCursor = "LIQ_CUO_EFE_PATR";
        const auto registro = buscar(declaracion, strCursor, strCampo);
        formulario.control(campo.control, campo.index)
            .value(registro ? texto(*registro, strCampo) : QString());
    }
}

} // namespace returnwindow
