#pragma once
#include "activities/drinkmixer/DrinkMixerConfig.h"
#include "activities/drinkmixer/MixerRound.h"
#include "foundation/core/YmSingleton.h"
#include "userdata/saves/SavedGroup.h"

#include <optional>

class PopupDataConfig;

// The Drink Mixer: each level hides an order of bottles, and won levels pay the bottles to guess it with. It lies in the main save.
class DrinkMixerManager final : public YmSingleton<DrinkMixerManager> {
public:
    static constexpr int LastLevel = 15, MinutesForLeftovers = 15;
    static constexpr const char* KEY_DM_GUIDE_FLAG = "KEY_DM_GUIDE_FLAG"; // the rules are still to be shown

    // What a check has saved and paid.
    struct Verdict {
        MixerRound judged;
        std::optional<Receipt> level;    // all were right
        std::optional<Receipt> finalBox; // and that ended the run,
        int leftovers = 0;               // with so many bottles in hand,
        std::optional<Receipt> lives;    // which turned into these
    };

    static PopupDataConfig* Row();
    bool IsActAvailable() const;
    bool IsActivityFinished() const;
    bool IsMainPopupDisplayed() const { return m_Run.introduced; } // the entry popup, in this run
    void SetMainPopupDisplayed(bool displayed) { m_Run.introduced = displayed; }
    void ResetAllData() { m_Run.Reset(); }
    void ReportShown();

    // ---- levels
    const std::vector<DrinkMixerConfig>& RewardConfigs() const;
    int GetCurrentUserLevel() const { return std::clamp<int>(m_Run.level, 1, LastLevel); }
    const DrinkMixerConfig* GetCurrentMixConfig() const;
    const DrinkMixerConfig* GetFinalMixConfig() const;
    void IncreaseUserLevel();

    // ---- bottles
    int GetCurrentUserScore() const { return m_Run.bottles; }
    int GetCurrentLevelScore(bool isDifficultLevel) const; // what the next won level pays
    void IncreaseUserScore(int score) { m_Run.bottles = std::max(0, m_Run.bottles + score); }
    void ClearUserScore() { m_Run.bottles = 0; }
    void SetFailedFlag(bool failed) { m_Run.failed = failed; }

    // ---- rounds; each move is saved as one step
    void BeginLevel();                                  // hides its order, when it has no rounds, or none that make sense
    std::vector<MixerRound> GetUserRoundRecord() const; // an empty one until it has begun
    MixerRound GetLatestRoundRecord() const { return GetUserRoundRecord().back(); }
    std::vector<int> GetCurrentColorTarget() const;
    std::optional<int> Place(int color); // on the first empty stage, counted from 0; none: it can't be
    bool TakeBack(int color);
    std::optional<Verdict> Check(); // none: the round isn't full, or nothing could be saved

private:
    struct : SavedGroup {
        Saved<bool> introduced{this, "KEY_DM_MAIN_DISPLAYED"}, rulesDue{this, KEY_DM_GUIDE_FLAG, true}, failed{this, "KEY_DM_NORMAL_SCORE"};
        Saved<int> level{this, "KEY_DM_LEVEL", 1}, bottles{this, "KEY_DM_USER_SCORE"};
        Saved<std::string> target{this, "KEY_DM_COLOR_TARGET"};
        Saved<int> rounds{this, "KEY_DM_STEP"};
        SavedEach<std::string> round{this, "KEY_DM_STEP_RECORD"}; // from 1
    } m_Run;

    void SaveUserRoundRecord(const MixerRound& round);
    void AddUserRoundRecord(const MixerRound& round);
    void ClearUserRoundRecord();
    bool SaveMove(const MixerRound& round, int bottles);
    std::vector<MixerRound> StoredRounds() const; // none when they make no sense
    bool MakeSense(const std::vector<MixerRound>& rounds, const std::vector<int>& colors) const;
    void PassLevel(Verdict& verdict, bool runs);
};

inline DrinkMixerManager& Mixer() { return DrinkMixerManager::Instance(); }
