#include "models/frame/terms.h"

#include "platform/core/numbers.h"
#include "platform/core/text.h"

namespace models {

Item::Item(const QString &text)
{
    const auto dot = text.indexOf(u'.');
    if (dot >= 0)
        record = text.left(dot);
    name = text.mid(dot + 1);
}

Terms::Terms(const QString &text) : text_(text)
{
    QString record;
    for (const auto &piece : text.split(u' ', Qt::SkipEmptyParts)) {
        if (piece.endsWith(u':')) {
            record = piece.chopped(1);
            continue;
        }
        Term term{Term::Value, piece.startsWith(u'-'), {}, {}};
        const QString body = piece.mid(piece.startsWith(u'-') || piece.startsWith(u'+') ? 1 : 0);
        bool isNumber = body.startsWith(u'.') || (!body.isEmpty() && body[0].isDigit());
        if (isNumber)
            body.toDouble(&isNumber);
        if (isNumber) {
            term.kind = Term::Number;
            term.number = core::storedAmount(body);
        } else if (body.startsWith(u'#')) {
            term.kind = Term::Rows;
            term.item.name = body.mid(1);
        } else {
            term.item = body;
            if (term.item.record.isEmpty())
                term.item.record = record;
        }
        terms_.push_back(std::move(term));
    }
}

Item Terms::first() const
{
    for (const auto &term : terms_)
        if (term.kind == Term::Value)
            return term.item;
    return {};
}

} // namespace models
