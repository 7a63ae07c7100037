#include "main/filing/frmRegMer.h"

#include "dialogs/boxes.h"
#include "main/catalogue/clsGestorDeclaraciones.h"
#include "main/catalogue/frmDeclaracion_Escoger.h"
#include "main/program/Mainbas.h"
#include "platform/core/notices.h"
#include "platform/core/paths.h"
#include "platform/windows/controls.h"
#include "platform/windows/panel.h"
#include "platform/windows/printer.h"

namespace filing {

using services::clsRegistro;
using windows::CheckBox;
using windows::Label;
using windows::OptionButton;
using windows::Panel;

namespace {

enum { Tipo, Modelo, EjercicioAnterior, Impresion };

// The form of a return as the catalogue tells it.
QString modelo(const clsRegistro &fila, const char *separador = "")
{
    const QString tipo = core::upper(core::trimmed(fila.strValor("TIPO_MODELO")));
    const bool especial = tipo == u"A" || tipo == u"B";
    return fila.strValor("MODELO") + (especial ? separador + tipo : QString());
}

} // namespace

void frmRegMer::load()
{
    size(84, 18);
    const auto paso = [this](int titulo) -> Panel & {
        Panel &panel = AgregarPaso();
        panel.add<Label>("lbl", titulo).look(Label::Look::Bold);
        return panel;
    };
    for (const auto &[titulo, opciones] : {std::pair(0, "opbTipo"), std::pair(1, "opbModelo")}) {
        Panel &panel = paso(titulo);
        for (const int opcion : {0, 1})
            panel.add<OptionButton>(opciones, opcion);
        panel.space();
    }

    Panel &anterior = paso(2);
    auto &usar = anterior.add<CheckBox>("chkAnterior");
    usar.onClick = [this, &usar](windows::By quien) {
        control("cmdEscoger").enabled(usar.ticked());
        if (quien == windows::By::User && !usar.ticked())
            Anterior(nullptr);
    };
    auto &escoger = anterior.row().add<windows::Button>("cmdEscoger");
    escoger.enabled(false);
    escoger.onClick = [this] { Escoger(); };
    Panel &datos = anterior.grid();
    datos.stretch(1, 1);
    for (int i = 0; i < 4; ++i) {
        datos.add<Label>("lbl", 3 + i, {.row = i});
        datos.add<Label>("lblDato", i, {.row = i, .column = 1});
    }
    anterior.space();

    Panel &impresion = paso(7);
    Panel &campos = impresion.grid();
    campos.stretch(1, 1);
    const auto nombrar = [&](int etiqueta, int fila, windows::Control &campo) {
        auto &texto = campos.add<Label>("lbl", etiqueta, {.row = fila});
        texto.width(45);
        texto.names(campo);
    };
    auto &impresoras = campos.add<windows::ComboBox>("cboImpresoras", 0, {.row = 0, .column = 1});
    impresoras.items(windows::printers().names());
    impresoras.value(windows::printers().preset());
    nombrar(10, 0, impresoras);
    for (const int i : {0, 1}) {
        auto &copias = campos.add<dialogs::DigitsBox>("txt", i, {.row = 1 + i, .column = 1});
        copias.maxLength(2);
        copias.width(2);
        copias.text("1");
        nombrar(8 + i, 1 + i, copias);
    }
    impresion.space();

    CrearBotones();
    programa_.objAgenteInterface().ItfConfigurarPantalla(
        *this, *programa_.objServApp().objGetDefPantalla("REGMER"));
    caption(programa_.strMensaje("REGMER", "3"));
    control("opbTipo", 0).enabled(impresoras.count() > 0);

    const QString strEnlace =
        programa_.objControlMain().Decla()->regDeclaracion()->strValor("FICHERO_ANTERIOR");
    if (auto fila = programa_.objGestorDeclaracionesAnterior().objDeclaracion(strEnlace)) {
        usar.ticked(true);
        Anterior(fila);
    }
    MostrarPaso(Tipo);
}

void frmRegMer::PasoMostrado()
{
    static const char *const primeros[] = {"opbTipo", "opbModelo", "chkAnterior", "cboImpresoras"};
    control(primeros[lngPaso()]).focus();
}

QString frmRegMer::strSiguiente(bool booFin) const
{
    return programa_.strMensaje("REGMER", booFin ? "2" : "1");
}

int frmRegMer::lngSiguiente() const
{
    return lngPaso() == Impresion || (lngPaso() == EjercicioAnterior && booFichero())
               ? FIN
               : lngPaso() + 1;
}

bool frmRegMer::booElegida(const char *strOpcion, int opcion) const
{
    return control<OptionButton>(strOpcion, opcion).chosen();
}

bool frmRegMer::booRechazar(const char *strCodigo, const char *strControl) const
{
    core::notices().inform(caption(), programa_.strMensaje("REGMER", strCodigo));
    control(strControl).focus();
    return false;
}

bool frmRegMer::booValidarEstado()
{
    if (lngPaso() <= Modelo) {
        const char *opciones = lngPaso() == Tipo ? "opbTipo" : "opbModelo";
        return booElegida(opciones, 0) || booElegida(opciones, 1) || booRechazar("4", opciones);
    }
    if (lngPaso() == Impresion) {
        if (strImpresora().isEmpty())
            return booRechazar("5", "cboImpresoras");
        return intCopInt() + intCopAdm() > 0 || booRechazar("8", "txt");
    }
    if (!control<CheckBox>("chkAnterior").ticked())
        return true;
    if (!regDeclaracionAnterior_)
        return booRechazar("6", "cmdEscoger");
    return booMismaEmpresa() || booRechazar("7", "cmdEscoger");
}

bool frmRegMer::booMismaEmpresa() const
{
    models::entityDeclaracion &declaracion = *programa_.objControlMain().Decla();
    const auto empresa = declaracion.objRegistro("DAT_IDEN_EMP_G");
    return regDeclaracionAnterior_->strValor("NIF") == empresa->strValor("CIF") &&
           regDeclaracionAnterior_->strValor("NOMBRE") == empresa->strValor("APEL_NOM") &&
           modelo(*regDeclaracionAnterior_) == declaracion.strModelo();
}

void frmRegMer::Escoger()
{
    catalogue::frmDeclaracion_Escoger escoger(programa_,
                                              programa_.objGestorDeclaracionesAnterior());
    escoger.show();
    if (escoger.wait() != windows::espAceptado)
        return;
    Anterior(escoger.objDeclaracion());
    control("cmd", 1).focus();
}

// The open return remembers which one it was; it is saved with the next change.
void frmRegMer::Anterior(std::shared_ptr<clsRegistro> declaracion)
{
    regDeclaracionAnterior_ = std::move(declaracion);
    const clsRegistro *fila = regDeclaracionAnterior_.get();
    const QString strFichero = fila ? fila->strValor("FICHERO") : QString();
    programa_.objControlMain().Decla()->regDeclaracion()->strValor("FICHERO_ANTERIOR", strFichero);
    control("lblDato", 0).caption(fila ? modelo(*fila, "-") : QString());
    control("lblDato", 1).caption(fila ? fila->strValor("NIF") : QString());
    control("lblDato", 2).caption(fila ? fila->strValor("NOMBRE") : QString());
    control("lblDato", 3).caption(strFichero);
}

bool frmRegMer::booFichero() const
{
    return booElegida("opbTipo", 1);
}

QString frmRegMer::strModelo() const
{
    return booElegida("opbModelo", 0) ? "N" : "A";
}

QString frmRegMer::strFicAnterior() const
{
    return regDeclaracionAnterior_
               ? core::joinPath(programa_.objGestorDeclaracionesAnterior().strRutaDeclaraciones(),
                                regDeclaracionAnterior_->strValor("FICHERO"))
               : QString();
}

QString frmRegMer::strImpresora() const
{
    return booFichero() ? QString() : control("cboImpresoras").value();
}

int frmRegMer::copias(int indice) const
{
    return booFichero() ? 0 : control("txt", indice).value().toInt();
}

int frmRegMer::intCopInt() const
{
    return copias(0);
}

int frmRegMer::intCopAdm() const
{
    return copias(1);
}

} // namespace filing
