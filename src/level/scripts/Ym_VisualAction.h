#pragma once
#include "config/kitchen/CF9.h"

#include <memory>

class Ym_VisualCook;

// A row of a script that can wait: for a slot to cook, a food to go, a throw to land.
class Ym_VisualAction {
public:
    Enum_CF9_op Oper{};
    const CF9* cfg = nullptr;

    static std::unique_ptr<Ym_VisualAction> Make(Enum_CF9_op op); // none for any other row
    virtual ~Ym_VisualAction() = default;

    virtual void OnDoAction(Ym_VisualCook& run) = 0;               // it waits unless it sends the run on, or stops it
    virtual void OnUpdateVisual(float dt, Ym_VisualCook& run) = 0; // each tick while it waits
    virtual void OnDestory() {}                                    // its run is over; another will use it again
};
