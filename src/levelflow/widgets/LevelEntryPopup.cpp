#include "levelflow/widgets/LevelEntryPopup.h"

#include "engine/core/Service.h"
#include "level/display/GoalIcons.h"
#include "levelflow/boosters/Ym_Popup_ItemBuy.h"
#include "levelflow/UpgradeEntry.h"
#include "userdata/player/GUserData.h"
#include "userdata/player/GUserFightData.h"

void LevelEntryPopup::OnStart() {
    m_ItemProp->Init(*m_LevelPopTip, false);
    m_btn_itemads->Init(*m_popup_itemads, TimeLimitedBoosts());
}

Task<> LevelEntryPopup::OnLoadRes(bool resume) {
    if (!resume) m_Coin = co_await LoadFightCoinIcon(m_Start.params.type);
}

void LevelEntryPopup::OnShow() {
    BareDialog::OnShow();
    m_PopupBackground->OnUpdateUI(*m_Start.lvConfig, m_Start.params.type);
    m_ItemProp->OnUpdateUI(*m_Start.lvConfig);
    TimeLimitedBoosts().OnCheckBufItem(m_Start);
    if (PlayButton().ActiveSelf()) m_btn_itemads->OnCheckBufItemAdStatus(m_Start, m_Start.lvConfig->IsHard());
    ShowCost();
    Ym_Popup_ItemBuy::Set_ZRA_Param(m_Start.id);
}

void LevelEntryPopup::OnShowed() {
    BareDialog::OnShowed();
    if (auto* activities = Service<LevelActivities>::Get()) activities->ShowTags(*m_ActFightDropContainer, m_Kind, m_Start);
}

void LevelEntryPopup::ShowCost() {
    const bool unlimited = GUserData::Instance().IsIthewInInfinite();
    PlayButton().Find("unlimited")->SetActive(unlimited);
    PlayButton().Find("cost")->Get<Text>()->SetText(unlimited ? "" : m_Start.CostsLife() ? "1" : "0");
}

void LevelEntryPopup::ShowUpgradeButton(bool advised) {
    m_btn_upgrade->SetActive(UpgradeEntry::IsKnown() && Service<UpgradeEntry>::Get());
    m_hint_upgrade->SetActive(advised);
}

bool LevelEntryPopup::LacksUpgrades(const CF2_1& row) const {
    return std::ranges::any_of(row.UpgradeOrderList, [&](const UpgradeTipOrderCfg& advice) {
        return GUserFightData::Instance().GetUpgradeStar(m_Start.id.world, m_Start.id.kitchen, advice.Id) <= advice.Star;
    });
}

void LevelEntryPopup::OnShowUpgrade() {
    if (auto* upgrades = Service<UpgradeEntry>::Get())
        upgrades->ShowUpgrade(m_Start.id, m_Start.params.type, m_Kind == Ym_ActFightDropEntryType::Lose);
}
