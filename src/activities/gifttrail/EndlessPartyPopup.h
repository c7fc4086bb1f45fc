#pragma once
#include "activities/frame/EventPage.h"
#include "activities/gifttrail/EndlessPartyRewardItemView.h"

// The next seven steps of the Gift Trail. When one is taken the others slide up, and the next lock drops.
class EndlessPartyPopup final : public EventPage {
    DIALOG(EndlessPartyPopup, "Assets/Kitchen/UI_Pub/Prefab/PeripheryPopup/EndlessParty.prefab")
public:
    void OnUpdateDialog(float) override;
    void OnClose(std::function<void()> completed = {}) override;

private:
    using View = EndlessPartyRewardItemView;

    std::vector<Ref<View>> _items; // the next step first
    std::vector<glm::vec2> m_Places;
    int m_Shown = 0; // steps taken
    bool m_Taking = false, m_TimeIsUp = false;
    Child<Node> _content{this, "Bg/content"}, _clearData{this, "Bg/btn_clear"};
    Tap m_OnClear{this, "Bg/btn_clear", &EndlessPartyPopup::OnClearDataClick};

    void OnDataAssigned() override;
    void OnTimeUp() override { m_TimeIsUp = true; }
    void OnPayResult(int product, const std::optional<Receipt>& receipt) override;
    void UpdateView();
    void Fill(size_t place);
    void OnClearDataClick();

    void OnItemGetBtnClicked(const View& view);
    void OnItemGiftBoxClicked(const View& view) { ShowGiftTips(*view.Box().GetNode(), EndlessPartyDataManager::RewardOf(*view.Cfg)); }
    Task<> ShowTaken(Receipt receipt);
    Task<> OnItemRewardAnimationComplete(); // the others slide up
};
