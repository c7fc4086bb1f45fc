/*
 * Reads the text of a node's attributes into values and writes these to the node. The nested types
 * read with Parse, which gives nullopt for text that it can't take, and write with Text. Apply
 * comes last, on a record filled through Describe, and hears from its caller which kinds of
 * attribute were written.
 */
#include "engine/scene/Placement.h"

#include <fmt/format.h>
#include <algorithm>

void Placement::Describe(Fields& f) {
    f("name", &name), f("at", &at), f("scale", &scale), f("angle", &angle), f("active", &active), f("layer", &layer);
    f("size", &size), f("anchor", &anchor), f("pivot", &pivot), f("stretch", &stretch);
}

std::optional<Placement::Point> Placement::Point::Parse(std::string_view text) {
    Point point;
    glm::vec2 flat;
    if (ReadField(TypeOf<glm::vec2>(), &flat, text)) point.value = {flat, 0};
    else if (!ReadField(TypeOf<glm::vec3>(), &point.value, text)) return std::nullopt;
    return point;
}
std::string Placement::Point::Text() const { return FieldText(TypeOf<glm::vec3>(), &value); }

std::optional<Placement::Scale> Placement::Scale::Parse(std::string_view text) {
    auto point = Point::Parse(text); // one number stands for both
    if (!point) return std::nullopt;
    // "-1 1" is read with depth 0, which would flatten the node, so 0 becomes 1. A written depth
    // of 0 becomes 1 too.
    if (point->value.z == 0) point->value.z = 1;
    return Scale{point->value};
}
std::string Placement::Scale::Text() const { return FieldText(TypeOf<glm::vec3>(), &value); }

std::optional<Placement::Anchors> Placement::Anchors::Parse(std::string_view text) {
    struct Word {
        std::string_view name;
        bool wide, high; // the axes that it speaks of
        float min, max;
    };
    static constexpr Word words[] = {{"left", true, false, 0, 0}, {"right", true, false, 1, 1},  {"bottom", false, true, 0, 0},
                                     {"top", false, true, 1, 1},  {"wide", true, false, 0, 1},   {"high", false, true, 0, 1},
                                     {"fill", true, true, 0, 1},  {"middle", false, false, 0, 0}};
    Anchors anchors;
    if (ReadField(TypeOf<glm::vec2>(), &anchors.min, text)) return Anchors{anchors.min, anchors.min};
    if (glm::vec4 both; ReadField(TypeOf<glm::vec4>(), &both, text)) return Anchors{{both.x, both.y}, {both.z, both.w}};
    // Both axes start at 0.5 and a word sets only its own: "top right" makes y 1 to 1, then x 1 to
    // 1. "middle" sets neither. Of two words for one axis the later wins.
    while (!text.empty()) {
        auto word = std::ranges::find(words, text.substr(0, text.find(' ')), &Word::name);
        if (word == std::end(words)) return std::nullopt;
        if (word->wide) anchors.min.x = word->min, anchors.max.x = word->max;
        if (word->high) anchors.min.y = word->min, anchors.max.y = word->max;
        // The last word has no space behind it, so the cut is held to what is left.
        text.remove_prefix(std::min(word->name.size() + 1, text.size()));
    }
    return anchors;
}
std::string Placement::Anchors::Text() const { return fmt::format("{} {} {} {}", min.x, min.y, max.x, max.y); }

// In the order of Layer's values: Parse casts the index to a Layer, Text goes the other way.
static constexpr std::string_view layers[] = {"Default", "UI", "Map", "DebugTest"};
std::optional<Placement::Seen> Placement::Seen::Parse(std::string_view text) {
    auto found = std::ranges::find(layers, text);
    return found == std::end(layers) ? std::nullopt : std::optional(Seen{Layer(found - layers)});
}
std::string Placement::Seen::Text() const { return std::string(layers[int(value)]); }

void Placement::Apply(Node& node, bool hasRect, bool stretches) const {
    // Default isn't written, so the node keeps the layer that it took from its parent.
    if (layer.value != Layer::Default) node.SetLayer(layer.value);
    node.SetAngle(angle);
    node.SetScale(scale.value);
    if (!hasRect && !stretches) {
        if (at.value != glm::vec3(0)) node.SetPosition(at.value);
        return;
    }
    Rect rect{anchor.min, anchor.max, pivot.min, glm::vec2(at.value), size};
    if (stretches) {
        rect.anchorMin = {0, 0}, rect.anchorMax = {1, 1};
        // Margins 10 20 30 40 with the pivot at 0.5 0.5 give extra -40 -60 and move position by
        // (10, 40) + (-20, -30) = (-10, 10). Size and anchor no longer count.
        rect.extra = {-stretch.x - stretch.z, -stretch.y - stretch.w};
        rect.position += glm::vec2(stretch.x, stretch.w) + rect.extra * rect.pivot;
    }
    node.SetRect(rect);
    // After SetRect, so that x and y are those of the rectangle and only the depth changes.
    if (at.value.z != 0) node.SetPosition(glm::vec3(glm::vec2(node.Position()), at.value.z));
}
