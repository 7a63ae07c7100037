#include "registry/F_PAR.h"

#include "general/FuncConversionYColecciones.h"
#include "platform/core/folders.h"
#include "platform/core/notices.h"
#include "platform/core/paths.h"
#include "platform/core/process.h"
#include "platform/core/steps.h"
#include "platform/windows/files.h"
#include "platform/windows/printer.h"

namespace registry {

using core::inLanguage;

namespace {

const QString TITULO = QStringLiteral("Ardeniako Kontseilua"); // of its messages

enum Ano { Actual, Anterior };
enum Copias { Interesado, Administracion };

} // namespace

void F_PAR::load()
{
    caption(inLanguage("Ardeniako Kontseilua - Impresión del Registro Mercantil",
                       "Ardeniako Kontseilua - Merkataritza Erregistroaren inprimaketa"));
    fichero(area().column(), Actual);
    fichero(area().column(), Anterior);
    impresion(area().column());

    windows::Panel &botones = footer();
    botones.space();
    auto &aceptar = botones.add<windows::Button>("cmd", 0);
    aceptar.caption(inLanguage("&Aceptar", "&Onartu"));
    aceptar.answersEnter();
    aceptar.onClick = [this] { Aceptar(); };
    auto &cancelar = botones.add<windows::Button>("cmd", 1);
    cancelar.caption(inLanguage("&Cancelar", "&Utzi"));
    cancelar.answersEscape();
    cancelar.onClick = [this] { close(windows::espCancelado); };
    recordar();
}

// A data file: its path, a button that looks for it and one that opens it.
void F_PAR::fichero(windows::Panel &panel, int ano)
{
    panel.card();
    panel.caption(ano == Actual ? inLanguage("Fichero de datos del ejercicio actual",
                                             "Oraingo ekitaldiko datu-fitxategia")
                                : inLanguage("Fichero de datos del ejercicio anterior",
                                             "Aurreko ekitaldiko datu-fitxategia"));
    if (ano == Anterior) {
        auto &utilizar = panel.add<windows::CheckBox>("chk");
        utilizar.caption(inLanguage("Importar &fichero del año anterior",
                                    "Aurreko urteko &fitxategia inportatu"));
        utilizar.onClick = [this](windows::By) { utilizarAnterior(); };
    }
    windows::Panel &linea = panel.row();
    auto &camino = linea.add<windows::TextBox>("txtFichero", ano, {.grow = true});
    camino.width(60);
    camino.locked(true);
    auto &buscar = linea.add<windows::Button>("cmdBuscar", ano);
    buscar.caption("...");
    buscar.toolTip(inLanguage("Buscar el fichero", "Bilatu fitxategia"));
    buscar.onClick = [&camino] {
        const auto elegido = windows::fileDialogs().open(
            {.title = inLanguage("Seleccionar fichero", "Hautatu fitxategia"),
             .folder = core::folderName(camino.text())});
        if (elegido)
            camino.text(*elegido);
    };
    auto &abrir = linea.add<windows::Button>("cmdAbrir", ano);
    abrir.caption(inLanguage("Ver", "Ikusi"));
    abrir.onClick = [&camino] {
        if (!camino.text().isEmpty() && core::openDocument(camino.text()) != core::Opened::Yes)
            core::notices().inform(
                TITULO, inLanguage("No se ha podido abrir '%1'.", "Ezin izan da '%1' ireki.")
                            .arg(camino.text()));
    };
}

void F_PAR::impresion(windows::Panel &panel)
{
    panel.card();
    panel.caption(inLanguage("Opciones de impresión", "Inprimatzeko aukerak"));
    windows::Panel &filas = panel.grid();
    filas.stretch(1, 1);
    const auto etiqueta = [&](const QString &texto, int indice) -> windows::Label & {
        auto &result = filas.add<windows::Label>("Label1", indice);
        result.caption(texto);
        result.width(30);
        return result;
    };
    const auto copias = [&](const QString &texto, int clase) {
        auto &nombre = etiqueta(texto, clase);
        auto &cuantas =
            filas.add<windows::TextBox>("txtCopias", clase, {.row = clase, .column = 1});
        cuantas.width(4);
        cuantas.maxLength(2);
        nombre.names(cuantas);
    };
    copias(inLanguage("Copias &interesado", "&Interesdunaren kopiak"), Interesado);
    copias(inLanguage("Copias a&dministración", "A&dministrazioaren kopiak"), Administracion);

    etiqueta(inLanguage("Modelo", "Eredua"), 2);
    windows::Panel &modelos = filas.row({.row = 2, .column = 1});
    modelos.add<windows::OptionButton>("opt", 0).caption(inLanguage("&Normal", "A&rrunta"));
    modelos.add<windows::OptionButton>("opt", 1).caption(inLanguage("A&breviada", "&Laburra"));

    auto &nombre = etiqueta(inLanguage("Im&presora", "In&primagailua"), 3);
    auto &impresoras =
        filas.add<windows::ComboBox>("cboImpresoras", 0, {.row = 3, .column = 1, .grow = true});
    impresoras.items(windows::printers().names());
    nombre.names(impresoras);
}

void F_PAR::recordar()
{
    memoria_.strFicheroConfiguracion(core::settingsFile("Opciones.INI"));
    const auto control = [&](const char *nombre, int indice, const char *clave,
                             const QString &defecto) {
        memoria_.AsignarControlConMemoria(this->control(nombre, indice), "Opciones", clave,
                                          defecto);
    };
    control("txtFichero", Actual, "Archivo", {});
    control("txtFichero", Anterior, "Archivo2", {});
    control("txtCopias", Interesado, "Interesado", "0");
    control("txtCopias", Administracion, "Administracion", "1");
    control("opt", 0, "Normal", "1");
    control("opt", 1, "Abreviada", "0");
    control("cboImpresoras", 0, "Impresora", windows::printers().preset());
    memoria_.CargarControlesConMemoria(*this);
    auto &impresoras = this->control<windows::ComboBox>("cboImpresoras");
    if (impresoras.selected() == 0)
        impresoras.value(windows::printers().preset());
    this->control<windows::CheckBox>("chk").ticked(!camino(Anterior).text().isEmpty());
    utilizarAnterior();
}

void F_PAR::utilizarAnterior()
{
    const bool utilizar = control<windows::CheckBox>("chk").ticked();
    for (const char *boton : {"cmdBuscar", "cmdAbrir"})
        control(boton, Anterior).enabled(utilizar);
    if (!utilizar)
        camino(Anterior).text({});
}

int F_PAR::copias(int clase) const
{
    return general::lngPAN_MEM(control("txtCopias", clase).value());
}

bool F_PAR::booRechazar(const QString &mensaje, const char *nombre, int indice) const
{
    core::notices().inform(TITULO, mensaje);
    control(nombre, indice).focus();
    return false;
}

bool F_PAR::booValidar() const
{
    if (camino(Actual).text().isEmpty())
        return booRechazar(inLanguage("Debe escoger el fichero de datos del ejercicio actual.",
                                      "Oraingo ekitaldiko datu-fitxategia aukeratu behar duzu."),
                           "cmdBuscar", Actual);
    if (control<windows::CheckBox>("chk").ticked() && camino(Anterior).text().isEmpty())
        return booRechazar(inLanguage("Debe escoger el fichero de datos del ejercicio anterior.",
                                      "Aurreko ekitaldiko datu-fitxategia aukeratu behar duzu."),
                           "cmdBuscar", Anterior);
    if (copias(Interesado) + copias(Administracion) < 1)
        return booRechazar(inLanguage("Debe indicar cuántas copias desea.",
                                      "Zenbat kopia nahi dituzun adierazi behar duzu."),
                           "txtCopias", Interesado);
    return true;
}

void F_PAR::EscribirParametros(const QString &fichero) const
{
    core::IniFile(fichero).mustChange([&](core::IniContent &parametros) {
        const auto poner = [&](const char *clave, const QString &valor) {
            parametros.set("Parametros", clave, valor);
        };
        poner("FICHERODATOS", camino(Actual).text());
        poner("FICHERODATOS2", camino(Anterior).text());
        poner("FICHEROERRORES", core::joinPath(core::settingsFolder(), "RM_KVAERR.LOG"));
        poner("IMPRESORA", control("cboImpresoras").value());
        poner("IMPRESORAELEGIDA", "S");
        poner("CopiasInteresado", QString::number(copias(Interesado)));
        poner("CopiasAdministracion", QString::number(copias(Administracion)));
        poner("OPCIONES", control<windows::OptionButton>("opt", 1).chosen() ? "A" : "N");
        poner("IDIOMAMENSAJESEJECUCION", inLanguage("CAS", "EUS"));
    });
}

void F_PAR::Aceptar()
{
    if (!booValidar())
        return;
    const QString fichero = core::joinPath(core::settingsFolder(), "RM_PARAMETROS.INI");
    if (!core::Steps(TITULO).run([&] { EscribirParametros(fichero); }))
        return;
    memoria_.GuardarControlesConMemoria(*this);
    strFicheroParametros_ = fichero;
    close(windows::espAceptado);
}

} // namespace registry
