#include "main/return-window/frmObservaciones.h"

#include "dialogs/iFennow.h"
#include "interface/RecordForm.h"
#include "main/program/Mainbas.h"
#include "platform/core/text.h"
#include "platform/windows/controls.h"
#include "platform/windows/panel.h"
#include "platform/windows/textbox.h"

namespace returnwindow {

namespace {

constexpr qsizetype LINEA = 75;
constexpr qsizetype MAXIMO_LINEAS = 99;

// Other programs set columns apart with tabs and have blanks and dashes of their own, such as the
// one before a negative amount. The form has none of them.
QString strSencillo(QString strTexto)
{
    for (QChar &caracter : strTexto)
        if (caracter.isSpace() && caracter != u'\r' && caracter != u'\n')
            caracter = u' ';
        else if (caracter.category() == QChar::Punctuation_Dash || caracter == QChar(0x2212))
            caracter = u'-';
    return strTexto;
}

void AgregarLinea(QString strLinea, QStringList &lineas)
{
    while (strLinea.size() > LINEA) {
        const qsizetype blanco = strLinea.lastIndexOf(' ', LINEA);
        if (blanco < 0) {
            lineas.append(strLinea.first(LINEA));
            strLinea.remove(0, LINEA);
        } else {
            lineas.append(core::trimmedRight(strLinea.first(blanco)));
            strLinea = core::trimmedLeft(strLinea.sliced(blanco));
        }
    }
    lineas.append(strLinea);
}

} // namespace

QStringList DescomponerCadena(const QString &strTexto)
{
    QStringList lineas;
    QStringList trozos = strSencillo(strTexto).remove('\n').split('\r');
    if (trozos.last().isEmpty())
        trozos.removeLast();
    for (const QString &trozo : std::as_const(trozos))
        AgregarLinea(trozo, lineas);
    return lineas;
}

frmObservaciones::frmObservaciones(program::Mainbas &programa)
    : Form("frmObservaciones", Kind::Dialog), programa_(programa)
{
}

void frmObservaciones::load()
{
    size(0, 24);
    auto &texto = area().add<windows::TextArea>("txt", 0, {.grow = true});
    texto.fixedPitch(LINEA);
    windows::Panel &botones = area().row();
    botones.space();
    auto &aceptar = botones.add<windows::Button>("cmd", 0);
    aceptar.onClick = [this] { Aceptar(); };
    auto &cancelar = botones.add<windows::Button>("cmd", 1);
    cancelar.onClick = [this] { close(windows::espCancelado); };
    programa_.objAgenteInterface().ItfConfigurarPantalla(
        *this, *programa_.objServApp().objGetDefPantalla("OBSERVACIONES"));

    QStringList lineas;
    const auto observaciones = programa_.objControlMain().Decla()->objLista("OBSERVACIONES");
    for (const auto &linea : *observaciones)
        lineas.append(linea->strValor("TEXTO"));
    texto.text(lineas.join("\r\n"));
    strInicial_ = texto.text();
}

void frmObservaciones::closeAsked()
{
    if (mayEnd())
        close(windows::espCancelado);
}

bool frmObservaciones::mayEnd()
{
    return control<windows::TextArea>("txt").text() == strInicial_ ||
           interface::descartar(caption());
}

void frmObservaciones::Aceptar()
{
    auto &texto = control<windows::TextArea>("txt");
    const QStringList lineas = DescomponerCadena(core::trimmed(texto.text()));
    if (lineas.size() > MAXIMO_LINEAS) {
        dialogs::iFennow::ItfMenAviso(programa_.strMensaje("OBSERVACIONES", "1"), caption());
        texto.focus();
        return;
    }
    const auto observaciones = programa_.objControlMain().Decla()->objLista("OBSERVACIONES");
    observaciones->Clear();
    for (qsizetype i = 0; i < lineas.size(); ++i) {
        const auto linea = observaciones->objAddRegistro();
        linea->strValor("CLAVE", "OBS");
        linea->strValor("CLAVE_INSERCION", QStringLiteral("K_%1").arg(i + 1));
        linea->strValor("TEXTO", lineas[i]);
    }
    close(windows::espAceptado);
}

} // namespace returnwindow
