#pragma once
#include "activities/frame/rewards/RewardTrackCell.h"
#include "engine/layout/CanvasGroup.h"
#include "engine/layout/ScrollView.h"
#include "ui/widgets/YmProgressBarImage.h"

// Rewards in a row along a bar, which scrolls sideways: the kit's <reward-track/>. It shows, and its page pays.
//     m_Track->SetSteps(steps), m_Track->Bar().SetPercent(m_Track->PercentAt(passed), true), m_Track->CentreOn(passed);
class RewardTrack final : public Component, public Bound {
    COMPONENT(RewardTrack)
public:
    using Step = RewardTrackCell::Step;

    std::function<void(int step)> m_OnClaim; // the button of one that is ready
    std::function<void(int step)> m_OnTap;   // any card

    void SetSteps(const std::vector<Step>& steps); // their nodes are "step_1" …; again whenever a state changes
    RewardTrackCell& Cell(int step) const { return *m_Cells.at(size_t(step)); }
    void CentreOn(int step); // as far as the ends allow

    YmProgressBarImage& Bar() const { return *m_Bar; } // from the first stop to the last
    float PercentAt(int reached) const;                // it ends at the last of so many stops

private:
    std::vector<Ref<RewardTrackCell>> m_Cells;
    Child<ScrollView> _scrollRect{this, ""};
    Child<Node> _awardContent{this, "Viewport/Content"}, m_Line{this, "Viewport/Content/line"}, m_Pattern{this, "pattern"};
    Child<YmProgressBarImage> m_Bar{this, "Viewport/Content/line/fill"};
    Child<CanvasGroup> m_Viewport{this, "Viewport"};
    Child<Node> _loadingNode{this, "loading"};

    float PlaceOf(int step) const; // from the content's left end
    void GenerateAwards(int count);
    void ShowLoading(bool loading); // its words in place of the cards
    Task<> GenerateAwardsComplete(std::vector<Task<>> pictures);
};
