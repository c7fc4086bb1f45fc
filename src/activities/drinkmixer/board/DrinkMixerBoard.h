#pragma once
#include "activities/drinkmixer/board/DrinkMixerStage.h"
#include "activities/drinkmixer/DrinkMixerManager.h"
#include "engine/layout/ScrollView.h"
#include "engine/motion/Puppet.h"

// The juice bar: a shelf for each round, the latest at the bottom, the table of bottles below them, and the bartender.
// It shows what its page tells it. Every task also ends when the board is gone.
class DrinkMixerBoard final : public Component, public Bound {
    COMPONENT(DrinkMixerBoard)
public:
    std::function<void(int color)> m_OnTableBottle, m_OnPlacedBottle;

    void Show(const std::vector<MixerRound>& rounds, const std::vector<int>& colors);
    bool AtRest() const { return m_Flying == 0; }
    Task<> Place(int color, int stage);
    Task<> TakeBack(int color);

    Task<> ShowResult(MixerRound judged);
    Task<> ShowNextRound(MixerRound round, std::vector<int> colors);
    Task<> MixDrink(); // the bottles pour themselves out, and the bartender shakes
    Task<> ShowNextLevel(MixerRound round, std::vector<int> colors);

    Node* Table() const { return _tableContainer; }
    std::vector<Ref<Node>> GuideNodes(const MixerRound& judged, MixerRound::Mark mark) const;

private:
    std::vector<Ref<DrinkMixerStage>> m_Stages; // of the latest round
    int m_Flying = 0;
    Child<ScrollView> _scrollRect{this, "rounds"};
    Child<Node> _roundContainer{this, "rounds/Viewport/Content"}, m_RoundPattern{this, "round"}, m_StagePattern{this, "stage"};
    Child<Node> _tableContainer{this, "table"}, _dumpPositons{this, "pouring"}, m_Air{this, "air"};
    Child<Puppet> _roleSkeleton{this, "bartender"};
    Child<Animator> _containerAnimator{this, "container"};

    BottleItem& GetBottleItemByColor(int color) const;
    void AddRoundItem(const MixerRound& round, float rise); // the earlier ones rise so far
    void FitRounds();
    void Stand(BottleItem& bottle, DrinkMixerStage& stage); // so that it can be taken back
    std::vector<BottleItem*> LayTable(const MixerRound& round, const std::vector<int>& colors);
    Task<> SlideIn(MixerRound round, float rise, float seconds);
    Task<> ShowInAnimation(MixerRound round, std::vector<int> colors);
    Task<bool> Fly(Ref<BottleItem> bottle, glm::vec2 to, float scale, bool isUp);
    Task<> Hop(Ref<Node> bottle, int index);
    Task<> Pour(Ref<BottleItem> bottle, int index);
};
