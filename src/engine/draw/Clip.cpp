#include "engine/draw/Clip.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <numbers>

namespace {
float Side(glm::vec2 a, glm::vec2 b, glm::vec2 point) { return (b.x - a.x) * (point.y - a.y) - (b.y - a.y) * (point.x - a.x); }

void Measure(Clip& clip, Box within) {
    clip.around = {glm::vec2(1e30f), glm::vec2(-1e30f)};
    for (glm::vec2 point : clip.outline) {
        clip.around.min = glm::min(clip.around.min, point);
        clip.around.max = glm::max(clip.around.max, point);
    }
    clip.within = within;
}
} // namespace

Clip Clip::Make(const Affine& place, Box area, float radius) {
    constexpr int steps = 8; // of a quarter circle
    Clip clip;
    radius = std::clamp(radius, 0.f, std::max(0.f, std::min(area.Size().x, area.Size().y) / 2));
    const glm::vec2 corners[] = {area.min, {area.max.x, area.min.y}, area.max, {area.min.x, area.max.y}};
    for (int corner = 0; corner < 4; ++corner) {
        if (radius == 0) {
            clip.outline.push_back(corners[corner]);
            continue;
        }
        glm::vec2 middle = glm::clamp(corners[corner], area.min + radius, area.max - radius);
        for (int i = 0; i <= steps; ++i) {
            float angle = (corner + 2 + float(i) / steps) * std::numbers::pi_v<float> / 2;
            clip.outline.push_back(middle + radius * glm::vec2(std::cos(angle), std::sin(angle)));
        }
    }
    // A round corner leaves 0.3 of its radius out.
    clip.within = {area.min + radius * 0.3f, area.max - radius * 0.3f};
    return clip.At(place);
}

Clip Clip::At(const Affine& place) const {
    Clip moved;
    for (glm::vec2 point : outline) moved.outline.push_back(place * point);
    if (place.a * place.d - place.b * place.c < 0) std::ranges::reverse(moved.outline); // mirrored
    bool upright = place.b == 0 && place.c == 0;
    Measure(moved, upright ? place.Around(within) : Box{glm::vec2(1), glm::vec2(0)});
    return moved;
}

Clip Clip::And(const Clip& other) const {
    Clip cut;
    cut.outline = outline;
    std::vector<glm::vec2> next;
    for (std::size_t i = 0; i < other.outline.size() && !cut.outline.empty(); ++i) {
        glm::vec2 a = other.outline[i], b = other.outline[(i + 1) % other.outline.size()];
        next.clear();
        for (std::size_t k = 0; k < cut.outline.size(); ++k) {
            glm::vec2 from = cut.outline[k], to = cut.outline[(k + 1) % cut.outline.size()];
            float before = Side(a, b, from), after = Side(a, b, to);
            if (before >= 0) next.push_back(from);
            if ((before >= 0) != (after >= 0)) next.push_back(glm::mix(from, to, before / (before - after)));
        }
        std::swap(cut.outline, next);
    }
    if (other.Empty() || cut.outline.size() < 3) cut.outline.clear();
    Measure(cut, {glm::max(within.min, other.within.min), glm::min(within.max, other.within.max)});
    return cut;
}

bool Clip::Holds(glm::vec2 point) const {
    if (Empty() || !around.Holds(point)) return false;
    for (std::size_t i = 0; i < outline.size(); ++i)
        if (Side(outline[i], outline[(i + 1) % outline.size()], point) < 0) return false;
    return true;
}
