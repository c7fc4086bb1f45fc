#pragma once
#include <compare>
#include <optional>
#include <string>
#include <string_view>

// A whole number of any size, as a table may hold one: to read, compare and show. It does no sums.
class BigInteger {
public:
    static std::optional<BigInteger> Parse(std::string_view text); // digits with a sign or without, and blanks around them
    std::string Text() const { return m_Negative ? "-" + m_Digits : m_Digits; }

    bool operator==(const BigInteger&) const = default;
    std::strong_ordering operator<=>(const BigInteger& other) const;

private:
    bool m_Negative = false;
    std::string m_Digits = "0"; // no zeros in front
};
