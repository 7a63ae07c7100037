#include "main/pages/PlantillaLista.h"

#include "general/KVG_COMUN.h"
#include "platform/core/notices.h"
#include "platform/core/steps.h"

namespace pages {

using core::inLanguage;
using services::clsDefPantaItem;

namespace {

constexpr int lngTama = 7; // points of the printed list

enum Boton { Nuevo, Modificar, Borrar, Salir };

} // namespace

PlantillaLista::PlantillaLista(Program &program, const QString &strPantalla)
    : PlantillaPagina(program, strPantalla), row_(pageRow(strPantalla))
{
}

const clsDefPantaItem &PlantillaLista::lista() const
{
    for (const clsDefPantaItem &item : defPantalla())
        if (item.booEsListView())
            return item;
    throw core::Error(core::Error::NoObject, {}, strPantalla());
}

windows::Table &PlantillaLista::tabla() const
{
    return control<windows::Table>(lista());
}

services::clsListaRegistros &PlantillaLista::filas() const
{
    return *registro(lista().strAsociado).objSubLista(lista().strOrigenDato);
}

QString PlantillaLista::strObtenerClave(int fila) const
{
    const auto registro = filas().objRegistro(fila);
    return registro ? registro->strValor("CLAVE_INSERCION") : QString();
}

void PlantillaLista::addCommands()
{
    tabla().onOpen = [this] { modificar(); };
    tabla().onDelete = [this] { borrar(); };
    tabla().onColumnClick = [this](int columna) { ordenar(columna); };

    addButton("cmd", Nuevo, inLanguage("&Nuevo", "&Berria"), [this] { nueva(); });
    addButton("cmd", Modificar, inLanguage("&Modificar", "&Aldatu"), [this] { modificar(); });
    addButton("cmd", Borrar, inLanguage("&Borrar", "&Ezabatu"), [this] { borrar(); });
    addButton("cmdImprimir", 0, inLanguage("&Imprimir listado", "I&nprimatu zerrenda"), [this] {
        imprimir();
    }).icon("printer");
    addButton("cmd", Salir, inLanguage("&Salir", "&Irten"), [this] { salir(); }).answersEscape();
}

void PlantillaLista::Mem_Pan(const QString &strClave)
{
    PlantillaPagina::Mem_Pan();
    core::Steps("MEM_PAN:" + strPantalla()).run([&] {
        const bool hayFilas = filas().intCount() > 0;
        control("cmd", Modificar).enabled(hayFilas);
        control("cmd", Borrar).enabled(hayFilas);
        tabla().select(strClave.isEmpty() ? hayFilas
                                          : filas().intBuscar("CLAVE_INSERCION", strClave));
    });
}

QString PlantillaLista::strClaveNueva() const
{
    QString clave;
    do
        clave = general::strClaveTemporal();
    while (filas().intBuscar("CLAVE_INSERCION", clave) > 0);
    return clave;
}

void PlantillaLista::nueva()
{
    core::Steps("CMD_CLICK").run([&] {
        Guardar();
        editar(0, strClaveNueva());
    });
}

void PlantillaLista::modificar()
{
    core::Steps("CMD_CLICK").run([&] {
        Guardar();
        if (const int fila = tabla().selected())
            editar(fila, strObtenerClave(fila));
    });
}

void PlantillaLista::editar(int fila, const QString &strClave)
{
    program().Ejecutar({row_.row, accFila, fila, strClave});
    Calcular();
    Mem_Pan(strClave);
    tabla().focus();
}

void PlantillaLista::borrar()
{
    core::Steps("CMD_CLICK").run([&] {
        Guardar();
        const int fila = tabla().selected();
        if (fila == 0)
            return;
        const auto mensaje = [this](const QString &codigo) {
            return program().objServApp().strMensaje("BORRAR", codigo);
        };
        const QString pregunta =
            mensaje("1") + "\n\n => " + filas().strXValor(fila, row_.named) + "\n\n" + mensaje("2");
        if (core::notices().show({caption(), pregunta, core::Icon::Question, core::Buttons::YesNo,
                                  core::Answer::Yes}) != core::Answer::Yes)
            return;
        const QString siguiente = strObtenerClave(fila + 1);
        const QString anterior = strObtenerClave(fila - 1);
        filas().intRemove(fila);
        Calcular();
        Mem_Pan(siguiente.isEmpty() ? anterior : siguiente);
        tabla().focus();
    });
}

void PlantillaLista::salir()
{
    const bool guardado = Guardar();
    Mem_Pan();
    // It keeps the focus unless a fault has a field.
    core::Steps("CMD_CLICK").run([&] { tabla().focus(); });
    if (guardado)
        accept();
}

// The page may have ended without anybody leaving it.
void PlantillaLista::closed()
{
    if (Estado() == windows::espAceptado)
        Guardar();
}

void PlantillaLista::ordenar(int columna)
{
    core::Steps("lsv_ColumnClick").run([&] {
        const QString clave = strObtenerClave(tabla().selected());
        descendente_ = columna == columna_ && !descendente_;
        columna_ = columna;
        filas().Ordenar(tabla().column(columna).key, descendente_);
        tabla().mark(columna, descendente_);
        Mem_Pan(clave);
    });
}

void PlantillaLista::imprimir()
{
    core::Steps("").run([&] {
        const auto columnas =
            defPantalla().objDefListView(lista().strControl + QString::number(lista().intIndex));
        program().objAgenteInterface().ItfImprimirListView(caption(), {}, tabla(), *columnas, false,
                                                           lngTama);
    });
}

} // namespace pages
