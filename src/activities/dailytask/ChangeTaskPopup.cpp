#include "activities/dailytask/ChangeTaskPopup.h"

#include "economy/booking/Booking.h"
#include "economy/calendar/PopupBase.h"
#include "ui/messages/FloatTips.h"
#include "ui/words/TextId.h"

static const TextId TooFewDiamonds{9100027};

Task<ChangeTaskPopup::Choice> ChangeTaskPopup::Show() {
    Ref<ChangeTaskPopup> popup = co_await YmUIDialogManager::ShowDialog<ChangeTaskPopup>();
    if (!popup) co_return Choice::Keep;
    co_await PopupBase::Through(popup);
    co_return popup->m_Choice;
}

void ChangeTaskPopup::OnShow() {
    YmUIDialog::OnShow();
    BalanceBar::ShowNothing();
    Find("Bg/btn_diamond/Text")->Get<Text>()->SetText(std::to_string(Price));
}

void ChangeTaskPopup::OnDiamondBtnClicked() {
    if (!Booking::CanPay({.diamonds = Price})) return FloatTips::ShowTips(TooFewDiamonds());
    m_Choice = Choice::Diamonds;
    OnClose();
}
