#pragma once
#include "engine/core/Service.h"

// The hunts register themselves as Service<TreasureHunts>. While one runs, events pay their second set of columns.
class TreasureHunts {
public:
    virtual ~TreasureHunts() = default;
    virtual bool IsTreasureHuntActivityAvailable() = 0;

    static bool Runs() {
        auto* hunts = Service<TreasureHunts>::Get();
        return hunts && hunts->IsTreasureHuntActivityAvailable();
    }
};
