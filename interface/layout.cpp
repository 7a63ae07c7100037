#include "interface/layout.h"

#include "interface/edText.h"
#include "platform/windows/controls.h"
#include "platform/windows/table.h"

#include <algorithm>

namespace interface {

using services::clsDefPantaItem;
using windows::Cell;
using windows::Control;
using windows::Label;
using windows::Panel;

namespace {

using Line = std::vector<const clsDefPantaItem *>;

// Widths in characters. Fields have few different ones, so that their ends stand in line too.
constexpr int widestPage = 196;
constexpr int amount = 17;
constexpr int rate = 10;
constexpr int columnOfAmounts = 26; // in the smaller characters of labels
constexpr int widest = 50;
constexpr int fieldWidths[] = {6, rate, amount, 30, widest};
constexpr int lineOfText = 70;
constexpr int widestOfSeveral = 30; // where several fields stand on a line

// The text stands in a label of its own, and not on the control.
bool labelled(const clsDefPantaItem &item)
{
    return !item.strControlEtiqueta.isEmpty() &&
           !core::sameText(item.strControlEtiqueta, item.strControl);
}

bool numeric(const clsDefPantaItem &item)
{
    const auto &type = item.objTipoDato;
    return type && type->booNumerico() && !type->booTieneListaValores();
}

int characters(const clsDefPantaItem &item)
{
    const auto &type = item.objTipoDato;
    if (numeric(item))
        return type->booImporte() ? amount : rate;
    if (!type && item.booDeSalida)
        return rate; // a count that no record holds
    const int length = item.intMaxLong > 0 ? item.intMaxLong : type ? type->intMaxLong() : 0;
    return *std::lower_bound(std::begin(fieldWidths), std::end(fieldWidths) - 1,
                             length > 0 ? length : 30);
}

bool heading(const clsDefPantaItem &item)
{
    return core::sameText(item.strControlEtiqueta, u"lblColumna");
}

bool list(const clsDefPantaItem &item)
{
    return item.booEsListView() || item.booEsTipoGrid();
}

// What the user reads or types in a line of its own.
bool field(const clsDefPantaItem &item)
{
    return item.booEsTextBox() || item.booEsComboBox();
}

// Its name and amount stand out.
bool total(const clsDefPantaItem &item, const Totals &totals)
{
    return item.booDeSalida && totals.contains({item.strAsociado, item.strOrigenDato});
}

// A text with what belongs to it behind it: the button that opens what it says, or options.
bool entry(const Line &line)
{
    if (line.size() < 2 || !line[0]->booEsEtiqueta() || heading(*line[0]))
        return false;
    return line[1]->booEsOptionButton() ||
           (line.size() == 2 && line[1]->booEsBoton() && line[1]->strEtiqueta.isEmpty());
}

// The panels of a page with their lines.
struct Group {
    const clsDefPantaItem *title = nullptr;
    int number = 0;
    bool beside = false;
    bool tall = false;
    std::vector<Line> lines = {};
};

std::vector<Group> groups(const services::clsDefPantalla &defPantalla)
{
    std::vector<Group> groups;
    for (const clsDefPantaItem &item : defPantalla) {
        const int number = item.booEsFrame() ? item.intIndex : item.intPanel;
        // A list outside of a panel stands alone.
        if (item.booEsFrame() || groups.empty() || number != groups.back().number ||
            (number == 0 && list(item) != groups.back().tall)) {
            groups.push_back({.number = number, .beside = item.booAlLado});
            if (item.booEsFrame()) {
                groups.back().title = &item;
                continue;
            }
        }
        Group &group = groups.back();
        if (group.lines.empty() || item.intLinea != group.lines.back().front()->intLinea)
            group.lines.emplace_back();
        group.lines.back().push_back(&item);
        group.tall = group.tall || list(item);
    }
    return groups;
}

// All groups give their labels the same width, as far as the page has room.
int labelWidth(const std::vector<Group> &groups, const Totals &totals)
{
    int longest = 0;
    int room = widestPage;
    int columns = 1; // of figures, in the widest panel of a band
    int band = 0;    // panels side by side
    for (const Group &group : groups) {
        band = group.beside ? band + 1 : 1;
        columns = group.beside ? columns : 1;
        for (const Line &line : group.lines)
            for (const clsDefPantaItem *item : line) {
                if (labelled(*item) || entry(line)) {
                    const int letters = static_cast<int>(item->strEtiqueta.size());
                    const int mark = field(*item) && !numeric(*item) ? 2 : 0; // if it is obligatory
                    const int bold = total(*item, totals) ? letters / 8 : 0;
                    longest = std::max(longest, letters + mark + bold);
                }
                if (numeric(*item))
                    columns = std::max(columns, item->intColumna);
            }
        room = std::min(room, widestPage / band - columns * columnOfAmounts - 6);
    }
    // A short text may be wider than as many average letters.
    return std::min(longest + longest / 8 + 3, std::clamp(room, 30, 90));
}

// The widest field with figures in each column: columns of one number are equally wide in all
// panels.
std::map<int, int> columnWidths(const std::vector<Group> &groups)
{
    std::map<int, int> widths;
    for (const Group &group : groups)
        for (const Line &line : group.lines)
            for (const clsDefPantaItem *item : line)
                if (item->booEsTextBox() && numeric(*item))
                    widths[item->intColumna] =
                        std::max(widths[item->intColumna], characters(*item));
    return widths;
}

// The lines of one panel.
class Grid {
public:
    Grid(Panel &panel, const Group &group, int label, const std::map<int, int> &widths,
         const Totals &totals, bool wide)
        : panel_(panel), label_(label), widths_(widths), totals_(totals), wide_(wide)
    {
        std::set<int> begun;
        bool figures = false;
        for (const Line &line : group.lines)
            for (const clsDefPantaItem *item : line) {
                columns_ = std::max(columns_, item->intColumna);
                figures = figures || (field(*item) && numeric(*item));
                if (field(*item) && begun.insert(item->intColumna).second && !numeric(*item))
                    texts_.insert(item->intColumna);
            }
        for (const auto &[column, characters] : widths)
            if (figures && column <= columns_)
                panel_.atLeast(column, characters);
        // Texts that go on over the first column would give it no width, nor room beside it.
        if (!begun.contains(1)) {
            if (figures)
                panel_.row({row_++, 1});
            panel_.add<Label>({}, 0, Cell{row_, 0}).width(label_);
        }
        for (const Line &line : group.lines) {
            // The totals of panels side by side stand level at their foot.
            if (!wide_ && &line == &group.lines.back() && line.front()->booDeSalida) {
                panel_.space();
                ++row_;
            }
            add(line);
        }
        // A list is as wide as the page, and the fields below it stay beside their labels.
        if (wide_)
            panel_.stretch(columns_ + 2, 1);
    }

private:
    void add(const Line &line)
    {
        const clsDefPantaItem &first = *line.front();
        lineLabel_ = first.strEtiqueta;
        opens_ = nullptr;
        total_ = total(first, totals_);
        Label *text = nullptr;
        if (labelled(first) || entry(line)) {
            const bool figures = entry(line) || (numeric(first) && !inText(first));
            const QString &name = labelled(first) ? first.strControlEtiqueta : first.strControl;
            const int index = labelled(first) ? first.intIndexEtiqueta : first.intIndex;
            const int columns = figures ? std::max(1, first.intColumna) : 1;
            text = &panel_.add<Label>(name, index, Cell{row_, 0, columns});
            text->width(label_);
            text->line();
            text->leads(figures && label_ > 30);
            if (total_)
                text->weight(Control::Weight::Total);
        }
        // What needs no label begins at the left and may be as wide as the panel.
        const bool whole = !text && !field(first) && !heading(first);
        for (auto at = line.begin() + entry(line); at != line.end();) {
            const int column = (*at)->intColumna; // 0: at the end of the line
            const auto elsewhere = [&](const clsDefPantaItem *item) {
                return !whole && item->intColumna != column;
            };
            const auto end = std::find_if(at, line.end(), elsewhere);
            Cell cell{row_, whole ? 0 : column == 0 ? columns_ + 1 : column};
            if (whole || (*at)->booEsCheckBox() || (*at)->booEsOptionButton())
                cell.columns = columns_ + 2 + wide_ - cell.column;
            addTo(cell, at, end);
            at = end;
        }
        if (text && opens_)
            text->presses(*opens_);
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
                together.add<Label>((*item)->strControlEtiqueta, (*item)->intIndexEtiqueta);
            make(together, **item, {});
        }
    }

    void make(Panel &panel, const clsDefPantaItem &item, Cell cell)
    {
        const QString &name = item.strControl;
        const int index = item.intIndex;
        if (item.booEsTextBox()) {
            if (!inText(item))
                cell.align = windows::Align::Right;
            auto &field = panel.add<edText>(name, index, cell);
            field.width(columns_ > 2 ? std::min(characters(item), widestOfSeveral)
                                     : characters(item));
            if (total_)
                field.weight(Control::Weight::Total);
        } else if (item.booEsComboBox()) {
            // A code is as short as it likes: the list shows what it means.
            panel.add<windows::ComboBox>(name, index, cell).width(numeric(item) ? rate : widest);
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
            if (!item.booEsDeNif())
                opens_ = &button;
        } else if (list(item)) {
            cell.grow = true;
            panel.add<windows::Table>(name, index, cell);
        } else if (item.booEsEtiqueta()) {
            auto &label =
                panel.add<Label>(name.isEmpty() ? item.strControlEtiqueta : name, index, cell);
            if (heading(item)) {
                label.look(Label::Look::Heading);
                if (!texts_.contains(item.intColumna)) {
                    label.align(windows::Align::Right);
                    if (const auto figures = widths_.find(item.intColumna);
                        figures != widths_.end())
                        label.width(figures->second); // it wraps and widens no column
                }
            } else {
                label.line();
                if (item.strAsociado.isEmpty()) // else it shows a value, which is short
                    label.width(std::min(static_cast<int>(item.strEtiqueta.size()), lineOfText));
                else if (numeric(item) && !inText(item))
                    label.align(windows::Align::Right);
            }
        }
    }

    // It stands below a text, and begins where that does.
    bool inText(const clsDefPantaItem &item) const { return texts_.contains(item.intColumna); }

    Panel &panel_;
    int label_;
    const std::map<int, int> &widths_;
    const Totals &totals_;
    int columns_ = 1;
    bool wide_;           // as the list of the page
    std::set<int> texts_; // columns that begin with a text
    int row_ = 0;
    QString lineLabel_; // says what a button without a text is for
    bool total_ = false;
    windows::Button *opens_ = nullptr; // what stands behind the line's total
};

} // namespace

void layOut(Panel &area, const services::clsDefPantalla &defPantalla, const Totals &totals)
{
    const std::vector<Group> all = groups(defPantalla);
    const int label = labelWidth(all, totals);
    const std::map<int, int> widths = columnWidths(all);
    const bool lists =
        std::any_of(all.begin(), all.end(), [](const Group &one) { return one.tall; });
    Panel *band = &area;
    for (std::size_t at = 0; at < all.size(); ++at) {
        const Group &group = all[at];
        const bool follows = at + 1 < all.size() && all[at + 1].beside;
        if (!group.beside)
            band = follows ? &area.row({.grow = group.tall}) : &area;
        const Cell cell{.grow = band != &area || group.tall};
        Panel &panel = group.title ? band->add<Panel>(group.title->strControl, group.number, cell,
                                                      Panel::Layout::Grid)
                                   : band->grid(cell);
        if (group.title || !group.tall)
            panel.card();
        Grid(panel, group, label, widths, totals, lists);
    }
}

} // namespace interface
