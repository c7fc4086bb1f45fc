/*
 * Reads, writes and evaluates numbers and colours that change over time, with one side of keys or
 * a low and a high one. Parse splits the text into its sides and sorts the keys of each; At finds
 * the two keys around a time, then blends between the sides. At counts on at least one high key,
 * which Parse demands.
 */
#include "engine/motion/Curve.h"

#include "engine/core/Words.h"
#include "engine/scene/Fields.h"

#include <fmt/format.h>
#include <algorithm>

namespace {

// The texts of both sides, the lower one first; it is empty when there is only one.
std::pair<std::string_view, std::string_view> Sides(std::string_view text) {
    std::size_t bar = text.find('|'), dots = text.find("..");
    // The bar goes first. "1..2" gives 1 as the low side and 2 as the high one.
    if (bar != text.npos) return {Trim(text.substr(0, bar)), Trim(text.substr(bar + 1))};
    if (dots != text.npos) return {Trim(text.substr(0, dots)), Trim(text.substr(dots + 2))};
    return {{}, Trim(text)};
}

// "time:value" with spaces between them, or one value alone.
template <class Keys, class Read>
bool ReadKeys(std::string_view text, Keys& keys, Read read) {
    // The text must come trimmed, as a space in front would make an empty word. Empty text gives
    // no keys and counts as read, so Parse checks for that itself.
    while (!text.empty()) {
        std::string_view word = text.substr(0, text.find(' '));
        text = Trim(text.substr(word.size()));
        typename Keys::value_type key;
        std::size_t colon = word.find(':');
        if (colon != word.npos && !ReadField(TypeOf<float>(), &key.time, word.substr(0, colon))) return false;
        if (!read(word.substr(colon == word.npos ? 0 : colon + 1), key)) return false;
        keys.push_back(key);
    }
    // Evaluate searches by time. Keys of the same time keep their order, so two of them can make a
    // jump.
    std::ranges::stable_sort(keys, {}, [](auto& key) { return key.time; });
    return true;
}

template <class Keys, class Write>
std::string KeysText(const Keys& keys, Write write) {
    // A lone key holds for all times, so its time isn't written.
    if (keys.size() == 1) return write(keys[0]);
    std::string text;
    for (auto& key : keys) text += fmt::format("{}{}:{}", text.empty() ? "" : " ", key.time, write(key));
    return text;
}

template <class Both, class Write>
std::string BothText(const Both& both, Write write) {
    std::string high = KeysText(both.high, write);
    if (both.low.empty()) return high;
    // Two dots stand between single values, the bar when either side has more keys; Sides reads
    // both.
    return KeysText(both.low, write) + (both.high.size() == 1 && both.low.size() == 1 ? ".." : " | ") + high;
}

float Evaluate(const Curve::Keys& keys, float time) {
    if (keys.size() == 1 || time <= keys.front().time) return keys.front().value;
    if (time >= keys.back().time) return keys.back().value;
    // The checks above leave a time strictly inside, so there is a key on either side; the second
    // is truly later, which keeps the length above 0.
    auto to = std::ranges::upper_bound(keys, time, {}, &Curve::Key::time), from = to - 1;
    float length = to->time - from->time, t = (time - from->time) / length, t2 = t * t, t3 = t2 * t;
    // Slopes are per unit of time, hence the factor length at the end. From 0 at time 0 to 2 at
    // time 2, both with slope 1, time 0.5 gives 0.3125 + 0.1875 = 0.5, a straight line.
    float slopes = (t3 - 2 * t2 + t) * from->slope + (t3 - t2) * to->slope;
    return from->value + (3 * t2 - 2 * t3) * (to->value - from->value) + slopes * length;
}

Colour Between(Colour a, Colour b, float t) {
    return {a.r + (b.r - a.r) * t, a.g + (b.g - a.g) * t, a.b + (b.b - a.b) * t, a.a + (b.a - a.a) * t};
}

Colour Evaluate(const Gradient::Keys& keys, float time) {
    if (keys.size() == 1 || time <= keys.front().time) return keys.front().colour;
    if (time >= keys.back().time) return keys.back().colour;
    auto to = std::ranges::upper_bound(keys, time, {}, &Gradient::Key::time), from = to - 1;
    return Between(from->colour, to->colour, (time - from->time) / (to->time - from->time));
}

} // namespace

// ---------------------------------------------------------------- numbers

Curve::Curve(Keys high, Keys low) {
    // One key alone gives the same value at any time, so At can skip the search.
    if (high.size() == 1 && low.empty()) m_Fixed = high[0].value;
    m_Keys = std::make_shared<Both>(Both{std::move(high), std::move(low)});
}

std::optional<Curve> Curve::Parse(std::string_view text) {
    auto read = [](std::string_view word, Key& key) {
        // "5/2" is the value 5 with slope 2.
        std::size_t slash = word.find('/');
        bool good = slash == word.npos || ReadField(TypeOf<float>(), &key.slope, word.substr(slash + 1));
        return good && ReadField(TypeOf<float>(), &key.value, word.substr(0, slash));
    };
    auto [lowText, highText] = Sides(text);
    Keys high, low;
    if (!ReadKeys(lowText, low, read) || !ReadKeys(highText, high, read) || high.empty()) return std::nullopt;
    return Curve(std::move(high), std::move(low));
}
std::string Curve::Text() const {
    return BothText(*m_Keys,
                    [](const Key& key) { return fmt::format("{}", key.value) + (key.slope == 0 ? "" : fmt::format("/{}", key.slope)); });
}

float Curve::At(float time, float blend) const {
    if (m_Fixed) return *m_Fixed;
    float high = Evaluate(m_Keys->high, time);
    if (m_Keys->low.empty()) return high;
    float low = Evaluate(m_Keys->low, time);
    // "1..3" with blend 0.25 gives 1.5; a blend outside 0 to 1 is clamped.
    return low + (high - low) * std::clamp(blend, 0.f, 1.f);
}

std::optional<AxisCurves> AxisCurves::Parse(std::string_view text) {
    std::size_t end = text.find(';');
    // Without a semicolon both axes use the same curve, and m_Apart becomes false.
    auto x = Curve::Parse(text.substr(0, end)), y = end == text.npos ? x : Curve::Parse(text.substr(end + 1));
    if (!x || !y) return std::nullopt;
    AxisCurves curves;
    curves.m_X = *x, curves.m_Y = *y;
    curves.m_Apart = end != text.npos;
    return curves;
}

// ---------------------------------------------------------------- colours

Gradient::Gradient(Keys high, Keys low, bool any) {
    m_White = high.size() == 1 && low.empty() && high[0].colour == Colour();
    m_Keys = std::make_shared<Both>(Both{std::move(high), std::move(low), any});
}

std::optional<Gradient> Gradient::Parse(std::string_view text) {
    auto read = [](std::string_view word, Key& key) { return ReadField(TypeOf<Colour>(), &key.colour, word); };
    text = Trim(text);
    bool any = text.starts_with("any ");
    auto [lowText, highText] = Sides(text.substr(any ? 4 : 0));
    Keys high, low;
    if (!ReadKeys(lowText, low, read) || !ReadKeys(highText, high, read) || high.empty()) return std::nullopt;
    return Gradient(std::move(high), std::move(low), any);
}
std::string Gradient::Text() const {
    return (m_Keys->any ? "any " : "") + BothText(*m_Keys, [](const Key& key) { return key.colour.Text(); });
}

Colour Gradient::At(float time, float blend) const {
    blend = std::clamp(blend, 0.f, 1.f);
    // Here blend takes the place of time: it picks a spot among the high keys, and time and the
    // low side play no part.
    if (m_Keys->any) return Evaluate(m_Keys->high, blend);
    Colour high = Evaluate(m_Keys->high, time);
    return m_Keys->low.empty() ? high : Between(Evaluate(m_Keys->low, time), high, blend);
}
