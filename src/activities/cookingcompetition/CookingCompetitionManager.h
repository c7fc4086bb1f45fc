#pragma once
#include "activities/leaderboard/CompetitionManager.h"
#include "foundation/core/YmSingleton.h"
#include "level/rules/Ym_FightActData.h"

inline constexpr Ym_FightActType Plates{1}; // its record in a level

// The Cooking Competition: dishes of won flag levels count. Nobody has to join; its board starts when the player meets it.
class CookingCompetitionManager final : public CompetitionManager, public YmSingleton<CookingCompetitionManager> {
public:
    CookingCompetitionManager()
        : CompetitionManager({.name = "CookingCompetition",
                              .board = 3001,
                              .clock = CompetitionKind::Clock::OfItsRow,
                              .keys = "KEY_COOKING_COMPETITION_",
                              .soundKey = "KEY_COOKING_COMPETITION_GIFTBOX_SOUND_PLAYED_PREFIX",
                              .activity = "kitchen_battle",
                              .source = ActivityRewardRow::Source::厨艺比拼活动获得,
                              .rankStage = 4}) {}

    void Meet() {
        if (!IsActAvailable() || Opened()) return;
        if (GetCurrentRankState() == YmLocRankState::正常) SetOpened(true); // only this mark was lost
        else StartLocalRank();
    }
    void IncreaseUserDishes(int dishCount) { AddScore(dishCount); }
};
