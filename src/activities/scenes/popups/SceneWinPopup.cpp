#include "activities/scenes/popups/SceneWinPopup.h"

#include "activities/scenes/SceneEvent.h"
#include "economy/services/Adverts.h"
#include "engine/draw/Afterimage.h"
#include "engine/motion/Tween.h"
#include "foundation/scene/YmAnimatorExt.h"
#include "level/control/Ym_FightManager.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "ui/sound/YmKitchenSoundsManager.h"

Task<Ref<SceneWinPopup>> SceneWinPopup::Show(SceneEvent& event, std::vector<LevelAward> awards) {
    YmKitchenSoundsManager::StopMusic();
    auto fill = [&event, awards](SceneWinPopup& popup) {
        popup.m_Event = &event;
        popup.m_Awards = awards;
    };
    return YmUIDialogManager::ShowDialog<SceneWinPopup>(fill, event.Is.win);
}

void SceneWinPopup::OnConfig() {
    YmUIDialog::OnConfig();
    OptionsClose = YmUIDialogOptionsClose::关闭时关闭所有弹窗;
    OptionsShowAni = YmUIDialogOptionsAni::无动画;
    m_ClosedCurrencyBarEvent = false;
}

Task<> SceneWinPopup::OnLoadRes(bool resume) {
    if (resume) co_return;
    if (m_AwardPrafab) m_AwardItems = co_await Ym_Popup_Win_Award::Create(m_Awards, m_AwardPrafab.Get());
    if (Alive()) co_await m_Event->Dress(SceneEvent::Window::Win, *GameObject());
}

void SceneWinPopup::OnShow() {
    BareDialog::OnShow();
    if (m_loaded) return;
    YmKitchenSoundsManager::Play(Sound::WinPopup);
    if (m_ActPro) m_ActPro->OnUpdateUI(m_Event->LastResult().m_CurrentLv, Ym_Popup_ActProgressEnum::Win);
    if (Node* words = Find("Bg/words")) words->SetActive(m_AwardItems.empty()); // they share their place
}

void SceneWinPopup::OnShowed() {
    YmUIDialog::OnShowed();
    if (!std::exchange(m_loaded, true)) OnPlayAnimation().Forget();
}

Task<> SceneWinPopup::OnPlayAnimation() {
    const SceneEvent::Result result = m_Event->LastResult();
    m_win_pig->CheckAndPlayPiggyBank(result.jar).Forget();
    co_await YmAnimatorExt::PlayAsync(*m_ElementAnimator, "popup_win_yacht");
    co_await Milliseconds(50);
    if (!Alive()) co_return;
    if (auto* activities = Service<LevelActivities>::Get())
        Safely(*this, [&] {
            activities->ShowTags(*m_ActFightDropContainer, Ym_ActFightDropEntryType::Win, Ym_FightManager::Instance().Current());
        });
    co_await Ym_Popup_Win_Award::ShowAwardAnimation(m_AwardItems);
    co_await Milliseconds(100);
    if (!Alive()) co_return;
    m_ButtonGroup->SetActive(true);
    if (m_ActPro) m_ActPro->PlayAniIncrease(result.m_CurrentLv, result.m_NextLv);
}

Task<> SceneWinPopup::OnBtn_Continue() {
    if (std::exchange(m_BtnContinueDoing, true)) co_return;
    m_win_pig->OnPiggyOut();
    Afterimage::SetActive(*m_ButtonGroup, false);
    Adverts::Interstitial().Forget();
    co_await OnPlayAwardAnimation();
    Ym_FightManager::Instance().OnQuitFight(Ym_FightResultState::Win); // which closes it
}

Task<> SceneWinPopup::OnPlayAwardAnimation() {
    constexpr float Shrinks = 0.1f;
    for (auto& cell : m_AwardItems) Tween::Scale(*cell->GetNode(), 0.f, Shrinks, Ease::InQuad);
    if (!m_AwardItems.empty()) co_await Seconds(Shrinks);
}
