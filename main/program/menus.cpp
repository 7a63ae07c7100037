#include "main/program/menus.h"

#include "main/program/Mainbas.h"
#include "main/program/boundaryMain.h"
#include "platform/windows/menu.h"

namespace program {

static std::shared_ptr<services::DefMenu> definida(Mainbas &programa, const QString &strMenu)
{
    if (auto definicion = programa.objServApp().objGetDefMenu(strMenu))
        return definicion;
    throw core::Error::keyNotFound(strMenu);
}

void AgregarEntradas(Mainbas &programa, windows::MenuEntry &menu, const QString &strMenu,
                     const QString &strGrupo)
{
    const auto definicion = definida(programa, strMenu);
    for (const services::clsDefMenuItem &item : (*definicion)[strGrupo])
        menu.add(item.strControl, item.intIndex);
}

void ConfigurarMenu(Mainbas &programa, windows::Form &form, const QString &strMenu,
                    const QString &strParametros)
{
    const auto definicion = definida(programa, strMenu);
    programa.objAgenteInterface().ItfConfigurarMenu(form, *definicion);
    for (const auto &grupo : *definicion) {
        for (const services::clsDefMenuItem &item : grupo) {
            if (item.strAccion.isEmpty())
                continue;
            auto &opcion = form.control<windows::MenuEntry>(item.strControl, item.intIndex);
            opcion.onClick = [&programa, accion = item.strAccion, strParametros] {
                programa.bouMain().Ejecutar(accion, strParametros);
            };
        }
    }
}

} // namespace program
