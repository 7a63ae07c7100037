#include "registry/Main_Codigo.h"

#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/paths.h"
#include "printing/helpers/mostrarFallo.h"
#include "registry/F_PAR.h"
#include "registry/Impresion_General.h"

namespace registry {

using helpers::PrintRun;

namespace {

// What the load found, with the file that it is about.
void ObtenerListadoErrores(clsControl &control, const ClsRegistroMercantil &cuentas)
{
    const ClsRegistroMercantil::Ano &ano =
        cuentas.actual().errores.empty() ? cuentas.anterior() : cuentas.actual();
    const helpers::About sobre{1, cuentas.strNif()};
    control.run.ColeccionarError("108", "MEN", sobre, ano.strFichero);
    for (const auto &[codigo, texto] : ano.errores) {
        if (codigo == ClsRegistroMercantil::REGISTRO_ERRONEO) {
            control.run.fail(texto, sobre, "000");
            continue;
        }
        const QString clave = QString("%1").arg(codigo, 3, 10, QChar(u'0'));
        control.run.ColeccionarError(clave, "GRV", sobre,
                                     texto.isEmpty() ? QString() : u'(' + texto + u')');
    }
}

PrintRun::End Procesar_Datos(clsControl &control)
{
    const QString salida = control.strParametroINI("FICHEROSALIDA").trimmed();
    ClsRegistroMercantil cuentas(control.run);
    control.ProcesoDatos_Iniciar();
    PrintRun::End fin = PrintRun::End::Failed;
    if (cuentas.booCargarDeclaraciones(control.strParametroINI("OPCIONES"),
                                       control.strParametroINI("FICHERODATOS"),
                                       control.strParametroINI("FICHERODATOS2"))) {
        fin = salida.isEmpty() ? Imprimir_Declaracion(control, cuentas)
                               : ObtenerFicheroASC(control, cuentas, salida);
        if (fin == PrintRun::End::Failed)
            control.booError_Logico(salida.isEmpty() ? "196" : "150", "GRV", cuentas.strNif());
    } else if (control.run.booCancelado()) {
        fin = PrintRun::End::Cancelled;
    } else {
        ObtenerListadoErrores(control, cuentas);
    }
    control.Declaracion_Terminar(fin, salida.isEmpty());
    control.ProcesoDatos_Finalizar(fin, salida.isEmpty());
    return fin;
}

bool booPreparar(clsControl &control, const QString &parametros)
{
    if (!control.booLeer_ParametrosINI(parametros))
        return false;
    const QString mensajes = core::joinPath(core::programFolder(), "REGMER/_TAB/MENSAJES.TXT");
    if (!control.run.booCargarMensajes(mensajes)) {
        control.run.fail(mensajes);
        return false;
    }
    helpers::clsGestorProgreso &progreso = control.run.progreso;
    progreso.strTituloProceso(control.run.strMensaje("017"));
    progreso.strProcesoEnCurso(control.run.strMensaje("013"));
    progreso.strMensajeCancelacion(control.run.strMensaje("002"));
    progreso.Mostrar();
    const QString datos = control.strParametroINI("FICHERODATOS");
    const bool existe = core::fileExists(datos);
    if (!existe)
        control.booError_Logico("189", "GRV", datos);
    return existe;
}

} // namespace

void Main(const QString &parametros)
{
    const bool aMano = parametros.isEmpty();
    QString fichero = parametros;
    if (aMano) {
        const core::IniFile programa = core::settingsIni("JV200_2003.INI", "JV200_2003");
        core::setLanguage(programa.value("Preferencias", "Idioma") == u"EUS"
                              ? core::Language::Basque
                              : core::Language::Spanish);
        F_PAR dialogo;
        dialogo.show();
        dialogo.wait();
        fichero = dialogo.strFicheroParametros();
        if (fichero.isEmpty())
            return;
    }
    QStringList graves;
    bool fallo = true;
    {
        clsControl control;
        if (booPreparar(control, fichero))
            fallo = Procesar_Datos(control) == PrintRun::End::Failed;
        graves = control.run.colGraves();
    }
    if (aMano && fallo && !graves.isEmpty())
        helpers::mostrarFallo(graves, core::joinPath(core::settingsFolder(), "RM_ERRORES.TXT"),
                              "Ardeniako Kontseilua");
}

} // namespace registry
