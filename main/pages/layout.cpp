#include "main/pages/layout.h"

#include "interface/edText.h"
#include "platform/windows/controls.h"
#include "platform/windows/table.h"

#include <algorithm>
#include <set>

namespace pages {

using services::clsDefPantaItem;
using windows::Cell;
using windows::Panel;

namespace {

using Line = std::vector<const clsDefPantaItem *>;

constexpr int longestLabel = 60; // characters on a line
constexpr int longestField = 50;
constexpr int longestColumn = 30; // where several fields stand on a line

// The text stands in a label of its own, and not on the control.
bool labelled(const clsDefPantaItem &item)
{
    return !item.strControlEtiqueta.isEmpty() &&
           !core::sameText(item.strControlEtiqueta, item.strControl);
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

bool numeric(const clsDefPantaItem &item)
{
    const auto &type = item.objTipoDato;
    return type && type->booNumerico() && !type->booTieneListaValores();
}

bool heading(const clsDefPantaItem &item)
{
    return core::sameText(item.strControlEtiqueta, u"lblColumna");
}

bool list(const clsDefPantaItem &item)
{
    return item.booEsListView() || item.booEsTipoGrid();
}

// The lines of one panel. All panels give their labels the same width, so that fields below one
// another stand in line.
class Grid {
public:
    Grid(Panel &panel, const std::vector<Line> &lines, int label) : panel_(panel), label_(label)
    {
        for (const Line &line : lines)
            for (const clsDefPantaItem *item : line) {
                columns_ = std::max(columns_, item->intColumna);
                lists_ = lists_ || list(*item);
                if (item->booEsTextBox() && !numeric(*item))
                    texts_.insert(item->intColumna);
            }
        for (const Line &line : lines) {
            // The totals of panels side by side stand level at their foot.
            if (!lists_ && &line == &lines.back() && line.front()->booDeSalida) {
                panel_.space();
                ++row_;
            }
            add(line);
        }
        // A list is as wide as the page, and the fields below it stay beside their labels.
        if (lists_)
            panel_.stretch(columns_ + 2, 1);
    }

private:
    void add(const Line &line)
    {
        const clsDefPantaItem &first = *line.front();
        lineLabel_ = first.strEtiqueta;
        if (labelled(first))
            panel_
                .add<windows::Label>(first.strControlEtiqueta, first.intIndexEtiqueta,
                                     Cell{row_, 0})
                .width(label_);
        // What needs no label begins at the left and may be as wide as the panel.
        const bool whole = !labelled(first) && !first.booEsTextBox() && !heading(first);
        for (auto at = line.begin(); at != line.end();) {
            const int column = (*at)->intColumna; // 0: at the end of the line
            const auto elsewhere = [&](const clsDefPantaItem *item) {
                return !whole && item->intColumna != column;
            };
            const auto end = std::find_if(at, line.end(), elsewhere);
            Cell cell{row_, whole ? 0 : column == 0 ? columns_ + 1 : column};
            if (whole || (*at)->booEsCheckBox() || (*at)->booEsOptionButton())
                cell.columns = columns_ + 2 + lists_ - cell.column;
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
            // Numbers stand one below the other, or else begin where the texts do.
            if (numeric(item) && !texts_.contains(item.intColumna))
                cell.align = windows::Align::Right;
            const int longest = columns_ > 2 ? longestColumn : longestField;
            panel.add<interface::edText>(name, index, cell)
                .width(std::min(characters(item), longest));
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
        } else if (list(item)) {
            cell.grow = true;
            panel.add<windows::Table>(name, index, cell);
        } else if (item.booEsEtiqueta()) {
            auto &label = panel.add<windows::Label>(name.isEmpty() ? item.strControlEtiqueta : name,
                                                    index, cell);
            if (heading(item)) {
                label.look(windows::Label::Look::Bold);
                if (!texts_.contains(item.intColumna))
                    label.align(windows::Align::Right);
            }
        }
    }

    Panel &panel_;
    int label_;
    int columns_ = 1;
    bool lists_ = false;
    std::set<int> texts_; // columns with fields for texts
    int row_ = 0;
    QString lineLabel_; // says what a button without a text is for
};

} // namespace

void layOut(Panel &area, const services::clsDefPantalla &defPantalla)
{
    int label = 0;
    for (const clsDefPantaItem &item : defPantalla)
        if (labelled(item))
            label = std::max(label, static_cast<int>(item.strEtiqueta.size()));
    // A short text may be wider than as many average letters.
    label = std::min(label + label / 8 + 1, longestLabel);

    Panel *band = nullptr; // panels beside one another
    for (auto item = defPantalla.begin(); item != defPantalla.end();) {
        const clsDefPantaItem &first = *item;
        const bool titled = first.booEsFrame();
        const int number = titled ? first.intIndex : first.intPanel;
        if (titled)
            ++item;
        std::vector<Line> lines;
        bool tall = false;
        for (; item != defPantalla.end() && item->intPanel == number && !item->booEsFrame();
             ++item) {
            if (lines.empty() || item->intLinea != lines.back().front()->intLinea)
                lines.emplace_back();
            lines.back().push_back(&*item);
            tall = tall || list(*item);
        }
        if (!band || !first.booAlLado)
            band = &area.row({.grow = tall});
        Panel &panel =
            titled ? band->add<Panel>(first.strControl, number, {.grow = true}, Panel::Layout::Grid)
                   : band->grid({.grow = tall});
        Grid(panel, lines, label);
    }
}

} // namespace pages
