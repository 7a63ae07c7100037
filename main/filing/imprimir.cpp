#include "main/filing/imprimir.h"

#include "dialogs/F_IMPRESORA.h"
#include "main/catalogue/clsGestorDeclaraciones.h"
#include "main/filing/F_ARDENLINE.h"
#include "main/filing/clsImpresion.h"
#include "main/filing/ejecucion.h"
#include "main/filing/frmHojasSueltas.h"
#include "main/filing/funciones.h"
#include "main/program/Mainbas.h"
#include "main/program/boundaryMain.h"
#include "main/return-window/boundaryMainDeclaracion.h"
#include "main/return-window/clsGestorErrores.h"
#include "main/return-window/frmDeclaracion.h"
#include "main/return-window/frmJustificantes.h"
#include "platform/core/clock.h"
#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/notices.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"
#include "platform/windows/pointer.h"

namespace filing {

using core::joinPath;
using services::clsRegistro;

namespace {

const QString TITULO = QStringLiteral("ImprimirDeclaracion");

// One run. Its questions answer whether the user wants to go on.
class Impresion {
public:
    Impresion(program::Mainbas &programa, returnwindow::frmDeclaracion &ventana,
              const QString &strDestino)
        : programa_(programa), ventana_(ventana), strDestino_(strDestino),
          declaracion_(*programa.objControlMain().Decla())
    {
    }

    void ejecutar(QStringList &colTemporales)
    {
        if (strDestino_ == u"I")
            strInternet_ = strFicheroInternet();
        const QDateTime datAnterior = datFichero(strInternet_); // the one that he is asked for
        if (!programa_.objGestorErrores().booAccesoPermitido("PROGRAMA") || !booCuentaCompleta() ||
            !(strDestino_ == u"H" ? booFormularioHojasSueltas() : booFormularioImpresion()))
            return AvisarAnterior(strInternet_);
        if (strDestino_ == u"I" && total() > 0)
            programa_.bouMain().Ejecutar("VENTANA_INFORMATIVA");
        if (!booHacer(TITULO, strInternet_, [&] { return Imprimir(datAnterior, colTemporales); }))
            return;
        Registrar();
        returnwindow::MostrarJustificantes(programa_, strSalida_);
        if (strDestino_ == u"I")
            MostrarArdenline();
    }

private:
    // In the return itself too: it may be restored, or the list of returns made anew. First there,
    // for the list takes the later print. The kind follows the date, in whose box it has room.
    void Registrar()
    {
        const QDateTime ahora = core::clock().now();
        clsRegistro &raiz = *declaracion_.regDeclaracion();
        raiz.strValor("PRINT_FECHA", ahora.toString("yyyyMMdd") + strDestino_);
        raiz.strValor("PRINT_HORA", ahora.toString("HH:mm:ss"));
        if (programa_.bouMain().bouMainDeclaracion().GuardarAceptado()) // else its row is older
            programa_.objGestorDeclaraciones().RegistrarFechaHora(
                core::fileName(programa_.objControlMain().objWBD()->strOrigenDatos()), strDestino_);
    }

    bool booEuskera() const { return programa_.objServApp().strIdioma() == u"EUS"; }
    core::Currency total() const
    {
        return declaracion_.objRegistro("LIQ_RDO_G")->impValor("TOTAL");
    }
    clsRegistro &datosImpresion() const { return *declaracion_.objRegistro("DATOS_IMPRESIÓN"); }

    // Refunds need a bank account, and so do payments that are filed online.
    bool booCuentaCompleta() const
    {
        const int mensaje = total() < 0 ? 5 : total() > 0 && strDestino_ == u"I" ? 6 : 0;
        if (strDestino_ == u"H" || mensaje == 0)
            return true;
        const auto cuenta = declaracion_.objRegistro("DATOS_BAN");
        for (const char *item : {"BANCO", "DIG_CONT", "SUCURSAL", "NUM_CTA"})
            if (!cuenta->booVacio(item))
                return true;
        core::notices().inform(ventana_.caption(), ventana_.strMensajeDeclaracion(mensaje));
        return false;
    }

    QString strFicheroInternet() const
    {
        return joinPath(joinPath(programa_.strCarpetaSalidas(), "INTERNET"),
                        declaracion_.objRegistro("DAT_IDEN_EMP_G")->strValor("CIF") +
                            (declaracion_.strModelo() == u"201" ? ".201" : ".200"));
    }

    bool booFormularioHojasSueltas()
    {
        datosImpresion().strValor("IDIOMA", booEuskera() ? "E" : "C");
        frmHojasSueltas hojas(programa_);
        if (!hojas.booMostrar())
            return false;
        strImpresora_ = hojas.strImpresora();
        strOpciones_ = hojas.strPaginas();
        strCopiasInteresado_ = "1";
        return true;
    }

    bool booFormularioImpresion()
    {
        dialogs::F_IMPRESORA opciones;
        opciones.strIdioma(booEuskera() ? "E" : "C");
        opciones.booImpresion(strDestino_ == u"P");
        opciones.strValorParametro("FIN", strInternet_);
        opciones.strValorParametro("IDI", opciones.strIdioma());
        if (!opciones.booMostrar())
            return false;
        strImpresora_ = opciones.strValorParametro("IMP");
        clsRegistro &datos = datosImpresion();
        datos.strValor("IDIOMA", opciones.strValorParametro("IDI"));
        if (strDestino_ != u"P")
            return true;
        const QDate fecha = opciones.datFecha();
        datos.strValor("LOCALIDAD", opciones.strValorParametro("LOC"));
        datos.strValor("FEC_MES", opciones.strDecripcionMes(fecha.month()));
        datos.strValor("FEC_DIA", QString::number(fecha.day()));
        datos.strValor("FEC_AÑO", QString::number(fecha.year()));
        strCopiasInteresado_ = opciones.strValorParametro("INT");
        strCopiasAdministracion_ = opciones.strValorParametro("ADM");
        return true;
    }

    Fin Imprimir(const QDateTime &datAnterior, QStringList &colTemporales)
    {
        if (!programa_.bouMain().bouMainDeclaracion().booGuardar())
            return Fin::NoIniciado;
        const windows::WaitPointer espera;
        if (!strInternet_.isEmpty())
            core::createFolder(core::folderName(strInternet_), core::Above::Required);
        const QString strDatos = strCrearFicheroTemporal(colTemporales);
        const QString strParametros = strCrearFicheroTemporal(colTemporales);
        const QString strErrores = strFicheroDeSalida(ventana_, colTemporales);
        strSalida_ = strFicheroDeSalida(ventana_, colTemporales);
        const clsImpresion &impresion = programa_.objGesImpresion();
        if (!impresion.booGenerarFicheroImpresion(strDatos, *declaracion_.regDeclaracion()))
            return Fin::NoIniciado;
        EscribirParametros(strParametros, {{"FICHERODATOS", strDatos},
                                           {"FICHEROERRORES", strErrores},
                                           {"FICHEROINTERNET", strInternet_},
                                           {"COPIASINTERESADO", strCopiasInteresado_},
                                           {"COPIASADMINISTRACION", strCopiasAdministracion_},
                                           {"FICHEROSALIDA", strSalida_},
                                           {"OPCIONES", strOpciones_},
                                           {"IMPRESORA", strImpresora_},
                                           {"IMPRESORAELEGIDA", "S"},
                                           {"KVA", "S"},
                                           {"IDIOMA", datosImpresion().strValor("IDIOMA")}});
        auto turno = objTurno(programa_, strInternet_, datAnterior);
        if (!turno)
            return Fin::Cancelado;
        return impresion.LanzarModuloImpresion(
            {.strPrograma = joinPath(core::programFolder(), "MODIMP/QKM03"),
             .strParametros = strParametros,
             .strErrores = strErrores,
             .strTexto = strFicheroDeSalida(ventana_, colTemporales),
             .strFichero = strInternet_},
            std::move(*turno));
    }

    void MostrarArdenline() const
    {
        core::Steps("Mostrar Ardenline").run([&] {
            const auto mensaje = [&](const char *codigo) {
                return programa_.strMensaje("ARDENLINE", codigo);
            };
            const QString strPagina =
                program::Mainbas::strInstalacion("ARDENLINE", booEuskera() ? "WWWEus" : "WWWCas");
            F_ARDENLINE(programa_.ficheroINI())
                .booConectarArdenline(
                    booEuskera() ? "E" : "C",
                    {.pregunta = mensaje("3"), .check = mensaje("2"), .aviso = mensaje("1")},
                    !strPagina.isEmpty()
                        ? strPagina
                        : joinPath(core::programFolder(),
                                   booEuskera() ? "_HTML/PT03E.HTM" : "_HTML/PT03C.HTM"));
        });
    }

    program::Mainbas &programa_;
    returnwindow::frmDeclaracion &ventana_;
    QString strDestino_;
    models::entityDeclaracion &declaracion_;
    QString strSalida_;
    QString strInternet_;
    QString strImpresora_;
    QString strOpciones_;
    QString strCopiasInteresado_ = "0";
    QString strCopiasAdministracion_ = "0";
};

} // namespace

void ImprimirDeclaracion(program::Mainbas &programa, returnwindow::frmDeclaracion &ventana,
                         const QString &strDestino)
{
    EjecutarOrden(ventana, TITULO, [&](QStringList &colTemporales) {
        Impresion(programa, ventana, strDestino).ejecutar(colTemporales);
    });
}

} // namespace filing
