#pragma once
#include "foundation/tables/Table.h"

// Where the cook would like to stand in a step, in world units.
struct YmGuideScript_Data {
    int m_GuideGtId = 0;
    bool m_PosAbsolute = false; // else from the first target
    float x = 0, y = 0;

    void Describe(Fields& f) { f("gt", &m_GuideGtId), f("absolute", &m_PosAbsolute), f("x", &x), f("y", &y); }
};
