#include "main/return-window/boundaryMainDeclaracion.h"

#include "main/catalogue/clsGestorDeclaraciones.h"
#include "main/return-window/frmActividad.h"
#include "main/startup/Mainbas.h"
#include "main/startup/boundaryMain.h"
#include "platform/core/notices.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"
#include "platform/windows/pointer.h"

namespace returnwindow {

using core::inLanguage;
using models::entityDeclaracion;
using services::clsConexionBD;

namespace {

// The window of the work that is done here; the texts are those of the block "ACTIVIDAD".
class Actividad : public frmActividad {
public:
    Actividad(startup::Mainbas &programa, const QString &strTitulo) : programa_(programa)
    {
        strTituloInicial(programa_.strMensaje("ACTIVIDAD", strTitulo));
        Mostrar();
    }
    void paso(const QString &strCodigo)
    {
        strMensaje(programa_.strMensaje("ACTIVIDAD", strCodigo));
    }

private:
    startup::Mainbas &programa_;
    const windows::WaitPointer espera_;
};

std::shared_ptr<clsConexionBD> conexion(const QString &strNombre, const QString &strFichero)
{
    auto bd = std::make_shared<clsConexionBD>();
    bd->strNombre(strNombre);
    bd->strOrigenDatos(strFichero);
    bd->strPathDeTrabajo(core::folderName(strFichero));
    return bd;
}

} // namespace

boundaryMainDeclaracion::boundaryMainDeclaracion(startup::Mainbas &programa)
    : programa_(programa), bouDeclaracion_(programa)
{
}

void boundaryMainDeclaracion::Ejecutar(const pages::Accion &accion)
{
    if (accion.strAccion.isEmpty())
        return;
    switch (accion.TipoAccion) {
    case pages::accPagina:
    case pages::accFila:
    case pages::accDeducciones:
    case pages::accFilaDeduccion:
    case pages::accGananciasPatr:
        bouDeclaracion_.Ejecutar(accion);
        CalcularDeclaracion();
        break;
    case accLista:
        bouDeclaracion_.PanMantenimiento(accion.strAccion);
        CalcularDeclaracion();
        break;
    case accGuardar:
        if (accion.strAccion == u"GUARDAR")
            booGuardar();
        break;
    case accAyuda:
        MostrarAyuda(accion.strAccion);
        break;
    default:
        break;
    }
}

void boundaryMainDeclaracion::CalcularDeclaracion()
{
    const windows::WaitPointer espera;
    frmActividad actividad;
    core::Steps("CalcularDeclaracion").run([&] {
        programa_.objControlMain().booCalcular(nullptr, &actividad, "1");
    });
}

bool boundaryMainDeclaracion::booGuardar()
{
    models::controlMainDeclaracion &control = programa_.objControlMain();
    if (!control.booAbierta())
        return false;
    Actividad actividad(programa_, "4");
    actividad.paso("10");
    core::Steps pasos("Guardar declaración");
    if (!pasos.met([&] { return control.booSave(&actividad); }))
        return false;
    actividad.paso("11");
    pasos.run([&] {
        const QString strFichero = core::fileName(control.objWBD()->strOrigenDatos());
        programa_.objGestorDeclaraciones().DeclaracionGuardada(strFichero);
        programa_.bouMain().objGesUltimasDec().RegistrarDeclaracion(
            strFichero, control.Decla()->objRegistro("DAT_IDEN_EMP_G")->strValor("APEL_NOM"));
    });
    return true;
}

bool boundaryMainDeclaracion::booAbrirDeclaracion(const QString &strFichero,
                                                  const QString &strModelo)
{
    if (!programa_.bouMain().booCerrarDeclaracion())
        return false;
    models::controlMainDeclaracion &control = programa_.objControlMain();
    core::Steps pasos("Abrir declaración");
    control.booAbierta(pasos.met([&] { return booAbrirFichero(strFichero, strModelo); }));
    if (!control.booAbierta()) {
        control.Decla(nullptr);
        control.objWBD(nullptr);
        programa_.bouMain().Ejecutar("ACTUALIZAR-ULTIMAS-DECLARACIONES");
    }
    return control.booAbierta();
}

bool boundaryMainDeclaracion::booAbrirFichero(const QString &strFichero, const QString &strModelo)
{
    models::controlMainDeclaracion &control = programa_.objControlMain();
    Actividad actividad(programa_, "2");
    actividad.paso("7");
    const auto bd =
        conexion("BD-DECLARACION", core::joinPath(programa_.strCarpetaDatos(), strFichero));
    if (!bd->booAbrir())
        return false;
    actividad.paso("9");
    control.objWBD(bd);
    control.Decla(nullptr);
    if (!control.Load(&actividad))
        return false;
    if (strModelo.isEmpty())
        return true;
    control.Decla()->regDeclaracion()->strValor("MODELO", strModelo);
    const auto regimen = control.Decla()->objRegistro("REG_FIS");
    if (strModelo == u"200A")
        regimen->booValor("ASEGURADORA", true);
    else if (strModelo == u"200B")
        regimen->booValor("BANCO", true);
    return true;
}

std::shared_ptr<entityDeclaracion>
boundaryMainDeclaracion::objAbrirDeclaracionTemporal(const QString &strFichero,
                                                     bool booCargarListas)
{
    core::Steps pasos("Abrir declaración Temporal");
    return pasos.value([&]() -> std::shared_ptr<entityDeclaracion> {
        Actividad actividad(programa_, "2");
        actividad.paso("7");
        const auto bd = conexion("BD-TEMPORAL", strFichero);
        if (!bd->booAbrir())
            return nullptr;
        models::controlDeclaracion &control = programa_.objControlMain().ctrDeclaracion();
        auto declaracion = std::make_shared<entityDeclaracion>(programa_.objServApp());
        return declaracion->Load(control.controlDeducciones(), control.controlDefRegistros(), *bd,
                                 &actividad, booCargarListas)
                   ? declaracion
                   : nullptr;
    });
}

bool boundaryMainDeclaracion::booCerrarDeclaracion()
{
    models::controlMainDeclaracion &control = programa_.objControlMain();
    if (!control.booAbierta())
        return true;
    if (!booGuardar()) {
        const core::Answer respuesta = core::notices().show(
            {programa_.bouMain().strCaptionMDI(),
             inLanguage("No se ha podido guardar la declaración, y si se cierra se perderán los "
                        "cambios que no están guardados.\r\n\r\n¿Desea seguir con ella abierta?",
                        "Ezin izan da aitorpena gorde, eta ixten bada gorde gabeko aldaketak "
                        "galduko dira.\r\n\r\nIrekita utzi nahi duzu?"),
             core::Icon::Warning, core::Buttons::YesNo, core::Answer::Yes});
        if (respuesta != core::Answer::No)
            return false;
    }
    control.booAbierta(false);
    control.Decla(nullptr);
    control.objWBD(nullptr);
    return true;
}

} // namespace returnwindow
