#include "main/filing/frmPGC.h"

#include "main/program/Mainbas.h"
#include "main/program/boundaryMain.h"
#include "main/return-window/boundaryMainDeclaracion.h"
#include "main/return-window/frmDeclaracion.h"
#include "platform/core/files.h"
#include "platform/core/notices.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"
#include "platform/windows/controls.h"
#include "platform/windows/files.h"
#include "platform/windows/panel.h"
#include "platform/windows/pointer.h"
#include "platform/windows/table.h"

namespace filing {

using windows::Button;
using windows::Label;
using windows::Panel;
using windows::Table;

namespace {

enum { Opciones, Fichero, Empresa, Cuentas, Partidas };

QString strNombre(const services::clsRegistro &empresa)
{
    return empresa.strValor("NIF") + ' ' + empresa.strValor("RAZON_SOCIAL");
}

} // namespace

void frmPGC::load()
{
    size(150, 36); // the descriptions of items are long
    gestor_.booInicializar();
    header().add<Label>("lblTitulo").look(Label::Look::Title);
    cargarOpciones();
    cargarFichero();
    Panel &empresa = AgregarPaso();
    auto &titulo = empresa.add<Label>("lbl", 0);
    titulo.look(Label::Look::Bold);
    auto &lista = empresa.add<Table>("lstEmpresas", 0, {.grow = true});
    lista.columns({{.title = core::inLanguage("Empresa", "Enpresa")}});
    titulo.names(lista);
    cargarLista(2, 0);
    cargarLista(3, 1);
    CrearBotones();
    programa_.objAgenteInterface().ItfConfigurarPantalla(
        *this, *programa_.objServApp().objGetDefPantalla("PGC"));
    control("lblTitulo").caption(strMensaje("6"));
    control("lblFichero").caption(programa_.ficheroINI().value("PGC", "Fichero"));
    MostrarPaso(Opciones);
}

void frmPGC::cargarOpciones()
{
    Panel &opciones = AgregarPaso();
    opciones.add<Label>("lbl", 4).look(Label::Look::Bold);
    Panel &lineas = opciones.grid();
    lineas.stretch(0, 1);
    const std::function<void()> ordenes[] = {
        [this] { MostrarPaso(Fichero); },
        [this] {
            programa_.Ejecutar({"AYUDAPGC", returnwindow::accAyuda});
        },
        [this] {
            booEsperando([this] {
                gestor_.Configurar();
                return true;
            });
        }};
    for (int i = 0; i < 3; ++i) {
        auto &texto = lineas.add<Label>("lbl", 5 + i, {.row = i});
        auto &abrir = lineas.add<Button>("cmdOpcion", i, {.row = i, .column = 1});
        abrir.caption("...");
        abrir.narrow();
        abrir.onClick = ordenes[i];
        texto.names(abrir);
        texto.presses(abrir);
        texto.leads(true);
    }
    opciones.space();
}

void frmPGC::cargarFichero()
{
    Panel &fichero = AgregarPaso();
    fichero.add<Label>("lbl", 1).look(Label::Look::Bold);
    fichero.row().add<Button>("cmdEscoger").onClick = [this] { EscogerFichero(); };
    fichero.add<Label>("lblFichero");
    fichero.space();
}

// A list with its title, and a button that prints it.
void frmPGC::cargarLista(int etiqueta, int indice)
{
    Panel &paso = AgregarPaso();
    auto &titulo = paso.add<Label>("lbl", etiqueta);
    titulo.look(Label::Look::Bold);
    auto &lista = paso.add<Table>("lsv", indice, {.grow = true});
    titulo.names(lista);
    auto &imprimir = paso.row().add<Button>("cmdImprimir", indice);
    imprimir.icon("printer");
    imprimir.onClick = [this, &titulo, &lista, indice] {
        programa_.objAgenteInterface().ItfImprimirListView(
            titulo.caption(), {}, lista,
            *programa_.objServApp().objGetDefListView(indice == 0 ? "PARTIDAS_PGC"
                                                                  : "PARTIDAS_SOC"),
            indice == 1, // upright, the long descriptions would make the letters tiny
            7, {}, programa_.objControlMain().Decla()->strTitular());
    };
}

void frmPGC::closeAsked()
{
    if (!booOcupado_)
        frmAsistente::closeAsked();
}

bool frmPGC::booEsperando(const std::function<bool()> &trabajo)
{
    windows::Control *foco = focused();
    windows::EnabledStates estados(*this);
    estados.disableAll();
    booOcupado_ = true;
    bool booHecho = false;
    {
        const windows::WaitPointer espera;
        core::Steps("cmd_Click").run([&] { booHecho = trabajo(); });
    }
    booOcupado_ = false;
    estados.restore();
    if (foco)
        foco->focus();
    return booHecho;
}

QString frmPGC::strMensaje(const char *strCodigo) const
{
    return programa_.strMensaje("PGC", strCodigo);
}

QString frmPGC::strSiguiente(bool booFin) const
{
    return strMensaje(booFin ? "3" : "2");
}

int frmPGC::lngSiguiente() const
{
    if (lngPaso() == Partidas)
        return FIN;
    // A file that names no company holds the accounts of one.
    const bool booSinEmpresas = lngPaso() == Fichero && empresas_ && empresas_->intCount() == 0;
    return lngPaso() + (booSinEmpresas ? 2 : 1);
}

int frmPGC::lngAnterior() const
{
    return lngPaso() == Cuentas && empresas_->intCount() == 0 ? Fichero : lngPaso() - 1;
}

void frmPGC::PasoMostrado()
{
    const bool booConCuentas =
        lngPaso() != Cuentas || empresa_->objSubLista("PARTIDAS_PGC")->intCount() > 0;
    control("cmd", 1).enabled(lngPaso() != Opciones && booConCuentas);
    static const std::pair<const char *, int> primeros[] = {
        {"cmdOpcion", 0}, {"cmdEscoger", 0}, {"lstEmpresas", 0}, {"lsv", 0}, {"lsv", 1}};
    const auto &[nombre, indice] = primeros[lngPaso()];
    control(nombre, indice).focus();
    if (!booConCuentas)
        core::notices().inform(caption(), strMensaje("12"));
}

bool frmPGC::booRechazar(const char *strCodigo, const char *strControl) const
{
    core::notices().inform(caption(), strMensaje(strCodigo));
    control(strControl).focus();
    return false;
}

void frmPGC::EscogerFichero()
{
    const QString strActual = control("lblFichero").caption();
    const auto fichero = windows::fileDialogs().open({.title = strMensaje("8"),
                                                      .folder = core::folderName(strActual),
                                                      .name = core::fileName(strActual),
                                                      .kinds = {{strMensaje("7"), "*"}}});
    if (!fichero)
        return;
    control("lblFichero").caption(*fichero);
    programa_.ficheroINI().write("PGC", "Fichero", *fichero);
    control("cmd", 1).focus();
}

bool frmPGC::booValidarEstado()
{
    switch (lngPaso()) {
    case Fichero:
        if (control("lblFichero").caption().isEmpty())
            return booRechazar("4", "cmdEscoger");
        return core::fileExists(control("lblFichero").caption())
                   ? booEsperando([this] { return booLeerFichero(); })
                   : booRechazar("5", "cmdEscoger");
    case Empresa: {
        const int elegida = control<Table>("lstEmpresas").selected();
        if (elegida == 0)
            return booRechazar("9", "lstEmpresas");
        empresa_ = empresas_->objRegistro(elegida);
        if (!gestor_.booCargarCuentas(control("lblFichero").caption(), *empresa_))
            return false;
        Mem_Pan();
        return true;
    }
    case Cuentas:
        if (!booEsperando([this] { return gestor_.booConvertirPGC_SOC(*empresa_); }))
            return false;
        Mem_Pan();
        return true;
    case Partidas:
        return booImportar();
    default:
        return true;
    }
}

bool frmPGC::booLeerFichero()
{
    const QString strFichero = control("lblFichero").caption();
    const auto empresas = gestor_.objEmpresas(strFichero);
    if (!empresas)
        return false;
    if (empresas->intCount() == 0) {
        const auto unica = gestor_.objCrearEmpresa();
        if (!gestor_.booCargarCuentas(strFichero, *unica))
            return false;
        empresa_ = unica;
        Mem_Pan();
    }
    empresas_ = empresas;
    const QString strCIF =
        programa_.objControlMain().Decla()->objRegistro("DAT_IDEN_EMP_G")->strValor("CIF");
    auto &lista = control<Table>("lstEmpresas");
    std::vector<windows::Row> filas;
    for (const auto &empresa : *empresas)
        filas.push_back({{strNombre(*empresa)}, empresa->strValor("NIF")});
    lista.rows(std::move(filas));
    lista.select(strCIF.isEmpty() ? 0 : lista.find(strCIF));
    return true;
}

// A file may hold many companies, and the amounts alone do not tell whose they are.
QString frmPGC::strPregunta() const
{
    const QString strNIF = empresa_->strValor("NIF");
    if (strNIF.isEmpty())
        return strMensaje("10");
    QStringList lineas = {strMensaje("14").arg(strNombre(*empresa_))};
    const auto propia = programa_.objControlMain().Decla()->objRegistro("DAT_IDEN_EMP_G");
    const QString strCIF = propia->strValor("CIF");
    if (!strCIF.isEmpty() && !core::sameText(strCIF, strNIF))
        lineas += strMensaje("15").arg(strCIF + ' ' + propia->strValor("APEL_NOM"));
    return (lineas + QStringList{{}, strMensaje("10")}).join("\r\n");
}

bool frmPGC::booImportar()
{
    if (core::notices().show({caption(), strPregunta(), core::Icon::Question,
                              core::Buttons::YesNoCancel, core::Answer::No}) != core::Answer::Yes ||
        !gestor_.booImportar(*empresa_->objSubLista("PARTIDAS_SOC")))
        return false;
    core::notices().inform(caption(), strMensaje("11"));
    return true;
}

void frmPGC::Mem_Pan()
{
    core::Steps("MEM_PAN:" + name()).run([&] {
        services::Registros registros;
        registros.add(empresa_, "PGC_EMPRESA");
        programa_.objAgenteInterface().ItfDatosDeMemoriaAPantalla(
            *this, *programa_.objServApp().objGetDefPantalla("PGC"), nullptr, false,
            programa_.objControlMain().Decla()->regDeclaracion().get(), &registros);
    });
}

void MostrarPGC(program::Mainbas &programa, returnwindow::frmDeclaracion &ventana)
{
    core::Steps("MostrarPGC").run([&] {
        frmPGC importar(programa);
        importar.show();
        importar.wait();
        // The shares of partners read the tax base of the calculation before.
        ventana.Calcular();
        ventana.Calcular();
        if (importar.Estado() == windows::espAceptado)
            programa.bouMain().bouMainDeclaracion().booGuardar();
        ventana.Mem_Pan();
    });
}

} // namespace filing
