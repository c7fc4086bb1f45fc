#pragma once
#include "economy/booking/Reward.h"
#include "engine/frame/Task.h"

class PropsItem;

// What one cell of a reward shows.
struct RewardObject {
    enum class Kind { Diamonds, Coins, Score, Items, Avatars };

    Kind mKind;
    int mRewardID = 0; // of an item or avatar
    int mCount = 0;

    static std::vector<RewardObject> Of(const Reward& reward, std::initializer_list<Kind> order); // other kinds get no cell
    static std::string BuildFilePath(int avatarId);                                               // the key of its picture

    bool IsItem() const { return mKind == Kind::Items && Reward::Item(mRewardID) != Reward::UnlimitedLives; }
    Task<> Fill(PropsItem& cell, int world) const;
};
