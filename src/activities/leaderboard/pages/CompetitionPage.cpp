/*
 * Opens reward boxes for competition pages and tells whether a page is in front. OpenBox keeps
 * m_OpensGift set until the box has closed, so InFront is false all that time.
 */
#include "activities/leaderboard/pages/CompetitionPage.h"

#include "economy/rewards/YmGiftBoxRewardView.h"

bool CompetitionPage::InFront() const {
    return State() == YmUIDialogState::OnShowed && !m_OpensGift && !YmUIDialogManager::GetDialog<EventRules>();
}

Task<> CompetitionPage::OpenBox(YmGiftBoxRewardView::GiftBoxParam box, Receipt receipt, std::string title) {
    m_OpensGift = true;
    co_await YmGiftBoxRewardView::ShowReward(box, receipt, {.title = title});
    m_OpensGift = false;
}

YmGiftBoxRewardView::GiftBoxParam CompetitionPage::TakeOff(YmRewardGift& gift) {
    auto box = gift.Param();
    box.boxFlyEndCallback = WhileAlive(gift, [&gift] { gift.GetNode()->SetActive(false); });
    return box;
}
