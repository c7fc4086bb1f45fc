#include "activities/frame/EventPage.h"

#include "economy/calendar/PopupEntry.h"
#include "engine/layout/ScrollView.h"

void EventPage::OnStart() {
    PopupBase::OnStart();
    _btnTips->SetActive(!Rules().key.empty());
    if (Config) m_Timer->Run(*Config, WhileAlive(*this, [this] { OnTimeUp(); }));
}

void EventPage::OnTimeUp() {
    PopupEntry::RebuildIcons();
    OnClose();
}

void EventPage::ShowGiftTips(const Node& box, const Reward& gift) {
    ScrollView::Reveal(box);
    _rewardTipView->ShowRewardTips(CommonRewardTips::PlaceOver(box), gift);
}
