#pragma once
#include "activities/frame/EventPage.h"
#include "economy/rewards/YmGiftBoxRewardView.h"

// A page on which a competition pays.
class CompetitionPage : public EventPage {
protected:
    bool IsOpen() const { return Alive() && !Closing(); }
    bool InFront() const;                                                                           // of boxes, its rules and other dialogs
    Task<> OpenBox(YmGiftBoxRewardView::GiftBoxParam box, Receipt receipt, std::string title = {}); // ends when it has closed
    static YmGiftBoxRewardView::GiftBoxParam TakeOff(YmRewardGift& gift);                           // it leaves its place empty

private:
    bool m_OpensGift = false;
};
