#pragma once
#include "activities/drinkmixer/board/BottleItem.h"
#include "activities/drinkmixer/MixerRound.h"

// The table with a bottle of each colour. It shows those of the level that the round doesn't hold.
class DrinkMixerTableContainer final : public Component {
    COMPONENT(DrinkMixerTableContainer)
public:
    void SetBottleTouchedCallback(const BottleItem::Touched& touched);
    BottleItem& GetBottleItemByColor(int color) const { return *GetNode()->Find(std::to_string(color))->Get<BottleItem>(); }

    std::vector<BottleItem*> UpdateView(const MixerRound& round, const std::vector<int>& colors); // gives those that aren't right yet
    Task<> ShowInAnimation(MixerRound round, std::vector<int> colors);
};
