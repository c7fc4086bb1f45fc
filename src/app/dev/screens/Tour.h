#pragma once
#include "engine/dev/PlayFrame.h"

#include <glm/vec2.hpp>

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

class Node;

// A play in a feature's dev/ folder that leads a new player past that feature's screens, and names each with a line:
//     tap btn_descri
//     gallery cake-rules popup_cake_tips
struct Tour {
    struct Stop {
        std::string name;  // none: a screen with other words, which is only checked
        std::string shows; // how the key of its template ends, without ".prefab"; or its node, where that is called otherwise
    };
    using Visit = std::function<void(const Stop& stop, Node& screen)>;

    static constexpr glm::ivec2 Phone{1440, 720}, Tablet{1024, 768};

    std::filesystem::path file;
    std::vector<Stop> stops;

    static std::vector<Tour> All(); // by room and feature
    static std::vector<std::string> Languages();

    // In a game of its own, on a phone of that language and size. Throws when it doesn't get through.
    void Walk(std::string_view language, glm::ivec2 size, const Visit& visit, const PlayFrame& frame = {}) const;
};
