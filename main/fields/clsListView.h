#pragma once

#include "platform/core/property.h"
#include "platform/windows/table.h"

namespace fields {

// Drives a list of a window: columns and rows come one by one, a click on a heading sorts, and the
// widths of the columns are kept in an INI file between runs. Columns and rows count from 1.
class clsListView {
public:
    core::Property<QString> strNombre;               // begins the names of the INI sections
    core::Property<QString> strFicheroConfiguracion; // used when a call names no other file

    // The rows stay sorted while it is on.
    void booPermitirOrdenar(bool p_booValor);
    void Conectar(windows::Table &p_Control, bool p_booInicializar, bool p_booPermitirOrdenar);

    // Every column that was added has its value in the row, also one that is not shown.
    bool booAgregarFila(const QStringList &p_colFila, const QString &p_strKey,
                        const QString &p_strIcono = {}, bool p_booBold = false);

    // Of the columns that are shown. Widths are per cent of the list.
    void AlineacionColumna(int p_lngColumna, windows::Align p_lngAlineacion);
    void AnchoColumna(int p_lngColumna, double p_lngAncho);

    // Before the first row. The first column is always aligned at the left; a width of 0 shares
    // what the others leave.
    bool booAgregarColumna(const QString &p_strTitulo, double p_lngAncho = 0,
                           windows::Align p_lngAlineacion = windows::Align::Left,
                           bool p_booVisible = true);

    // Sorts by that column; a second click turns the order around.
    void ColumnClick(int p_lngColumna) { OrdenarPorColumna(p_lngColumna, true); }
    void OrdenarPorColumna(int p_lngColumna, bool p_booInvertirOrden);

    bool booElementosSeleccionados(std::vector<int> &p_colElementos) const;
    void SeleccionarTodos();
    void GuardarConfiguracion(const QString &p_strFichero = {}) const;
    void CargarConfiguracion(const QString &p_strFichero = {});
    void Clear();
    void SeleccionarFila(int p_lngFila);
    int lngElementoSeleccionado() const; // 0 for none

private:
    windows::Table &table() const;
    QString fileOf(const QString &file) const;
    QString section(const QString &name) const;
    int placeOf(const QString &text) const;

    windows::Table *table_ = nullptr;
    std::vector<bool> shown_; // of all columns in the order of their adding
    int sortColumn_ = 1;
    bool descending_ = false;
    bool sorting_ = false;
};

} // namespace fields
