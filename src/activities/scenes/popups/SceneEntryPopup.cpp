#include "activities/scenes/popups/SceneEntryPopup.h"

#include "activities/scenes/SceneEvent.h"
#include "economy/calendar/PopupManager.h"

SceneEvent& SceneEntryPopup::Event() const { return *Config->Entry().As<SceneEvent>(); }

void SceneEntryPopup::OnConfig() {
    PopupBase::OnConfig();
    OptionsShowAni = YmUIDialogOptionsAni::自定义动画;
}

void SceneEntryPopup::OnDataAssigned() {
    m_Timer->Run(*Config, WhileAlive(*this, [this] { OnClose(); }));
    *Event().Is.introduced = true;
}

Task<> SceneEntryPopup::OnLoadRes(bool resume) {
    if (!resume) co_await Event().Dress(SceneEvent::Window::Card, *GameObject());
}

void SceneEntryPopup::OnPlayBtnClicked() {
    SceneEvent& event = Event();
    PopupManager::Instance().ClearAllPopup();
    YmUIDialogManager::OnCloseAllDialog();
    event.Enter();
}
