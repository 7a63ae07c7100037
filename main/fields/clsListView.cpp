#include "main/fields/clsListView.h"

#include "platform/core/collation.h"
#include "platform/core/folders.h"
#include "platform/core/inifile.h"
#include "platform/core/numbers.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"

namespace fields {

using core::Steps;
using windows::Align;
using windows::Column;

windows::Table &clsListView::table() const
{
    if (!table_)
        throw core::Error(core::Error::NoObject);
    return *table_;
}

void clsListView::booPermitirOrdenar(bool p_booValor)
{
    sorting_ = p_booValor;
    if (sorting_ && table_ && table_->count() > 0)
        table_->sort(sortColumn_, descending_);
}

void clsListView::Conectar(windows::Table &p_Control, bool p_booInicializar,
                           bool p_booPermitirOrdenar)
{
    table_ = &p_Control;
    if (p_booInicializar) {
        table_->multiple(true);
        table_->onColumnClick = [this](int column) { ColumnClick(column); };
        booPermitirOrdenar(p_booPermitirOrdenar);
    }
    if (strFicheroConfiguracion().isEmpty())
        strFicheroConfiguracion(core::joinPath(core::settingsFolder(), table_->name() + ".INI"));
}

bool clsListView::booAgregarColumna(const QString &p_strTitulo, double p_lngAncho,
                                    Align p_lngAlineacion, bool p_booVisible)
{
    Steps steps("Agregar Columna");
    steps.run([&] {
        if (p_booVisible) {
            std::vector<Column> columns;
            for (int column = 1; column <= table().columnCount(); ++column)
                columns.push_back(table().column(column));
            const Align align = columns.empty() ? Align::Left : p_lngAlineacion;
            columns.push_back({p_strTitulo, p_lngAncho, align});
            table().columns(std::move(columns));
        }
        shown_.push_back(p_booVisible);
    });
    return steps.ok();
}

// Where a text belongs among the sorted rows: before the first one that comes later.
int clsListView::placeOf(const QString &text) const
{
    int first = 1;
    int last = table().count() + 1;
    while (first < last) {
        const int middle = (first + last) / 2;
        const int order = core::compareSpanish(text, table().cell(middle, sortColumn_));
        if (descending_ ? order > 0 : order < 0)
            last = middle;
        else
            first = middle + 1;
    }
    return first > table().count() ? 0 : first;
}

bool clsListView::booAgregarFila(const QStringList &p_colFila, const QString &p_strKey,
                                 const QString &p_strIcono, bool p_booBold)
{
    Steps steps("Agregar Fila");
    steps.run([&] {
        QStringList cells;
        for (std::size_t column = 0; column < shown_.size(); ++column) {
            if (shown_[column])
                cells.append(p_colFila.value(static_cast<int>(column)));
        }
        const int before = sorting_ ? placeOf(cells.value(sortColumn_ - 1)) : 0;
        table().add({cells, p_strKey, p_strIcono, p_booBold}, before);
    });
    return steps.ok();
}

void clsListView::AlineacionColumna(int p_lngColumna, Align p_lngAlineacion)
{
    Steps("Alineación Columna").run([&] { table().align(p_lngColumna, p_lngAlineacion); });
}

void clsListView::AnchoColumna(int p_lngColumna, double p_lngAncho)
{
    Steps("Ancho Columna").run([&] { table().width(p_lngColumna, p_lngAncho); });
}

void clsListView::OrdenarPorColumna(int p_lngColumna, bool p_booInvertirOrden)
{
    Steps::silent().run([&] {
        table().column(p_lngColumna);
        if (p_lngColumna != sortColumn_)
            sortColumn_ = p_lngColumna;
        else if (p_booInvertirOrden)
            descending_ = !descending_;
        if (!sorting_)
            return;
        table().sort(sortColumn_, descending_);
        table().mark(sortColumn_, descending_);
    });
}

bool clsListView::booElementosSeleccionados(std::vector<int> &p_colElementos) const
{
    Steps steps("Elementos seleccionados");
    steps.run([&] {
        const std::vector<int> rows = table().selectedRows();
        p_colElementos.insert(p_colElementos.end(), rows.begin(), rows.end());
    });
    return steps.ok();
}

void clsListView::SeleccionarTodos()
{
    Steps("Seleccionar Todos").run([&] { table().selectAll(); });
}

void clsListView::Clear()
{
    Steps::silent().run([&] { table().clear(); });
}

void clsListView::SeleccionarFila(int p_lngFila)
{
    Steps::silent().run([&] { table().select(p_lngFila); });
}

int clsListView::lngElementoSeleccionado() const
{
    return Steps::silent().value([&] { return table().selected(); });
}

QString clsListView::fileOf(const QString &file) const
{
    return file.isEmpty() ? strFicheroConfiguracion() : file;
}

QString clsListView::section(const QString &name) const
{
    return strNombre().isEmpty() ? name : strNombre() + " - " + name;
}

void clsListView::GuardarConfiguracion(const QString &p_strFichero) const
{
    Steps::silent().run([&] {
        core::IniFile(fileOf(p_strFichero)).change([&](core::IniContent &content) {
            const int count = table().columnCount();
            content.set(section("Configuracion"), "Columnas", QString::number(count));
            for (int column = 1; column <= count; ++column)
                content.set(section("Columna" + QString::number(column)), "Ancho",
                            core::plainText(table().width(column)));
        });
    });
}

void clsListView::CargarConfiguracion(const QString &p_strFichero)
{
    Steps::silent().run([&] {
        const core::IniContent content = core::IniFile(fileOf(p_strFichero)).read();
        for (int column = 1; column <= table().columnCount(); ++column) {
            const auto text = content.value(section("Columna" + QString::number(column)), "Ancho");
            const double width = core::leadingNumber(text.value_or("0"));
            if (width > 0)
                table().width(column, width);
        }
    });
}

} // namespace fields
