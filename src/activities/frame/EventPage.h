#pragma once
#include "activities/frame/EventRules.h"
#include "activities/frame/EventTimer.h"
#include "economy/calendar/PopupBase.h"
#include "economy/rewards/CommonRewardTips.h"

// A row's popup on the kit's <event-page>: its time left, its rules behind the question mark, and a bubble that tells what a
// gift holds until the next touch.
class EventPage : public PopupBase {
public:
    void OnStart() override;

protected:
    // One that didn't open by itself leaves the row's interval alone. Ends when the player is through.
    template <class T>
    static Task<> Open(PopupDataConfig& row, bool automatic, std::string key = std::string(T::Templates()[0]),
                       std::function<void(T&)> configure = {}) {
        auto bind = [&](T& page) {
            page.IsAutoPopupAction = page.invokeDismissDelegate = automatic;
            if (configure) configure(page);
            page.SetConfig(row);
        };
        co_await Through(co_await YmUIDialogManager::ShowDialog<T>(bind, key));
    }

    Child<EventTimer> m_Timer{this, "Bg/timeLimited"};

    virtual EventRules::Sheet Rules() const { return {}; } // none: no question mark
    virtual void OnTimeUp();                               // closes
    Task<> ShowRulesOnce() { return EventRules::ShowOnce(Rules(), this); }
    void ShowGiftTips(const Node& box, const Reward& gift);
    virtual Task<> OnTipsBtnClicked() { return EventRules::ShowTips(Rules()); }
    virtual void OnInputMask() { _rewardTipView->RemoveTips(); }

private:
    Child<CommonRewardTips> _rewardTipView{this, "Bg/rewardView"};
    Child<Node> _btnTips{this, "Bg/btn_descri"};
    Tap m_OnRules{this, "Bg/btn_descri", &EventPage::OnTipsBtnClicked};
    PressInside m_OnPress{this, "", &EventPage::OnInputMask};
};
