#include "registry/clsControl.h"

#include "general/FuncConversionYColecciones.h"
#include "platform/core/clock.h"

namespace registry {

using helpers::PrintRun;

namespace {

constexpr int RESUMEN = 999999; // the return number of what is said about the whole run

} // namespace

// However the run ended.
clsControl::~clsControl()
{
    if (!parametros_.sections().isEmpty())
        escribir("FINPROCESO", "S");
}

bool clsControl::booLeer_ParametrosINI(const QString &fichero)
{
    fichero_ = fichero;
    if (!run.open(fichero))
        return false;
    parametros_ = core::IniFile(fichero).read();
    run.strIdioma(strParametroINI("IDIOMAMENSAJESEJECUCION"));
    if (!booEmitir("MOSTRARVENTANA"))
        run.progreso.sinVentana();
    if (!booEmitir("BOTONCANCELAR"))
        run.progreso.sinCancelar();
    for (const char *clave : {"FICHERODATOS", "FICHEROERRORES"})
        if (strParametroINI(clave).isEmpty()) {
            run.fail(core::inLanguage("Falta un parámetro: %1", "Parametro bat falta da: %1")
                         .arg(QString(clave)));
            return false;
        }
    run.copy(strParametroINI("FICHERODATOS"), "RM_KVADAT.TXT");
    run.copy(strParametroINI("FICHERODATOS2"), "KVADAT2.TXT");
    return true;
}

QString clsControl::strParametroINI(const QString &clave) const
{
    return parametros_.value("Parametros", clave).value_or(QString());
}

int clsControl::intCopias(const QString &clave) const
{
    return general::lngPAN_MEM(strParametroINI(clave));
}

void clsControl::escribir(const QString &clave, const QString &valor) const
{
    core::IniFile(fichero_).write("Parametros", clave, valor);
}

void clsControl::booError_Logico(const QString &codigo, const QString &tipo,
                                 const QString &descripcion)
{
    run.ColeccionarError(codigo, tipo, {intNumero_, {}}, descripcion);
}

void clsControl::ProcesoDatos_Iniciar()
{
    escribir("FINPROCESO", "N");
    escribir("CODIGOERROR", "0");
    if (booEmitir("LOGINICIO")) {
        booError_Logico("194", "MEN", core::clock().now().toString("dd/MM/yyyy , HH:mm:ss"));
        booError_Logico("194", "MEN", strParametroINI("FICHERODATOS"));
    }
    ++intNumero_;
}

void clsControl::Declaracion_Terminar(PrintRun::End fin, bool booGenerarImpreso)
{
    if (fin == PrintRun::End::Cancelled)
        booError_Logico(booGenerarImpreso ? "185" : "203", "AVI");
    if (!booGenerarImpreso)
        return;
    if (fin != PrintRun::End::Good) {
        ++intNo_Impresas_;
        booError_Logico("199", "MEN");
        return;
    }
    ++intImpresas_;
    if (booEmitir("LOGIMPCORRECTA"))
        booError_Logico("198", "MEN");
}

void clsControl::ProcesoDatos_Finalizar(PrintRun::End fin, bool booGenerarImpreso)
{
    if (booEmitir("LOGRESUMEN")) {
        const int numero = std::exchange(intNumero_, RESUMEN);
        const auto resumen = [&](const char *mensaje, int cuantas) {
            booError_Logico("188", "MEN",
                            run.strMensaje(mensaje) + " = " + QString::number(cuantas));
        };
        resumen("018", numero);
        if (booGenerarImpreso) {
            resumen("019", intImpresas_);
            resumen("020", intNo_Impresas_);
        }
    }
    run.end(fin, {intNumero_, {}});
}

} // namespace registry
