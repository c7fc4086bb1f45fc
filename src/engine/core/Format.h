#pragma once
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <variant>

using FormatArgument = std::variant<std::int64_t, double, std::string>;

// Fills "{0}" and "{0:D2}" in a pattern that comes from data; "{{" and "}}" stand for themselves. Formats: D and a width
// for whole numbers, F or N and decimals, 0 and # as digits, "0.0%" or P. None when the pattern is broken or asks for an
// argument that isn't there: the caller keeps its old text.
std::optional<std::string> FormatList(std::string_view pattern, std::span<const FormatArgument> arguments);

template <class T>
FormatArgument ToFormatArgument(const T& value) {
    if constexpr (std::is_same_v<T, bool>) return std::string(value ? "True" : "False");
    else if constexpr (std::is_enum_v<T>) return std::int64_t(value);
    else if constexpr (std::is_integral_v<T>) return std::int64_t(value);
    else if constexpr (std::is_floating_point_v<T>) return double(value);
    else return std::string(value);
}
template <class... Args>
std::optional<std::string> Format(std::string_view pattern, const Args&... args) {
    const FormatArgument list[] = {ToFormatArgument(args)..., FormatArgument()};
    return FormatList(pattern, std::span(list, sizeof...(Args)));
}
