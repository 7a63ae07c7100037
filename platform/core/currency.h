#pragma once

#include <QtGlobal>

#include <compare>
#include <concepts>

namespace core {

// An amount of money: a whole number of ten-thousandths, exact up to ±922,337,203,685,477.5807.
// Whatever leaves this range throws error 6. Dividing, and multiplying by a double, gives a double,
// so that rules spell out where they round.
class Currency {
public:
    constexpr Currency() = default;
    template<std::integral Integer>
    constexpr Currency(Integer whole) : Currency(ofWhole(whole))
    {
    }
    // To the nearest ten-thousandth, halves to the even neighbour.
    explicit Currency(double number);

    static constexpr Currency scaled(qint64 tenThousandths)
    {
        Currency result;
        result.scaled_ = tenThousandths;
        return result;
    }
    constexpr qint64 scaled() const { return scaled_; }

    double toDouble() const { return static_cast<double>(scaled_) / 10000; }

    friend constexpr auto operator<=>(Currency, Currency) = default;

    Currency operator-() const;
    friend Currency operator+(Currency a, Currency b);
    friend Currency operator-(Currency a, Currency b);
    // The exact product, brought to four decimals with halves to the even neighbour.
    friend Currency operator*(Currency a, Currency b);
    template<std::integral Integer>
    friend Currency operator*(Currency a, Integer b)
    {
        return a * Currency(b);
    }
    friend double operator*(Currency a, double b) { return a.toDouble() * b; }
    friend double operator*(double a, Currency b) { return a * b.toDouble(); }
    friend double operator/(Currency a, Currency b) { return a.toDouble() / b.toDouble(); }
    friend double operator/(Currency a, double b) { return a.toDouble() / b; }
    template<std::integral Integer>
    friend double operator/(Currency a, Integer b)
    {
        return a.toDouble() / static_cast<double>(b);
    }
    Currency &operator+=(Currency other) { return *this = *this + other; }
    Currency &operator-=(Currency other) { return *this = *this - other; }

private:
    template<std::integral Integer>
    static constexpr Currency ofWhole(Integer whole)
    {
        qint64 result = 0;
        if (__builtin_mul_overflow(whole, 10000, &result))
            throwOverflow();
        return scaled(result);
    }
    [[noreturn]] static void throwOverflow();

    qint64 scaled_ = 0;
};

} // namespace core
