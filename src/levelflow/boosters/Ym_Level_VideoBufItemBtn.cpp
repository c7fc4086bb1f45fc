#include "levelflow/boosters/Ym_Level_VideoBufItemBtn.h"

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
    bool offered = MapDataManager::Instance().GetLatestGloablLevel() >= FirstLevel && m_Video.Available() &&
                   Ym_FightUserData::Instance().CanShowBufItemAdButton(m_Level);
    GetNode()->SetActive(offered);
    if (offered) m_Video.ReportButton();
}

void Ym_Level_VideoBufItemBtn::OnBtn_Ad() {
    m_Video.Play(*this, [this] { OnAdsRewarded().Forget(); });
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
