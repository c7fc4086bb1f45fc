#pragma once
#include "economy/rewards/YmGiftBoxRewardView.h"
#include "engine/text/Text.h"
#include "ui/widgets/YmTweenProgressBar.h"

// A bar with gift boxes along it, each at the end of an equal share: the kit's <gift-bar/>. It shows, and its page pays.
//     m_Bar->SetSteps(steps), m_Bar->SetPercent(shownLastTime);
//     co_await m_Bar->GrowTo(m_Bar->PercentAt(score)), m_Bar->SetSteps(stepsNow);
class GiftBar final : public Component, public Bound {
    COMPONENT(GiftBar)
public:
    enum class State { Ahead, Ready, Claimed };
    struct Step {
        int target = 0;
        State state{};
        int box = 1; // its picture, from 1 (plain) to 6 (the chest)
    };

    std::function<void(int step)> m_OnTap; // on a box that isn't claimed, or on its button

    void SetSteps(std::vector<Step> steps); // their nodes are "reward/gift_1" …
    float PercentAt(int score) const;
    void SetPercent(float percent);
    Task<> GrowTo(float percent, float seconds = 1 / 3.f); // at once when it is next to nothing; also ends with the bar

    Node& Box(int step) const; // its picture
    YmGiftBoxRewardView::GiftBoxParam Param(int step) const { return Box(step).Get<YmRewardGift>()->Param(); }
    static std::string BoxPicture(int box);

    void Describe(Fields& f) override { f("claims", &m_Claims); }

private:
    bool m_Claims = true; // a box that is ready has a button
    std::vector<Step> m_Steps;
    Child<YmTweenProgressBar> _progress{this, "track/inside"};
    Child<Node> _rewardContent{this, "reward"}, m_Pattern{this, "pattern"};

    void AddBox(int step);
    void UpdateView(Node& node, const Step& step) const;
};
