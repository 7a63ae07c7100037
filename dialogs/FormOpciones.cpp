#include "dialogs/FormOpciones.h"

#include "dialogs/KVG_FORMS.h"
#include "dialogs/boxes.h"
#include "dialogs/captions.h"
#include "general/clsValFecha.h"
#include "platform/core/clock.h"
#include "platform/core/dates.h"
#include "platform/core/notices.h"
#include "platform/windows/printer.h"

namespace dialogs {

using windows::Panel;

namespace {

// Filed after this day, a return is late.
const QDate lastDay(2004, 6, 30);

constexpr int labelWidth = 15; // so that fields of several lines stand in one column

// Numbers of pages and ranges: "1,3,5-7,9".
class PagesBox : public Box {
public:
    using Box::Box;

protected:
    void typed(QChar character) override
    {
        const QString before = text().left(selStart());
        const bool separator = character == ',' || character == '-';
        if (character.isDigit() || (separator && !before.isEmpty() && before.back().isDigit()))
            selText(character);
        else
            refuse();
    }
};

} // namespace

FormOpciones::FormOpciones() : Form("FormOpciones", Kind::Dialog) {}

QString FormOpciones::text(const char *spanish, const char *basque) const
{
    return isBasque(strIdiomaPorDefecto()) ? basque : spanish;
}

QString FormOpciones::strIdiomaImpresion() const
{
    const auto *basque = dynamic_cast<windows::OptionButton *>(findControl("Opt", 1));
    return basque && basque->chosen() ? "E" : "C";
}

QString FormOpciones::strPresEnPlazo() const
{
    const auto *late = dynamic_cast<windows::CheckBox *>(findControl("chkOpciones"));
    return late && late->ticked() ? "N" : "S";
}

void FormOpciones::load()
{
    caption(text("Opciones", "Aukerak"));
    area().card();
    area().margin(10);
    loadLanguages(area());
    loadPages(area());
    loadSignature(area());
    loadCommands(footer());
    KVG_FORMS::CargarMensajes(*this, colMensajes());
    if (const QString *title = colMensajes().find("K_1"))
        caption(*title);
}

void FormOpciones::loadLanguages(Panel &panel)
{
    Panel &lines = panel.grid();
    auto &heading = lines.add<windows::Label>("Lbl", 0, {.row = 0});
    heading.caption(text("Idioma", "Hizkuntza"));
    heading.tag("MSG2");
    heading.width(labelWidth);
    Panel &languages = lines.row({.row = 0, .column = 1});
    for (int index = 0; index < 2; ++index) {
        auto &language = languages.add<windows::OptionButton>("Opt", index);
        language.caption(index == 0 ? "Castellano" : "Euskera");
        language.tag(index == 0 ? "MSG3" : "MSG4");
        language.chosen(index == isBasque(strIdiomaPorDefecto()));
    }
    auto &printer = lines.add<windows::Label>("lblImpresora", 0, {.row = 1});
    printer.caption(text("Impresora", "Inprimagailua"));
    auto &printers = lines.add<windows::ComboBox>("cboImpresoras", 0, {.row = 1, .column = 1});
    printer.names(printers);
    for (const QString &name : windows::printers().names())
        printers.add(name, name);
    printers.selectKey(windows::printers().preset());

    const bool late = booPresEnPlazo() && core::clock().today() > lastDay;
    auto &tick = panel.add<windows::CheckBox>("chkOpciones");
    tick.caption(text("Presentación Fuera de Plazo", "Epez kanpo aurkeztua"));
    tick.tag("MSG8");
    tick.visible(late);
    tick.ticked(late);
}

void FormOpciones::loadPages(Panel &panel)
{
    if (!booIntervaloPaginas())
        return;
    Panel &frame = panel.add<Panel>("Frame2");
    frame.caption(text("Intervalo de páginas", "Orrialde-tartea"));
    Panel &line = frame.row();
    auto &some = line.add<windows::OptionButton>("optIntervalo", 0);
    some.caption(text("Páginas:", "Orrialdeak:"));
    auto &pages = line.add<PagesBox>("txtIntervalo");
    pages.maxLength(20);
    auto &all = line.add<windows::OptionButton>("optIntervalo", 1);
    all.caption(text("Todas", "Guztiak"));
    all.chosen(true);
    pages.onChange = [&some] { some.chosen(true); };
    frame.add<windows::Label>("lblIntervalo")
        .caption(text("Escriba números de página e intervalos separados por comas. "
                      "Ejemplo: 1,3,5-7,9",
                      "Idatzi orrialde-zenbakiak eta tarteak, komaz bereizita. "
                      "Adibidez: 1,3,5-7,9"));
}

void FormOpciones::loadSignature(Panel &panel)
{
    Panel &frame = panel.grid();
    int row = 0;
    const auto field = [&](windows::TextBox &box, const char *label, const QString &caption,
                           int length, const QString &value) {
        auto &name = frame.add<windows::Label>(label, 0, {.row = row++});
        name.caption(caption);
        name.width(labelWidth);
        name.names(box);
        box.maxLength(length);
        box.text(value);
    };
    date_ = core::fullDate(core::clock().today());
    field(frame.add<Box>("txtLocalidad", 0, {.row = 0, .column = 1}), "lblLocalidad",
          text("Localidad", "Udalerria"), 15, strLocalidad());
    field(frame.add<DateBox>("txtFechaFirma", 0, {.row = 1, .column = 1}), "lblFecha",
          text("Fecha", "Data"), 10, date_);
}

void FormOpciones::loadCommands(Panel &buttons)
{
    buttons.space();
    const auto command = [&](const char *name, int index, const QString &caption, const char *tag,
                             std::function<void()> handler) -> windows::Button & {
        auto &button = buttons.add<windows::Button>(name, index);
        button.caption(caption);
        button.tag(tag);
        button.onClick = std::move(handler);
        return button;
    };
    command("Cmd", 0, text("&Imprimir declaración", "&Inprimatu aitorpena"), "MSG5", [this] {
        run(true);
    }).icon("printer");
    command("Cmd", 1,
            text("&Generar fichero para enviar por Internet",
                 "&Sortu Internet bidez bidaltzeko fitxategia"),
            "MSG6", [this] { run(false); })
        .visible(booInternet());
    command("CmdCancelar", 0, text("&Cancelar", "&Utzi"), "MSG7", [this] {
        close(windows::espCancelado);
    }).answersEscape();
}

void FormOpciones::run(bool print)
{
    const auto &printers = control<windows::ComboBox>("cboImpresoras");
    if (printers.count() == 0) {
        core::notices().show({{}, strMensajeSinImpresora(), core::Icon::Critical});
        return;
    }
    general::clsValFecha fecha;
    fecha.strValor(control("txtFechaFirma").value());
    if (!fecha.booVal_Correcto()) {
        core::notices().show(
            {{},
             text("La fecha no es correcta. ", "Data ez da zuzena. ") +
                 strComoSeEscribe(fecha.Formato(), isBasque(strIdiomaPorDefecto())),
             core::Icon::Warning});
        control("txtFechaFirma").focus();
        return;
    }
    printing_ = print;
    filing_ = !print;
    printer_ = printers.key(printers.selected());
    if (booIntervaloPaginas())
        pages_ = control<windows::OptionButton>("optIntervalo", 1).chosen()
                     ? QString()
                     : control("txtIntervalo").value();
    strLocalidad(control("txtLocalidad").value());
    date_ = control("txtFechaFirma").value();
    close(windows::espAceptado);
}

} // namespace dialogs
