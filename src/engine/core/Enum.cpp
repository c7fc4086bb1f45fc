#include "engine/core/Enum.h"

#include "engine/core/Words.h"

#include <algorithm>
#include <charconv>

namespace {

// Letter case counts for nothing in the Latin letters; Chinese has none.
bool SameName(std::string_view a, std::string_view b) {
    auto lower = [](char c) { return c >= 'A' && c <= 'Z' ? char(c - 'A' + 'a') : c; };
    return std::equal(a.begin(), a.end(), b.begin(), b.end(), [&](char x, char y) { return lower(x) == lower(y); });
}

std::optional<int> FindOne(std::span<const EnumMember> members, std::string_view text) {
    for (const EnumMember& member : members)
        if (SameName(member.name, text)) return member.value;
    return std::nullopt;
}

} // namespace

std::string_view FindEnumName(std::span<const EnumMember> members, int value) {
    auto found = std::ranges::find(members, value, &EnumMember::value);
    return found == members.end() ? std::string_view() : found->name;
}

std::optional<int> FindEnumValue(std::span<const EnumMember> members, std::string_view text) {
    text = Trim(text);
    if (text.empty()) return std::nullopt;

    std::string_view digits = text.front() == '+' ? text.substr(1) : text;
    int number = 0;
    auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
    if (error == std::errc() && end == digits.data() + digits.size()) return number;

    int joined = 0;
    for (std::string_view name : Pieces(text, ',')) {
        std::optional<int> one = FindOne(members, Trim(name));
        if (!one) return std::nullopt;
        joined |= *one;
    }
    return joined;
}
