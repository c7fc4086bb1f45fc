#pragma once
#include "engine/pictures/Colour.h"

#include <glm/vec2.hpp>

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// A number that changes over time, or differs from draw to draw:
//     "5" · "3..7" between two numbers · "0:0 0.4:1.2 1:1" by keys · "0:1 1:0 | 0:2 1:1" between two curves
// Between keys it runs like a wave, flat at each of them; "0.5:2/1.5" gives a key a slope. Copies share the keys.
class Curve {
public:
    struct Key {
        float time = 0, value = 0, slope = 0;
    };
    using Keys = std::vector<Key>;

    Curve(float value = 0) : Curve(Keys{{0, value}}) {}
    explicit Curve(Keys keys, Keys low = {});
    static std::optional<Curve> Parse(std::string_view text);
    std::string Text() const;

    float At(float time, float blend = 1) const; // blend: 0 is the lower one of two, 1 the other
    bool Is(float value) const { return m_Fixed && *m_Fixed == value; }
    bool Changes() const { return m_Keys->high.size() > 1 || m_Keys->low.size() > 1; }
    float Turn(float time, float blend) const { return At(time, blend) * (Changes() ? 1 : time); } // a plain number is reached evenly

private:
    struct Both {
        Keys high, low; // low: none for a single curve
    };
    std::shared_ptr<const Both> m_Keys;
    std::optional<float> m_Fixed; // always this
};

// One for each axis: "20" for all, or "10..20; 0:0 1:30" for x and y.
class AxisCurves {
public:
    AxisCurves(float value = 0) : m_X(value), m_Y(value) {}
    static std::optional<AxisCurves> Parse(std::string_view text);
    std::string Text() const { return m_Apart ? m_X.Text() + "; " + m_Y.Text() : m_X.Text(); }

    glm::vec2 At(float time, float blend = 1) const {
        float x = m_X.At(time, blend);
        return {x, m_Apart ? m_Y.At(time, blend) : x};
    }
    glm::vec2 Turn(float time, float blend) const { return {m_X.Turn(time, blend), m_Y.Turn(time, blend)}; }
    bool Is(float value) const { return m_X.Is(value) && m_Y.Is(value); }

private:
    Curve m_X, m_Y;
    bool m_Apart = false;
};

// A colour over time: "#ffcc00" · "#f00..#ff0" between two · "0:#fff 1:#ffffff00" by keys · two of those with "|" between
// them · "any 0:#f00 0.5:#0f0 1:#00f" draws one from the keys. Copies share the keys.
class Gradient {
public:
    struct Key {
        float time = 0;
        Colour colour;
    };
    using Keys = std::vector<Key>;

    Gradient(Colour colour = {}) : Gradient(Keys{{0, colour}}) {}
    explicit Gradient(Keys keys, Keys low = {}, bool any = false);
    static std::optional<Gradient> Parse(std::string_view text);
    std::string Text() const;

    Colour At(float time, float blend = 1) const;
    bool White() const { return m_White; }

private:
    struct Both {
        Keys high, low;
        bool any = false;
    };
    std::shared_ptr<const Both> m_Keys;
    bool m_White = false;
};
