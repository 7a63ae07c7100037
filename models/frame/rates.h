#pragma once

#include "platform/core/currency.h"

// A rate on an amount. The last cent depends on where the work is done in floating point and where
// it is rounded, so each page uses the order that its rule asks for.
namespace models {

// a / 100 × b in floating point, rounded once. Quotas take the rate for a, results the amount.
inline core::Currency percentOfQuota(core::Currency a, core::Currency b)
{
    return core::Currency(a / 100 * b);
}

// The product as an amount, then its hundredth: patrimonial companies, partners, shares of several
// administrations.
inline core::Currency percentOfShare(core::Currency amount, core::Currency rate)
{
    return core::Currency(amount * rate / 100);
}

// The hundredth of the amount as an amount, then the product: deductions.
inline core::Currency percentOfBase(core::Currency base, core::Currency rate)
{
    return core::Currency(base / 100) * rate;
}

} // namespace models
