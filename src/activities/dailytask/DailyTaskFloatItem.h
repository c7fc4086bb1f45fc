#pragma once
#include "economy/icons/FloatItem.h"

// The tasks' icon. When one is finished on the map, it brings the tip as soon as nothing else is shown.
class DailyTaskFloatItem final : public FloatItem {
    COMPONENT(DailyTaskFloatItem)
public:
    void UpdateItemView() override;
    void Update() override;

private:
    bool m_TipIsDue = false;
};
