#pragma once
#include "guides/overlay/Ym_GuideCore.h"
#include "level/control/Ym_FightManager.h"
#include "level/kitchen/Ym_MonoDeviceTool.h"
#include "level/kitchen/Ym_MonoFood.h"

// A step of a new dish's lesson, from a row of its kitchen. It points at device p2 or food p3, says p4, and then taps for the player
// or waits until food p7 is there.
class Ym_Guide_NewFood final : public Ym_GuideCore {
public:
    explicit Ym_Guide_NewFood(const CF1& row) : Ym_GuideCore(0), m_GuideCfg(row) {
        using Mark = Enum_CD2_1_Guide_ht;
        m_Row.text = row.p4;
        m_Row.b_enum = Enum_CD2_1_Guide_b::背景暗_浅;
        m_Row.ht_enum = row.p6 == 1 ? Mark::高亮_粉笔圈_手 : row.p5 == 1 ? Mark::高亮_粉笔圈 : Mark::高亮;
        m_Row.c_enum = Waits() ? Mode::等待完成后自动下一个引导 : Mode::暂停游戏等待点击引导区;
        m_GuideData = &m_Row;
        m_Place = {0, 1.5f};
    }

    Task<> OnShow() override {
        const CF1& row = m_GuideCfg;
        Node* target = FindTarget();
        for (int i = 1; i < Attempts && !target && (row.p2 > 0 || row.p3 > 0) && !Completed(); ++i) {
            co_await Milliseconds(AttemptPause);
            target = FindTarget();
        }
        if (!Waits()) Controller().OnGuideTriggerPause();

        if (target) AddTarget(m_Row.ht_enum, *target, Ym_GuideTargetType::圆, glm::vec2(180), true);
        else if (row.p4 > 0) m_Row.c_enum = Waits() ? m_Row.c_enum : Mode::点击任意位置继续引导; // words alone
        else if (Completed()) DoNext = true;
        else ErrorStop(fmt::format("食物强引导:[{}]找不到设备{},菜品{},语言ID为:{}", row.id, row.p2, row.p3, row.p4));
    }

    bool Completed() const override { return Waits() && Controller().FightMono() && Controller().FightData()->FindFood(m_GuideCfg.p7); }

    void OnNext() override {
        Ym_DeviceTool* slot = m_Food ? m_Food->m_DeviceTool : m_Tool.Get();
        if (Waits() || !slot) return;
        if (slot->m_ToolObject) slot->m_ToolObject->OnSimTouchDown();
        slot->Device().OnTouchDown(*slot); // as a finger does: a device may pass it on to another
    }

private:
    static constexpr int Attempts = 30, AttemptPause = 50; // milliseconds; what a script sends flying takes a while to land
    static constexpr float FlightSpeed = 3;

    const CF1& m_GuideCfg;
    CD2_1_Guide m_Row;
    Ref<Ym_DeviceTool> m_Tool;
    Ref<Ym_Food> m_Food;

    bool Waits() const { return m_GuideCfg.p7 > 0; }

    Node* FindTarget() {
        if (!Controller().FightMono()) ErrorStop("找不到Ym_FightMono");
        const Ym_FightDataManager& level = *Controller().FightData();
        if (m_GuideCfg.p2 > 0) m_Tool = level.FindDeviceTool(m_GuideCfg.p2);
        if (m_Tool && m_Tool->m_ToolObject) return m_Tool->m_ToolObject->GetNode();
        if (m_GuideCfg.p3 > 0) m_Food = level.FindFood(m_GuideCfg.p3);
        if (!m_Food) return nullptr;
        m_Food->EnableGuideSpeed(FlightSpeed);
        return m_Food->m_FoodObject->GetNode()->Parent();
    }
};
