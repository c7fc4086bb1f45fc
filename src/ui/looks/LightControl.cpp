#include "ui/looks/LightControl.h"

#include "engine/core/Random.h"
#include "engine/draw/Painter.h"
#include "engine/frame/Time.h"
#include "engine/layout/Image.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"

#include <array>
#include <cmath>
#include <glm/common.hpp>

namespace {

constexpr float outside = 2, from = 0.7f, to = -0.3f; // "_Progress": no light, and where a sweep begins and ends
const Effect sweep("sweep", nullptr);                 // the image itself stays as it is

Corner Between(const Corner& a, const Corner& b, float part) {
    auto mix = [part](auto x, auto y) { return x + (y - x) * part; };
    return {mix(a.place, b.place), mix(a.uv, b.uv), a.colour};
}

// The part of a polygon where `distance` isn't negative.
template <class Distance>
std::vector<Corner> Cut(const std::vector<Corner>& polygon, Distance distance) {
    std::vector<Corner> inside;
    for (std::size_t i = 0; i < polygon.size(); ++i) {
        const Corner &a = polygon[i], &b = polygon[(i + 1) % polygon.size()];
        float ofA = distance(a.place), ofB = distance(b.place);
        if (ofA >= 0) inside.push_back(a);
        if ((ofA >= 0) != (ofB >= 0)) inside.push_back(Between(a, b, ofA / (ofA - ofB)));
    }
    return inside;
}

} // namespace

void LightNode::Draw(Painter& painter) {
    Image* image = GetNode()->Get<Image>();
    float progress = image && image->m_Material ? image->m_Material->Number("_Progress", outside) : outside;
    if (progress >= outside) return;
    Box area = GetNode()->Area();
    glm::vec2 size = area.Size();
    float slant = size.y * 0.4f, half = 0.12f * size.x + 10;
    float middle = glm::mix(area.max.x + half, area.min.x - half - slant, (progress - to) / (from - to));
    auto along = [&](glm::vec2 place) { return place.x - middle - (place.y - area.min.y) / size.y * slant; }; // 0 in the middle of the band

    Mesh& light = painter.Scratch();
    light.picture = image->Triangles().picture;
    light.blend = Blend::Add;
    auto& shape = image->Triangles();
    for (std::size_t i = 0; i + 2 < shape.triangles.size(); i += 3) {
        std::vector<Corner> triangle;
        for (int k = 0; k < 3; ++k) triangle.push_back(shape.corners[shape.triangles[i + k]]);
        for (float side : {-1.f, 1.f}) { // bright in the middle, fading to both edges
            auto part = Cut(triangle, [&](glm::vec2 place) { return along(place) * side; });
            part = Cut(part, [&](glm::vec2 place) { return half - along(place) * side; });
            int first = int(light.corners.size());
            for (auto& corner : part)
                light.AddCorner(corner.place, Colour{1, 1, 1, 0.75f * (1 - std::abs(along(corner.place)) / half)}, corner.uv);
            for (int k = 2; k < int(part.size()); ++k) light.AddTriangle(first, first + k - 1, first + k);
        }
    }
    if (!light.triangles.empty()) painter.Draw(light, GetNode()->World());
}

void LightControl::Describe(Fields& f) {
    f("material", &LightMat);
    f("interval", &Interval);
}

void LightControl::Start() {
    if (!LightMats.empty()) return; // it was told to shine before its first frame
    for (LightNode* node : GetNode()->FindAllIn<LightNode>())
        if (Image* image = node->GetNode()->Get<Image>()) image->m_Material = nullptr;
}

void LightControl::StartLighting() {
    Interval_inner = Interval / 100 * Random::Shared().Range(0, 100);
    LightMats.clear();
    for (LightNode* node : GetNode()->FindAllIn<LightNode>()) {
        Image* image = node->GetNode()->Get<Image>();
        if (!image) continue;
        image->m_Material = LightMat ? LightMat->Copy() : Material::Make("sweep");
        image->m_Material->SetNumber("_Progress", outside);
        LightMats.push_back(image->m_Material);
    }
    m_index = 0;
    m_durtionTemp = from;
    m_intervalTemp = 0;
}

void LightControl::Update() {
    if (m_intervalTemp > 0) {
        m_intervalTemp -= Time::Delta();
        if (m_intervalTemp <= 0) m_intervalTemp = 0, m_index = 0;
    } else if (m_index < int(LightMats.size())) {
        m_durtionTemp -= Time::Delta();
        bool over = m_durtionTemp <= to;
        LightMats[m_index]->SetNumber("_Progress", over ? outside : m_durtionTemp);
        if (over) m_durtionTemp = from, ++m_index;
    } else {
        m_intervalTemp = Interval_inner;
        if (m_intervalTemp <= 0) m_index = 0;
    }
}
