#include "engine/dev/Strip.h"

#include "engine/draw/Screen.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"

#include <algorithm>
#include <cstring>

Pixels Strip::Shoot(float seconds, int moments) {
    std::vector<Pixels> shots;
    double begin = Time::Now();
    for (int i = 0; i < moments; ++i) {
        while (Time::Now() < begin + seconds * i / moments - 1e-4) Frame::Step();
        shots.push_back(Screen::Shoot());
    }
    glm::ivec2 size = shots[0].size, from = size, to(0);
    if (size.x == 0) return {};
    for (auto& shot : shots) // what differs from the ground, which the upper left corner shows
        for (int y = 0; y < size.y; ++y)
            for (int x = 0; x < size.x; ++x)
                if (std::memcmp(shot.At(x, y), shots[0].At(0, 0), 4) != 0) {
                    from = {std::min(from.x, x), std::min(from.y, y)};
                    to = {std::max(to.x, x + 1), std::max(to.y, y + 1)};
                }
    if (to.x <= from.x) from = {0, 0}, to = size;

    constexpr int gap = 8, widest = 2400, fewest = 3; // columns
    int shrink = 1 + (to.x - from.x) * fewest / widest;
    glm::ivec2 part = (to - from) / shrink;
    int columns = std::clamp((widest + gap) / (part.x + gap), 1, moments);
    while (moments % columns) --columns;
    Pixels strip(glm::ivec2(columns, moments / columns) * (part + gap) - gap);
    std::ranges::fill(strip.rgba, 255);
    for (int i = 0; i < moments; ++i) {
        glm::ivec2 at = glm::ivec2(i % columns, i / columns) * (part + gap);
        for (int y = 0; y < part.y; ++y)
            for (int x = 0; x < part.x; ++x)
                for (int channel = 0; channel < 4; ++channel) {
                    int sum = 0;
                    for (int j = 0; j < shrink * shrink; ++j)
                        sum += shots[i].At(from.x + x * shrink + j % shrink, from.y + y * shrink + j / shrink)[channel];
                    strip.At(at.x + x, at.y + y)[channel] = std::uint8_t(sum / (shrink * shrink));
                }
    }
    return strip;
}
