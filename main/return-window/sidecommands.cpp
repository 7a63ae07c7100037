#include "dialogs/clsFormAtencion.h"
#include "main/return-window/boundaryMainDeclaracion.h"
#include "main/startup/Mainbas.h"
#include "main/startup/boundaryMain.h"
#include "main/startup/frmMain.h"
#include "platform/core/folders.h"
#include "platform/core/notices.h"
#include "platform/core/paths.h"
#include "platform/core/process.h"
#include "platform/core/steps.h"

// The commands that surround the open return: language, backup, help and letters.
namespace returnwindow {

using startup::Escrito;

void boundaryMainDeclaracion::CambiarIdioma(const QString &strIdioma)
{
    programa_.strIdioma(strIdioma);
    // Else the next start would be in the old one without a word.
    if (!programa_.ficheroINI().write("Preferencias", "Idioma", strIdioma))
        core::notices().inform("Error", core::Error(core::Error::FileFailure).description() +
                                            "\r\nen boundaryMainDeclaracion.CambiarIdioma.\r\n");
    programa_.bouMain().Ejecutar("CONFIGURARMAIN");
}

void boundaryMainDeclaracion::BackUp()
{
    copia(0, [](startup::Backup &backup) { backup.HacerCopiaSeguridad(); });
}

void boundaryMainDeclaracion::RestaurarCopia()
{
    copia(1, [this](startup::Backup &backup) {
        // Closing it later would write the old values over the restored ones.
        if (programa_.bouMain().booCerrarDeclaracion())
            backup.RecuperarCopiaSeguridad();
    });
}

// Nobody else may use the returns meanwhile.
void boundaryMainDeclaracion::copia(int mnuCopia,
                                    const std::function<void(startup::Backup &)> &hacer)
{
    const startup::Partes &partes = programa_.partes();
    if (!partes.backup) {
        startup::noDisponible(
            programa_.bouMain().ventana().control("mnuCopia", mnuCopia).caption());
        return;
    }
    if (partes.network && !partes.network->booConectarAccesoExclusivo()) {
        core::notices().inform("Ardeniako Kontseilua", programa_.strMensaje("COPIASEGURIDAD", "1"));
        return;
    }
    core::Steps(mnuCopia == 0 ? "BackUp" : "Restaurar Copia").run([&] { hacer(*partes.backup); });
    if (partes.network)
        partes.network->booConectarAccesoCompartido();
}

void boundaryMainDeclaracion::MostrarAtencionConsultas()
{
    services::clsServApp &servicios = programa_.objServApp();
    // Telephones and addresses belong to the installation.
    const auto texto = [&](const QString &codigo) {
        static const QStringList INSTALACION = {"4", "5", "7", "8", "11"};
        return INSTALACION.contains(codigo)
                   ? startup::Mainbas::strInstalacion("ATENCI", codigo)
                   : servicios.strMensaje("ATENCI", codigo, {}, "MENSAJESLARGOS");
    };
    core::Steps("Error").run([&] {
        dialogs::clsFormAtencion atencion;
        atencion.strCaptionForm(texto("12"));
        atencion.strConsulta(texto("1"));
        atencion.strCosto(texto("13"));
        atencion.strImpuesto(texto("14"));
        atencion.strFuncionamiento(texto("15"));
        atencion.strVigencia(texto("16"));
        atencion.strIMPHorario(texto("2"));
        atencion.strFUNHorario(texto("3"));
        atencion.strIMPTelefono(texto("4"));
        atencion.strFUNTelefono(texto("5"));
        // Nothing stands around an address that is not there.
        const auto direccion = [&](const QStringList &codigos, const auto &poner) {
            for (int i = 0; i < codigos.size() && !texto(codigos[1]).isEmpty(); ++i)
                poner(i, texto(codigos[i]));
        };
        direccion({"6", "7", "9"}, [&](int i, const QString &t) { atencion.strIMPEmail(i, t); });
        direccion({"6", "8", "9"}, [&](int i, const QString &t) { atencion.strFUNEmail(i, t); });
        direccion({"10", "11"}, [&](int i, const QString &t) { atencion.strWeb(i, t); });
        atencion.strIdioma(servicios.strIdioma());
        atencion.Show();
    });
}

void boundaryMainDeclaracion::MostrarAyuda(const QString &strTipo, const QString &strMarcador)
{
    core::Steps("MostrarAyuda").run([&] {
        const QString pagina = strTipo == u"AYUDAPGC" ? "LT03" : "";
        const QString idioma = programa_.objServApp().strIdioma().left(1);
        const QString fichero = core::nativePath(
            core::joinPath(core::programFolder(),
                           "_HTML/" + pagina + '_' + (idioma.isEmpty() ? "C" : idioma) + ".HTML"));
        switch (core::openDocument(fichero, core::trimmed(strMarcador))) {
        case core::Opened::Yes:
            break;
        case core::Opened::Missing:
            core::notices().plain("File not found");
            break;
        case core::Opened::NoProgram:
            core::notices().plain("No association for file extension");
            break;
        case core::Opened::Failed:
            core::notices().plain("Unknown error");
            break;
        }
    });
}

void boundaryMainDeclaracion::MostrarEscrito(Escrito::Tipo tipo, bool booConDatos)
{
    static const struct {
        const char *titulo;
        int mnuOpciones;
    } escritos[] = {{"MostrarContestacionRequerimiento", 1},
                    {"MostrarEscritoRectificacion", 0},
                    {"MostrarRecursoReposicion", 2}};
    const auto &[titulo, mnuOpciones] = escritos[tipo];
    startup::Letters *letters = programa_.partes().letters.get();
    if (!letters) {
        startup::noDisponible(
            programa_.bouMain().ventana().control("mnuOpciones", mnuOpciones).caption());
        return;
    }
    core::Steps(titulo).run([&] { letters->Mostrar(escrito(tipo, booConDatos)); });
}

Escrito boundaryMainDeclaracion::escrito(Escrito::Tipo tipo, bool booConDatos)
{
    Escrito escrito{.tipo = tipo};
    escrito.strIdioma = programa_.objServApp().strIdioma();
    escrito.booPruebas = programa_.booPruebas();
    escrito.strEjercicio = QString::number(general::TAX_YEAR);
    if (tipo != Escrito::Recurso) {
        const bool castellano = escrito.strIdioma == u"CAS";
        escrito.colConceptos = castellano
                                   ? QStringList{"Sociedades ordinario", "Sociedades simplificado"}
                                   : QStringList{"Arrunta Sozietatea", "Erraztua Sozietatea"};
        escrito.strOrgano =
            castellano ? "ADMINISTRACION TRIBUTOS DIRECTOS" : "ZUZENEKO ZERGEN ADMINISTRAZIOA";
    }
    if (booConDatos)
        AsignarDatosDocumentosAdjuntos(escrito);
    return escrito;
}

void boundaryMainDeclaracion::AsignarDatosDocumentosAdjuntos(Escrito &escrito)
{
    core::Steps pasos("AsignarDatosDocumentosAdjuntos");
    pasos.run([&] {
        const auto empresa = programa_.objControlMain().Decla()->objRegistro("DAT_IDEN_EMP_G");
        escrito.contribuyente = {
            .strNIF = empresa->strValor("CIF"),
            .strNombre = empresa->strValor("APEL_NOM"),
            .strDomicilio = empresa->strValor("SIGLAS") + ' ' + empresa->strValor("VIA"),
            .strNumero = empresa->strXValor("NUMERO"),
            .strPiso = empresa->strValor("PISO"),
            .strCPO = empresa->strValor("CP"),
            .strMunicipio = empresa->strValor("MUNICIPIO"),
            .strProvincia = empresa->strValor("PROVINCIA"),
            .strTelefono = empresa->strValor("TELEFONO"),
        };
    });
    pasos.run([&] {
        const auto representante = programa_.objControlMain().Decla()->objRegistro("REP_LEGALES");
        escrito.representante.strNIF = representante->strValor("NIF_1");
        escrito.representante.strNombre = representante->strValor("APEL_NOM_1");
    });
}

} // namespace returnwindow
