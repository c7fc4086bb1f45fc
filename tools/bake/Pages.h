#pragma once
#include "../../src/engine/files/BakedIndex.h"
#include "Raster.h"

// A drawn picture, kept in the cache until it goes onto a page.
struct DrawnPicture {
    std::string key;
    Drawing drawing;
    int width = 0, height = 0; // pixels
    fs::path file;             // packed pixels, named after their content

    DrawnPicture(std::string key, Drawing drawing, const fs::path& cache);
    void Draw(const fs::path& cache) const; // unless it was drawn before
};

// Puts the pictures of each folder together on pages, their smaller sisters on others, and large ones on pages of their own.
// Pages are named after their content, so that only changed ones are written.
void ArrangePages(const std::vector<DrawnPicture>& pictures, const fs::path& baked, BakedIndex& index, std::vector<std::string>& errors);
