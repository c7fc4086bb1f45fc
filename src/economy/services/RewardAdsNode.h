#pragma once
#include "engine/text/Text.h"
#include "ui/dialogs/Bound.h"

// The sign on a video's button, the kit's <video-sign/>. In China it shows the chances to skip the video.
class RewardAdsNode final : public Component, public Bound {
    COMPONENT(RewardAdsNode)
public:
    bool ShowChanceNum = true;

    void UpdateView();
    void Describe(Fields& f) override;
    void Awake() override;
    void OnEnable() override { UpdateView(); }

private:
    Child<Node> _normalINode{this, "normal"}, _overseaNode{this, "oversea"}, _skipChanceNode{this, "skipChance"};
    Child<Node> _skipChanceCountRoot{this, "skipChance/txt_bg"};
    Child<Text> _skipChanceCountText{this, "skipChance/txt_bg/num"};
};
