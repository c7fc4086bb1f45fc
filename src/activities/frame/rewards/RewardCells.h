#pragma once
#include "economy/rewards/RewardObject.h"
#include "ui/widgets/PropsItem.h"

// Rewards that lie on a page, and fly to the bar from there.
struct RewardCells {
    using Cells = std::vector<Ref<PropsItem>>;

    static PropsItem& Add(const Node& pattern, Node& row);
    // Replaces what the row holds by copies of the pattern.
    static Cells Lay(const Node& pattern, Node& row, const Reward& reward, std::initializer_list<RewardObject::Kind> order);
    // Brings the bar in, and leaves it there. The caller keeps BarHolds::Freeze(receipt) until this has ended.
    static Task<> Collect(Cells cells, bool hideCells);
};
