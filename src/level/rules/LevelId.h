#pragma once

// What is to be played: said once, at the start.
struct LevelId {
    int world = 1, kitchen = 1, level = 1, star = 1;
    bool operator==(const LevelId&) const = default;
};
