#pragma once
#include "activities/season/SeasonActivityRewardConfig.h"
#include "activities/season/SeasonTheme.h"
#include "economy/services/SeasonStars.h"
#include "engine/frame/Task.h"
#include "foundation/core/YmSingleton.h"
#include "userdata/saves/SavedGroup.h"

struct DecorationConfig;
class PopupDataConfig;
struct ShopDataConfig;

// The season that the save holds: its theme and first day, stars, score, gift boxes and packs. A win is a star. Where there is
// something to mend, spent stars become the score that opens the boxes; elsewhere each win does at once.
class SeasonActivityDataManager final : public YmSingleton<SeasonActivityDataManager>, public SeasonStars {
public:
    using Gifts = std::vector<const SeasonActivityRewardConfig*>;
    static constexpr const char* SeasonActivityActivityGuideKey = "SeasonActivityActivityGuideKey";
    static constexpr std::string_view PackProducts = "com.pomelune.holidayoffer";
    static constexpr int LowPacks[] = {1200058, 1200059}, HighPacks[] = {1200060, 1200061};

    struct : SavedGroup {
        Saved<std::int64_t> firstDay{this, "KEY_SEASON_ACTIVITY_FIRST_DAY"}; // 0: no season is held
        Saved<int> stars{this, "KEY_SEASON_ACTIVITY_USER_STAR"}, score{this, "KEY_SEASON_ACTIVITY_USER_SCORE"};
        Saved<int> phase{this, "KEY_SEASON_ACTIVITY_PHASE", 1};
        Saved<bool> introduced{this, "KEY_SEASON_ACTIVITY_POPUP_DISPLAYED"}, packsBought{this, "KEY_DOUBLE_PACK_PURCHASED"};
        Saved<bool> highPacks{this, "KEY_SEASON_ACTIVITY_SHOW_HIGH_PACK_FLAG_KEY"};
        Saved<bool> rulesDue{this, SeasonActivityActivityGuideKey, true};
    } m_Season;

    Listeners<> OnStarValueChangedAction;
    int ActivityCollectAnimationScore = 0; // gained since the scene last showed a token drop
    int NewStars = 0;                      // won since it last showed its signs

    // ---- whose data these are. A row is a season's, or that of its pack.
    std::string CurrentSeasonActivityName() const; // of the last one that began, also after its reset
    const SeasonTheme& Theme() const;
    PopupDataConfig* Row() const; // while the held season runs
    bool Holds(const PopupDataConfig& row) const;
    bool Begin(const PopupDataConfig& row);  // in place of another; false while that one owes a box or a place
    Task<> Join(const PopupDataConfig& row); // pays those first
    bool IsOver() const;
    Task<> Settle(); // pays the boxes that are due, shows the ranking, and resets once nothing is owed
    void ResetData();

    static bool InDates(const PopupDataConfig& row); // its rows are never marked finished
    static bool IsTrailerMode(const PopupDataConfig& row);
    static int GetTrailerDays(const PopupDataConfig& row);

    // ---- stars, score and levels
    bool CanBeDecorated() const;
    int GetCurrentUserStar() const override { return m_Season.stars; }
    int GetCurrentUserScore() const { return m_Season.score; }
    int GetCurrentPhase() const { return m_Season.phase; } // 2 once all boxes are open
    int GetCurrentPassLevelCount() const { return GetCurrentUserStar() + GetCurrentUserScore(); }
    int GetTotalNormalLevel() const;
    int GetUserFightLevel() const;                                                           // endless ones count from 1 again
    bool NeedAddStar() const { return GetCurrentPassLevelCount() <= GetTotalNormalLevel(); } // asked after the win is booked
    bool IsEndlessMode() const { return GetCurrentPhase() > 1 || GetCurrentPassLevelCount() >= GetTotalNormalLevel(); }
    bool NeedShowCurrencyStarBar() const { return CanBeDecorated() && GetCurrentPhase() < 2; }
    void IncreaseCurrentUserStar(int starNum);
    bool NeedCollectAnimation() const { return ActivityCollectAnimationScore > 0; }
    void CompleteCollectAnimation() { ActivityCollectAnimationScore = 0; }
    bool Fix(const DecorationConfig& cfg); // stars, score and record as one. False: not on offer, too few stars, or not saved

    // ---- gift boxes
    static Gifts GetRewardConfigs(std::string_view theme);
    Gifts GetRewardConfigs() const { return GetRewardConfigs(CurrentSeasonActivityName()); }
    int GetNotObtainedDiamondCount(const PopupDataConfig& row) const;
    bool IsAllAwardObtained() const;
    bool ExsitNotObtainedAward() const;                        // one is due
    void MarkObtained(const SeasonActivityRewardConfig& gift); // inside its booking

    // ---- the double pack
    bool NeedShowHighPricePack() const; // decided when the season begins, by a purchase in the last seven days
    std::vector<const ShopDataConfig*> GetDisplayedDoublePacks() const; // those left to buy, the largest discount first
    std::vector<int> GetHighPricePackAvatarReward() const;

private:
    PopupDataConfig* HeldRow() const; // over or not
    bool OwesRanking() const;
    bool Owes() const { return ExsitNotObtainedAward() || OwesRanking(); }
    std::optional<Receipt> PayDueBoxes(); // as one
    void IncreaseCurrentUserScore(int score);
    void TellStarsChanged();
};

inline SeasonActivityDataManager& Season() { return SeasonActivityDataManager::Instance(); }
