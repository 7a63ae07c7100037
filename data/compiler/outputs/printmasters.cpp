#include "data/compiler/boxes.h"
#include "data/compiler/outputs/outputs.h"

#include <set>

namespace data {

namespace {

// The sections of the data file: amounts lie in that of the first page that shows them.
class Sections {
public:
    Sections(const Sheets &sheets, const std::vector<FormPage> &pages) : sheets_(sheets)
    {
        for (const FormPage &page : pages)
            for (const PrintedValue &value : page.values) {
                const int number = page.code % 100;
                const auto [first, added] =
                    pages_.try_emplace({page.form(), value.counter}, number);
                first->second = std::min(first->second, number);
            }
    }

    int of(const Box &box, int form) const
    {
        if (core::sameText(box.record->name, QString("BAS_IMP_DER_NAV_G")))
            return 21;
        if (itemKind(sheets_, *box.item) != u"IM")
            return 0;
        const auto page = pages_.find({form, box.item->number});
        return page == pages_.end() ? 1 : page->second; // section 0 has eight digits only
    }

private:
    const Sheets &sheets_;
    std::map<std::pair<int, int>, int> pages_; // by form and box
};

// The boxes as the data file of a return lists them: for each form, where its value lies.
void addBoxes(const Sheets &sheets, const Sections &sections, Databases &made)
{
    std::set<std::tuple<int, QString, int>> used = {{200, "B", 230}, {200, "A", 290}};
    for (const Box &box : boxes(sheets))
        for (const FormGroup &form : singleForms) {
            if (!(box.record->forms & form.forms))
                continue;
            const int number = QString(form.number).toInt();
            const int section = sections.of(box, number);
            const Texts title = box.title();
            used.insert({number, countingLetter(form.forms), section});
            made.install(sheets, "LST_MAESTRO",
                         {{"MODELO", QString(form.name).remove(u' ')},
                          {"APARTADO", section},
                          {"PARTIDA", box.item->printed},
                          {"NOMBRE", box.route},
                          {"CAMPO", box.item->name},
                          {"CONTADOR", box.item->number},
                          {"TIPO", itemKind(sheets, *box.item)},
                          {"DES_CAS", title.spanish},
                          {"DES_EUS", title.basque}});
        }
    for (const auto &[form, letter, section] : used)
        made.install(sheets, "APARTADOSPDF",
                     {{"MODELO", QString::number(form)}, {"TIPO", letter}, {"APARTADO", section}});
}

} // namespace

void makePrintMasters(const Sheets &sheets, const std::vector<FormPage> &pages, Databases &made)
{
    addBoxes(sheets, Sections(sheets, pages), made);
    struct Number {
        int printed = 0;
        Forms forms = 0;
    };
    std::map<int, Number> numbers;
    for (const Box &box : boxes(sheets)) {
        Number &number = numbers[box.item->number];
        number.printed = box.item->printed;
        number.forms |= box.record->forms;
    }
    for (const auto &[counter, number] : numbers)
        made.install(sheets, "PARTIDAS_MAESTRO",
                     {{"CONTADOR", counter},
                      {"PARTIDA", number.printed},
                      {"TIPODECLARACION", countingLetter(number.forms)}});
}

} // namespace data
