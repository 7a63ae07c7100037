#pragma once

#include "models/frame/page.h"

namespace models {

extern const Pages ACCOUNTS_200;
extern const Pages ACCOUNTS_200A;
extern const Pages ACCOUNTS_200B;
extern const Pages ACCOUNTS_201;

// What the accounts of several forms have in common. `modelo` is the end of their records' names.

// A page that only adds up.
Page total(const QString &terms, const std::vector<Sign> &signs = {});

// Expenses and income, with the volume of operations. The account balances: the result stands on
// the side that is short of it.
Page account(const QString &modelo, const QString &expenses, const QString &income,
             const std::vector<Sign> &signs = {});

// Both sides are equal. Bare names belong to the side that they add up to.
Page balance(const QString &modelo, const QString &assets, const QString &liabilities,
             const std::vector<Sign> &signs = {});

// What the distributions of insurers and credit institutions call their items.
struct Distribution {
    QString base;     // the record of what there is to distribute
    QString profit;   // an item of it
    QString result;   // of the year, where the profit comes from
    QString reserves; // what else the base adds up
    QString uses;     // the record of what becomes of it
    QString lines;    // its sum
    QString dividends;
    QString date;
    std::vector<QString> funds; // for cooperatives only
};
Page distribution(const Distribution &names);

} // namespace models
