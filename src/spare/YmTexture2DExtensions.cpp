/*
 * Cuts a rectangle out of an image, after clipping it to the edges.
 */
#include "spare/YmTexture2DExtensions.h"

#include <algorithm>

std::optional<Pixels> YmTexture2DExtensions::GetSplite(const Pixels& source, int left, int top, int width, int height) {
    int fromX = std::max(left, 0), fromY = std::max(top, 0);
    int toX = std::min(left + width, source.size.x), toY = std::min(top + height, source.size.y);
    if (toX <= fromX || toY <= fromY) return std::nullopt;
    // Turns the rows over: in an image 100 high, top 10 and height 20 start at row 70.
    return source.Cut({fromX, source.size.y - toY}, {toX - fromX, toY - fromY});
}
