#pragma once
#include "activities/chefspass/GoldenTicketManager.h"
#include "activities/chefspass/pages/GoldenTicketRewardItem.h"
#include "engine/layout/ScrollView.h"
#include "ui/widgets/YmTweenProgressBar.h"

// Both rows of cards and the bar below them, on the page's scroll view. A card lights up only once the bar has passed it.
class GoldenTicketTrack final : public Component, public Bound {
    COMPONENT(GoldenTicketTrack)
public:
    void GenerateAwards(const std::function<void(GoldenTicketRewardItem&)>& tapped);
    void UpdateView();
    Task<> CatchUp(); // from where the last visit ended
    Task<> Sweep();   // from the last prize back to the first
    void ScrollToStart() { ScrollTo(0); }
    GoldenTicketRewardItem& FirstCard() const { return *_goldenTicketRewardItems.front(); }
    Listeners<glm::vec2>& OnMoved() const { return _scrollRect->m_OnMoved; }

private:
    std::vector<Ref<GoldenTicketRewardItem>> _goldenTicketRewardItems;
    int m_Passed = 0; // the last tier that the bar has passed

    Child<ScrollView> _scrollRect{this, ""};
    Child<Node> m_Content{this, "Viewport/Content"};
    Child<Node> _freeAwardContent{this, "Viewport/Content/awards_free"}, _freeItemPrefab{this, "Viewport/Content/awards_free/FreeItem"};
    Child<Node> _goldenAwardContent{this, "Viewport/Content/awards_golden"};
    Child<Node> _goldenItemPrefab{this, "Viewport/Content/awards_golden/GoldenItem"};
    Child<YmTweenProgressBar> _progress{this, "Viewport/Content/bar/inside"};

    void UpdateCard(GoldenTicketRewardItem& item, bool bought) const;
    void PassTier();
    float PlaceOf(int tier) const; // of the content, with that tier in the middle
    float RightEnd() const;
    void ScrollTo(float x);
};
