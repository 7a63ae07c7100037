#include "data/compiler/boxes.h"
#include "data/compiler/outputs/outputs.h"

namespace data {

// What the tool reads that turns the balances of accounts into boxes.
void makeChart(const Sheets &sheets, Databases &made)
{
    Tables &tool = made.files["accounts"];
    Table &formulas =
        tool.add("CORRESPONDENCIA", "CONTADOR# MODELO# PARTIDA# DES_CAS DES_EUS CALCULO INICIAL");
    for (const Box &box : boxes(sheets))
        for (const Formula &formula : sheets.formulas)
            if (core::sameText(formula.record, box.record->name) &&
                core::sameText(formula.item, box.item->name)) {
                const Texts title = box.title();
                formulas.rows.push_back(
                    {box.item->number, box.record->forms & Simplified ? 201 : 200,
                     box.item->printed, title.spanish, title.basque, formula.text, formula.first});
            }

    tool.add("CAMBIOS", "MODELO# CONTADOR# COLUMNA VALOR"); // of the user, in his copy

    Table &accounts = tool.add("MAESTRO PGC", "PARTIDA# SIGNO MODELO#");
    for (const int form : {200, 201})
        for (const int account : sheets.signedAccounts)
            accounts.rows.push_back({account, "S", form});

    Table &texts = tool.add("T_MENSAJES", "NDX# GRP CAS EUS");
    if (const auto blocks = sheets.messages.find("T_MENSAJES"); blocks != sheets.messages.end())
        for (const Block &block : blocks->second)
            for (const Message &text : block.notes)
                texts.rows.push_back(
                    {text.code.toInt(), block.name, text.texts.spanish, text.texts.basque});
}

} // namespace data
