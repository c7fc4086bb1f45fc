#pragma once
#include "engine/scene/Fields.h"

struct DecorationInfo {
    int kitchenId = 0, decorationId = 0;
};

// A fix of a spot: its cleaning, or its decoration.
struct DecorationConfig {
    static constexpr int MessOf(int spot) { return spot * 100; }

    int id = 0;
    int decorateTypeID = 0;   // the spot
    std::string decorateType; // the name of its node, and of its templates' folder
    std::string activityName;
    int costStar = 0;
    int priority = 0;         // lower ones are offered first
    std::string ref_role;     // the guests that come with it
    int ref_decorationId = 0; // what must be done before it

    bool IsDefault() const { return id != 0 && id % 100 == 0; } // the mess

    void Describe(Fields& f) {
        f("id", &id), f("decorateTypeID", &decorateTypeID), f("decorateType", &decorateType), f("activityName", &activityName);
        f("costStar", &costStar), f("priority", &priority), f("ref_role", &ref_role), f("ref_decorationId", &ref_decorationId);
    }
};
