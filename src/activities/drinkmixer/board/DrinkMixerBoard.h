#pragma once
#include "activities/drinkmixer/board/RoundItem.h"
#include "activities/drinkmixer/DrinkMixerManager.h"
#include "engine/layout/ScrollView.h"
#include "engine/motion/Puppet.h"

// The juice bar: a shelf for each round, the latest at the bottom, the table of bottles below them, and the bartender.
// It shows what its page tells it. Every task also ends when the board is gone.
class DrinkMixerBoard final : public Component, public Bound {
    COMPONENT(DrinkMixerBoard)
public:
    BottleItem::Touched m_OnTableBottle, m_OnPlacedBottle; // set before it is shown

    void Show(const std::vector<MixerRound>& rounds, const std::vector<int>& colors);
    bool AtRest() const { return m_Flying == 0; }
    Task<> Place(int color, int stage);
    Task<> TakeBack(int color);

    Task<> OnCheckResuleFailed(MixerRound next, std::vector<int> colors); // the next round slides in
    Task<> OnCheckResuleSucceed();                                        // the bottles pour themselves out, and the bartender shakes
    Task<> ShowNextLevel(MixerRound round, std::vector<int> colors);

    Node* Table() const { return _tableContainer->GetNode(); }
    RoundItem& CurrentRound() const { return *_currentRoundItem; }

private:
    Ref<RoundItem> _currentRoundItem;
    int m_Flying = 0;
    Child<ScrollView> _scrollRect{this, "rounds"};
    Child<Node> _roundContainer{this, "rounds/Viewport/Content"}, m_RoundPattern{this, "round"};
    Child<DrinkMixerTableContainer> _tableContainer{this, "table"};
    Child<Node> _dumpPositons{this, "pouring"}, m_Air{this, "air"};
    Child<Puppet> _roleSkeleton{this, "bartender"};
    Child<Animator> _containerAnimator{this, "container"};

    void AddRoundItem(const MixerRound& round, float rise); // the earlier ones rise so far
    void FitRounds();
    Task<> SlideIn(MixerRound round, float rise, float seconds);
    Task<bool> Fly(Ref<BottleItem> bottle, glm::vec2 to, float scale, bool isUp);
    Task<> Hop(Ref<Node> bottle, int index);
    Task<> ShowBottlesFlyAnimation(std::vector<Ref<BottleItem>> bottles);
    Task<> Pour(Ref<BottleItem> bottle, int index);
    Task<> ShowContainerAndRoleAnimation();
};
