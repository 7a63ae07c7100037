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
    const char *clave;
    const char *control;
    int index;
    const char *origen;
} CAMPOS[] = {
    {"BENEFICIO", "edText", 0,
     "DEBE_201.RESULTADO DEBE_200.BENEFICIO CTA_NOTEC_200A.BENEFICIO DEBE_200B.BENEFICIO"},
    {"PERDIDA", "edText", 1,
     "HABER_201.RESULTADO HABER_200.PERDIDAS CTA_NOTEC_200A.PERDIDAS HABER_200B.PERDIDAS"},
    {"ACTIVO", "edText", 2,
     "ACTIVO_201.TOTAL ACTIVO_200.TOTAL ACTIVO_200A.TOTAL ACTIVO_200B.TOTAL"},
    {"PASIVO", "edText", 3,
     "PASIVO_201.TOTAL PASIVO_200.TOTAL PASIVO_200A.TOTAL PASIVO_200B.TOTAL"},
    {"REPARTO", "edText", 4,
     "BASE_REPARTO_201.TOTAL BAS_REPARTO_200.TOTAL BASE_REPARTO_200A.TOTAL BAS_REPA_200B.TOTAL"},
    {"DISTRIBUCION", "edText", 5,
     "DISTRIBUCION_201.TOTAL DISTRIBUCION_200.TOTAL DISTRIBUCION_200A.TOTAL "
     "DISTRIBUCION_200B.TOTAL"},
    {"RDO_CONTABLE", "edText", 6, "COR_G.RESULTADO"},
    {"BASE_IMP_PREVIA", "edText", 7, "COR_G.BASE_IMP"},
    {"BASE_LIQUIDABLE", "edText", 8, "LIQ_CUO_EFE_G.BAS_LIQ"},
    {"CUOTA_INTEGRA", "edText", 9, "LIQ_CUO_EFE_G.CUO_INT"},
    {"CUOTA_LIQUIDA", "edText", 10, "LIQ_CUO_EFE_G.CUO_LIQ"},
    {"CUOTA_EFECTIVA", "edText", 11, "LIQ_RDO_G.CUO_EFE"},
    {"CUOTA_EFECTIVA_RP", "edText", 12, "LIQ_RDO_G.CUO_EFE_RED"},
    {"CUOTA_IMPUTABLE", "edText", 13, "LIQ_RDO_G.CUO_EJER_IMP"},
    {"CUOTA_DIFERENCIAL", "edText", 14, "LIQ_RDO_G.CUO_DIFERENCIAL"},
    {"LIQUIDO", "edText", 15, "LIQ_RDO_G.TOTAL"},
    {"NIF", "pnlDato", 0, "DAT_IDEN_EMP_G.CIF"},
    {"NOMBRE", "pnlDato", 1, "DAT_IDEN_EMP_G.APEL_NOM"},
    {"FECHA1", "pnlDato", 2, "DAT_IDEN_DEC_G.FECHA_INI"},
    {"FECHA2", "pnlDato", 3, "DAT_IDEN_DEC_G.FECHA_FIN"},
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

Resumen::Resumen()
{
    for (const QString &modelo : MODELOS)
        colControles_.add({}, modelo);
    for (const auto &campo : CAMPOS)
        for (qsizetype modelo = 0; modelo < MODELOS.size(); ++modelo) {
            const QStringList origenes = QString(campo.origen).split(' ');
            const QString &origen = origenes.value(modelo, origenes[0]);
            Cargar(campo.clave,
                   {campo.control, campo.index, origen.section('.', 0, 0), origen.section('.', 1)},
                   MODELOS[modelo]);
        }
}

core::Collection<Resumen::Campo> *Resumen::campos(const QString &strModelo)
{
    auto *found = colControles_.find(strModelo);
    if (!found)
        core::notices().plain(
            core::inLanguage("No se encuentra la colección de controles correspondiente al "
                             "modelo '%1'.",
                             "Ez da aurkitu '%1' ereduari dagokion kontrolen bilduma.")
                .arg(strModelo));
    return found;
}

void Resumen::Cargar(const QString &strClave, const Campo &campo, const QString &strModelo)
{
    auto *lista = campos(strModelo);
    if (lista && lista->contains(strClave))
        core::notices().inform(
            {}, core::inLanguage("Ya existe el elemento '%1' en la colección de controles del "
                                 "modelo '%2'.",
                                 "'%1' elementua badago '%2' ereduaren kontrolen bilduman.")
                    .arg(strClave, strModelo));
    else if (lista)
        lista->add(campo, strClave);
}

void Resumen::desCargar(const QString &strClave, const QString &strModelo)
{
    auto *lista = campos(strModelo);
    if (lista && !lista->contains(strClave))
        core::notices().inform(
            {}, core::inLanguage("No existe el elemento '%1' en la colección de controles del "
                                 "modelo '%2'.",
                                 "'%1' elementua ez dago '%2' ereduaren kontrolen bilduman.")
                    .arg(strClave, strModelo));
    else if (lista)
        lista->remove(strClave);
}

void Resumen::mostrar(models::entityDeclaracion &declaracion, const windows::Form &formulario)
{
    // Only the ordinary return of a patrimonial company has a quota of its own.
    if (Campo *cuota = colControles_["200"].find("CUOTA_INTEGRA"))
        cuota->strCursor = declaracion.booPatrimonial() ? "LIQ_CUO_EFE_PATR" : "LIQ_CUO_EFE_G";
    const auto *lista = campos(declaracion.strModelo());
    if (!lista)
        return;
    for (const Campo &campo : *lista) {
        const auto registro = buscar(declaracion, campo.strCursor, campo.strCampo);
        formulario.control(campo.control, campo.index)
            .value(registro ? texto(*registro, campo.strCampo) : QString());
    }
}

} // namespace returnwindow
