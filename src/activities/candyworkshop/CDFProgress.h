#pragma once
#include "activities/candyworkshop/CDFRewardConfig.h"
#include "ui/widgets/PropsItem.h"
#include "ui/widgets/YmTweenProgressBar.h"

// The bar towards the next step, with that step's reward: on the icon and on both popups.
class CDFProgress final : public Component, public Bound {
    COMPONENT(CDFProgress)
public:
    void UpdateView();
    Task<> UpdateProgress(); // fills up and pays, step after step, and ends the run after the last

private:
    Child<YmTweenProgressBar> _progressBar{this, "inside"};
    Child<Text> _text{this, "Text"};
    Child<PropsItem> _propsItem{this, "propsItem/cell"};
    Child<Node> _particle{this, "particle"};

    void ShowCount(const CDFRewardConfig& step, float candies);
    Task<bool> UpdateTargetReward(); // the one that was paid shrinks, and the next grows in its place
    Task<> Fly(Receipt receipt);
};
