#pragma once
#include "activities/frame/rewards/FirstReward.h"
#include "economy/rewards/YmGiftBoxRewardView.h"
#include "engine/layout/CanvasGroup.h"
#include "ui/widgets/PropsItem.h"

// One step of a RewardTrack: its card tells its state without words, and its stop lies on the bar.
class RewardTrackCell final : public Component, public Bound {
    COMPONENT(RewardTrackCell)
public:
    enum class State {
        Locked,
        Current, // the player is working on it
        Ready,   // with a button
        Taken,
    };
    struct Step {
        Reward reward; // the card shows the first of it
        State state{};
        int number = 0;      // on its stop
        std::string caption; // below it
        bool boxed = false;  // a chest in place of the reward
    };

    std::function<void()> m_OnClaim, m_OnTap;

    Task<> SetData(const Step& step) { // ends when its picture is there
        if (!m_Card) Bind(*GetNode());
        const bool ready = step.state == State::Ready, taken = step.state == State::Taken;

        m_Gold->SetActive(step.boxed && !ready && !taken);
        _lockNode->SetActive(step.state == State::Locked);
        _availableNode->SetActive(ready);
        _obtainedNode->SetActive(taken);
        m_Tick->SetActive(taken);

        _levelText->SetText(std::to_string(step.number));
        _dotLight->SetActive(step.state == State::Current);
        _dotGreen->SetActive(ready || taken);
        m_Caption->SetText(ready ? "" : step.caption);
        _btnGet->SetActive(ready);
        return UpdateAwardProp(step);
    }

    Node& Card() const { return *m_Card; } // where a bubble points
    PropsItem& Prize() const { return *_propItem; }
    YmRewardGift& Box() const { return *_giftNode; }

private:
    static constexpr float Faded = 0.45f;

    Child<Node> m_Card{this, "card"}, _availableNode{this, "card/ready"}, _obtainedNode{this, "card/taken"}, m_Tick{this, "card/tick"};
    Child<Node> _lockNode{this, "card/lock"}, m_Gold{this, "card/gold"}, _btnGet{this, "btn_get"};
    Child<Node> _dotLight{this, "stop/light"}, _dotGreen{this, "stop/passed"};
    Child<CanvasGroup> m_Goods{this, "card/goods"};
    Child<PropsItem> _propItem{this, "card/goods/prize"};
    Child<YmRewardGift> _giftNode{this, "card/goods/box"};
    Child<Text> _levelText{this, "stop/Text"}, m_Caption{this, "caption"};
    Tap m_OnGet{this, "btn_get", &RewardTrackCell::OnGetBtnClicked};
    Tap m_OnCard{this, "card", &RewardTrackCell::OnItemTouched, {.scale = false}};

    Task<> UpdateAwardProp(const Step& step) {
        _giftNode->GetNode()->SetActive(step.boxed);
        _propItem->GetNode()->SetActive(!step.boxed);
        m_Goods->m_Alpha = step.state == State::Taken ? Faded : 1;
        if (!step.boxed) co_await FirstReward::Show(*_propItem, step.reward);
    }

    void OnGetBtnClicked() { m_OnClaim(); }
    void OnItemTouched() { m_OnTap(); }
};
