#include "engine/layout/Image.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <numbers>

void Image::Describe(Fields& f) {
    Graphic::Describe(f);
    f("picture", &m_Picture);
    f("plain", &m_Plain);
    f("keepAspect", &m_KeepAspect);
    f("fillWay", &m_FillWay);
    f("fill", &m_FillAmount);
}

void Image::SetNativeSize() {
    if (m_Picture) GetNode()->SetSize(m_Picture->Size());
}

bool Image::Changed() const { return Now() != m_Built; }

void Image::Build(Mesh& mesh) {
    m_Built = Now();
    if (!m_Picture && !m_Plain) return;
    mesh.picture = m_Plain ? nullptr : m_Picture;
    Box area = GetNode()->Area();
    glm::vec2 size = area.Size(), own = m_Plain ? size : m_Picture->Size();
    if (m_KeepAspect && own.x > 0 && own.y > 0) {
        glm::vec2 half = own * std::min(size.x / own.x, size.y / own.y) * 0.5f;
        area = {area.Centre() - half, area.Centre() + half};
    }
    float amount = glm::clamp(m_FillAmount, 0.f, 1.f);
    if (m_FillWay == ImageFill::Whole) return m_Plain ? mesh.AddQuad(area, m_Colour) : mesh.AddPicture(area, m_Colour);
    if (amount <= 0) return;
    if (m_FillWay == ImageFill::Round) return BuildRound(mesh, area);

    // Lines at which the picture is cut, as places and as parts of the picture: 2 a side, or 4 with slices.
    struct Cuts {
        float at[4], uv[4];
        int count = 2;
    };
    auto cut = [&](float from, float to, float picture, float low, float high, float filled) {
        Cuts cuts{{from, to}, {0, 1}};
        if (low + high > 0) {
            float shrink = std::min(1.f, (to - from) / (low + high)); // too small for its borders
            cuts = {{from, from + low * shrink, to - high * shrink, to}, {0, low / picture, 1 - high / picture, 1}, 4};
        }
        float end = from + (to - from) * filled;
        for (int i = 1; i < cuts.count; ++i) {
            if (cuts.at[i] <= end) continue;
            float width = cuts.at[i] - cuts.at[i - 1], part = width > 0 ? std::max(0.f, end - cuts.at[i - 1]) / width : 0;
            cuts.uv[i] = glm::mix(cuts.uv[i - 1], cuts.uv[i], part);
            cuts.at[i] = end;
            cuts.count = i + 1;
        }
        return cuts;
    };
    std::array<float, 4> slices = m_Plain ? std::array<float, 4>{} : m_Picture->Slices(); // left, top, right, bottom
    Cuts x = cut(area.min.x, area.max.x, own.x, slices[0], slices[2], m_FillWay == ImageFill::Sideways ? amount : 1);
    Cuts y = cut(area.min.y, area.max.y, own.y, slices[3], slices[1], m_FillWay == ImageFill::Upwards ? amount : 1);
    for (int row = 0; row < y.count; ++row)
        for (int column = 0; column < x.count; ++column) mesh.AddCorner({x.at[column], y.at[row]}, m_Colour, {x.uv[column], y.uv[row]});
    for (int row = 0; row + 1 < y.count; ++row) {
        for (int column = 0; column + 1 < x.count; ++column) {
            if (x.at[column] == x.at[column + 1] || y.at[row] == y.at[row + 1]) continue;
            int low = row * x.count + column, high = low + x.count;
            mesh.AddTriangle(low, low + 1, high + 1);
            mesh.AddTriangle(low, high + 1, high);
        }
    }
}

void Image::BuildRound(Mesh& mesh, Box area) const {
    auto corner = [&](glm::vec2 uv) { return mesh.AddCorner(glm::mix(area.min, area.max, uv), m_Colour, uv); };
    auto edge = [](float turn) { // where the hand points, on the border of a square
        float angle = turn * 2 * std::numbers::pi_v<float>;
        glm::vec2 way{std::sin(angle), std::cos(angle)};
        return glm::vec2(0.5f) + way * (0.5f / std::max(std::abs(way.x), std::abs(way.y)));
    };
    float amount = glm::clamp(m_FillAmount, 0.f, 1.f);
    int middle = corner({0.5f, 0.5f}), last = corner(edge(0));
    for (float turn : {0.125f, 0.375f, 0.625f, 0.875f, amount}) {
        if (turn > amount) turn = amount;
        int next = corner(edge(turn));
        mesh.AddTriangle(middle, next, last);
        last = next;
        if (turn == amount) break;
    }
}
