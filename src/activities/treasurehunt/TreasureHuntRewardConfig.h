#pragma once
#include "economy/booking/Reward.h"
#include "foundation/tables/Table.h"

// A prize of a hunt. The rows of one card and index are what the boxes of a round hold.
struct TreasureHuntRewardConfig {
    int id = 0, card_id = 0, phase = 0, index = 0;
    int diamond = 0, coin = 0;
    std::string props, avatarId;
    float probability = 0;
    std::string box_id; // the picture of the gift bag that holds all this; empty: it is one plain thing
    void Describe(Fields& f);

    ItemList PropsDictionary;
    std::vector<int> AvatarIds;
    void Derive();

    Reward Gift() const { return {.diamonds = diamond, .coins = coin, .items = PropsDictionary, .avatars = AvatarIds}; }
    bool IsGiftBag() const { return !box_id.empty(); }
    static std::string BagPicture(const std::string& boxId);
    std::string ToString() const; // for logs

    // A mark in the main save. A run doesn't use it: its prizes can be won again.
    bool IsAwardObtained() const;
    void SetAwardObtained() const;
    void ResetAwardStatus() const;
};

using HuntPrizes = std::vector<const TreasureHuntRewardConfig*>;
