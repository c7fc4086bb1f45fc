#pragma once
#include "activities/leaderboard/board/YmLocRankData.h"
#include "activities/leaderboard/RankingRewardConfig.h"
#include "economy/icons/Competition.h"
#include "engine/frame/DateTime.h"
#include "userdata/saves/SavedGroup.h"
#include "userdata/saves/SavedStamp.h"

#include <set>

// What tells one competition from another; each has its line in its own folder.
struct CompetitionKind {
    enum class Clock {
        OfItsRow,     // the board's time is that of the row's round, however late the player comes
        FromItsStart, // it runs for the hours of its CDRank row
    };

    const char* name; // of its popup row
    int board;
    Clock clock;
    const char* keys;               // in the main save: "KEY_TENNIS_", before "OPENED" and the others
    const char* soundKey = nullptr; // with phases: before a row's id, whether its box has chimed

    // ---- for analytics; without a name nothing is told
    const char* activity = nullptr;
    ActivityRewardRow::Source source{};
    const char* rankAction = "get_resource";
    int rankStage = 0; // that of the final reward; 0: the phases reached
};

// The rules and saves of a competition. An event derives its own, as a YmSingleton, for what differs.
class CompetitionManager {
public:
    using Rewards = std::vector<const RankingRewardConfig*>; // in the table's order

    const CompetitionKind Kind;

    explicit CompetitionManager(const CompetitionKind& kind);
    virtual ~CompetitionManager() = default;
    static CompetitionManager* Of(std::string_view name); // among those that were used

    // ---- its time
    virtual std::string Name() const { return Kind.name; }
    PopupDataConfig* Row() const;
    virtual bool KnowsTime() const; // the clock is settled
    bool IsActAvailable() const;    // never while it is unknown,
    bool IsRoundOver() const;       // nor this
    virtual bool IsOver() const;    // it is to be settled
    std::optional<DateTime> GetOpenTime() const;
    std::int64_t SecondsSinceOpened() const { return m_OpenedAt.Age(); }

    // ---- its board
    virtual int GetCurrentRankId() const { return Kind.board; } // 0: none now
    virtual bool Opened() const;
    void SetOpened(bool opened) { m_Opened = opened; }
    virtual void StartLocalRank(); // and is opened, as one step
    bool MendBoard();              // one that was lost in mid-round begins anew; false when there is nothing to mend
    YmLocRankState GetCurrentRankState() const;
    std::vector<YmLocRankDataAI> GetRankData() const; // by place; empty without a board
    std::optional<YmLocRankDataAI> GetPlayerRankData() const;
    int GetCurrentUserRanking() const { return GetPlayerRankData().value_or(YmLocRankDataAI{}).Rank; } // 0 without a board
    int GetUserScore() const { return GetPlayerRankData().value_or(YmLocRankDataAI{}).Score; }
    void Advance();            // its rivals move with the clock, and its time may be up; every few seconds
    bool AddScore(int points); // false: the board doesn't run, and they are lost
    static std::string NameOf(const YmLocRankDataAI& entry);

    // ---- its rewards
    Rewards RankingRewardConfigs() const { return RowsOf(Enum_RankingRewardConfig_RewardType::排名奖励); }
    Rewards PhaseRewardConfigs() const { return RowsOf(Enum_RankingRewardConfig_RewardType::阶段奖励); }
    const RankingRewardConfig* RewardOfPlace(int place) const;
    int RankingRewardThreshold() const;  // the worst place that earns one
    virtual int GetCurrentPhase() const; // how many are reached
    bool IsOwed(const RankingRewardConfig& phase) const;
    bool ExsitNotObtainedAward(bool checkRankingReward = true) const;
    std::optional<Receipt> ClaimPhase(const RankingRewardConfig& phase); // none: it isn't owed, or wasn't saved
    // Pays what is owed and resets, as one booking. The receipt is the place's, and may be empty; none: no board, or not saved.
    std::optional<Receipt> Settle();
    virtual void ResetData(); // forgets the record
    void Report(const char* action, int stage) const;

    // ---- what its page and icon showed last
    std::string GuideKey() const { return Key("ACTIVITY_GUIDE"); }
    int GetLastUserRank() const { return m_LastRank; }
    void UpdateLastUserRank(int rank) { m_LastRank = rank; }
    float GetRankingLastProgress(std::string_view suffix = {}) const { return m_Progress[suffix]; } // -1: none yet
    void UpdateRankingLastProgress(float progress, std::string_view suffix = {}) { m_Progress[suffix] = progress; }
    void ClearProgressRecord() { m_Progress.Reset(); }
    bool HasAchieveSoundPlayed(int rewardId) const { return m_Chimed[rewardId]; }
    void SetAchieveSoundPlayed(int rewardId) { m_Chimed[rewardId] = true; }
    virtual int GetActivityCollectCount() const { return ActivityCollectCount; } // the last win's points
    virtual void SetActivityCollectCount(int count) { ActivityCollectCount = count; }
    void Forget() { ActivityCollectCount = 0; }

protected:
    std::string Key(std::string_view name) const { return std::string(Kind.keys).append(name); }

    static constexpr auto TimePattern = "yyyyMMddHHmmss";

    SavedGroup m_Record; // all that belongs to a round; an event adds its own values
    Saved<bool> m_Opened{&m_Record, Key("OPENED")};
    Saved<std::string> m_OpenTime{&m_Record, Key("REAL_OPEN_TIME")};
    const SavedStamp m_OpenedAt{Key("REAL_OPEN_TIME"), TimePattern}; // its true age
    Saved<int> m_Hours{&m_Record, Key("HOURS")}, m_LastRank{&m_Record, Key("LAST_USER_RANK")};
    SavedEach<float> m_Progress{&m_Record, Key("PROGRESS"), -1};
    SavedEach<bool> m_Chimed{&m_Record, Kind.soundKey ? Kind.soundKey : Key("SOUND_PLAYED")};

    std::optional<DateTime> ReadDate(const std::string& text, std::string_view pattern) const;
    virtual void OnSettled(); // inside the booking, before the reset: its row's round is over

private:
    int ActivityCollectCount = 0;
    mutable std::set<std::string> m_NoDates; // a stored one that makes no sense is logged once

    Rewards RowsOf(Enum_RankingRewardConfig_RewardType type) const;
    DateTime BoardTime() const;
    const YmLocRankData* Board() const;
};
