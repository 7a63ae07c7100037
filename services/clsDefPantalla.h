#pragma once

#include "platform/core/collection.h"
#include "services/clsDefGridItem.h"

#include <QString>
#include <QStringList>

#include <map>
#include <memory>

namespace services {

// A control of a screen.
struct clsDefPantaItem {
    bool booEditable = true;
    QString strNombre{};     // its key: control and index, or label and index for a label alone
    QString strOrigenDato{}; // the item that it shows, of the record strAsociado
    QString strAsociado{};
    std::shared_ptr<const clsTipoPublico> objTipoDato{};
    QString strTipoDato{}; // for grids and lists the name of their columns
    int intMaxLong = 0;
    QString strControl{};
    int intIndex = 0;
    QString strTipoControl{};
    bool booDeSalida = false; // shows a value and takes none
    int intTabIndex = 0;
    QString strControlEtiqueta{};
    int intIndexEtiqueta = 0;
    QString strEtiqueta{};
    QString strCarRellenoEtiq{};

    // Where the window puts it: in which panel (0: outside), on which line of the screen and in
    // which amount column.
    int intPanel = 0;
    int intLinea = 0;
    int intColumna = 0;
    bool booAlLado = false; // a panel beside the one before it
    // The page that a button opens, with its argument; or what it does with the list above it:
    // NUEVO, MODIFICAR or BORRAR. Of a list: the window of one of its rows, and the items that name
    // a row, with blanks between them.
    QString strPantalla{};
    QString strArgumento{};
    int intPuntos = 0; // the letters of a printed list
    bool booApaisado = false;

    bool booEsTextBox() const { return strTipoControl == u"TBX"; }
    bool booEsEtiqueta() const { return strTipoControl == u"LBL"; }
    bool booEsFrame() const { return strTipoControl == u"FRA"; }
    bool booEsOptionButton() const { return strTipoControl == u"OPB"; }
    bool booEsCheckBox() const { return strTipoControl == u"CHK"; }
    bool booEsComboBox() const { return strTipoControl == u"CBO"; }
    bool booEsBoton() const { return strTipoControl == u"BOT"; }
    // Works on the list above it.
    bool booEsDeLista() const
    {
        return booEsBoton() &&
               (strPantalla == u"NUEVO" || strPantalla == u"MODIFICAR" || strPantalla == u"BORRAR");
    }
    // Works out the check character of the number before it.
    bool booEsDeNif() const { return booEsBoton() && strPantalla == u"CAR_NIF"; }
    bool booEsListView() const { return strTipoControl == u"LSV"; }
    bool booEsGrid() const { return strTipoControl == u"GRD"; }
    bool booEsEditGrid() const { return strTipoControl == u"EDGRD"; }
    bool booEsTipoGrid() const { return booEsGrid() || booEsEditGrid(); }
    bool booEsTabStrip() const { return strTipoControl == u"TBS"; }
    bool booEsTabDialog() const { return strTipoControl == u"TAB"; }
};

// The controls of a window in tab order, the columns of its grids and lists, and the records that
// it edits.
class clsDefPantalla {
public:
    QString strNombre;
    QString strControl;
    QString strTitulo;
    QStringList colRegistros;
    bool booPagina = false; // the page opener knows it

    int intCount() const { return items_.count(); }
    // None outside of 1 to intCount.
    const clsDefPantaItem *Item(int intIndex) const;
    auto begin() const { return items_.begin(); }
    auto end() const { return items_.end(); }

    // Error 5 for a control that the screen does not have.
    const clsDefPantaItem &objDefItem(const QString &control, int index) const;
    const clsDefPantaItem &objDefItemAsociado(const QString &control, int index) const;
    // The first control that shows this item, or none. Pages of several records name the record,
    // since these may share names of items.
    const clsDefPantaItem *objDefItemByOrigenDato(const QString &strOrigenDato,
                                                  const QString &strAsociado = {}) const;

    // The columns of a grid or list, by its control followed by its index; or none.
    std::shared_ptr<DefGrid> objDefGrid(const QString &strClave) const;
    std::shared_ptr<DefGrid> objDefListView(const QString &strClave) const;

    // False when the control exists already.
    bool booAddDefPantaItem(clsDefPantaItem item);
    void AddDefGrid(std::shared_ptr<DefGrid> grid, const QString &strClave);
    void AddDefListView(std::shared_ptr<DefGrid> lista, const QString &strClave);

private:
    using Grids = std::map<QString, std::shared_ptr<DefGrid>, core::TextLess>;

    core::Collection<clsDefPantaItem> items_;
    std::map<QString, int, core::TextLess> porOrigen_;
    Grids grids_;
    Grids listas_;
};

} // namespace services
