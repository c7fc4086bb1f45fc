#include "levelflow/results/Ym_Popup_Lose.h"

#include "economy/lives/ThewDialog.h"
#include "engine/frame/Time.h"
#include "level/control/Ym_FightManager.h"
#include "level/control/Ym_FightMono.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "ui/sound/YmKitchenSoundsManager.h"
#include "userdata/player/GUserData.h"
#include "userdata/player/Progress.h"

Task<Ref<Ym_Popup_Lose>> Ym_Popup_Lose::Show() {
    YmKitchenSoundsManager::StopMusic();
    return YmUIDialogManager::ShowDialog<Ym_Popup_Lose>([](Ym_Popup_Lose& popup) { popup.TakeLostLevel(); });
}

void Ym_Popup_Lose::TakeLostLevel() {
    m_Start = Controller().Current();
    m_Start.lvConfig = Controller().FightData()->LevelCfg;
}

void Ym_Popup_Lose::OnShow() {
    LevelEntryPopup::OnShow();
    if (!std::exchange(LoseSoundPlay, true)) YmKitchenSoundsManager::Play(Sound::LevelLost);
    m_WaitClose = 0;
    m_TipIcon->SetActive(m_Start.CostsLife() && !GUserData::Instance().IsIthewInInfinite());
    m_levelProp->OnUpdateUI(*m_Start.lvConfig, m_Coin.Get());
    ShowUpgradeButton(IsUpgradeAdvised());
}

// By any level of this kitchen that the player has reached.
bool Ym_Popup_Lose::IsUpgradeAdvised() const {
    MapPlace latest = MapPlace::Latest().value_or(MapPlace());
    bool passed = std::pair(m_Start.id.world, m_Start.id.kitchen) < std::pair(latest.world, latest.kitchen);
    return std::ranges::any_of(Controller().FightConfig()->m_CF2_1_Level->data,
                               [&](const CF2_1& row) { return (passed || row.lv <= latest.level) && LacksUpgrades(row); });
}

void Ym_Popup_Lose::OnShowed() {
    LevelEntryPopup::OnShowed();
    CheckLoseGuide();
}

void Ym_Popup_Lose::CheckLoseGuide() {
    auto* lessons = Service<LevelLessons>::Get();
    if (!lessons || !Teaches() || !Controller().ShowItemTip(m_Start.id)) return;
    if (std::exchange(Controller().LoseDoneGuideAction, true)) return;
    if (m_hint_upgrade->ActiveInTree()) lessons->PointAtUpgrade(*m_btn_upgrade, WhileAlive(*this, [this] { OnShowUpgrade(); }));
    else lessons->PointAtBooster(*m_Start.lvConfig, *m_ItemProp);
}

void Ym_Popup_Lose::OnBtn_Retry() {
    if (Time::RealSeconds() < m_WaitClose) return;
    std::vector<int> items = m_ItemProp->GetUsingItemList();
    if (!GUserData::Instance().HaveEnoughIthewToPlay()) return ThewDialog::Show([items] { Retry(items).Forget(); });
    m_WaitClose = Time::RealSeconds() + LevelVideo::PatienceSeconds;
    Retry(items).Forget();
}

Task<> Ym_Popup_Lose::Retry(std::vector<int> items) {
    auto retry = Controller().WhileRunning([items] {
        Controller().TouchEnable = false;
        Controller().FightMono()->ClearScene();
        YmUIDialogManager::OnCloseAllDialog();
        Controller().OnRetry(items);
    });
    co_await Adverts::Interstitial();
    retry();
}

void Ym_Popup_Lose::OnBtn_Close() {
    Adverts::Interstitial().Forget();
    YmKitchenSoundsManager::Play(Sound::PopupClose);
    Controller().OnQuitFight(Ym_FightResultState::Fail); // which closes it
}

bool Ym_Popup_Lose::OnEscapePressed() {
    OnBtn_Close();
    return true;
}
