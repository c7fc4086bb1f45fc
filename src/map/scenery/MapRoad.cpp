/*
 * Turns a flat list of coordinates into a smooth curve, and the curve into a textured mesh. Line()
 * samples the curve at its first use and keeps the steps with their running distance, which
 * PlaceAt, Area and BuildBand then read. Draw builds the mesh once and keeps it too. Nothing here
 * clears either cache, so points and picture have to be set before the first use.
 */
#include "map/scenery/MapRoad.h"

#include "engine/draw/Painter.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/gtc/type_ptr.hpp>
#define GLM_ENABLE_EXPERIMENTAL
#include <glm/gtx/spline.hpp>

namespace {
constexpr float PixelsPerUnit = 100;
constexpr int StepsBetweenPoints = 16;
constexpr float LongestQuad = 0.12f; // units
} // namespace

void MapRoad::Describe(Fields& f) {
    Renderer::Describe(f);
    f("picture", &m_Picture), f("points", &m_Points);
}

const std::vector<MapRoad::Step>& MapRoad::Line() const {
    if (!m_Line.empty()) return m_Line;
    // The index of the last point: six numbers give 2, so two curves of 16 steps and 33 entries
    // with the start. Without points it is -1, and a single step at the origin keeps the line from
    // being empty.
    const int last = int(m_Points.size()) / 2 - 1;
    // Beyond the ends the end point is repeated, as the spline needs a neighbour on both sides.
    // The clamp requires last to be at least 0.
    auto point = [&](int index) { return glm::make_vec2(&m_Points[2 * std::clamp(index, 0, last)]); };
    m_Line.push_back({last < 0 ? glm::vec2(0) : point(0), 0});
    for (int i = 0; i < last; ++i)
        for (int step = 1; step <= StepsBetweenPoints; ++step) {
            glm::vec2 place = glm::catmullRom(point(i - 1), point(i), point(i + 1), point(i + 2), float(step) / StepsBetweenPoints);
            m_Line.push_back({place, m_Line.back().distance + glm::distance(m_Line.back().place, place)});
        }
    return m_Line;
}

glm::vec2 MapRoad::PlaceAt(float distance) const {
    // Finds the first step beyond the distance, so the divisor below is above zero even where
    // points coincide. Distances outside the road give its ends. Between steps at 0 and 0.5, a
    // distance of 0.2 lies 0.4 of the way.
    auto next = std::ranges::upper_bound(Line(), distance, {}, &Step::distance);
    if (next == Line().begin()) return next->place;
    const Step& before = *std::prev(next);
    if (next == Line().end()) return before.place;
    return glm::mix(before.place, next->place, (distance - before.distance) / (next->distance - before.distance));
}

float MapRoad::HalfWidth() const { return m_Picture ? m_Picture->Size().y / PixelsPerUnit / 2 : 0; }

Box MapRoad::Area() const {
    Box box{Line()[0].place, Line()[0].place};
    for (const Step& step : Line()) box = {glm::min(box.min, step.place), glm::max(box.max, step.place)};
    return {box.min - HalfWidth(), box.max + HalfWidth()};
}

// A picture on a page can't wrap, so each repeat has corners of its own.
void MapRoad::BuildBand() {
    // A whole number of repeats, stretched to fit: 3 units with a picture 140 pixels wide give 300
    // / 140, rounded to 2, of 1.5 units each. Each then has 13 quads, as 1.5 / 0.12 is 12.5.
    const int repeats = std::max(1, int(std::round(Length() * PixelsPerUnit / m_Picture->Size().x)));
    const float length = Length() / float(repeats);
    const int quads = int(std::ceil(length / LongestQuad));
    m_Band.picture = m_Picture;
    for (int repeat = 0; repeat < repeats; ++repeat)
        for (int edge = 0; edge <= quads; ++edge) {
            const float u = float(edge) / float(quads), distance = (float(repeat) + u) * length;
            const glm::vec2 middle = PlaceAt(distance);
            // The direction is taken across both neighbours, which softens bends; at the road's
            // ends PlaceAt clamps, and one side alone decides.
            const glm::vec2 ahead = glm::normalize(PlaceAt(distance + LongestQuad) - PlaceAt(distance - LongestQuad));
            const glm::vec2 left = glm::vec2(-ahead.y, ahead.x) * HalfWidth();
            const int lower = m_Band.AddCorner(middle - left, {}, {u, 0}), upper = m_Band.AddCorner(middle + left, {}, {u, 1});
            // A repeat's first edge has no quad behind it. Later ones join the previous edge,
            // whose two corners lie 2 indices back.
            if (edge == 0) continue;
            m_Band.AddTriangle(lower - 2, lower, upper);
            m_Band.AddTriangle(lower - 2, upper, upper - 2);
        }
}

void MapRoad::Draw(Painter& painter) {
    // A road without length would give BuildBand zero quads to divide by and no direction to
    // normalize.
    if (!m_Picture || Length() <= 0) return;
    if (m_Band.corners.empty()) BuildBand();
    painter.Draw(m_Band, GetNode()->World());
}
