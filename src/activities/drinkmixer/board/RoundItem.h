#pragma once
#include "activities/drinkmixer/board/DrinkMixerStage.h"
#include "activities/drinkmixer/board/DrinkMixerTableContainer.h"

// The shelf of one round, with a stage for each colour.
class RoundItem final : public Component {
    COMPONENT(RoundItem)
public:
    // Its bottles are copies of the table's. `touched` hears of those that can still be taken back.
    void SetRecord(const MixerRound& record, const DrinkMixerTableContainer& table, const BottleItem::Touched& touched) {
        for (int entry : record.entries) {
            DrinkMixerStage& stage = AddStage(record.entries.size());
            stage.SetBottleItemTouchedCallback(touched);
            if (entry == MixerRound::Empty) continue;
            const int color = MixerRound::ColorOf(entry), mark = MixerRound::MarkOf(entry);
            if (mark == MixerRound::Wrong) stage.PlaceErrorIcon(color);
            else if (mark == MixerRound::Placed) stage.PlaceTemporaryBottle(table.GetBottleItemByColor(color).CopyInto(*GetNode()));
            else stage.PlaceBottle(table.GetBottleItemByColor(color).CopyInto(*GetNode()));
        }
    }

    Task<> CheckResult(MixerRound judged) {     // stage after stage
        constexpr float OneAfterAnother = 0.1f; // seconds
        std::vector<Task<>> stages;
        for (size_t i = 0; i < m_Stages.size(); ++i)
            stages.push_back(
                m_Stages[i]->CheckResult(MixerRound::MarkOf(judged.entries[i]) == MixerRound::Right, float(i) * OneAfterAnother));
        for (Task<>& stage : stages) co_await stage;
    }

    DrinkMixerStage& Stage(int index) const { return *m_Stages.at(size_t(index)); }
    DrinkMixerStage& StageOf(int color) const { // where that bottle stands
        return **std::ranges::find_if(m_Stages, [&](auto& stage) { return stage->Bottle && stage->Bottle->Color == color; });
    }

    std::vector<Ref<BottleItem>> GetBottleItems() const {
        std::vector<Ref<BottleItem>> bottles;
        for (auto& stage : m_Stages)
            if (stage->Bottle) bottles.push_back(stage->Bottle);
        return bottles;
    }

    std::vector<Ref<Node>> GetCorrectGuideNodes() const { return GuideNodes(&DrinkMixerStage::CorrectNode); }
    std::vector<Ref<Node>> GetErrorGuideNodes() const { return GuideNodes(&DrinkMixerStage::ErrorNode); }

private:
    std::vector<Ref<DrinkMixerStage>> m_Stages;

    DrinkMixerStage& AddStage(size_t stageCount) {
        Node* node = Copy(*GetNode()->Find("stage"), GetNode());
        node->SetName(fmt::format("stage_{}", m_Stages.size() + 1));
        PlaceInRow(*node, m_Stages.size(), stageCount);
        node->SetActive(true);
        DrinkMixerStage& stage = *m_Stages.emplace_back(node->Get<DrinkMixerStage>());
        stage.Bind(*node);
        return stage;
    }

    std::vector<Ref<Node>> GuideNodes(Node& (DrinkMixerStage::*mark)() const) const {
        std::vector<Ref<Node>> nodes;
        for (auto& stage : m_Stages)
            if (stage && std::invoke(mark, *stage).ActiveSelf()) nodes.emplace_back(stage->GuideNode());
        return nodes;
    }
};
