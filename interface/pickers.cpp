#include "interface/FormTablaValores.h"
#include "interface/edText.h"
#include "platform/core/steps.h"
#include "services/clsDefAccesoBD.h"
#include "services/clsServApp.h"

#include <QScopeGuard>

namespace interface {

using services::clsServApp;

namespace {

// Below the field a menu with the codes in use and what they mean.
std::optional<QString> elegirDeLista(windows::Form &form, edText &campo,
                                     const services::clsListaValores &lista)
{
    windows::MenuEntry &menu = form.addMenu("menuAgente");
    const auto quitar = qScopeGuard([&] { form.removeMenu(menu); });
    menu.visible(false);
    int posicion = 0;
    for (const services::clsListaValoresItem &item : lista) {
        ++posicion;
        if (!item.booActivo)
            continue;
        QString texto = item.strValorExt;
        if (!core::blank(item.strTexto))
            texto += " = " + item.strTexto;
        menu.add("mnuOpcion", posicion, texto.replace('&', "&&"));
    }
    const windows::MenuEntry *elegida = menu.popUp(campo);
    if (!elegida)
        return {};
    return lista.strValorExt(elegida->index());
}

std::optional<QString> elegirDeTabla(clsAgenteInterface &agente, clsServApp &objSApp,
                                     const QString &strTabla, const QString &strTitulo,
                                     const QString &strValor, bool booDescripcion,
                                     const services::clsAccesoBD *objAccesoWhere)
{
    const auto registro = objSApp.objGetDefRegistro(strTabla)->objCrearRegistro();
    const auto acceso = objSApp.objGetDefAccesoBD(strTabla)->objCrearAccesoBD();
    auto valores = objSApp.objAppBD().objCrearRegistroSet(registro, acceso, objAccesoWhere);

    const auto columnas =
        objSApp.objGetDefGrid(objSApp.strIdioma() == u"EUS" ? "TABLAVALORESEUS" : "TABLAVALORES");
    FormTablaValores tabla(agente, columnas, valores);
    tabla.caption(strTitulo);
    tabla.strValor(strValor);
    tabla.booAsignarADescripcion(booDescripcion);
    tabla.show();
    if (tabla.wait() != windows::espAceptado || core::blank(tabla.strCodigo()))
        return {};
    return booDescripcion ? tabla.strDescripcion() : tabla.strCodigo();
}

} // namespace

void clsAgenteInterface::ItfListarValores(windows::Form &form,
                                          const services::clsDefPantalla &defPantalla,
                                          const QString &strControlName, int intControlIndex,
                                          clsServApp &objSApp, bool booAsignarADescripcion,
                                          const services::clsAccesoBD *objAccesoWhere)
{
    core::Steps::silent().run([&] {
        const services::clsDefPantaItem &item =
            defPantalla.objDefItem(strControlName, intControlIndex);
        auto &campo = form.control<edText>(strControlName, intControlIndex);
        const auto tipo = campo.objTipo();
        // A window may have given the field another name.
        const auto *etiqueta = form.findControl(item.strControlEtiqueta, item.intIndexEtiqueta);
        const QString titulo = etiqueta ? etiqueta->caption() : item.strEtiqueta;
        std::optional<QString> elegido;
        if (tipo && tipo->booTieneListaValores())
            elegido = elegirDeLista(form, campo, *tipo->objListaValores());
        else if (tipo && tipo->booTieneTablaValores())
            elegido = elegirDeTabla(*this, objSApp, tipo->strTablaValores(), titulo, campo.text(),
                                    booAsignarADescripcion, objAccesoWhere);
        if (!elegido)
            return;
        campo.text(*elegido);
        campo.booIncompleto(false); // the list gave what was typed in vain
    });
}

} // namespace interface
