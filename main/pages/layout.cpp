#include "main/pages/layout.h"

#include "interface/edText.h"
#include "platform/windows/controls.h"
#include "platform/windows/table.h"

#include <algorithm>

namespace pages {

using services::clsDefPantaItem;
using windows::Cell;
using windows::Panel;

namespace {

using Line = std::vector<const clsDefPantaItem *>;

constexpr int longestLabel = 60; // characters on a line
constexpr int longestField = 50;

// The text stands in a label of its own, and not on the control.
bool labelled(const clsDefPantaItem &item)
{
    return !item.strControlEtiqueta.isEmpty() &&
           !core::sameText(item.strControlEtiqueta, item.strControl);
}

// Over an amount column.
bool isHeading(const clsDefPantaItem &item)
{
    return core::sameText(item.strControl, u"lblColumna") ||
           core::sameText(item.strControlEtiqueta, u"lblColumna");
}

int characters(const clsDefPantaItem &item)
{
    const auto &type = item.objTipoDato;
    if (type && type->booImporte() && !type->booTieneListaValores())
        return 16;
    const int length = item.intMaxLong > 0 ? item.intMaxLong : type ? type->intMaxLong() : 0;
    if (length > 0)
        return std::clamp(length, 3, longestField);
    return type && type->booNumerico() ? 10 : 30;
}

// One panel of the screen.
class Grid {
public:
    Grid(Panel &panel, const std::vector<Line> &lines) : panel_(panel)
    {
        for (const Line &line : lines)
            for (const clsDefPantaItem *item : line) {
                columns_ = std::max(columns_, item->intColumna);
                if (item == line.front() && labelled(*item))
                    label_ = std::max(label_, static_cast<int>(item->strEtiqueta.size()));
            }
        label_ = std::min(label_, longestLabel);
        for (const Line &line : lines)
            add(line);
    }

private:
    void add(const Line &line)
    {
        const clsDefPantaItem &first = *line.front();
        lineLabel_ = first.strEtiqueta;
        if (labelled(first) && !first.booEsEtiqueta()) {
            auto &label = panel_.add<windows::Label>(first.strControlEtiqueta,
                                                     first.intIndexEtiqueta, Cell{row_, 0});
            label.width(label_);
        }
        // What needs no label begins at the left and may be as wide as the panel; headings stand
        // over their columns.
        const bool heads = isHeading(first);
        const bool whole = !heads && !labelled(first) && !first.booEsTextBox();
        for (auto at = line.begin(); at != line.end();) {
            const auto same = [&](const clsDefPantaItem *item) {
                return !whole && (item->booEsBoton() != (*at)->booEsBoton() ||
                                  item->intColumna != (*at)->intColumna);
            };
            const auto end = std::find_if(at, line.end(), same);
            const int column = whole ? 0 : (*at)->booEsBoton() ? columns_ + 1 : (*at)->intColumna;
            Cell cell{row_, column};
            if (whole || (!heads && !(*at)->booEsTextBox() && !(*at)->booEsBoton()))
                cell.columns = columns_ + 2 - column;
            addTo(cell, at, end);
            at = end;
        }
        ++row_;
    }

    void addTo(const Cell &cell, Line::const_iterator at, Line::const_iterator end)
    {
        if (end - at == 1) {
            make(panel_, **at, cell);
            return;
        }
        Panel &together = panel_.row(cell);
        for (auto item = at; item != end; ++item) {
            if (item != at && labelled(**item))
                together.add<windows::Label>((*item)->strControlEtiqueta,
                                             (*item)->intIndexEtiqueta);
            make(together, **item, {});
        }
    }

    void make(Panel &panel, const clsDefPantaItem &item, Cell cell)
    {
        const QString &name = item.strControl;
        const int index = item.intIndex;
        if (item.booEsTextBox()) {
            panel.add<interface::edText>(name, index, cell).width(characters(item));
        } else if (item.booEsCheckBox()) {
            panel.add<windows::CheckBox>(name, index, cell);
        } else if (item.booEsOptionButton()) {
            panel.add<windows::OptionButton>(name, index, cell);
        } else if (item.booEsBoton()) {
            auto &button = panel.add<windows::Button>(name, index, cell);
            if (item.strEtiqueta.isEmpty()) {
                button.caption("...");
                button.narrow();
            }
            button.toolTip(lineLabel_);
        } else if (item.booEsListView() || item.booEsTipoGrid()) {
            cell.grow = true;
            panel.add<windows::Table>(name, index, cell);
        } else if (item.booEsEtiqueta()) {
            auto &label = panel.add<windows::Label>(name.isEmpty() ? item.strControlEtiqueta : name,
                                                    index, cell);
            if (isHeading(item)) {
                label.look(windows::Label::Look::Bold);
                label.align(windows::Align::Right);
            }
        }
    }

    Panel &panel_;
    int columns_ = 1;
    int label_ = 0;
    int row_ = 0;
    QString lineLabel_; // says what a button without a text is for
};

} // namespace

void layOut(Panel &area, const services::clsDefPantalla &defPantalla)
{
    Panel *band = nullptr; // panels beside one another
    for (auto item = defPantalla.begin(); item != defPantalla.end();) {
        if (!band || !item->booAlLado)
            band = &area.row();
        int number = item->intPanel;
        Panel *panel = nullptr;
        if (item->booEsFrame()) {
            number = item->intIndex;
            panel = &band->add<Panel>(item->strControl, number, {}, Panel::Layout::Grid);
            ++item;
        } else {
            panel = &band->grid();
        }
        std::vector<Line> lines;
        for (int last = -1;
             item != defPantalla.end() && item->intPanel == number && !item->booEsFrame(); ++item) {
            if (lines.empty() || item->intLinea != last)
                lines.emplace_back();
            lines.back().push_back(&*item);
            last = item->intLinea;
        }
        Grid(*panel, lines);
    }
}

} // namespace pages
