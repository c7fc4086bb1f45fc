#pragma once
#include "activities/leaderboard/CompetitionManager.h"
#include "foundation/core/YmSingleton.h"

// The Tennis Match: blue levels won in a row bring more and more balls. The player joins, and the first win starts the board.
class TennisMatchManager final : public CompetitionManager, public YmSingleton<TennisMatchManager> {
public:
    TennisMatchManager();

    bool IsUserStartTennisMatch();
    void SetUserStartTennisMatch(bool start);
    bool Plays() { return IsActAvailable() && IsUserStartTennisMatch(); }
    void IncreaseUserScore(int score = 0); // 0: a win's
    void ResetData() override;

    // ---- the multiplier: balls for the next win
    int GetUserLevel();
    void IncreaseUserLevel();
    void ResetUserLevel();

    // ---- what page and icon showed last
    int GetLastMainPageUserLevel();
    void UpdateLastMainPageUserLevel(int level);
    int GetLastFloatUserLevel();
    void UpdateLastFloatUserLevel(int level);
    int GetActivityCollectCount() override; // saved, unlike the others'
    void SetActivityCollectCount(int count) override;

    std::optional<Receipt> ClaimLives(); // half an hour without limit, once in a match

private:
    bool TennisMatchRewardObtained();
    void SetTennisMatchRewardObtained(bool obtained);
    int ReadLevel(std::string_view key);
};

inline TennisMatchManager& Tennis() { return TennisMatchManager::Instance(); }
