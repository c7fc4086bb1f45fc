#pragma once
#include "activities/dailytask/DailyTaskGiftBox.h"
#include "engine/layout/ScrollView.h"
#include "ui/widgets/YmProgressBarImage.h"

// The week's score and its bar of boxes. All but the last one scroll, and fade near the arrows.
class DailyTaskWeekBar final : public Component, public Bound {
    COMPONENT(DailyTaskWeekBar)
public:
    void Init(const std::function<void(DailyTaskGiftBox&)>& tapped);
    void UpdateView();
    Task<> CheckProgressAnimation(); // runs to the score, from where the player saw it last
    void AdjustToUnObtainedReward();
    DailyTaskGiftBox* BoxOf(const DailyTaskConfig* row) const;
    Node* GuideNode() const { return GetNode(); }

private:
    std::vector<Ref<DailyTaskGiftBox>> _giftBoxes;
    Child<ScrollView> _scrollRect{this, "track"};
    Child<YmProgressBarImage> _progress{this, "track/Viewport/Content/fill"};
    Child<Node> _leftArrow{this, "arrow_left"}, _rightArrow{this, "arrow_right"};
    Child<Text> _scoreText{this, "score"};
    Tap m_OnLeft{this, "arrow_left", &DailyTaskWeekBar::OnLeft}, m_OnRight{this, "arrow_right", &DailyTaskWeekBar::OnRight};

    bool Scrolls(const DailyTaskGiftBox& box) const { return box.GetNode()->Parent() == _scrollRect->m_Content.Get(); }
    void ScrollTo(float end);
    void OnLeft() { ScrollTo(0); }
    void OnRight() { ScrollTo(1); }
    void OnScrollValueChanged();
};
