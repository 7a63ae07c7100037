#include "general/ClsValNifIntra.h"

#include "platform/core/text.h"

namespace general {
namespace {

struct Pattern {
    QStringView country;
    int length;
    bool digitsOnly;
};

constexpr Pattern patterns[] = {
    {u"DK", 8, true},  {u"FI", 8, true},   {u"LU", 8, true},  {u"IE", 8, false},
    {u"AT", 9, false}, {u"DE", 9, true},   {u"BE", 9, true},  {u"EL", 9, true},
    {u"PT", 9, true},  {u"FR", 11, false}, {u"IT", 11, true}, {u"NL", 12, false},
    {u"SE", 12, true}, {u"GB", 5, false},  {u"GB", 9, false}, {u"GB", 12, false},
};

} // namespace

bool ClsValNifIntra::booValidarNifIntracomunitario() const
{
    const QString country = core::trimmed(country_);
    const QString number = core::trimmed(number_);
    for (const Pattern &pattern : patterns)
        if (country == pattern.country && number.size() == pattern.length)
            return !pattern.digitsOnly || core::allDigits(number);
    return false;
}

} // namespace general
