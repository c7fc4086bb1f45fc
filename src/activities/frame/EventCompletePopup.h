#pragma once
#include "economy/calendar/PopupBase.h"
#include "ui/dialogs/BareDialog.h"
#include "ui/sound/YmKitchenSoundsManager.h"

// Says that an event is won. It pays nothing. Its template is the kit's <event-complete>.
class EventCompletePopup final : public BareDialog {
    DIALOG(EventCompletePopup)
public:
    static Task<> Show(std::string key) { // ends when it is closed
        co_await PopupBase::Through(co_await YmUIDialogManager::ShowDialog<EventCompletePopup>({}, key));
    }

    void OnConfig() override {
        YmUIDialog::OnConfig();
        m_CanPlayDefaultSound = false;
    }
    void OnShow() override {
        BareDialog::OnShow();
        YmKitchenSoundsManager::Play(Sound::WinPopup);
    }

private:
    Tap m_OnGet{this, {"Bg/btn_get", "bg/btn_get"}, &EventCompletePopup::OnCloseBtnClicked, {.mayMiss = true}};
};
