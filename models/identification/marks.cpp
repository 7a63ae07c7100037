#include "models/identification/marks.h"

#include "general/clsControlMarcas.h"
#include "services/clsDefRegistro.h"

#include <algorithm>
#include <functional>

namespace models {

using Marks = std::set<QString>;

namespace {

// They follow from the form, and no user changes them.
const Marks FIXED = {"BANCO", "ASEGURADORA"};
// All that there are on the simplified return.
const Marks SIMPLIFIED = {"ENT_REG_FIS", "ENT_REG_FIS_2", "ENT_PAR_EXE", "PEQ_EMP", "ENT_INAT"};

// What a company with this letter cannot be.
Marks barred(const QString &letter, const Marks &ticked)
{
    Marks marks;
    if (letter == u"Q")
        marks = {"EPSV_FON_PEN"};
    else if (letter == u"F")
        marks = {"ENT_PAR_EXE", "EPSV_FON_PEN"};
    else if (letter != u"G")
        marks = {"ENT_PAR_EXE", "EPSV_FON_PEN", "ENT_REG_FIS", "ENT_REG_FIS_2"};
    if (letter != u"F")
        marks.insert({"COOP_PROT", "COOP_ESP_PROT", "COOP_NO_PROT"});
    if (!ticked.contains("COOP_ESP_PROT"))
        marks.insert({"COOP_AGR", "COOP_TRAB_ASO"});
    return marks;
}

// True when a mark fell.
bool untick(Marks &ticked, const std::function<bool(const QString &)> &excluded)
{
    return std::erase_if(ticked, [&](const QString &mark) {
               return !FIXED.contains(mark) && excluded(mark);
           }) > 0;
}

} // namespace

RegimeMarks regimeMarks(const services::clsDefRegistro &regFis, Marks ticked,
                        const QString &strModelo, const QString &letter)
{
    const general::clsControlMarcas table;
    const auto box = [&](const QString &mark) { return regFis.objDefItem(mark)->lngContador; };
    const auto excluded = [&](const QString &mark, const Marks &others) {
        return (strModelo == u"201" && !SIMPLIFIED.contains(mark)) ||
               std::ranges::any_of(others, [&](const QString &other) {
                   return !table.booCompruebaIncomp(box(mark), box(other));
               });
    };
    Marks bars;
    do {
        Marks together;
        do
            together = ticked;
        while (untick(ticked, [&](const QString &mark) { return excluded(mark, together); }));
        bars = barred(letter, ticked);
    } while (untick(ticked, [&](const QString &mark) { return bars.contains(mark); }));

    RegimeMarks marks{ticked, {}};
    for (const auto &item : regFis)
        if (item.kind() == services::kind::Truth && !bars.contains(item.strNombre) &&
            !excluded(item.strNombre, ticked))
            marks.allowed.insert(item.strNombre);
    return marks;
}

} // namespace models
