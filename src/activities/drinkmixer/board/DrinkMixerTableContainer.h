#pragma once
#include "activities/drinkmixer/board/BottleItem.h"
#include "activities/drinkmixer/board/MixerSounds.h"
#include "activities/drinkmixer/MixerRound.h"

// The table with a bottle of each colour. It shows those of the level that the round doesn't hold.
class DrinkMixerTableContainer final : public Component {
    COMPONENT(DrinkMixerTableContainer)
public:
    void SetBottleTouchedCallback(const BottleItem::Touched& touched) {
        for (BottleItem* bottle : GetNode()->FindAllIn<BottleItem>(Search::All)) bottle->SetTouchedCallback(touched);
    }
    BottleItem& GetBottleItemByColor(int color) const { return *GetNode()->Find(std::to_string(color))->Get<BottleItem>(); }

    // Gives those that aren't right yet. A bottle that was only placed keeps its gap.
    std::vector<BottleItem*> UpdateView(const MixerRound& round, const std::vector<int>& colors) {
        std::vector<BottleItem*> open;
        for (BottleItem* bottle : GetNode()->FindAllIn<BottleItem>(Search::All)) {
            const bool isOpen = std::ranges::count(colors, bottle->Color) && !std::ranges::count(round.entries, bottle->Color);
            bottle->GetNode()->SetActive(isOpen && !round.Holds(bottle->Color));
            if (isOpen) open.push_back(bottle);
        }
        for (size_t i = 0; i < open.size(); ++i) PlaceInRow(*open[i]->GetNode(), i, open.size());
        return open;
    }

    Task<> ShowInAnimation(MixerRound round, std::vector<int> colors) {
        YmKitchenSoundsManager::Play(MixerSounds::Hops);
        std::vector<Completion<bool>> hops;
        for (BottleItem* bottle : UpdateView(round, colors)) hops.push_back(bottle->PlayAnimation("bottle_in"));
        for (auto& hop : hops) co_await hop;
    }
};
