#include "main/filing/frmHojasSueltas.h"

#include "main/program/Mainbas.h"
#include "models/return/tables.h"
#include "platform/core/notices.h"
#include "platform/core/steps.h"
#include "platform/windows/controls.h"
#include "platform/windows/panel.h"
#include "platform/windows/printer.h"
#include "platform/windows/table.h"
#include "services/clsConexionBD.h"

namespace filing {

using windows::ComboBox;
using windows::Table;

frmHojasSueltas::frmHojasSueltas(program::Mainbas &programa)
    : Form("frmHojasSueltas", Kind::Dialog), programa_(programa)
{
}

bool frmHojasSueltas::booMostrar()
{
    show();
    return wait() == windows::espAceptado;
}

void frmHojasSueltas::load()
{
    core::Steps pasos("Form Load");
    pasos.run([&] {
        size(96, 28);
        auto &titulo = header().add<windows::Label>("lblTitulo");
        titulo.look(windows::Label::Look::Title);
        auto &paginas = area().add<Table>("lstPaginas", 0, {.grow = true});
        paginas.ticks(true);
        titulo.names(paginas);
        auto &impresora = footer().add<windows::Label>("lbl");
        auto &impresoras = footer().add<ComboBox>("cboImpresoras");
        impresora.names(impresoras);
        impresoras.items(windows::printers().names());
        impresoras.value(windows::printers().preset());
        footer().space();
        auto &imprimir = footer().add<windows::Button>("cmd", 0);
        imprimir.icon("printer");
        imprimir.answersEnter();
        imprimir.enabled(impresoras.count() > 0);
        imprimir.onClick = [this, &paginas] {
            if (!strPaginas().isEmpty())
                return close(windows::espAceptado);
            core::notices().inform(caption(),
                                   core::inLanguage("Marque las hojas que desea imprimir.",
                                                    "Markatu inprimatu nahi dituzun orriak."));
            paginas.focus();
        };
        auto &salir = footer().add<windows::Button>("cmd", 1);
        salir.answersEscape();
        salir.onClick = [this] { close(windows::espCancelado); };
        programa_.objAgenteInterface().ItfConfigurarPantalla(
            *this, *programa_.objServApp().objGetDefPantalla("HOJAS_SUELTAS"));
        caption(titulo.caption());
    });
    pasos.run([&] { CargarPaginas(); });
}

void frmHojasSueltas::CargarPaginas()
{
    services::clsServApp &servicios = programa_.objServApp();
    const auto lista = models::newList(servicios, "HOJA_IMPRESO");
    auto acceso = models::accessTo(servicios, "HOJAS_IMPRESO");
    acceso.intClaveActiva(1);
    acceso.strValorClave("MODELO", programa_.objControlMain().Decla()->strModelo());
    acceso.booOrderBy("MODELO", true);
    acceso.booOrderBy("ORDEN", true);
    if (!servicios.objAppBD().intLoadListaRegistros(*lista, acceso))
        return;
    const char *descripcion = servicios.strIdioma() == u"EUS" ? "DES_EUS" : "DES_CAS";
    std::vector<windows::Row> filas;
    for (const auto &pagina : *lista)
        filas.push_back({{pagina->strXValor("PAGINA") + " - " + pagina->strValor(descripcion)},
                         pagina->strXValor("PAGINA")});
    auto &paginas = control<Table>("lstPaginas");
    paginas.columns({{.title = core::inLanguage("Hoja", "Orria")}});
    paginas.rows(std::move(filas));
    paginas.select(1);
}

QString frmHojasSueltas::strImpresora() const
{
    return control("cboImpresoras").value();
}

QString frmHojasSueltas::strPaginas() const
{
    const auto &paginas = control<Table>("lstPaginas");
    QStringList marcadas;
    for (int i = 1; i <= paginas.count(); ++i)
        if (paginas.row(i).ticked)
            marcadas.append(paginas.row(i).key);
    return marcadas.join(',');
}

} // namespace filing
