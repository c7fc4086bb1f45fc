#pragma once
#include "activities/frame/EventPage.h"
#include "activities/gifttrail/EndlessPartyRewardItemView.h"
#include "economy/rewards/CommonRewardDialog.h"
#include "economy/shop/ShopDataConfig.h"
#include "engine/motion/Tween.h"
#include "ui/dialogs/TouchBlock.h"
#include "ui/sound/YmKitchenSoundsManager.h"
#include "userdata/saves/AllOrNothing.h"

// The next seven steps of the Gift Trail. When one is taken the others slide up, and the next lock drops.
class EndlessPartyPopup final : public EventPage {
    DIALOG(EndlessPartyPopup, "Assets/Kitchen/UI_Pub/Prefab/PeripheryPopup/EndlessParty.prefab")
public:
    void OnUpdateDialog(float) override {
        if (m_Taking || Closing()) return;
        if (m_Shown != GiftTrail().GetCurrentUserLevel()) UpdateView(); // an order came late
        if (m_TimeIsUp || Config->IsActivityFinished()) EventPage::OnTimeUp();
    }

    void OnClose(std::function<void()> completed = {}) override {
        if (!m_Taking) EventPage::OnClose(std::move(completed));
    }

private:
    static constexpr float Shrinks = 0.4f, Slides = 0.5f, OneAfterAnother = 0.1f; // seconds

    using View = EndlessPartyRewardItemView;

    std::vector<Ref<View>> _items; // the next step first
    std::vector<glm::vec2> m_Places;
    int m_Shown = 0; // steps taken
    bool m_Taking = false, m_TimeIsUp = false;
    Child<Node> _content{this, "Bg/content"}, _clearData{this, "Bg/btn_clear"};
    Tap m_OnClear{this, "Bg/btn_clear", &EndlessPartyPopup::OnClearDataClick};

    void OnDataAssigned() override {
        _clearData->SetActive(YmGameConfigManager::Instance().CanShowDebugView());
        for (View* view : _content->FindAllIn<View>(Search::All)) {
            _items.emplace_back(view);
            m_Places.emplace_back(view->GetNode()->Position());
            view->_onGetBtnClickCallback = [this, view] { OnItemGetBtnClicked(*view); };
            view->_onGiftBoxClickCallback = [this, view] { OnItemGiftBoxClicked(*view); };
        }
        UpdateView();
    }

    void OnTimeUp() override { m_TimeIsUp = true; }
    void OnPayResult(int, const std::optional<Receipt>& receipt) override {
        if (receipt) ShowTaken(*receipt).Forget();
    }
    void UpdateView() {
        m_Shown = GiftTrail().GetCurrentUserLevel();
        for (size_t place = 0; place < _items.size(); ++place) Fill(place);
    }

    void Fill(size_t place) {
        const EndlessPartyRewardConfig* step = GiftTrail().GetRewardCfgByLevel(m_Shown + int(place) + 1);
        Node& node = *_items[place]->GetNode();
        node.SetActive(step);
        node.SetPosition(m_Places[place]);
        if (Node* arrow = _content->Parent()->Find(fmt::format("arrows/{}", place))) arrow->SetActive(step);
        if (!step) return;
        node.SetName(fmt::format("step_{}", step->index));
        _items[place]->UpdateView(*step, place == 0);
    }

    void OnClearDataClick() {
        AllOrNothing::Write([] { GiftTrail().ResetData(); });
        UpdateView();
    }

    void OnItemGetBtnClicked(const View& view) {
        if (m_Taking || &view != _items.front().Get()) return;
        if (const ShopDataConfig* product = view.Cfg->GetRefShopDataConfig()) {
            YmKitchenSoundsManager::Play(Sound::Buy);
            Buy({.id = product->id, .page = "EndlessPartyPopup"}).Forget();
        } else if (auto receipt = GiftTrail().TakeFree(*view.Cfg)) {
            ShowTaken(*receipt).Forget();
        }
    }

    void OnItemGiftBoxClicked(const View& view) { ShowGiftTips(*view.Box().GetNode(), EndlessPartyDataManager::RewardOf(*view.Cfg)); }

    Task<> ShowTaken(Receipt receipt) {
        m_Taking = true;
        View& view = *_items.front();
        view.ShowGetAnimation();
        if (view.Cfg->boxLevel > 0) {
            co_await view.ShowGiftBoxCollectAnimation(receipt);
        } else if (view.Cfg->GetRefShopDataConfig()) {
            co_await CommonRewardDialog::ShowReward(receipt, {.autoCollection = true, .keepsPrevious = true});
        } else {
            const TouchBlock block;
            co_await view.ShowCollectAnimation();
        }
        if (Alive() && !Config->IsActivityFinished() && GiftTrail().GetCurrentUserLevel() == m_Shown + 1)
            co_await OnItemRewardAnimationComplete();
        m_Taking = false;
    }

    Task<> OnItemRewardAnimationComplete() { // the others slide up
        const TouchBlock block;
        ++m_Shown;
        std::ranges::rotate(_items, _items.begin() + 1);
        Tween last = Tween::Scale(*_items.back()->GetNode(), 0.f, Shrinks);
        for (size_t place = 0; place + 1 < _items.size() && _items[place]->GetNode()->ActiveSelf(); ++place) {
            co_await Seconds(OneAfterAnother);
            if (!Alive()) co_return;
            last = Tween::Move(*_items[place]->GetNode(), m_Places[place], Slides, Ease::InQuad);
        }
        if (!co_await last) co_return;

        for (size_t place = 1; place < _items.size(); ++place) Fill(place);
        Tween::Scale(*_items.back()->GetNode(), 1.f, Shrinks, Ease::OutBack);
        co_await _items.front()->DoUnlockAnimation();
    }
};
