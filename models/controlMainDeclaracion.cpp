#include "models/controlMainDeclaracion.h"

#include "general/basVAL_GEN.h"
#include "models/return/content.h"
#include "models/return/import.h"
#include "platform/core/steps.h"
#include "services/clsConexionBD.h"

namespace models {

controlMainDeclaracion::controlMainDeclaracion(services::clsServApp &objSApp)
    : objSApp_(&objSApp), ctrDeclaracion_(objSApp)
{
}

std::shared_ptr<entityDeclaracion> controlMainDeclaracion::Decla()
{
    if (!declaracion_) {
        declaracion_ = std::make_shared<entityDeclaracion>(*objSApp_);
        declaracion_->Crear(&controlDeducciones());
    }
    return declaracion_;
}

bool controlMainDeclaracion::Load(iActividad *actividad, bool booCargarListas)
{
    if (!objWBD())
        return false;
    if (!declaracion_)
        declaracion_ = std::make_shared<entityDeclaracion>(*objSApp_);
    return declaracion_->Load(controlDeducciones(), ctrDeclaracion_.controlDefRegistros(),
                              *objWBD(), actividad, booCargarListas);
}

Guardada controlMainDeclaracion::guardar(iActividad *actividad)
{
    return objWBD() ? Decla()->guardar(ctrDeclaracion_.controlDefRegistros(), *objWBD(), actividad)
                    : Guardada::No;
}

bool controlMainDeclaracion::booCalcular(clsValidacionInforme *informe, iActividad *actividad,
                                         const QString &strTitulo)
{
    return ctrDeclaracion_.booCalcular(*Decla(), informe, actividad, strTitulo);
}

bool controlMainDeclaracion::booCursorConInformacion(const QString &strCursor, bool booRecursivo,
                                                     const Registros &colCursoresLocales,
                                                     bool booVaciar)
{
    return core::Steps("Obtener Contenido Cursor").met([&] {
        const auto *local = colCursoresLocales.find(strCursor);
        return content(local ? *local : Decla()->objRegistro(strCursor), booRecursivo,
                       colCursoresLocales, booVaciar);
    });
}

void controlMainDeclaracion::VolcadoDatosImportacion(const Registros &colRegistro,
                                                     const QString &strCursor, int intIndice)
{
    core::Steps("Volcado Datos Importación").run([&] {
        copyImportData(*Decla(), *colRegistro[strCursor], intIndice);
    });
}

bool controlMainDeclaracion::booTipoNif_Cif(const QString &strValor, QString &strTipo) const
{
    bool formato = false;
    strTipo.clear();
    if (!general::booValidarNif_Cif(strValor, {}, formato))
        return false;
    strTipo = general::booValidarNif_Cif(strValor, "NIF", formato) ? "NIF" : "CIF";
    return true;
}

QString controlMainDeclaracion::strPrimeraLetra()
{
    return core::Steps("StrPrimeraVez").value([&] {
        return core::trimmed(Decla()->objRegistro("DAT_IDEN_EMP_G")->strValor("CIF")).left(1);
    });
}

} // namespace models
