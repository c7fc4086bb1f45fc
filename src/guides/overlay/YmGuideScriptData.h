#pragma once
#include "foundation/tables/Table.h"

#include <algorithm>
#include <glm/vec2.hpp>

// Where the cook would like to stand in a step, in world units.
struct YmGuideScript_Data {
    int m_GuideGtId = 0;
    bool m_PosAbsolute = false; // else from the first target
    float x = 0, y = 0;
    glm::vec2 m_TargetSize{0}; // a note for whoever places the cook

    void Describe(Fields& f) { f("gt", &m_GuideGtId), f("absolute", &m_PosAbsolute), f("x", &x), f("y", &y), f("size", &m_TargetSize); }
};

struct YmGuideScriptData : Table<YmGuideScript_Data> {
    const YmGuideScript_Data* GetData(int gtId) const {
        auto found = std::ranges::find(data, gtId, &YmGuideScript_Data::m_GuideGtId);
        return found == data.end() ? nullptr : &*found;
    }
    // For authoring. Entries without a step go.
    YmGuideScript_Data& GetOrCreateData(int gtId) {
        std::erase_if(data, [](const YmGuideScript_Data& entry) { return entry.m_GuideGtId < 1; });
        auto found = std::ranges::find(data, gtId, &YmGuideScript_Data::m_GuideGtId);
        return found == data.end() ? data.emplace_back(YmGuideScript_Data{.m_GuideGtId = gtId}) : *found;
    }
};
