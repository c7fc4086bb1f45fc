#pragma once
#include "activities/frame/rewards/GiftBar.h"
#include "activities/frame/rewards/RewardCells.h"
#include "activities/gifttrail/EndlessPartyDataManager.h"
#include "economy/rewards/YmGiftBoxRewardView.h"
#include "economy/services/PassScore.h"
#include "economy/shop/CurrencyCodeUpdater.h"
#include "economy/shop/ShopDataConfig.h"
#include "engine/layout/CanvasGroup.h"
#include "engine/motion/Tween.h"
#include "ui/dialogs/YmGameResManager.h"
#include "ui/sound/YmKitchenSoundsManager.h"
#include "ui/words/TextId.h"

// The card of one step: its rewards or its box, and Free or its price. All but the next one are locked.
class EndlessPartyRewardItemView final : public Component, public Bound {
    COMPONENT(EndlessPartyRewardItemView)
public:
    const EndlessPartyRewardConfig* Cfg = nullptr;
    std::function<void()> _onGetBtnClickCallback, _onGiftBoxClickCallback;

    void UpdateView(const EndlessPartyRewardConfig& cfg, bool next) {
        if (!Cfg) Bind(*GetNode());
        Cfg = &cfg;
        const bool boxed = cfg.boxLevel > 0;
        UpdateRewardItems();
        _giftBoxButton->GetNode()->SetActive(boxed);
        if (boxed) YmGameResManager::SetSprite(*_giftBoxButton->GetNode()->Get<Image>(), GiftBar::BoxPicture(cfg.boxLevel));

        const ShopDataConfig* product = cfg.GetRefShopDataConfig();
        _btnGet->SetActive(!product);
        _btnPrice->SetActive(product);
        if (product) CurrencyCodeUpdater::Show(*_priceText, [product] { return product->GetPriceString(); });
        _animator->Play(next ? "EndlessParty_next" : "EndlessParty_default");
        EnableButtons(next);
    }

    YmRewardGift& Box() const { return *_giftBoxButton; }
    void ShowGetAnimation() { _animator->Play("EndlessParty_get"); }

    Task<> ShowCollectAnimation() { // its cells rise and fade
        constexpr float Rise = 80, Moves = 0.4f;
        YmKitchenSoundsManager::Play(Sound::FreeGift);
        if (_rewardItems.empty()) co_return;
        const glm::vec2 place = _content->Position();
        if (!co_await Tween::Move(*_content, place + glm::vec2(0, Rise), Moves, Ease::InQuad)) co_return;
        if (!co_await Tween::Alpha(*_content, 0, Moves)) co_return;
        for (auto& cell : std::exchange(_rewardItems, {})) cell->GetNode()->Destroy();
        _content->SetPosition(place);
        _content->Get<CanvasGroup>()->m_Alpha = 1;
    }

    Task<> ShowGiftBoxCollectAnimation(Receipt receipt) { // its box opens
        const YmGiftBoxRewardView::GiftBoxParam box = Box().Param();
        Box().GetNode()->SetActive(false);
        co_await YmGiftBoxRewardView::ShowReward(box, receipt, {.title = Rewards()});
    }

    Task<> DoUnlockAnimation() {
        YmKitchenSoundsManager::Play(Sound::LockDrop);
        GetNode()->SetSiblingIndex(GetNode()->Parent()->ChildCount() - 1); // its lock falls in front of the others
        _animator->Play("EndlessParty_lock");
        co_await _animator->End("EndlessParty_lock");
        if (Alive()) EnableButtons(true);
    }

private:
    static inline const TextId Rewards{9100045};

    RewardCells::Cells _rewardItems;
    Child<Animator> _animator{this, ""};
    Child<Node> _content{this, "content"}, _itemPrefab{this, "pattern"};
    Child<Node> _btnGet{this, "btn_get"}, _btnPrice{this, "btn_price"};
    Child<Text> _priceText{this, "btn_price/price/num"};
    Child<YmRewardGift> _giftBoxButton{this, "box"};
    Tap m_OnButton{this, {"btn_get", "btn_price"}, &EndlessPartyRewardItemView::OnGetButtonClick};
    Tap m_OnBox{this, "box", &EndlessPartyRewardItemView::OnGiftBoxClick};

    void EnableButtons(bool enable) {
        for (Node* button : {_btnGet.Get(), _btnPrice.Get()}) button->Get<YmUIButton>()->SetEnable(enable);
    }

    void UpdateRewardItems() {
        using enum RewardObject::Kind;
        Reward shown = Cfg->boxLevel > 0 ? Reward() : EndlessPartyDataManager::RewardOf(*Cfg);
        if (!PassScore::Runs()) shown.passScore = 0;
        _rewardItems = RewardCells::Lay(*_itemPrefab, *_content, shown, {Coins, Diamonds, Score, Items});
    }

    void OnGetButtonClick() { _onGetBtnClickCallback(); }
    void OnGiftBoxClick() { _onGiftBoxClickCallback(); }
};
