#pragma once
#include "Drawing.h"

#include <cstdint>
#include <vector>

constexpr double PixelsPerUnit = 1.5; // a picture's pixels for each design pixel
constexpr int Oversampling = 2;       // drawn larger and scaled down, because soft edges come out jagged otherwise
constexpr char PictureRecipe[] = "1"; // count up when a change here makes pictures come out differently

struct Pixels {
    int width = 0, height = 0;
    std::vector<uint8_t> rgba; // straight alpha, from the top

    Pixels Half() const;
    uint8_t* At(int x, int y) { return &rgba[4 * (size_t(y) * size_t(width) + size_t(x))]; }
    const uint8_t* At(int x, int y) const { return &rgba[4 * (size_t(y) * size_t(width) + size_t(x))]; }
};

// Draws at the given size. The pictures inside are kept as files in the folder.
Pixels Rasterize(const Drawing& drawing, int width, int height, const fs::path& folder);

// Gives transparent pixels the colour of the nearest edge. Scaling mixes them in, and they would darken the rim.
void SpreadEdges(Pixels& pixels);

void WritePng(const fs::path& file, const Pixels& pixels);
