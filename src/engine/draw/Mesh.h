#pragma once
#include "engine/pictures/Colour.h"
#include "engine/pictures/Picture.h"
#include "engine/scene/Rect.h"

#include <cstdint>
#include <vector>

enum class Blend : std::uint8_t { Normal, Add };

struct Corner {
    glm::vec2 place{0}; // in the space of whoever draws the mesh
    glm::vec2 uv{0};    // 0 0 is the picture's lower left corner, 1 1 its upper right one; its shadow lies beyond
    Colour colour;      // multiplies the picture
};

// Triangles with colours and one picture.
struct Mesh {
    Ref<Picture> picture; // none: plain colours
    std::vector<Corner> corners;
    std::vector<std::uint16_t> triangles; // three numbers of corners each
    Blend blend = Blend::Normal;

    void Clear();
    void AddPicture(Box area, Colour colour = {}); // stretched as its slices want; its shadow may reach over the area
    void AddQuad(Box area, Colour colour = {}, Box uv = {{0, 0}, {1, 1}});
    void AddTriangle(int a, int b, int c);
    int AddCorner(glm::vec2 place, Colour colour = {}, glm::vec2 uv = {}); // gives its number
};
