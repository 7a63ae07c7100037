#include "interface/clsAgenteInterface.h"

#include "interface/edText.h"
#include "platform/core/notices.h"
#include "platform/core/steps.h"
#include "services/clsDefRegistro.h"
#include "services/clsListaValores.h"
#include "services/clsTipoPublico.h"

#include <QScopedValueRollback>

#include <algorithm>
#include <map>

namespace interface {

using services::clsDefPantaItem;
using services::clsDefPantalla;
using services::clsListaRegistros;
using services::clsRegistro;

namespace {

// The items of a screen one by one. One box tells the user; a broken record would bring dozens.
class Items {
public:
    explicit Items(const QString &operacion)
        : primero_("[AgenteInterface] : " + operacion, core::Steps::Box::Numbered)
    {
    }

    template<class Paso>
    void run(Paso &&paso)
    {
        (ok() ? primero_ : otros_).run(std::forward<Paso>(paso));
    }
    bool ok() const { return primero_.ok(); }

private:
    core::Steps primero_;
    core::Steps otros_ = core::Steps::silent();
};

// Finds the records of the items, each only once.
class Origen {
public:
    Origen(const std::shared_ptr<clsRegistro> &regDatos, const Registros *colRegistros,
           const clsRegistro *regDeclaracion = nullptr)
        : regDatos_(regDatos), colRegistros_(colRegistros), regDeclaracion_(regDeclaracion)
    {
    }

    // None for an item that shows nothing or whose record is not there. Without a name it belongs
    // to the record of the item before.
    clsRegistro *registro(const clsDefPantaItem &item)
    {
        if (core::blank(item.strOrigenDato))
            return nullptr;
        if (!core::blank(item.strAsociado)) {
            auto [found, nuevo] = registros_.try_emplace(item.strAsociado);
            if (nuevo)
                found->second = buscar(item.strAsociado);
            actual_ = &found->second;
        }
        return actual_ ? actual_->get() : throw core::Error(core::Error::NoObject);
    }

private:
    std::shared_ptr<clsRegistro> buscar(const QString &nombre) const
    {
        using core::inLanguage;
        if (regDatos_) {
            const QString suyo = regDatos_->objDefinicion()->strNombre();
            if (core::sameText(suyo, nombre))
                return regDatos_;
            core::notices().plain(
                inLanguage("No coincide el registro '%1' con el campo asociado '%2'.",
                           "'%1' erregistroa ez dator bat '%2' eremu elkartuarekin.")
                    .arg(suyo, nombre));
            return nullptr;
        }
        const auto *propio = colRegistros_ ? colRegistros_->find(nombre) : nullptr;
        if (propio || !regDeclaracion_)
            return propio ? *propio : nullptr;
        auto registro = regDeclaracion_->objRutaRegistro(nombre);
        if (!registro)
            core::notices().plain(inLanguage("No se encontró la ruta del registro: '%1'.",
                                             "Ez da aurkitu erregistro honen bidea: '%1'.")
                                      .arg(nombre));
        return registro;
    }

    std::shared_ptr<clsRegistro> regDatos_;
    const Registros *colRegistros_;
    const clsRegistro *regDeclaracion_;
    std::map<QString, std::shared_ptr<clsRegistro>, core::TextLess> registros_;
    const std::shared_ptr<clsRegistro> *actual_ = nullptr;
};

bool conLista(const clsDefPantaItem &item)
{
    return item.objTipoDato && item.objTipoDato->booTieneListaValores();
}

// A tick or option stands for the entry behind its index.
QString valorLista(const clsDefPantaItem &item)
{
    return item.objTipoDato->objListaValores()->strValorInt(item.intIndex + 1);
}

void configurarCampo(edText &campo, const clsDefPantaItem &item, windows::Control *ssDescripcion)
{
    campo.ssDescripcion(ssDescripcion);
    campo.strNombreCampo(item.strNombre);
    campo.strDescripcion(item.strEtiqueta);
    campo.objTipo(item.objTipoDato);
    if (item.objTipoDato) {
        const services::clsTipoPublico &tipo = *item.objTipoDato;
        if (tipo.booTieneListaValores() || tipo.booTieneTablaValores()) {
            campo.buttonIcon("help");
            campo.buttonVisible(true);
        }
        if (tipo.booNumerico()) {
            campo.align(tipo.booTieneListaValores() ? windows::Align::Left : windows::Align::Right);
            campo.TipoDato(edtNumero);
            campo.Enteros(tipo.intEnteros());
            campo.Decimales(tipo.intDecimales());
            campo.SeparadorDecimal(tipo.strSeparadorDecimal());
            campo.Signo(tipo.booConSigno());
        } else if (tipo.booFecha()) {
            campo.Mascara(tipo.strMascara());
            campo.SeparadorFecha(tipo.strSeparadorFecha());
            campo.TipoDato(edtFecha);
        } else {
            campo.TipoDato(edtTexto);
            campo.Caracteres(tipo.strCaracteres() == u"A"    ? carSinNumeros
                             : tipo.strCaracteres() == u"9"  ? carNumeros
                             : tipo.strCaracteres() == u"A9" ? carSinSignos
                                                             : carTodos);
            campo.Mayusculas(tipo.booMayusculas());
        }
        campo.maxLength(tipo.intMaxLong());
    } else if (item.booDeSalida) {
        campo.align(windows::Align::Right); // the number of rows of a list
    }
    if (item.intMaxLong > 0)
        campo.maxLength(item.intMaxLong);
    if (item.booDeSalida)
        campo.booDeSalida(true);
    campo.EnterAsTab(true);
    campo.booChanged(false);
}

// One tab of a strip, or all tabs of a dialog.
void configurarFichas(windows::Form &form, const clsDefPantaItem &item)
{
    if (item.booEsTabStrip())
        form.control<windows::Stack>(item.strControl)
            .tabCaption(item.intIndex - 1, item.strEtiqueta);
    else if (conLista(item))
        for (int ficha = 0; const auto &valor : *item.objTipoDato->objListaValores())
            form.control<windows::Stack>(item.strControl, item.intIndex)
                .tabCaption(ficha++, valor.strTexto);
}

// What the list does not offer leaves it without a choice.
void elegir(windows::ComboBox &lista, const QString &clave)
{
    if (!lista.selectKey(clave))
        lista.select(0);
}

void mostrar(windows::Form &form, const clsDefPantaItem &item, const clsRegistro &registro)
{
    const auto valor = [&] {
        const QString guardado = registro.strXValor(item.strOrigenDato);
        return item.objTipoDato ? item.objTipoDato->strXtoPValor(guardado) : guardado;
    };
    const auto marcado = [&] {
        return conLista(item) ? item.objTipoDato->objListaValores()->intIndValorInt(
                                    registro.strXValor(item.strOrigenDato)) == item.intIndex + 1
                              : item.objTipoDato && registro.booValor(item.strOrigenDato);
    };
    if (item.booEsTextBox())
        form.control<edText>(item.strControl, item.intIndex).strPValor(valor());
    else if (item.booEsEtiqueta() || item.booEsFrame())
        form.control(item.strControl, item.intIndex).caption(valor());
    else if (item.booEsCheckBox())
        form.control<windows::CheckBox>(item.strControl, item.intIndex).ticked(marcado());
    else if (item.booEsOptionButton())
        form.control<windows::OptionButton>(item.strControl, item.intIndex).chosen(marcado());
    else if (item.booEsComboBox())
        elegir(form.control<windows::ComboBox>(item.strControl, item.intIndex),
               registro.strXValor(item.strOrigenDato));
}

// What the field shows as before keeps its stored value, which may say more than can be shown.
bool guardarTexto(const clsDefPantaItem &item, clsRegistro &registro, const QString &texto)
{
    if (!item.objTipoDato)
        throw core::Error(core::Error::NoObject, {}, item.strNombre);
    const services::clsTipoPublico &tipo = *item.objTipoDato;
    if (texto == tipo.strXtoPValor(registro.strXValor(item.strOrigenDato)))
        return false;
    registro.strXValor(item.strOrigenDato, tipo.strPtoXValor(texto));
    return true;
}

bool guardarMarca(windows::Form &form, const clsDefPantaItem &item, clsRegistro &registro)
{
    auto &marca = form.control<windows::CheckBox>(item.strControl, item.intIndex);
    const QString &origen = item.strOrigenDato;
    if (!item.objTipoDato || marca.state() == windows::CheckBox::Grey)
        return false;
    if (!conLista(item)) {
        if (registro.booValor(origen) == marca.ticked())
            return false;
        registro.booValor(origen, marca.ticked());
        return true;
    }
    const QString valor = valorLista(item);
    if ((registro.strXValor(origen) == valor) == marca.ticked())
        return false;
    registro.strXValor(origen, marca.ticked() ? valor : QString());
    for (windows::Control *otra : form.controls())
        if (marca.ticked() && otra != &marca && core::sameText(otra->name(), marca.name()))
            otra->value("0");
    return true;
}

bool guardarOpcion(windows::Form &form, const clsDefPantaItem &item, clsRegistro &registro)
{
    const bool elegida =
        form.control<windows::OptionButton>(item.strControl, item.intIndex).chosen();
    const QString &origen = item.strOrigenDato;
    if (!item.objTipoDato)
        return false;
    if (!conLista(item)) {
        if (registro.booValor(origen) == elegida)
            return false;
        registro.booValor(origen, elegida);
        return true;
    }
    if (!elegida || registro.strXValor(origen) == valorLista(item))
        return false;
    registro.strXValor(origen, valorLista(item));
    return true;
}

// What a drop-down list offers comes from its window; the key of the chosen entry is stored. Nobody
// can take a choice back: a list without one does not offer what is stored, which stays.
bool guardarEleccion(windows::Form &form, const clsDefPantaItem &item, clsRegistro &registro)
{
    const auto &lista = form.control<windows::ComboBox>(item.strControl, item.intIndex);
    const QString clave = lista.key(lista.selected());
    if (lista.selected() == 0 || registro.strXValor(item.strOrigenDato) == clave)
        return false;
    registro.strXValor(item.strOrigenDato, clave);
    return true;
}

// True when the value of the record is another one now.
bool guardar(windows::Form &form, const clsDefPantaItem &item, clsRegistro &registro)
{
    if (item.booEsTextBox())
        return guardarTexto(item, registro,
                            form.control<edText>(item.strControl, item.intIndex).strPValor());
    if (item.booEsEtiqueta() || item.booEsFrame())
        return guardarTexto(item, registro, form.control(item.strControl, item.intIndex).caption());
    if (item.booEsCheckBox())
        return guardarMarca(form, item, registro);
    if (item.booEsOptionButton())
        return guardarOpcion(form, item, registro);
    if (item.booEsComboBox())
        return guardarEleccion(form, item, registro);
    return false;
}

// Gives an entry its command. In another view it is hidden; one of the main view is only disabled.
void aplicarVista(windows::MenuEntry &entrada, const services::clsDefMenuItem &item,
                  const QString &strVistaActiva)
{
    const bool activa = item.strVista == u"*" || item.strVista == strVistaActiva;
    entrada.tag(item.strAccion);
    entrada.enabled(activa || item.strVista != u"MAIN");
    entrada.visible(activa || item.strVista == u"MAIN");
}

// The menu that holds an entry.
windows::MenuEntry &menuDe(windows::Form &form, const services::clsDefMenuItem &item)
{
    const windows::Control &entrada = form.control(item.strControl, item.intIndex);
    for (windows::Control *control : form.controls())
        if (auto *menu = dynamic_cast<windows::MenuEntry *>(control);
            menu && std::ranges::count(menu->entries(), &entrada))
            return *menu;
    throw core::Error(core::Error::InvalidCall, {}, item.strControl);
}

} // namespace

void clsAgenteInterface::ItfConfigurarPantalla(windows::Form &form,
                                               const clsDefPantalla &defPantalla,
                                               bool booIncluirGrids)
{
    if (!core::blank(defPantalla.strNombre) && !core::blank(defPantalla.strTitulo))
        form.caption(defPantalla.strTitulo);
    windows::Control *ssDescripcion = form.findControl("ssDescripcion");
    Items items("ConfigurarPantalla");
    for (const clsDefPantaItem &item : defPantalla) {
        const QString clave = item.strControl + QString::number(item.intIndex);
        items.run([&] {
            if (item.booEsEtiqueta() || item.booEsFrame() ||
                (item.booEsGrid() && !booIncluirGrids) || core::blank(item.strControl))
                return;
            if (item.booEsTabStrip() || item.booEsTabDialog())
                return configurarFichas(form, item);
            windows::Control &control = form.control(item.strControl, item.intIndex);
            // Who types a number goes on with the name.
            control.tabIndex(item.booEsDeNif() ? windows::Control::Last : item.intTabIndex);
            if (item.booEsTextBox()) {
                configurarCampo(form.control<edText>(item.strControl, item.intIndex), item,
                                ssDescripcion);
            } else if (item.booEsListView() || item.booEsTipoGrid()) {
                control.tag(item.strTipoDato);
                const auto columnas = item.booEsListView() ? defPantalla.objDefListView(clave)
                                                           : defPantalla.objDefGrid(clave);
                if (columnas)
                    ItfConfigurarGrid(form.control<windows::Table>(item.strControl, item.intIndex),
                                      *columnas);
            } else {
                control.tag(item.strNombre);
                if (conLista(item))
                    control.caption(
                        item.objTipoDato->objListaValores()->strTexto(item.intIndex + 1));
            }
        });
        items.run([&] {
            if (core::blank(item.strEtiqueta))
                return;
            windows::Control *control = form.findControl(item.strControl, item.intIndex);
            if (core::blank(item.strControlEtiqueta)) {
                if (control) // a second field on a line, without a label of its own
                    control->toolTip(item.strEtiqueta);
                return;
            }
            windows::Control &etiqueta =
                form.control(item.strControlEtiqueta, item.intIndexEtiqueta);
            etiqueta.caption(item.strEtiqueta);
            if ((item.booEsTextBox() || item.booEsComboBox()) && control)
                dynamic_cast<windows::Label &>(etiqueta).names(*control);
        });
    }
}

void clsAgenteInterface::ItfDatosDeMemoriaAPantalla(windows::Form &form,
                                                    const clsDefPantalla &defPantalla,
                                                    const std::shared_ptr<clsRegistro> &regDatos,
                                                    bool booIncluirGrids,
                                                    const clsRegistro *regDeclaracion,
                                                    const Registros *colRegistros)
{
    if (mostrando_)
        return;
    const QScopedValueRollback guard(mostrando_, true);
    Origen origen(regDatos, colRegistros, regDeclaracion);
    Items items("DatosDeMemoriaAPantalla");
    for (const clsDefPantaItem &item : defPantalla) {
        items.run([&] {
            const clsRegistro *registro = origen.registro(item);
            if (!registro)
                return;
            if (!item.booEsListView() && !item.booEsGrid()) {
                mostrar(form, item, *registro);
                return;
            }
            const QString clave = item.strControl + QString::number(item.intIndex);
            const auto lista = registro->objSubLista(item.strOrigenDato);
            auto &tabla = form.control<windows::Table>(item.strControl, item.intIndex);
            if (item.booEsListView())
                ItfListaDeMemoriaAListView(tabla, *defPantalla.objDefListView(clave), lista.get());
            else if (booIncluirGrids)
                ItfListaDeMemoriaAGrid1(tabla, *defPantalla.objDefGrid(clave), lista.get());
        });
    }
}

bool clsAgenteInterface::ItfDatosDePantallaAMemoria(windows::Form &form,
                                                    const clsDefPantalla &defPantalla,
                                                    const std::shared_ptr<clsRegistro> &regDatos,
                                                    const Registros *colRegistros)
{
    if (guardando_)
        return false;
    const QScopedValueRollback guard(guardando_, true);
    Origen origen(regDatos, colRegistros);
    Items items("DatosDePantallaAMemoria");
    for (const clsDefPantaItem &item : defPantalla) {
        items.run([&] {
            if (clsRegistro *registro = origen.registro(item))
                guardar(form, item, *registro);
        });
    }
    return items.ok();
}

bool clsAgenteInterface::ItfbooDatoDePantallaAMemoria(windows::Form &form,
                                                      const clsDefPantalla &defPantalla,
                                                      const std::shared_ptr<clsRegistro> &regDatos,
                                                      const QString &strControlName,
                                                      int intControlIndex,
                                                      const Registros *colRegistros)
{
    if (guardando_ || core::blank(strControlName))
        return false;
    const QScopedValueRollback guard(guardando_, true);
    return core::Steps::silent().met([&] {
        const clsDefPantaItem &item = defPantalla.objDefItem(strControlName, intControlIndex);
        clsRegistro *registro = Origen(regDatos, colRegistros).registro(item);
        if (!registro)
            return false;
        if (item.booEsTextBox()) {
            auto &campo = form.control<edText>(strControlName, intControlIndex);
            if (!campo.booChanged())
                return false;
            campo.booChanged(false);
        }
        return guardar(form, item, *registro);
    });
}

void clsAgenteInterface::ItfSetFocusOrigenDato(windows::Form &form,
                                               const clsDefPantalla &defPantalla,
                                               const QString &strOrigenDato,
                                               const QString &strAsociado)
{
    const clsDefPantaItem *item = defPantalla.objDefItemByOrigenDato(strOrigenDato, strAsociado);
    if (!item)
        item = defPantalla.objDefItemByOrigenDato(strOrigenDato);
    windows::Control *control = item ? form.findControl(item->strControl, item->intIndex) : nullptr;
    if (control)
        control->focus();
}

void clsAgenteInterface::ItfConfigurarMenu(windows::Form &form, const services::DefMenu &defMenu,
                                           const QString &strVistaActiva)
{
    core::Steps("[AgenteInterface]ConfigurarMenu", core::Steps::Box::Numbered).run([&] {
        for (const auto &grupo : defMenu)
            for (const services::clsDefMenuItem &item : grupo) {
                auto &entrada = form.control<windows::MenuEntry>(item.strControl, item.intIndex);
                entrada.caption(item.strEtiqueta);
                aplicarVista(entrada, item, strVistaActiva);
                entrada.enabled(entrada.enabled() || item.strEtiqueta == u"-");
            }
    });
}

void clsAgenteInterface::ItfConfigurarToolBar(windows::ToolBar &tbBotonera,
                                              const services::DefMenu &defMenu,
                                              const core::Collection<QString> &imlImageList,
                                              const QString &strVistaActiva)
{
    core::Steps("[AgenteInterface]:ConfigurarToolBar", core::Steps::Box::Numbered).run([&] {
        tbBotonera.clear();
        for (const auto &grupo : defMenu)
            for (const services::clsDefMenuItem &item : grupo) {
                QString strBoton = item.strBoton;
                if (strBoton.startsWith(u'-')) {
                    tbBotonera.add({}, "-");
                    strBoton.remove(0, 1);
                }
                if (core::blank(strBoton))
                    continue;
                const QString &strImagen = imlImageList[strBoton];
                windows::MenuEntry &boton = tbBotonera.add(strBoton, item.strEtiqueta);
                boton.icon(strImagen);
                aplicarVista(boton, item, core::blank(strVistaActiva) ? "MAIN" : strVistaActiva);
            }
    });
}

void clsAgenteInterface::ItfConfigurarMenuGenerico(windows::Form &form,
                                                   const services::DefMenu &defMenu)
{
    core::Steps::silent().run([&] {
        for (int i = 1; i <= defMenu.count(); ++i)
            for (int j = 1; j <= defMenu[i].count(); ++j) {
                const services::clsDefMenuItem &item = defMenu[i][j];
                if (i > 1 && j > 1)
                    menuDe(form, defMenu[i][1]).add(item.strControl, item.intIndex);
                auto &entrada = form.control<windows::MenuEntry>(item.strControl, item.intIndex);
                entrada.visible(item.strVista != u"-");
                if (!entrada.visible())
                    continue;
                entrada.caption(item.strEtiqueta);
                entrada.tag(item.strAccion);
                entrada.enabled(true);
            }
    });
}

void clsAgenteInterface::ItfDescargarMenuGenerico(windows::Form &form,
                                                  const services::DefMenu &defMenu)
{
    core::Steps::silent().run([&] {
        for (int i = 2; i <= defMenu.count(); ++i)
            for (int j = 2; j <= defMenu[i].count(); ++j)
                form.removeMenu(form.control<windows::MenuEntry>(defMenu[i][j].strControl,
                                                                 defMenu[i][j].intIndex));
    });
}

} // namespace interface
