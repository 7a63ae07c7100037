#include "data/compiler/forms/accounts.h"

#include "data/compiler/print/objects.h"
#include "general/taxreturn.h"

namespace data {
namespace {

constexpr std::array forms = {Ordinary, Simplified};
constexpr std::array formNumbers = {200, 201};

struct Model {
    char letter;
    int first; // page
    int last;
};
constexpr Model models[] = {{'N', 11, 20}, {'A', 1, 5}};

struct Term {
    QChar sign;
    QString name; // RECORD.ITEM
    int account = 0;
};

std::vector<Term> termsOf(const QString &text)
{
    std::vector<Term> result;
    for (QString word : text.split(u' ', Qt::SkipEmptyParts)) {
        const bool sign = word.startsWith(u'+') || word.startsWith(u'-');
        Term term{sign ? word[0] : QChar(u'+'), sign ? word.sliced(1) : word};
        if (term.name.startsWith("RM"))
            term.account = term.name.sliced(2).toInt();
        result.push_back(term);
    }
    return result;
}

} // namespace

QString accountsPageName(int code)
{
    for (const Model &model : models)
        if (code >= model.first && code <= model.last)
            return QString("%1 %2").arg(QLatin1Char(model.letter)).arg(code - model.first + 1);
    return QString::number(code);
}

const Item *Accounts::box(const Account &account, const QString &name, int form) const
{
    const QString record = name.section(u'.', 0, 0);
    const Item *item = sheets_.item(record, name.section(u'.', 1));
    if (item && item->number && item->printed && sheets_.record(record)->forms & forms[form])
        return item;
    faults_.add(account.place, QString("form %1 has no box %2").arg(formNumbers[form]).arg(name));
    return nullptr;
}

void Accounts::add(const Line &line)
{
    if (line.cells.size() < 2)
        return;
    Account account;
    account.place = line.place;
    account.number = line.cell(0).toInt();
    account.terms = {line.cell(1), line.cell(2) == u"=" ? line.cell(1) : line.cell(2)};
    account.captions = {line.cell(3), line.cell(4)};
    if (const auto terms = termsOf(account.terms[0]); !terms.empty() && !terms[0].account)
        if (const Item *item = box(account, terms[0].name, 0)) {
            account.captions = account.captions.otherwise(item->captions);
            account.amount = sheets_.kind(*item) == u"IM";
        }
    if (account.captions.isEmpty())
        faults_.add(line.place, QString("account %1 has no texts").arg(account.number));
    account.counters = {values_.nextNumber(), values_.nextNumber()};
    if (!accounts_.try_emplace(account.number, account).second)
        faults_.add(line.place, QString("account %1 stands twice").arg(account.number));
}

const Account *Accounts::find(const Line &line) const
{
    const auto found = accounts_.find(line.cell(0).toInt());
    if (found != accounts_.end())
        return &found->second;
    faults_.add(line.place, QString("there is no account %1").arg(line.cell(0)));
    return nullptr;
}

std::vector<int> Accounts::levels(const std::vector<int> &numbers) const
{
    std::map<int, int> level;
    std::map<int, int> sumOf; // the sum to which an account belongs
    for (const int number : numbers)
        for (const Term &term : termsOf(accounts_.at(number).terms[0]))
            if (term.account)
                sumOf[term.account] = number;
    std::vector<int> result;
    int before = 0;
    for (const int number : numbers) {
        const auto sum = sumOf.find(number);
        const auto group = level.find(number - number % 1000);
        const bool ownSum = number / 10000 % 10 == 9;
        if (sum != sumOf.end())
            level[number] = level[sum->second] + 1;
        else if (number % 1000 && group != level.end())
            level[number] = group->second + 1;
        else if (ownSum && before % 1000) // among the parts of a group it is one of them
            level[number] = level[before];
        else
            level[number] = 0;
        result.push_back(level[number]);
        before = number;
    }
    return result;
}

// "+RM102000 -CUENTA.CAJA" as the program reads it: "RM102000-3101".
QString Accounts::calculation(const Account &account, const QString &terms, int form,
                              const std::set<int> &known) const
{
    QString result;
    for (const Term &term : termsOf(terms)) {
        if (term.sign == u'-' || !result.isEmpty())
            result += term.sign;
        if (!term.account) {
            const Item *item = box(account, term.name, form);
            result += QString::number(item ? item->printed : 0);
        } else {
            result += QString("RM%1").arg(term.account);
            if (!known.contains(term.account))
                faults_.add(account.place,
                            QString("account %1 is not in the same model").arg(term.account));
        }
    }
    return result.isEmpty() ? "0" : result; // there is no such box: it is 0
}

QStringList Accounts::master(const FormDocument &document, int first, int last, int form) const
{
    const auto line = [](const QString &page, int number, const char *type, int current,
                         int previous, const QString &calculation, const QString &text) {
        return QStringList{page,
                           QString::number(number),
                           "N",
                           type,
                           QString::number(current),
                           QString::number(previous),
                           calculation,
                           "",
                           text}
            .join(u'|');
    };
    std::vector<const Account *> all;
    std::set<int> known;
    std::map<int, const Property *> tops;
    for (const FormPage &page : document.pages) {
        if (page.code < first || page.code > last)
            continue;
        for (const int number : page.accounts)
            if (known.insert(number).second)
                all.push_back(&accounts_.at(number));
        for (const PrintedValue &value : page.values)
            if (const Property *top = property(sheets_, value.name); top && top->box)
                tops[top->counter] = top;
    }
    QStringList result;
    for (const auto &[counter, top] : tops)
        result += line("", 0, "STR", counter, -counter, QString::number(top->box),
                       top->item.captions.spanish);
    for (const Account *account : all)
        result += line(QString::number(account->number / 100000), account->number,
                       account->amount ? "CUR" : "STR", account->counters[0], account->counters[1],
                       calculation(*account, account->terms[form], form, known),
                       account->captions.spanish);
    return result;
}

std::map<QString, QStringList> Accounts::masters(const FormDocument &document) const
{
    std::map<QString, QStringList> result;
    if (accounts_.empty())
        return result;
    for (const Model &model : models)
        for (int form = 0; form < 2; ++form)
            for (const int year : {general::TAX_YEAR, general::TAX_YEAR - 1})
                result[QString("%1%2%3.TXT")
                           .arg(year)
                           .arg(formNumbers[form])
                           .arg(QLatin1Char(model.letter))] =
                    master(document, model.first, model.last, form);
    return result;
}

} // namespace data
