#pragma once
#include "economy/booking/Reward.h"
#include "foundation/tables/Table.h"

#define PASS_TRACKS(X) X(免费, 101) /* free */ X(付费, 102) /* golden */
NAMED_ENUM(Enum_GoldenTicketRewardConfig_RewardType, PASS_TRACKS)
using PassTrack = Enum_GoldenTicketRewardConfig_RewardType;

// A card of the pass: one tier on one track.
struct GoldenTicketRewardConfig {
    static constexpr int LastTier = 35;

    int id = 0, acitivtyId = 0;
    int level = 0; // its tier
    int score = 0; // tickets from the tier before; only those of free rows count
    PassTrack RewardType_enum = PassTrack::免费;
    int diamond = 0, coin = 0;
    std::string props, avatarId;
    void Describe(Fields& f);

    ItemList PropsDictionary;
    std::vector<int> AvatarIds;
    void Derive();

    bool IsGolden() const { return RewardType_enum == PassTrack::付费; }
    bool IsGiftBox() const; // the last golden card, for who has its avatar from an earlier month
    Reward Gift() const;    // what a claim pays
    Reward Leftover() const { return {.diamonds = diamond, .coins = coin, .items = PropsDictionary}; } // and the month's end
    int GetAwardCount() const;

    bool IsAwardObtained() const;
    void SetAwardObtained(bool obtained) const;
};

// What a box beyond the last tier may hold.
struct GoldenTicketFinalRewardConfig {
    int id = 0;
    int count = 0; // so many of each full round of draws fall on it
    int diamond = 0, coin = 0;
    std::string props;
    int bill = 0, decorationId = 0; // the pass pays neither
    void Describe(Fields& f);

    ItemList PropsDictionary;
    void Derive();

    Reward Gift() const { return {.diamonds = diamond, .coins = coin, .items = PropsDictionary}; }
};
