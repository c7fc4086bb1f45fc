#pragma once
#include "activities/drinkmixer/board/DrinkMixerStage.h"
#include "activities/drinkmixer/board/DrinkMixerTableContainer.h"

// The shelf of one round, with a stage for each colour.
class RoundItem final : public Component {
    COMPONENT(RoundItem)
public:
    // Its bottles are copies of the table's. `touched` hears of those that can still be taken back.
    void SetRecord(const MixerRound& record, const DrinkMixerTableContainer& table, const BottleItem::Touched& touched);
    Task<> CheckResult(MixerRound judged); // stage after stage

    DrinkMixerStage& Stage(int index) const { return *m_Stages.at(size_t(index)); }
    DrinkMixerStage& StageOf(int color) const; // where that bottle stands
    std::vector<Ref<BottleItem>> GetBottleItems() const;
    std::vector<Ref<Node>> GetCorrectGuideNodes() const { return GuideNodes(&DrinkMixerStage::CorrectNode); }
    std::vector<Ref<Node>> GetErrorGuideNodes() const { return GuideNodes(&DrinkMixerStage::ErrorNode); }

private:
    std::vector<Ref<DrinkMixerStage>> m_Stages;

    DrinkMixerStage& AddStage(size_t stageCount);
    std::vector<Ref<Node>> GuideNodes(Node& (DrinkMixerStage::*mark)() const) const;
};
