#pragma once
#include "config/levels/LevelType.h"
#include "engine/frame/Task.h"

#include <string>

class Node;

// A scene beside the map. Its event registers the row, and levels of its type return there:
//     static const EventScene yacht({LevelType::Yacht, [] { return std::string(sceneKey); }, "加载游艇场景..."});
class EventScene {
public:
    struct Row {
        LevelType type;
        std::string (*key)();
        const char* log;
        Task<> (*ready)(Node& scene) = nullptr; // what the loading screen waits for
    };

    explicit EventScene(Row row);
    ~EventScene();
    static const Row* Of(LevelType type); // none: such levels belong to the map

private:
    Row m_Row;
};
