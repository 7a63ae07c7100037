#pragma once

#include "data/compiler/forms/forms.h"
#include "data/compiler/forms/values.h"

#include <array>
#include <set>

// The annual accounts for the registry: their lines stand on forms of their own, and their amounts
// come from the boxes of the return.
namespace data {

struct Account {
    Place place;
    int number = 0;
    std::array<QString, 2> terms; // of form 200 and of form 201
    Texts captions;
    bool amount = true;
    std::array<int, 2> counters = {}; // of this year and of the last one
};

// As people call a page: "N 2" is the second one of the normal model.
QString accountsPageName(int code);

class Accounts {
public:
    Accounts(const Sheets &sheets, FormValues &values, Faults &faults)
        : sheets_(sheets), values_(values), faults_(faults)
    {
    }

    // A line with nothing but its number repeats an account of another page.
    void add(const Line &line);
    const Account *find(const Line &line) const;

    // How far the accounts of a page are set in, in their order: those below a sum belong to it.
    std::vector<int> levels(const std::vector<int> &numbers) const;

    // What the program computes from, for each form, model and year.
    std::map<QString, QStringList> masters(const FormDocument &document) const;

private:
    QStringList master(const FormDocument &document, int first, int last, int form) const;
    QString calculation(const Account &account, const QString &terms, int form,
                        const std::set<int> &known) const;
    const Item *box(const Account &account, const QString &name, int form) const;

    const Sheets &sheets_;
    FormValues &values_;
    Faults &faults_;
    std::map<int, Account> accounts_;
};

} // namespace data
