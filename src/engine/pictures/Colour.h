#pragma once
#include <optional>
#include <string>
#include <string_view>

struct Colour {
    float r = 1, g = 1, b = 1, a = 1;

    static std::optional<Colour> Parse(std::string_view text); // "#rrggbb", "#rrggbbaa" or a plain name such as "red"
    std::string Text() const;                                  // "#rrggbbaa"
    Colour Grey() const;                                       // as something that can't be had now
    Colour WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    Colour operator*(const Colour& other) const { return {r * other.r, g * other.g, b * other.b, a * other.a}; }
    bool operator==(const Colour&) const = default;
};
