#pragma once
#include "economy/booking/Booking.h"
#include "economy/calendar/PopupBase.h"
#include "ui/dialogs/BareDialog.h"
#include "ui/messages/FloatTips.h"
#include "ui/words/TextId.h"

// Asks how another task is paid for.
class ChangeTaskPopup final : public BareDialog {
    DIALOG(ChangeTaskPopup, "Assets/Kitchen/Act_DailyTask/map/Prefab/popup_change_task.prefab")
public:
    enum class Choice { Keep, Video, Diamonds };
    static constexpr int Price = 5; // diamonds

    static Task<Choice> Show() { // ends when it is closed
        Ref<ChangeTaskPopup> popup = co_await YmUIDialogManager::ShowDialog<ChangeTaskPopup>();
        if (!popup) co_return Choice::Keep;
        co_await PopupBase::Through(popup);
        co_return popup->m_Choice;
    }

    void OnShow() override {
        BareDialog::OnShow();
        Find("Bg/btn_diamond/Text")->Get<Text>()->SetText(std::to_string(Price));
    }

private:
    static inline const TextId TooFewDiamonds{9100027};

    Choice m_Choice = Choice::Keep;
    Tap m_OnVideo{this, "Bg/btn_ads", &ChangeTaskPopup::OnAdsBtnClicked};
    Tap m_OnDiamonds{this, "Bg/btn_diamond", &ChangeTaskPopup::OnDiamondBtnClicked};
    Tap m_OnClose{this, "Bg/btn_close", &ChangeTaskPopup::OnCloseBtnClicked};

    void OnAdsBtnClicked() {
        m_Choice = Choice::Video;
        OnClose();
    }

    void OnDiamondBtnClicked() {
        if (!Booking::CanPay({.diamonds = Price})) return FloatTips::ShowTips(TooFewDiamonds());
        m_Choice = Choice::Diamonds;
        OnClose();
    }
};
