/*
 * Keeps a list of the scenes beside the map and finds one by its level type.
 */
#include "app/scenes/EventScene.h"

static std::vector<const EventScene::Row*>& Rows() {
    // Made at first use, because static EventScene objects elsewhere may register early.
    static std::vector<const EventScene::Row*> rows;
    return rows;
}

EventScene::EventScene(Row row) : m_Row(row) { Rows().push_back(&m_Row); }
EventScene::~EventScene() { std::erase(Rows(), &m_Row); }

const EventScene::Row* EventScene::Of(LevelType type) {
    // Searched from the back, so the latest row for a type wins.
    auto found = std::ranges::find(Rows().rbegin(), Rows().rend(), type, &Row::type);
    return found == Rows().rend() ? nullptr : *found;
}
