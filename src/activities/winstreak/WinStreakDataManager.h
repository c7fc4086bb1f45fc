#pragma once
#include "activities/winstreak/StreakKind.h"
#include "userdata/saves/SavedGroup.h"

class PopupDataConfig;

// The rules and the save of one streak. It remembers nothing: make one wherever it is needed.
class WinStreakDataManager {
    const StreakKind& m_Kind;

    bool Is(StreakType type) const { return m_Kind.type == type; }
    std::string Key(std::string_view prefix) const { return std::string(prefix) + TextOf(m_Kind.type); }

public:
    using Row = const WinStreakConfig*;
    using Rows = std::vector<Row>;
    struct Standing {
        int phase = 1, wins = 0; // in a row, since the phase began
        bool operator==(const Standing&) const = default;
    };

    Saved<bool> m_Introduced{Key("KEY_WINSTREAK_ACTIVITY_DISPLAYED")}; // in this run
    SavedGroup m_Shown;                                                // what its page showed last
    Saved<float> m_Percent{&m_Shown, Key("KEY_LAST_WINSTREAK_PROGRESS")};
    Saved<bool> m_BarIsOld{&m_Shown, Key("KEY_SHOW_WINSTREAK_REFRESH_ANIMATION"), true}; // that of the first phase
    Saved<float> m_Dark{"KEY_LAST_MUSIC_MAIN_BAR_PROGRESS", 1};                          // how much of the festival's stage

    explicit WinStreakDataManager(StreakType activityType) : m_Kind(StreakKind::Of(activityType)) {}
    const StreakKind& Kind() const { return m_Kind; }

    // ---- its rows, by phase and level; phase 0 is the current one
    Rows GetActivityData() const;
    Rows GetPhaseActivityData(int phase = 0) const;
    int GetTotalWinCountBeforePhase(int phase) const;

    // ---- how far it is
    Standing Now() const { return {GetCurrentActivityPhase(), Wins()}; }
    int GetCurrentActivityPhase() const; // one that the table has
    int Wins() const;
    int WinsOfPhase(int phase) const;                        // all that it took, for one that is passed
    int GetCurrentActivityLevelOfPhase(int phase = 0) const; // its reached rows
    int GetCurrentActivityLevel(int phase = 0) const;        // and the rows of the phase before

    // ---- results
    void CountWin(); // inside the win's booking
    void Break();    // the phase and the reached gifts stay, opened or not
    void SetStanding(Standing standing);

    // ---- gifts
    bool HasGifts() const { return !Is(StreakType::冰激凌挑战); } // to fetch; the ice cream pays with the win
    bool isAwardAvailable(const WinStreakConfig& row) const;      // it is reached
    Row Due() const;                                              // the first that is reached and not claimed
    Row GetAvailableAward() const;                                // the first that isn't claimed
    bool ExsitNotObtainedAward() const { return Due(); }
    bool IsAllAwardObtained() const { return !GetAvailableAward(); }
    int GetRewardUnObtainedLowestPhase() const;
    Rows GetUnObtainedLowestPhaseData() const { return GetPhaseActivityData(GetRewardUnObtainedLowestPhase()); }
    bool IsLastGift(const WinStreakConfig& row) const;
    std::optional<Receipt> Claim(const WinStreakConfig& row, PopupDataConfig& event); // the last one finishes the event in the same step

    Row GetCurrentIceCreamRewards() const; // the highest that is reached
    static std::optional<Receipt> processReward(const WinStreakConfig& row, const Booking::Marks& marks = {}); // whatever its flag says

    // ---- resets
    void NewRun();
    void ResetAwardStatus(); // and what was shown of them
    void ResetPhaseData();   // back to the last gift of this phase; cake and ice cream to no wins

private:
    void CheckWinPhase();
    void procressIceCreamRewards();
};
