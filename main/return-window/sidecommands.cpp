#include "backup/clsGestorCS.h"
#include "dialogs/clsFormAtencion.h"
#include "main/catalogue/clsGestorDeclaraciones.h"
#include "main/program/Mainbas.h"
#include "main/program/boundaryMain.h"
#include "main/program/frmMain.h"
#include "main/return-window/boundaryMainDeclaracion.h"
#include "main/return-window/documentos.h"
#include "platform/core/notices.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"

// The commands that surround the open return: language, backup, help and letters.
namespace returnwindow {

using DocAdjuntos::Escrito;

namespace {

const QString CARPETA_COPIA = QStringLiteral("SOC%1.SG").arg(general::TAX_YEAR);

} // namespace

void boundaryMainDeclaracion::CambiarIdioma(const QString &strIdioma)
{
    programa_.strIdioma(strIdioma);
    // Else the next start would be in the old one without a word.
    core::Steps("Error").run(
        [&] { programa_.ficheroINI().mustWrite("Preferencias", "Idioma", strIdioma); });
    programa_.bouMain().Ejecutar("CONFIGURARMAIN");
}

void boundaryMainDeclaracion::BackUp()
{
    copia("BacKUp", [this](backup::clsGestorCS &gestor) {
        programa_.objGestorDeclaraciones().Refresh();
        gestor.HacerCopiaSeguridad(programa_.objGestorDeclaraciones().lstDeclaraciones(),
                                   CARPETA_COPIA);
    });
}

void boundaryMainDeclaracion::RestaurarCopia()
{
    copia("Restaurar Copia", [this](backup::clsGestorCS &gestor) {
        for (const QString &fichero : gestor.RecuperarCopiaSeguridad(CARPETA_COPIA))
            programa_.objGestorDeclaraciones().DeclaracionGuardada(fichero);
        programa_.objGestorDeclaraciones().Refresh();
        programa_.bouMain().Ejecutar("ACTUALIZAR-ULTIMAS-DECLARACIONES");
    });
}

// Nobody uses the returns meanwhile: closing one later would write the old values over those that
// were restored.
void boundaryMainDeclaracion::copia(const QString &strTitulo,
                                    const std::function<void(backup::clsGestorCS &)> &hacer)
{
    program::clsGestorRed &red = programa_.objGestorRed();
    if (!red.booConectarAccesoExclusivo()) {
        using core::Database;
        core::notices().inform("Ardeniako Kontseilua",
                               red.apertura() == Database::Opening::InUse
                                   ? programa_.strMensaje("COPIASEGURIDAD", "1")
                                   : Database::description(red.apertura(), red.strBD_RED()));
        return;
    }
    core::Steps(strTitulo).run([&] {
        if (!programa_.bouMain().booCerrarDeclaracion())
            return;
        backup::clsGestorCS gestor(programa_.objServApp());
        gestor.strRutaDatos(programa_.strCarpetaTrabajo());
        hacer(gestor);
    });
    red.booConectarAccesoCompartido();
}

void boundaryMainDeclaracion::MostrarAtencionConsultas()
{
    services::clsServApp &servicios = programa_.objServApp();
    // Telephones and addresses belong to the installation.
    static const QStringList INSTALACION = {"4", "5", "7", "8", "11"};
    const auto texto = [&](const QString &codigo) {
        return INSTALACION.contains(codigo)
                   ? program::Mainbas::strInstalacion("ATENCI", codigo)
                   : servicios.strMensaje("ATENCI", codigo, {}, "MENSAJESLARGOS");
    };
    core::Steps("Error").run([&] {
        if (std::ranges::all_of(INSTALACION, [&](const QString &c) { return texto(c).isEmpty(); }))
            return core::notices().inform(texto("12"), texto("17"));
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

void boundaryMainDeclaracion::MostrarAyuda(const QString &strTipo)
{
    const QString pagina = strTipo == u"AYUDAPGC" ? "LT03" : "";
    const QString idioma = programa_.objServApp().strIdioma().left(1);
    AbrirDocumentoPDF(programa_, programa_.bouMain().strCaptionMDI(),
                      "_HTML/" + pagina + '_' + (idioma.isEmpty() ? "C" : idioma) + ".HTML");
}

void boundaryMainDeclaracion::MostrarEscrito(Escrito::Tipo tipo, bool booConDatos)
{
    core::Steps("MostrarEscrito").run([&] {
        Escrito escrito{.tipo = tipo,
                        .strEjercicio = QString::number(general::TAX_YEAR),
                        .booPruebas = programa_.booPruebas()};
        if (booConDatos)
            AsignarDatosDocumentosAdjuntos(escrito);
        DocAdjuntos::MostrarEscrito(escrito, programa_.objServApp(), programa_.objAgenteInterface(),
                                    core::joinPath(programa_.strCarpetaTrabajo(), "QKVX03.MDB"));
    });
}

void boundaryMainDeclaracion::AsignarDatosDocumentosAdjuntos(Escrito &escrito)
{
    core::Steps pasos("AsignarDatosDocumentosAdjuntos");
    pasos.run([&] {
        escrito.booSimplificado = programa_.objControlMain().Decla()->strModelo() == u"201";
    });
    pasos.run([&] {
        const auto empresa = programa_.objControlMain().Decla()->objRegistro("DAT_IDEN_EMP_G");
        // The letters have no places of their own for the letter, the staircase and the hand.
        const auto juntos = [&](const QStringList &colCampos) {
            QStringList textos;
            for (const QString &strCampo : colCampos)
                if (!empresa->booVacio(strCampo))
                    textos += empresa->strXValor(strCampo);
            return textos.join(' ');
        };
        const QString strEscalera =
            empresa->booVacio("ESCALERA") ? QString() : core::inLanguage("ESC ", "ESK ");
        escrito.contribuyente = {
            .strNIF = empresa->strValor("CIF"),
            .strNombre = empresa->strValor("APEL_NOM"),
            .strDomicilio = empresa->booVacio("VIA")
                                ? QString()
                                : empresa->strValor("SIGLAS") + ' ' + empresa->strValor("VIA"),
            .strNumero = juntos({"NUMERO", "LETRA"}),
            .strPiso = strEscalera + juntos({"ESCALERA", "PISO", "MANO"}),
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
