/*
 * Bends a share of time between 0 and 1 into a share of the way, and turns easings into text and
 * back. In holds the accelerating shape of each curve, and At builds the out and in-out ways from
 * it by mirroring. Parse and Text share the two name tables.
 */
#include "engine/motion/Ease.h"

#include "engine/scene/Fields.h"

#include <fmt/format.h>
#include <algorithm>
#include <cmath>
#include <numbers>

namespace {
// Indexed by Ease::Curve and, below, by Ease::Way, so both tables must keep the order of the
// enums.
constexpr std::string_view curves[] = {"linear", "quad", "cubic", "quart", "quint", "sine", "back"};
constexpr std::string_view ways[] = {"in", "out", "in-out"};
} // namespace

float Ease::In(float t) const {
    switch (m_Curve) {
    case Curve::Linear: return t;
    case Curve::Quad: return t * t;
    case Curve::Cubic: return t * t * t;
    case Curve::Quart: return t * t * t * t;
    case Curve::Quint: return t * t * t * t * t;
    case Curve::Sine: return 1 - std::cos(t * std::numbers::pi_v<float> / 2);
    // Dips below 0 before it rises: with 1.70158, t = 0.5 gives 0.25 * (1.35079 - 1.70158), about
    // -0.088.
    case Curve::Back: return t * t * ((m_Overshoot + 1) * t - m_Overshoot);
    }
    return t;
}

float Ease::At(float t) const {
    if (t <= 0) return 0;
    if (t >= 1) return 1;
    if (m_Way == Way::In) return In(t);
    if (m_Way == Way::Out) return 1 - In(1 - t);
    Ease half = (*this)(m_Curve == Curve::Back ? m_Overshoot * 1.525f : 0); // the two halves together swing as far as one
    return t < 0.5f ? half.In(t * 2) / 2 : 1 - half.In(2 - t * 2) / 2;
}

std::optional<Ease> Ease::Parse(std::string_view text) {
    if (text == "linear") return Linear;
    std::size_t dash = text.find('-'), bracket = text.find('(');
    if (dash == text.npos) return std::nullopt;
    auto curve = std::ranges::find(curves, text.substr(0, dash));
    // "back-out(1.7)" has its dash at 4 and its bracket at 8, so the 3 characters "out" are the
    // way.
    auto way = std::ranges::find(ways, text.substr(dash + 1, bracket == text.npos ? bracket : bracket - dash - 1));
    if (curve == std::end(curves) || way == std::end(ways)) return std::nullopt;
    Ease ease(Curve(curve - curves), Way(way - ways));
    if (bracket == text.npos) return ease;
    bool good = text.ends_with(')') && ReadField(TypeOf<float>(), &ease.m_Overshoot, text.substr(bracket + 1, text.size() - bracket - 2));
    return good ? std::optional(ease) : std::nullopt;
}

std::string Ease::Text() const {
    if (m_Curve == Curve::Linear) return "linear";
    std::string text = fmt::format("{}-{}", curves[int(m_Curve)], ways[int(m_Way)]);
    return m_Curve == Curve::Back ? fmt::format("{}({})", text, m_Overshoot) : text;
}
