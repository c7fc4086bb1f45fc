#include "engine/draw/Batches.h"

#include <algorithm>
#include <cmath>

// But for small upright rectangles, the software renderer reads beyond a texture at its very end, and anywhere in large shapes.
void Batches::CutSafely(Batch& batch) const {
    constexpr float most = 400 * 400; // pixels around one
    constexpr float end = 1 - 1 / 16384.f;
    constexpr std::size_t deepest = 64;
    glm::vec2 size = m_Areas[0].max;
    auto& corners = batch.corners;
    auto upright = [&](const int* t) { // two halves of a rectangle, as all quads are made
        const Corner &a = corners[t[0]], &b = corners[t[1]], &c = corners[t[2]], &d = corners[t[5]];
        if (t[0] != t[3] || t[2] != t[4]) return false;
        if (std::abs((a.x - c.x) * (a.y - c.y)) > most) return false; // stretched over much of the screen
        return (a.x == b.x && b.y == c.y && c.x == d.x && d.y == a.y) || (a.y == b.y && b.x == c.x && c.y == d.y && d.x == a.x);
    };
    std::vector<int> whole = std::exchange(batch.triangles, {});
    std::vector<std::array<int, 3>> left;
    for (std::size_t i = 0; i < whole.size(); i += 3) {
        if (i + 6 <= whole.size() && upright(&whole[i])) {
            batch.triangles.insert(batch.triangles.end(), &whole[i], &whole[i] + 6);
            i += 3;
            continue;
        }
        for (int k : {0, 1, 2}) {
            Corner& corner = corners[whole[i + k]];
            corner.u = std::min(corner.u, end), corner.v = std::min(corner.v, end);
        }
        for (left.push_back({whole[i], whole[i + 1], whole[i + 2]}); !left.empty();) {
            auto [a, b, c] = left.back();
            left.pop_back();
            auto length = [&](int from, int to) { return std::hypot(corners[to].x - corners[from].x, corners[to].y - corners[from].y); };
            while (length(a, b) < std::max(length(b, c), length(c, a))) std::tie(a, b, c) = std::tuple(b, c, a);
            auto [low, high] = std::minmax({corners[a].x, corners[b].x, corners[c].x});
            auto [top, bottom] = std::minmax({corners[a].y, corners[b].y, corners[c].y});
            if (high < 0 || bottom < 0 || low > size.x || top > size.y) continue;
            if ((high - low) * (bottom - top) <= most || left.size() > deepest) {
                batch.triangles.insert(batch.triangles.end(), {a, b, c});
                continue;
            }
            auto mix = [](auto one, auto other) { return decltype(one)((one + other) / 2); };
            const Corner p = corners[a], q = corners[b];
            int middle = int(corners.size());
            corners.push_back(
                {mix(p.x, q.x), mix(p.y, q.y), mix(p.r, q.r), mix(p.g, q.g), mix(p.b, q.b), mix(p.a, q.a), mix(p.u, q.u), mix(p.v, q.v)});
            left.push_back({a, middle, c});
            left.push_back({middle, b, c});
        }
    }
}
