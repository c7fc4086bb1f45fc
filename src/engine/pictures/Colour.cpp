#include "engine/pictures/Colour.h"

#include <fmt/format.h>
#include <algorithm>
#include <charconv>
#include <cmath>

std::optional<Colour> Colour::Parse(std::string_view text) {
    static constexpr std::pair<std::string_view, std::string_view> names[] = {
        {"white", "#ffffff"},    {"black", "#000000"},       {"red", "#ff0000"},         {"green", "#008000"},     {"blue", "#0000ff"},
        {"yellow", "#ffff00"},   {"orange", "#ffa500"},      {"purple", "#800080"},      {"grey", "#808080"},      {"gray", "#808080"},
        {"cyan", "#00ffff"},     {"magenta", "#ff00ff"},     {"lime", "#00ff00"},        {"brown", "#a52a2a"},     {"clear", "#00000000"},
        {"ink", "#4a1d33"},      {"dark-green", "#1f6b10"},  {"dark-orange", "#a8430a"}, {"dark-blue", "#114e96"}, // outlines of words, by
        {"dark-red", "#8a1030"}, {"dark-purple", "#4a1e8c"}, {"dark-grey", "#776c7d"}}; // the ground they stand on
    for (auto [name, value] : names)
        if (text == name) text = value;
    if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return std::nullopt;
    std::uint32_t value = 0;
    auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), value, 16);
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    if (text.size() == 7) value = value << 8 | 0xff;
    return Colour{float(value >> 24) / 255, float(value >> 16 & 255) / 255, float(value >> 8 & 255) / 255, float(value & 255) / 255};
}

std::string Colour::Text() const {
    auto byte = [](float part) { return int(std::lround(std::clamp(part, 0.f, 1.f) * 255)); };
    return fmt::format("#{:02x}{:02x}{:02x}{:02x}", byte(r), byte(g), byte(b), byte(a));
}

// A trace of the colour stays, and a warm tone, so that grey things sit in a sunny picture.
Colour Colour::Grey() const {
    return {0.3f * r + 0.42f * g + 0.1f * b + 0.16f, 0.28f * r + 0.42f * g + 0.1f * b + 0.15f, 0.3f * r + 0.42f * g + 0.14f * b + 0.17f, a};
}
