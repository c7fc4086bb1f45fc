/*
 * Reads whole numbers into a sign and decimal digits without leading zeros, so length and then
 * text order decide which is larger.
 */
#include "foundation/core/BigInteger.h"

#include <algorithm>

std::optional<BigInteger> BigInteger::Parse(std::string_view text) {
    while (text.starts_with(' ')) text.remove_prefix(1);
    while (text.ends_with(' ')) text.remove_suffix(1);
    const bool minus = text.starts_with('-');
    if (minus || text.starts_with('+')) text.remove_prefix(1);
    if (text.empty() || text.find_first_not_of("0123456789") != text.npos) return std::nullopt;

    BigInteger number;
    // "007" becomes "7"; in "000" no other digit is found, so the last index is taken and "0"
    // stays.
    number.m_Digits = text.substr(std::min(text.find_first_not_of('0'), text.size() - 1));
    // "-0" loses its sign, or it would differ from "0".
    number.m_Negative = minus && number.m_Digits != "0";
    return number;
}

std::strong_ordering BigInteger::operator<=>(const BigInteger& other) const {
    if (m_Negative != other.m_Negative) return other.m_Negative <=> m_Negative;
    auto size = m_Digits.size() != other.m_Digits.size() ? m_Digits.size() <=> other.m_Digits.size() : m_Digits <=> other.m_Digits;
    // For -12 and -5 the longer digits compare as greater, and turning that round makes -12 the
    // smaller.
    return m_Negative ? 0 <=> size : size;
}
