#pragma once
#include "guides/overlay/Ym_GuideCore.h"

struct CF1;
class Ym_DeviceTool;
class Ym_Food;

// A step of a new dish's lesson, from a row of its kitchen. It points at device p2 or food p3, says p4, and then taps for the player
// or waits until food p7 is there.
class Ym_Guide_NewFood final : public Ym_GuideCore {
public:
    explicit Ym_Guide_NewFood(const CF1& row);

    Task<> OnShow() override;
    bool Completed() const override;
    void OnNext() override;

private:
    const CF1& m_GuideCfg;
    CD2_1_Guide m_Row;
    Ref<Ym_DeviceTool> m_Tool;
    Ref<Ym_Food> m_Food;

    bool Waits() const;
    Node* FindTarget();
};
