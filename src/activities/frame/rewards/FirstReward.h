#pragma once
#include "economy/rewards/RewardObject.h"
#include "ui/widgets/PropsItem.h"

#include <optional>

// One cell stands for a whole reward: its currency, and without any its first item.
struct FirstReward {
    enum Prefer { Diamonds, Coins }; // when it has both

    static std::optional<RewardObject> Of(const Reward& reward, Prefer prefer = Diamonds) {
        using Kind = RewardObject::Kind;
        auto all = prefer == Diamonds ? RewardObject::Of(reward, {Kind::Diamonds, Kind::Coins, Kind::Items})
                                      : RewardObject::Of(reward, {Kind::Coins, Kind::Diamonds, Kind::Items});
        return all.empty() ? std::nullopt : std::optional(all.front());
    }
    // An empty reward leaves the cell as it is.
    static Task<> Show(PropsItem& cell, Reward reward, Prefer prefer = Diamonds) {
        if (auto first = Of(reward, prefer)) co_await first->Fill(cell, reward.world);
    }
};
