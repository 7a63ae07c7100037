#include "data/compiler/boxes.h"
#include "data/compiler/outputs/outputs.h"

namespace data {

// The boxes as the data file of a return lists them: for each form, where its value lies.
static void addBox(const Sheets &sheets, const Box &box, Databases &made)
{
    static constexpr std::pair<Form, const char *> masters[] = {
        {Ordinary, "200N"}, {Insurer, "200A"}, {Bank, "200B"}, {Simplified, "201"}};
    for (const auto &[form, key] : masters)
        if (box.record->forms & form)
            made.install(sheets, "LST_MAESTRO",
                         {{"MODELO", key},
                          {"PARTIDA", box.item->printed},
                          {"NOMBRE", box.route},
                          {"CAMPO", box.item->name},
                          {"CONTADOR", box.item->number},
                          {"TIPO", itemKind(sheets, *box.item)},
                          {"DES_CAS", box.item->captions.spanish},
                          {"DES_EUS", box.item->captions.basque}});
}

void makePrintMasters(const Sheets &sheets, Databases &made)
{
    struct Number {
        int printed = 0;
        Forms forms = 0;
    };
    std::map<int, Number> numbers;
    for (const Box &box : boxes(sheets)) {
        addBox(sheets, box, made);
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
