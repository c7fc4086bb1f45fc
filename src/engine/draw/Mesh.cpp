#include "engine/draw/Mesh.h"

#include <algorithm>

void Mesh::Clear() {
    picture = nullptr;
    corners.clear();
    triangles.clear();
    blend = Blend::Normal;
}

int Mesh::AddCorner(glm::vec2 place, Colour colour, glm::vec2 uv) {
    corners.push_back({place, uv, colour});
    return int(corners.size()) - 1;
}

void Mesh::AddTriangle(int a, int b, int c) { triangles.insert(triangles.end(), {std::uint16_t(a), std::uint16_t(b), std::uint16_t(c)}); }

void Mesh::AddQuad(Box area, Colour colour, Box uv) {
    int first = AddCorner(area.min, colour, uv.min);
    AddCorner({area.max.x, area.min.y}, colour, {uv.max.x, uv.min.y});
    AddCorner(area.max, colour, uv.max);
    AddCorner({area.min.x, area.max.y}, colour, {uv.min.x, uv.max.y});
    AddTriangle(first, first + 1, first + 2);
    AddTriangle(first, first + 2, first + 3);
}

void Mesh::AddPicture(Box area, Colour colour) {
    if (!picture) return AddQuad(area, colour);
    glm::vec2 size = picture->Size(), room = area.Size();
    auto& [left, top, right, bottom] = picture->Slices();
    auto& [leftOut, topOut, rightOut, bottomOut] = picture->Bleed();
    bool wide = left + right > 0, high = bottom + top > 0;
    // Borders keep their width. Where only one axis has any, they follow the other one, so that round ends stay round.
    glm::vec2 stretch = size.x > 0 && size.y > 0 ? room / size : glm::vec2(0);
    glm::vec2 border{wide ? (high ? 1 : stretch.y) : stretch.x, high ? (wide ? 1 : stretch.x) : stretch.y};
    if (wide) border.x = std::min(border.x, room.x / (left + right)); // they shrink before they cross
    if (high) border.y = std::min(border.y, room.y / (bottom + top));
    // Each axis has the same lines: outer edge, both inner lines of the slices, outer edge.
    struct Line {
        float place, uv;
    };
    auto lines = [](float from, float room, float size, float scale, float low, float high, float lowOut, float highOut) {
        std::array<Line, 4> lines{{{from - lowOut * scale, -lowOut / size},
                                   {from + low * scale, low / size},
                                   {from + room - high * scale, 1 - high / size},
                                   {from + room + highOut * scale, 1 + highOut / size}}};
        if (low + high == 0) lines[1] = lines[3];
        return lines;
    };
    auto x = lines(area.min.x, room.x, size.x, border.x, left, right, leftOut, rightOut);
    auto y = lines(area.min.y, room.y, size.y, border.y, bottom, top, bottomOut, topOut);
    int columns = wide ? 3 : 1, rows = high ? 3 : 1, first = int(corners.size());
    for (int row = 0; row <= rows; ++row)
        for (int column = 0; column <= columns; ++column) AddCorner({x[column].place, y[row].place}, colour, {x[column].uv, y[row].uv});
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < columns; ++column) {
            int a = first + row * (columns + 1) + column, b = a + columns + 1;
            AddTriangle(a, a + 1, b + 1);
            AddTriangle(a, b + 1, b);
        }
}
