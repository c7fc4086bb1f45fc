/*
 * Looks up what an event has gathered in the current fight and how long doubled points last, and
 * draws an order icon that drains with the customer's patience.
 */
#include "activities/frame/level/Collecting.h"

#include "engine/layout/Image.h"
#include "level/control/Ym_FightManager.h"
#include "level/customers/Ym_FightOrderActIcon.h"
#include "userdata/player/GUserData.h"

Ym_FightActData Collected(Ym_FightActType type) {
    // Without fight data, or without a record of this type, the caller gets an empty value and
    // needs no null check.
    if (const Ym_FightDataManager* level = Ym_FightManager::Instance().FightData())
        for (const Ym_FightActData& data : level->ActDataList)
            if (data.ActType == type) return data;
    return {};
}

std::int64_t DoublePoints::SecondsLeft() { return std::max(0, GUserData::Instance().GetItemBufSeconds(GUserData::Item::积分翻倍_秒)); }

namespace {

// The kit's <order-icon>: it runs empty while a quick service would still earn it.
class QuickServiceIcon final : public Ym_FightOrderActIcon, public Bound {
    COMPONENT(QuickServiceIcon)

    Child<Image> m_Icon{this, "fill"};

    void Init() override { Bind(*GetNode()); }
    const Node* Icon() const override { return m_Icon->GetNode(); }
    void OnUpdatePatience(float, float percent) override {
        constexpr float Quarter = 0.25f;
        // At percent 0.9 the fill is 1 - 0.1 / 0.25 = 0.6; from 0.75 down it stays 0.
        m_Icon->m_FillAmount = std::clamp(1 - (1 - percent) / Quarter, 0.f, 1.f);
    }
};

} // namespace
