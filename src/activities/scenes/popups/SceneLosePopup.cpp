#include "activities/scenes/popups/SceneLosePopup.h"

#include "activities/scenes/SceneEvent.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "ui/sound/YmKitchenSoundsManager.h"

Task<Ref<SceneLosePopup>> SceneLosePopup::Show(SceneEvent& event) {
    YmKitchenSoundsManager::StopMusic();
    auto fill = [&event](SceneLosePopup& popup) {
        popup.m_Event = &event;
        popup.TakeLostLevel();
    };
    return YmUIDialogManager::ShowDialog<SceneLosePopup>(fill, event.Is.lose);
}

Task<> SceneLosePopup::OnLoadRes(bool resume) {
    co_await Ym_Popup_Lose::OnLoadRes(resume);
    if (!resume && Alive()) co_await m_Event->Dress(SceneEvent::Window::Lose, *GameObject());
}

void SceneLosePopup::OnShow() {
    Ym_Popup_Lose::OnShow();
    m_btn_upgrade->SetActive(false);
    if (m_ActPro) m_ActPro->OnUpdateUI(m_Event->LastResult().m_CurrentLv, Ym_Popup_ActProgressEnum::Lose);
}

void SceneLosePopup::OnShowed() {
    Ym_Popup_Lose::OnShowed();
    if (m_ActPro) m_ActPro->PlayAniDecrease(m_Event->LastResult().m_CurrentLv, m_Event->LastResult().m_NextLv, false);
}

bool SceneLosePopup::Teaches() const { return m_Event->Is.teachesAfterLoss; }
