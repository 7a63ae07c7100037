/*
 * Runs the dialog that asks for the options of printing, or confirms the file and printer for
 * online filing. The answers live in parametros_ as texts by key: the constructor sets the
 * defaults, loading builds the controls that the properties call for, and accepting copies the
 * controls back, checks the answers and remembers them. The properties, FIN and IDI must be set
 * before loading, which reads them to decide what to build. Controls are found again by name and
 * index, so these must agree between the building, copying and checking code.
 */
#include "dialogs/F_IMPRESORA.h"

#include "dialogs/boxes.h"
#include "platform/core/clock.h"
#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/notices.h"
#include "platform/core/paths.h"
#include "platform/windows/printer.h"

#include <algorithm>

namespace dialogs {

using windows::CheckBox;
using windows::ComboBox;
using windows::Label;
using windows::OptionButton;
using windows::Panel;

// Every key has to be made here, because setting a parameter by name changes existing keys and
// adds none. SUS and COM start as a blank, not "N", which is also what their unticked boxes give.
F_IMPRESORA::F_IMPRESORA() : Form("F_IMPRESORA", Kind::Dialog)
{
    for (const char *clave : {"LOC", "FEC", "IMP", "FIN"})
        parametros_.add({}, clave);
    for (const char *clave : {"INT", "ADM"})
        parametros_.add("1", clave);
    for (const char *clave : {"APL", "DEU"})
        parametros_.add("N", clave);
    for (const char *clave : {"SUS", "COM"})
        parametros_.add(" ", clave);
    parametros_.add("C", "IDI");
}

QString F_IMPRESORA::strValorParametro(const QString &p_strParametro) const
{
    if (const QString *valor = parametros_.find(p_strParametro))
        return *valor;
    core::notices().inform("Get Parametros", "No existe la clave: " + p_strParametro);
    return {};
}

void F_IMPRESORA::strValorParametro(const QString &p_strParametro, const QString &valor)
{
    if (QString *guardado = parametros_.find(p_strParametro))
        *guardado = valor;
    else
        core::notices().inform("Let Parametro",
                               "Intentaba insertar una Clave " + p_strParametro + " incorrecta");
}

// Follows the language of the window, not IDI, which is that of the forms.
QString F_IMPRESORA::texto(const char *castellano, const char *euskera) const
{
    return QString::fromUtf8(strIdioma() == u"C" ? castellano : euskera);
}

// Months count from 1, so 3 reads row 2 and gives "Marzo" or "Martxoa". A number outside 1 to 12
// gives an empty text. Here anything but "E" is Spanish, while for the window anything but "C" is
// Basque.
QString F_IMPRESORA::strDecripcionMes(int p_lngMes) const
{
    static const char *const meses[][2] = {
        {"Enero", "Urtarrila"}, {"Febrero", "Otsaila"},  {"Marzo", "Martxoa"},
        {"Abril", "Apirila"},   {"Mayo", "Maiatza"},     {"Junio", "Ekaina"},
        {"Julio", "Uztaila"},   {"Agosto", "Abuztua"},   {"Septiembre", "Iraila"},
        {"Octubre", "Urria"},   {"Noviembre", "Azaroa"}, {"Diciembre", "Abendua"}};
    if (p_lngMes < 1 || p_lngMes > 12)
        return {};
    const auto &[castellano, euskera] = meses[p_lngMes - 1];
    return strValorParametro("IDI") == u"E" ? euskera : castellano;
}

// True means that the answers have passed booValidarDatos, since the accept button closes the
// window only after that.
bool F_IMPRESORA::booMostrar()
{
    show();
    return wait() == windows::espAceptado;
}

// The order of the calls is the order of the rows, as they share the counter fila_. The boxes of
// cargarClases stand below the grid and take no row.
void F_IMPRESORA::load()
{
    caption(booImpresion() ? texto("Opciones de Impresión", "Inprimatzeko aukerak")
                           : texto("Obtener fichero para presentar por Internet",
                                   "Eskuratu Interneten bidez aurkezteko Fitxategia"));
    area().card();
    area().margin(10);
    memoria_.strFicheroConfiguracion(core::joinPath(core::sharedSettingsFolder(), "KVA.INI"));
    campos_ = &area().grid();
    campos_->stretch(1, 1);
    booImpresion() ? cargarFirma() : cargarFichero();
    cargarImpresora();
    if (booImpresion())
        cargarClases();
    // Comes after the controls have been assigned to memoria_ and before the corrections below,
    // which look at the remembered values. With a single number of copies, a remembered 0 would be
    // refused on accepting, so it becomes 1. For online filing there is no such field and
    // findControl gives null.
    memoria_.CargarControlesConMemoria(*this);
    // A return may have been printed for the authority alone.
    if (windows::Control *unica = booAdministracion() ? nullptr : findControl("txt", 1);
        unica && unica->value().toInt() == 0)
        unica->value("1");
    // The preset printer steps in only where nothing is selected, so that it does not replace a
    // remembered one.
    auto &impresoras = control<ComboBox>("cboImpresoras");
    if (impresoras.selected() == 0)
        impresoras.value(windows::printers().preset());

    footer().space();
    auto &aceptar = footer().add<windows::Button>("Cmd", 0);
    aceptar.caption(texto("&Aceptar", "&Onartu"));
    aceptar.answersEnter();
    // Online filing needs a printer too, for its information sheet.
    aceptar.enabled(impresoras.count() > 0);
    // The answers are copied first because the check reads parametros_ and not the controls. They
    // are remembered last, so that refused ones are not kept; a refusal leaves the window open.
    aceptar.onClick = [this] {
        ControlesAParametros();
        if (!booValidarDatos())
            return;
        memoria_.GuardarControlesConMemoria(*this);
        close(windows::espAceptado);
    };
    auto &cancelar = footer().add<windows::Button>("Cmd", 1);
    cancelar.caption(texto("&Cancelar", "&Utzi"));
    cancelar.answersEscape();
    cancelar.onClick = [this] { close(windows::espCancelado); };
}

// Puts the label in the current row and moves on to the next, so the field must be added to row
// fila_ before this is called. The caption is used again by booValidarDatos to name a missing
// answer.
windows::Label &F_IMPRESORA::etiquetar(int index, const QString &etiqueta, windows::Control &campo)
{
    auto &texto = campos_->add<Label>("Lbl", index, {.row = fila_++});
    texto.width(30);
    texto.caption(etiqueta);
    texto.names(campo);
    return texto;
}

// Place, date and copies.
void F_IMPRESORA::cargarFirma()
{
    const auto ancho = [](Box &caja, int longitud) {
        caja.maxLength(longitud);
        caja.width(longitud);
    };
    const QString strSeccion = "OPCIONES IMPRESION";
    auto &localidad = campos_->add<CapitalsBox>("txt", 0, {.row = fila_, .column = 1});
    etiquetar(0, texto("Localidad", "Herria"), localidad).obligatory(true);
    ancho(localidad, 20);
    memoria_.AsignarControlConMemoria(localidad, strSeccion, "Localidad", {});

    auto &fecha = campos_->add<DateBox>("txt", 3, {.row = fila_, .column = 1}, FormatoFecha());
    etiquetar(3, texto("Fecha", "Data"), fecha).obligatory(true);
    ancho(fecha, 10);
    // The date is not remembered but starts as today, written in the same order that the box and
    // the later check expect.
    fecha.text(core::clock().today().toString(
        FormatoFecha() == general::tipffaaaammdd ? "yyyy/MM/dd" : "dd/MM/yyyy"));

    const auto copias = [&](int index, const QString &etiqueta, const char *clave) {
        auto &caja = campos_->add<DigitsBox>("txt", index, {.row = fila_, .column = 1});
        etiquetar(index, etiqueta, caja);
        ancho(caja, 2);
        caja.align(windows::Align::Center);
        // Tidies the number on leaving the field: "07" becomes "7", and an empty field becomes
        // "0".
        caja.onLostFocus = [&caja] { caja.text(QString::number(caja.text().toInt())); };
        memoria_.AsignarControlConMemoria(caja, strSeccion, clave, "1");
    };
    copias(1,
           booAdministracion() ? texto("Copias Interesado", "Interesatuaren Kopiak")
                               : texto("Número de copias", "Aldakien Kopurua"),
           "Interesado");
    if (booAdministracion())
        copias(2, texto("Copias Administración", "Administrazioaren Kopiak"), "Administracion");
}

// What kind of return it is and how it is paid: at most one of them.
void F_IMPRESORA::cargarClases()
{
    std::vector<CheckBox *> casillas;
    const auto casilla = [&](int index, const QString &etiqueta) {
        auto &nueva = area().add<CheckBox>("Chk", index);
        nueva.caption(etiqueta);
        casillas.push_back(&nueva);
    };
    if (booHabilCompleSustit()) {
        casilla(3, texto("Complementaria", "Osagarria"));
        casilla(2, texto("Sustitutiva", "Ordezkoa"));
    }
    if (booHabilDeudaAplaza()) {
        casilla(1, texto("Reconocimiento de Deuda", "Zorraren aintzatespena"));
        casilla(0, texto("Solicitud de Aplazamiento", "Gerorapen eskabidea"));
    }
    // The handlers are set after all the boxes exist, because each keeps its own copy of the list
    // and would miss boxes added later. Ticking one clears the others across both pairs, so a
    // substitutive return cannot also ask for deferral. Unticking changes nothing else, so none
    // need be ticked.
    for (CheckBox *marcada : casillas)
        marcada->onClick = [casillas, marcada](windows::By) {
            for (CheckBox *otra : casillas)
                if (marcada->ticked() && otra != marcada)
                    otra->ticked(false);
        };
}

// The heading takes a row without etiquetar and so moves fila_ on itself. The width of the field
// follows the length of the path within limits: 72 characters give 72, 30 give 60 and 140 give
// 100.
void F_IMPRESORA::cargarFichero()
{
    campos_->add<Label>("LblInternet", 0, {.row = fila_++, .columns = 2})
        .caption(texto("Impresión de la Hoja Informativa de las presentaciones telemáticas",
                       "Aurkezpen telematikoen informazio orriaren inprimaketa"));
    auto &fichero = campos_->add<Box>("txtFichero", 0, {.row = fila_, .column = 1});
    etiquetar(5, texto("Fichero Internet", "Interneteko Fitxategia"), fichero);
    // The name of the file stands at the end of its path.
    fichero.width(std::clamp(static_cast<int>(strValorParametro("FIN").size()), 60, 100));
    // The path comes from the caller through FIN and is not copied back from the field on
    // accepting.
    fichero.locked(true);
    fichero.text(strValorParametro("FIN"));
}

void F_IMPRESORA::cargarImpresora()
{
    auto &impresoras = campos_->add<ComboBox>("cboImpresoras", 0, {.row = fila_, .column = 1});
    etiquetar(4, texto("Impresora", "Inprimagailua"), impresoras);
    impresoras.items(windows::printers().names());
    memoria_.AsignarControlConMemoria(impresoras, "OPCIONES IMPRESION", "Impresora", {});
    if (!booIdiomaImpresos())
        return;
    Panel &idiomas = campos_->row({.row = fila_, .column = 1});
    for (const int index : {0, 1}) {
        auto &idioma = idiomas.add<OptionButton>("opt", index);
        idioma.caption(index == 0 ? "Castellano" : "Euskera");
        // Compares two truths, so that exactly one option is chosen: with "C", index 0 gives false
        // == false and is chosen, and index 1 gives false == true and is not.
        idioma.chosen((strValorParametro("IDI") == u"E") == (index == 1));
    }
    // The comparison serves as the index of the chosen option, 1 for "E" and 0 otherwise.
    etiquetar(6, texto("Idioma de los Impresos", "Inprimakien hizkuntza"),
              control("opt", strValorParametro("IDI") == u"E"));
}

// A control that was not built is passed over, and its key keeps the value it had. This is how one
// routine serves both printing and online filing.
void F_IMPRESORA::ControlesAParametros()
{
    static const struct {
        const char *clave;
        const char *control;
        int index;
    } textos[] = {{"LOC", "txt", 0}, {"FEC", "txt", 3}, {"IMP", "cboImpresoras", 0}};
    for (const auto &[clave, nombre, index] : textos)
        if (const windows::Control *control = findControl(nombre, index))
            parametros_[clave] = core::trimmed(control->value());
    // Passing through a number turns an empty field into "0".
    for (const auto &[clave, index] : {std::pair("INT", 1), std::pair("ADM", 2)})
        if (const windows::Control *control = findControl("txt", index))
            parametros_[clave] = QString::number(control->value().toInt());
    static const struct {
        const char *clave;
        int index;
        const char *marcada;
        const char *vacia;
    } marcas[] = {
        {"APL", 0, "S", "N"}, {"DEU", 1, "S", "N"}, {"SUS", 2, "S", " "}, {"COM", 3, "C", " "}};
    for (const auto &[clave, index, marcada, vacia] : marcas)
        if (const windows::Control *control = findControl("Chk", index))
            parametros_[clave] = control->value() == u"1" ? marcada : vacia;
    if (booIdiomaImpresos())
        parametros_["IDI"] = control<OptionButton>("opt", 1).chosen() ? "E" : "C";
}

// Returns false so that a check can show the message, move the focus and refuse in one return
// statement.
bool F_IMPRESORA::avisar(const QString &mensaje, const char *nombre, int index)
{
    core::notices().inform(caption(), mensaje);
    control(nombre, index).focus();
    return false;
}

// Stops at the first fault. For online filing only the file is checked: a new one passes without a
// question, an existing one needs a Yes, and No is the preset answer.
bool F_IMPRESORA::booValidarDatos()
{
    // The label and the field are numbered apart: the file is field 0 but its label is 5.
    const auto falta = [this](int etiqueta, const char *nombre, int index) {
        return avisar(texto("Falta dato obligatorio: ", "Nahitaezko datuak falta dira: ") +
                          control("Lbl", etiqueta).caption(),
                      nombre, index);
    };
    if (!booImpresion()) {
        const QString &strFichero = parametros_["FIN"];
        if (strFichero.isEmpty())
            return falta(5, "txtFichero", 0);
        return core::fileMissing(strFichero) ||
               core::notices().show(
                   {caption(),
                    texto("El fichero ya existe. ¿Desea sobrescribirlo?",
                          "Izen bereko fitxategia dago. Haren gainean idatzi nahi duzu?"),
                    core::Icon::Information, core::Buttons::YesNo, core::Answer::No}) ==
                   core::Answer::Yes;
    }
    if (parametros_["LOC"].isEmpty())
        return falta(0, "txt", 0);
    if (parametros_["FEC"].isEmpty())
        return falta(3, "txt", 3);
    general::clsValFecha fecha;
    fecha.Formato(FormatoFecha());
    fecha.strValor(parametros_["FEC"]);
    if (!fecha.booVal_Correcto())
        return avisar(texto("Fecha incorrecta. ", "Data oker dago. ") +
                          strComoSeEscribe(FormatoFecha(), strIdioma() != u"C"),
                      "txt", 3);
    datFecha_ = QDate(fecha.intAno_con_siglo(), fecha.intMes(), fecha.intDia());
    // ADM counts only where its field is shown. Otherwise it may still hold the "1" from the
    // constructor, which would let 0 copies pass.
    if (parametros_["INT"].toInt() + (booAdministracion() ? parametros_["ADM"].toInt() : 0) == 0)
        return avisar(
            texto("El número de copias no puede ser 0", "0 aldaki inprimatzeko eskatu duzu"), "txt",
            1);
    return true;
}

} // namespace dialogs
