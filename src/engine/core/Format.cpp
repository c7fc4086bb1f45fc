#include "engine/core/Format.h"

#include <fmt/format.h>
#include <algorithm>
#include <charconv>
#include <cmath>

namespace {

// "000.0#": digits that always show, then those that may.
std::string Digits(double number, std::string_view picture) {
    bool percent = picture.ends_with('%');
    if (percent) picture.remove_suffix(1), number *= 100;
    std::size_t point = std::min(picture.find('.'), picture.size());
    std::string_view whole = picture.substr(0, point), part = point < picture.size() ? picture.substr(point + 1) : "";
    std::string text = fmt::format("{:.{}f}", std::abs(number), part.size());
    for (std::size_t i = part.size(); i > 0 && part[i - 1] == '#' && text.back() == '0'; --i) text.pop_back();
    if (text.ends_with('.')) text.pop_back();
    std::size_t least = std::size_t(std::ranges::count(whole, '0')), digits = std::min(text.find('.'), text.size());
    if (digits < least) text.insert(0, least - digits, '0');
    if (number < 0 && text.find_first_not_of("0.") != text.npos) text.insert(0, "-");
    return percent ? text + "%" : text;
}

std::optional<std::string> Show(const FormatArgument& argument, std::string_view how) {
    if (auto* text = std::get_if<std::string>(&argument)) return *text;
    auto* whole = std::get_if<std::int64_t>(&argument);
    double number = whole ? double(*whole) : std::get<double>(argument);
    if (how.empty()) return whole ? std::to_string(*whole) : fmt::format("{}", number);
    char kind = how[0] & ~0x20; // in either letter case
    if (std::string_view("DFNPX").find(kind) != std::string_view::npos) {
        int width = kind == 'D' || kind == 'X' ? 1 : 2;
        if (how.size() > 1) {
            auto [end, error] = std::from_chars(how.data() + 1, how.data() + how.size(), width);
            if (error != std::errc() || end != how.data() + how.size() || width < 0 || width > 64) return std::nullopt;
        }
        if (kind == 'X' && whole) return fmt::format("{:0{}X}", std::uint64_t(*whole), width);
        if (kind == 'D' && whole)
            return (*whole < 0 ? "-" : "") + fmt::format("{:0{}}", *whole < 0 ? -std::uint64_t(*whole) : std::uint64_t(*whole), width);
        if (kind == 'F') return fmt::format("{:.{}f}", number, width);
        if (kind == 'P') return fmt::format("{:.{}f}%", number * 100, width);
        if (kind == 'N') {
            std::string text = fmt::format("{:.{}f}", number, width);
            std::size_t end = std::min(text.find('.'), text.size()), begin = text[0] == '-' ? 1 : 0;
            for (std::size_t at = end; at > begin + 3;) text.insert(at -= 3, ",");
            return text;
        }
        return std::nullopt;
    }
    if (how.find_first_not_of("0#.%") != how.npos) return std::nullopt;
    return Digits(number, how);
}

} // namespace

std::optional<std::string> FormatList(std::string_view pattern, std::span<const FormatArgument> arguments) {
    std::string text;
    for (std::size_t i = 0; i < pattern.size(); ++i) {
        char c = pattern[i];
        if (c != '{' && c != '}') {
            text += c;
        } else if (i + 1 < pattern.size() && pattern[i + 1] == c) {
            text += c;
            ++i;
        } else {
            std::size_t end = pattern.find('}', i);
            if (c == '}' || end == pattern.npos) return std::nullopt;
            std::string_view inside = pattern.substr(i + 1, end - i - 1);
            unsigned index = 0;
            auto [rest, error] = std::from_chars(inside.data(), inside.data() + inside.size(), index);
            inside.remove_prefix(std::size_t(rest - inside.data()));
            if (error != std::errc() || index >= arguments.size() || (!inside.empty() && inside[0] != ':')) return std::nullopt;
            auto shown = Show(arguments[index], inside.empty() ? inside : inside.substr(1));
            if (!shown) return std::nullopt;
            text += *shown;
            i = end;
        }
    }
    return text;
}
