#pragma once
#include "activities/frame/rewards/RewardCells.h"
#include "activities/gifttrail/EndlessPartyDataManager.h"
#include "economy/rewards/YmGiftBoxRewardView.h"

// The card of one step: its rewards or its box, and Free or its price. All but the next one are locked.
class EndlessPartyRewardItemView final : public Component, public Bound {
    COMPONENT(EndlessPartyRewardItemView)
public:
    const EndlessPartyRewardConfig* Cfg = nullptr;
    std::function<void()> _onGetBtnClickCallback, _onGiftBoxClickCallback;

    void UpdateView(const EndlessPartyRewardConfig& cfg, bool next);
    YmRewardGift& Box() const { return *_giftBoxButton; }
    void ShowGetAnimation() { _animator->Play("EndlessParty_get"); }
    Task<> ShowCollectAnimation();                       // its cells rise and fade
    Task<> ShowGiftBoxCollectAnimation(Receipt receipt); // its box opens
    Task<> DoUnlockAnimation();

private:
    RewardCells::Cells _rewardItems;
    Child<Animator> _animator{this, ""};
    Child<Node> _content{this, "content"}, _itemPrefab{this, "pattern"};
    Child<Node> _btnGet{this, "btn_get"}, _btnPrice{this, "btn_price"};
    Child<Text> _priceText{this, "btn_price/price/num"};
    Child<YmRewardGift> _giftBoxButton{this, "box"};
    Tap m_OnButton{this, {"btn_get", "btn_price"}, &EndlessPartyRewardItemView::OnGetButtonClick};
    Tap m_OnBox{this, "box", &EndlessPartyRewardItemView::OnGiftBoxClick};

    void EnableButtons(bool enable);
    void UpdateRewardItems();
    void OnGetButtonClick() { _onGetBtnClickCallback(); }
    void OnGiftBoxClick() { _onGiftBoxClickCallback(); }
};
