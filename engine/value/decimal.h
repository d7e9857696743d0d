#pragma once
#include <compare>
#include <cstdint>
#include <string>

namespace Korvastel {

// An exact amount of money in some currency: prices are compared, multiplied and written without losing a cent.
struct Decimal {
    int64_t millionths = 0;
    static constexpr Decimal FromCents(int64_t cents) { return {cents * 10'000}; }
    constexpr auto operator<=>(const Decimal&) const = default;
    constexpr Decimal operator-(Decimal other) const { return {millionths - other.millionths}; }
    constexpr Decimal operator*(int32_t count) const { return {millionths * count}; }
    constexpr double operator/(Decimal other) const { return static_cast<double>(millionths) / static_cast<double>(other.millionths); }
    constexpr explicit operator float() const { return static_cast<float>(*this / Decimal{1'000'000}); }
    std::string ToString() const; // "4.99", "5.00", "0.125"
};

} // namespace Korvastel
