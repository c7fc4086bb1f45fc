#pragma once
#include "engine/pictures/Pixels.h"

#include <optional>

struct YmTexture2DExtensions {
    // A part of an image as a new one; rows are counted from the bottom. None when nothing of it lies inside.
    static std::optional<Pixels> GetSplite(const Pixels& source, int left, int top, int width, int height);
};
