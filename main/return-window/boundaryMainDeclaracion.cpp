#include "main/return-window/boundaryMainDeclaracion.h"

#include "general/KVG_COMUN.h"
#include "main/catalogue/clsGestorDeclaraciones.h"
#include "main/catalogue/ficheros.h"
#include "main/program/Mainbas.h"
#include "main/program/boundaryMain.h"
#include "main/return-window/frmActividad.h"
#include "platform/core/files.h"
#include "platform/core/notices.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"
#include "platform/windows/pointer.h"

#include <QScopeGuard>

#include <optional>

namespace returnwindow {

using core::inLanguage;
using models::entityDeclaracion;
using models::Guardada;
using services::clsConexionBD;

namespace {

// The window of the work that is done here; the texts are those of the block "ACTIVIDAD".
class Actividad : public frmActividad {
public:
    Actividad(program::Mainbas &programa, const QString &strTitulo) : programa_(programa)
    {
        strTituloInicial(programa_.strMensaje("ACTIVIDAD", strTitulo));
        Mostrar();
    }
    void paso(const QString &strCodigo)
    {
        strMensaje(programa_.strMensaje("ACTIVIDAD", strCodigo));
    }

private:
    program::Mainbas &programa_;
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

// Tells a fault of the database together with what it means for the user.
class Explicado : core::Notices {
public:
    explicit Explicado(const QString &strSignificado) : strSignificado_(strSignificado) {}

private:
    core::Answer show(const core::Notice &aviso) override
    {
        core::Notice completo = aviso;
        completo.text = strSignificado_ + "\r\n\r\n" + aviso.text;
        return avisos_.show(completo);
    }
    QString strSignificado_;
    core::Notices &avisos_ = core::notices();
    core::NoticesScope ambito_{*this};
};

} // namespace

boundaryMainDeclaracion::boundaryMainDeclaracion(program::Mainbas &programa)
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
    case pages::accGananciasPatr:
        bouDeclaracion_.Ejecutar(accion);
        CalcularDeclaracion();
        GuardarAceptado();
        break;
    case accLista:
        bouDeclaracion_.PanMantenimiento(accion.strAccion);
        CalcularDeclaracion();
        GuardarAceptado();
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

bool boundaryMainDeclaracion::GuardarAceptado()
{
    if (!programa_.objControlMain().booAbierta())
        return false;
    // A fault that lasts is told once; the window of the return goes on showing it.
    std::optional<core::Silence> silencio;
    if (ultima_ == Guardada::No)
        silencio.emplace();
    Guardada fin = escribir();
    silencio.reset();
    if (fin == Guardada::Superada)
        AvisarSuperada();
    if (fin == Guardada::Cambiada && ultima_ != fin && booSeguirEnNueva(Motivo::Cambiada))
        fin = Guardada::Si;
    ultima_ = fin;
    return fin == Guardada::Si;
}

Guardada boundaryMainDeclaracion::escribir(models::iActividad *actividad)
{
    const Explicado explicado(
        inLanguage("La declaración no se ha podido guardar.", "Aitorpena ezin izan da gorde."));
    core::Steps::silent().run([this] { edicion_.renew(); });
    return programa_.objControlMain().guardar(actividad);
}

void boundaryMainDeclaracion::AvisarSuperada() const
{
    core::notices().inform(
        programa_.bouMain().strCaptionMDI(),
        inLanguage("Otro usuario ha cambiado mientras tanto esta declaración. Ciérrela y vuelva a "
                   "abrirla para ver sus datos.",
                   "Bitartean beste erabiltzaile batek aitorpen hau aldatu du. Itxi, eta ireki "
                   "berriro haren datuak ikusteko."));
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
    const Guardada fin = guardar();
    if (fin == Guardada::Superada)
        AvisarSuperada();
    return fin == Guardada::Si;
}

Guardada boundaryMainDeclaracion::guardar()
{
    models::controlMainDeclaracion &control = programa_.objControlMain();
    if (!control.booAbierta())
        return Guardada::No;
    ultima_ = Guardada::No;
    if (!booFicheroUtil())
        return ultima_;
    std::optional<Actividad> actividad(std::in_place, programa_, "4");
    actividad->paso("10");
    core::Steps pasos(inLanguage("Guardar declaración", "Gorde aitorpena"));
    ultima_ = pasos.value([&] { return escribir(&*actividad); });
    if (ultima_ == Guardada::Cambiada) {
        actividad.reset();
        if (booSeguirEnNueva(Motivo::Cambiada))
            ultima_ = Guardada::Si;
    }
    if (ultima_ != Guardada::Si)
        return ultima_;
    if (actividad)
        actividad->paso("11");
    pasos.run([&] {
        const QString strFichero = core::fileName(control.objWBD()->strOrigenDatos());
        programa_.objGestorDeclaraciones().DeclaracionGuardada(strFichero);
        programa_.bouMain().objGesUltimasDec().RegistrarDeclaracion(
            strFichero, control.Decla()->objRegistro("DAT_IDEN_EMP_G")->strValor("APEL_NOM"));
    });
    return ultima_;
}

bool boundaryMainDeclaracion::booFicheroUtil(const QString &strConsejo)
{
    using State = core::Database::State;
    const State estado = programa_.objControlMain().objWBD()->estado();
    return estado == State::Sound ||
           booSeguirEnNueva(estado == State::Gone ? Motivo::Falta : Motivo::Danada, strConsejo);
}

bool boundaryMainDeclaracion::booSeguirEnNueva(Motivo causa, const QString &strConsejo)
{
    models::controlMainDeclaracion &control = programa_.objControlMain();
    const auto antiguo = control.objWBD();
    core::Steps pasos(inLanguage("Guardar declaración", "Gorde aitorpena"));
    return pasos.met([&] {
        const QString ruta = catalogue::strReservarNombre(programa_.strCarpetaDatos());
        const auto libre = qScopeGuard(
            [&] { core::Steps::silent().run([&] { core::deleteFile(ruta + ".TMP"); }); });
        const QString nombre = core::fileName(ruta) + ".S03";
        const QString danado = antiguo->strOrigenDatos();
        const QString copia =
            causa == Motivo::Danada ? general::strCopiaApartada(danado) : QString();
        const QString motivo =
            causa == Motivo::Cambiada
                ? inLanguage("Otro usuario ha cambiado mientras tanto la declaración, porque un "
                             "ordenador había perdido la conexión con su carpeta:",
                             "Bitartean beste erabiltzaile batek aitorpena aldatu du, ordenagailu "
                             "batek karpetarekiko konexioa galdu zuelako:")
            : causa == Motivo::Falta
                ? inLanguage(
                      "El fichero de la declaración ya no está en su carpeta, o es otro con "
                      "su nombre:",
                      "Aitorpenaren fitxategia jada ez dago bere karpetan, edo beste bat da, "
                      "izen berekoa:")
                : inLanguage("El fichero de la declaración está dañado:",
                             "Aitorpenaren fitxategia hondatuta dago:");
        const core::Answer respuesta = core::notices().show(
            {programa_.bouMain().strCaptionMDI(),
             motivo + "\r\n" + danado + "\r\n\r\n" + strConsejo +
                 inLanguage(
                     "¿Desea guardar la declaración como una nueva, '%1', y seguir con ella?",
                     "Aitorpena berri gisa gorde ('%1') eta harekin jarraitu nahi duzu?")
                     .arg(nombre) +
                 (copia.isEmpty() ? QString()
                                  : ' ' + inLanguage("El fichero dañado se guardará como '%1'.",
                                                     "Hondatutako fitxategia honela gordeko da: "
                                                     "'%1'.")
                                              .arg(core::fileName(copia))),
             core::Icon::Warning, core::Buttons::YesNo, core::Answer::Yes});
        if (respuesta == core::Answer::No)
            return false;
        core::copyFile(catalogue::strPlantilla(), ruta + ".TMP");
        catalogue::MoverSinReemplazar(ruta + ".TMP", ruta + ".S03");
        core::FileLock edicion;
        edicion.take(ruta + ".S03-edit");
        const auto nuevo = conexion("BD-DECLARACION", ruta + ".S03");
        if (!nuevo->booAbrir())
            return false;
        nuevo->strHuellaConocida(nuevo->strHuella());
        control.objWBD(nuevo);
        if (escribir() == Guardada::Si) {
            // Else the lists would lead back to it, and no backup could be made with it.
            if (!copia.isEmpty())
                core::Steps::silent().run([&] {
                    antiguo->booCerrar();
                    for (const char *con : {"-journal", ""})
                        if (!core::fileMissing(danado + con))
                            core::moveFile(danado + con, copia + con);
                });
            edicion_ = std::move(edicion);
            strFichero_ = nombre;
            programa_.objGestorDeclaraciones().lngActualizarDirectorio();
            return true;
        }
        control.objWBD(antiguo);
        nuevo->booCerrar();
        core::deleteFile(ruta + ".S03");
        return false;
    });
}

bool boundaryMainDeclaracion::booAbrirDeclaracion(const QString &strFichero)
{
    if (!programa_.bouMain().booCerrarDeclaracion())
        return false;
    models::controlMainDeclaracion &control = programa_.objControlMain();
    core::Steps pasos(inLanguage("Abrir declaración", "Ireki aitorpena"));
    ultima_ = Guardada::Si;
    control.booAbierta(pasos.met([&] {
        return booReservar(strFichero) && catalogue::booComprobarVersion(programa_, strFichero) &&
               booAbrirFichero(strFichero);
    }));
    if (!control.booAbierta()) {
        control.Decla(nullptr);
        control.objWBD(nullptr);
        edicion_.release();
        programa_.bouMain().Ejecutar("ACTUALIZAR-ULTIMAS-DECLARACIONES");
        return false;
    }
    strFichero_ = strFichero;
    // What the user enters could not be saved in a file that is still damaged.
    booFicheroUtil(inLanguage("Revise sus datos: puede que falten algunos o que no sean los "
                              "últimos.\r\n\r\n",
                              "Berrikusi haren datuak: baliteke batzuk falta izatea edo azkenak ez "
                              "izatea.\r\n\r\n"));
    return true;
}

// One user works on a return; others may read it meanwhile.
bool boundaryMainDeclaracion::booReservar(const QString &strFichero)
{
    const QString ruta = core::joinPath(programa_.strCarpetaDatos(), strFichero);
    const bool existe = !core::fileMissing(ruta); // else only the lock would be missed
    if (existe && edicion_.take(ruta + "-edit"))
        return true;
    using core::Database;
    core::notices().inform(
        programa_.bouMain().strCaptionMDI(),
        Database::description(existe ? Database::Opening::InUse : Database::Opening::Missing,
                              ruta));
    return false;
}

bool boundaryMainDeclaracion::booAbrirFichero(const QString &strFichero)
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
    const Explicado explicado(
        inLanguage("La declaración no se ha podido abrir. Si su fichero está dañado, restáurela "
                   "desde una copia de seguridad.",
                   "Aitorpena ezin izan da ireki. Haren fitxategia hondatuta badago, berreskuratu "
                   "segurtasun-kopia batetik."));
    return control.Load(&actividad);
}

std::shared_ptr<entityDeclaracion>
boundaryMainDeclaracion::objAbrirDeclaracionTemporal(const QString &strFichero,
                                                     bool booCargarListas)
{
    core::Steps pasos(inLanguage("Abrir declaración", "Ireki aitorpena"));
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
    guardar();
    if (booSinGuardar()) {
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
    edicion_.release();
    return true;
}

} // namespace returnwindow
