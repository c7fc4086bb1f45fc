#include "levelflow/boosters/Ym_Level_VideoBufItemBtn.h"

#include "foundation/tables/YmGameConfigManager.h"
#include "levelflow/boosters/Ym_FightUserData.h"
#include "userdata/map/MapDataManager.h"

void Ym_Level_VideoBufItemBtn::Init(Ym_Popup_VideoBufItem& draw, Ym_Level_VideoBufItem& row) {
    Bind(*GetNode());
    m_Pop = &draw;
    m_VideoBufItem = &row;
}

void Ym_Level_VideoBufItemBtn::OnCheckBufItemAdStatus(const LevelStart& level, bool hard) {
    m_Level = level;
    LevelType type = level.params.type;
    m_bg->SetPicture(m_PopSprites->GetSpriteByName(type == LevelType::Pink               ? "ads_bg_pink"
                                                   : type == LevelType::MainLine && hard ? "ads_bg_purple"
                                                                                         : "ads_bg"));
    Refresh();
}

void Ym_Level_VideoBufItemBtn::Refresh() {
    const int reached = MapDataManager::Instance().GetLatestGloablLevel();
    const LevelId& id = m_Level.id;
    std::string lacks;
    if (reached < FirstLevel) lacks = fmt::format("LV:{} <= {}", reached, FirstLevel - 1);
    else if (!m_Video.Available()) lacks = "IsRewardPositionAvailable false";
    else if (!Ym_FightUserData::Instance().CanShowBufItemAdButton(m_Level))
        lacks = fmt::format("CanShowBufItemAdButton false [{}-{}-{}-{}]", id.world, id.kitchen, id.level, int(m_Level.params.type));
    GetNode()->SetActive(lacks.empty());
    if (lacks.empty()) m_Video.ReportButton();
    else if (YmGameConfigManager::DebugMode()) Log::Warning("OnCheckBufItemAdStatus {}", lacks);
}

void Ym_Level_VideoBufItemBtn::OnBtn_Ad() {
    m_Video.Play(*this, [this](auto&) { OnAdsRewarded().Forget(); });
}

Task<> Ym_Level_VideoBufItemBtn::OnAdsRewarded() {
    int item = Ym_FightUserData::Instance().OnRandomItem(m_Level);
    if (!item) {
        Log::Warning("Ym_Popup_VideoBufItem.Show: m_RandomItem < 1");
        co_return Refresh();
    }
    Ym_FightUserData::Instance().AddUserFightLevelItem(m_Level, item); // it counts even if Play is pressed during the draw
    GetNode()->SetActive(false);
    bool seen = co_await m_Pop->Show(item);
    if (!Alive()) co_return;
    if (seen) m_VideoBufItem->ShowNewBufItenAnimation(item, m_Pop->Icon());
    co_await m_Pop->Hide();
    if (Alive()) Refresh();
}
