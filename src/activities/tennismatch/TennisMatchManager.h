#pragma once
#include "activities/leaderboard/CompetitionManager.h"
#include "foundation/core/YmSingleton.h"

// The Tennis Match: blue levels won in a row bring more and more balls. The player joins, and the first win starts the board.
class TennisMatchManager final : public CompetitionManager, public YmSingleton<TennisMatchManager> {
public:
    TennisMatchManager();

    bool IsUserStartTennisMatch() const { return m_Joined; }
    void SetUserStartTennisMatch(bool start) { m_Joined = start; }
    bool Plays() const { return IsActAvailable() && IsUserStartTennisMatch(); }
    void IncreaseUserScore(int score = 0); // 0: a win's
    void ResetData() override;

    // ---- the multiplier: balls for the next win
    int GetUserLevel() const { return Multiplier(m_Level); }
    void IncreaseUserLevel();
    void ResetUserLevel();

    // ---- what page and icon showed last
    int GetLastMainPageUserLevel() const { return Multiplier(m_LevelOnPage); }
    void UpdateLastMainPageUserLevel(int level) { m_LevelOnPage = level; }
    int GetLastFloatUserLevel() const { return Multiplier(m_LevelOnIcon); }
    void UpdateLastFloatUserLevel(int level) { m_LevelOnIcon = level; }
    int GetActivityCollectCount() const override { return m_Collected; } // saved, unlike the others'
    void SetActivityCollectCount(int count) override { m_Collected = count; }

    std::optional<Receipt> ClaimLives(); // half an hour without limit, once in a match

private:
    Saved<bool> m_Joined{&m_Record, Key("STARTED")}, m_LivesTaken{&m_Record, Key("REWARD_OBTAINED")};
    Saved<int> m_Level{&m_Record, Key("LEVEL")}, m_Collected{&m_Record, Key("COLLECT_COUNT")};
    Saved<int> m_LevelOnPage{&m_Record, Key("LAST_LEVEL_MAIN")}, m_LevelOnIcon{&m_Record, Key("LAST_LEVEL_FLOAT")};

    static int Multiplier(int saved);
};

inline TennisMatchManager& Tennis() { return TennisMatchManager::Instance(); }
