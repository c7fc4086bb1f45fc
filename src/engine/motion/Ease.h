/*
 * Holds an easing as a curve, a way to run it and an overshoot, small enough to pass by value and
 * compared field by field.
 */
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// How a value gets from 0 to 1. In texts: "quad-out", "back-out(1.7)", "sine-in-out", "linear".
class Ease {
public:
    enum class Curve : std::uint8_t { Linear, Quad, Cubic, Quart, Quint, Sine, Back };
    enum class Way : std::uint8_t { In, Out, InOut };

    constexpr Ease(Curve curve = Curve::Linear, Way way = Way::In, float overshoot = 1.70158f)
        : m_Curve(curve), m_Way(way), m_Overshoot(overshoot) {}
    constexpr Ease operator()(float overshoot) const { return {m_Curve, m_Way, overshoot}; } // Ease::OutBack(2)

    // Anything up to 0 gives 0 and anything from 1 on gives 1; in between, Back may leave that
    // range.
    float At(float part) const;
    static std::optional<Ease> Parse(std::string_view text);
    std::string Text() const;
    bool operator==(const Ease&) const = default;

    // Only declared here, because the class is still incomplete inside its own body and can't hold
    // constexpr members of itself; the definitions below make them constexpr.
    static const Ease Linear;
    static const Ease InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuart, OutQuart, InOutQuart;
    static const Ease InQuint, OutQuint, InOutQuint, InSine, OutSine, InOutSine, InBack, OutBack, InOutBack;

private:
    Curve m_Curve;
    Way m_Way;
    float m_Overshoot; // of Back

    float In(float part) const;
};

inline constexpr Ease Ease::Linear{};
#define EASES(Name) \
    inline constexpr Ease Ease::In##Name{Curve::Name, Way::In}; \
    inline constexpr Ease Ease::Out##Name{Curve::Name, Way::Out}; \
    inline constexpr Ease Ease::InOut##Name{Curve::Name, Way::InOut};
EASES(Quad)
EASES(Cubic)
EASES(Quart)
EASES(Quint)
EASES(Sine)
EASES(Back)
#undef EASES
