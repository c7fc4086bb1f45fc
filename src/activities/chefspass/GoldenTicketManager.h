#pragma once
#include "activities/chefspass/GoldenTicketRewardConfig.h"
#include "foundation/core/YmSingleton.h"
#include "userdata/saves/SavedGroup.h"

#include <optional>

class PopupDataConfig;
struct ShopDataConfig;

// The Chef's Pass: won levels bring tickets, which climb 36 tiers on a free and a golden track, and fill boxes beyond them.
// All of it lies in the main save, and nothing of that is remembered here.
class GoldenTicketManager final : public YmSingleton<GoldenTicketManager> {
public:
    using Card = GoldenTicketRewardConfig;
    static constexpr int MAX_GIFT_BOX_COUNT = 20, GIFT_BOX_COST = 100;
    static constexpr std::string_view ProductId = "com.pomelune.savoraticket.599";
    static constexpr const char* GuideKey = "GoldenTicketActivityGuideKey"; // this month's rules are still to be shown

    // Where the page's bar and track came to rest.
    struct Seen {
        float barPercent = 0, scrollX = 0;
    };

    Listeners<> OnChanged; // a card has become ready, or was taken

    // ---- the month
    static PopupDataConfig* Row();
    int CurrentActivityId() const;
    void KeepActivity();                          // a pass that has begun looks the same until it ends
    std::string Key(std::string_view page) const; // of a template of this month's pass
    bool IsActAvailable() const;
    bool IsMainPopupDisplayed() const { return m_Month.introduced; }
    void SetMainPopupDisplayed(bool displayed) { m_Month.introduced = displayed; }
    bool LevelsPay() const { return IsActAvailable() && IsMainPopupDisplayed(); }
    int MonthsPast() const; // since it began; 0 without the server's time
    bool OwesCards() const; // when it is over: what was forgotten, in the next month only, or however late to its buyer

    // ---- the golden track
    static ShopDataConfig* Product();
    bool IsGoldenTicketPackPurchased() const;
    Reward Welcome() const;     // what comes with the purchase: golden tier 0
    void OpenGoldenTrack();     // inside that delivery
    bool IsBoughtAhead() const; // its order came too late for this pass, and counts for the next

    // ---- tickets and tiers
    int GetCurrentUserScore() const { return m_Tiers.score; }
    void IncreaseScore(int score, bool isDifficultLevel); // and levels of that kind are worth their most again
    int MaxScore() const;
    int GetTotalScoreByLevel(int tier) const;
    int GetRewardTargetScoreByLevel(int tier) const { return GetTotalScoreByLevel(tier) - GetTotalScoreByLevel(tier - 1); }
    int GetCurrentActLevel() const; // the highest tier that is reached
    int GetNextScoreLevel() const { return std::min(GetCurrentActLevel() + 1, Card::LastTier); }
    int ScoreInTier() const; // beyond the last one: what no box has used up

    // ---- what a level is worth
    int GetCurrentLevelScore(bool isDifficultLevel) const { return isDifficultLevel ? m_Tiers.hardLevel : m_Tiers.normalLevel; }
    int GetReduceCurrentLevelScore(bool isDifficultLevel) const;
    void ReduceCurrentLevelScore(bool isDifficultLevel);
    void ResetLevelScore(bool isDifficultLevel);

    // ---- cards
    std::vector<const Card*> GetCurrentActivityRewardConfigs() const; // by id
    const Card* GetRewardCfgByLevel(PassTrack track, int tier) const;
    bool isAwardAvailable(const Card& card) const { return GetCurrentUserScore() >= GetTotalScoreByLevel(card.level); }
    std::vector<const Card*> GetAllUnObtainedAwards() const { return Unclaimed(IsGoldenTicketPackPurchased()); }
    bool ExsitNotObtainedAward(bool needCheckPurchase) const {
        return !Unclaimed(!needCheckPurchase || IsGoldenTicketPackPurchased()).empty();
    }
    bool IsAllAwardObtained() const;
    std::optional<Receipt> Claim(const Card& card); // none: it isn't reached, is locked, or was paid

    // ---- boxes
    int GetFinalRewardObtainedCount() const { return m_Tiers.boxes; }
    bool HasFullBox() const;
    std::optional<Receipt> OpenBox();

    // ---- what the player has been shown
    bool ExsitNotDisplayAward() const;
    void UpdateLastDisplayAward();
    int GetActivityCollectCount() const { return ActivityCollectCount; } // tickets that the icon hasn't shown yet
    void CompleteCollectAnimation() { ActivityCollectCount = 0; }
    int GetLastLevel() const; // on the page's counter, which catches up from there
    void UpdateLastLevel(int level) { m_Tiers.counter = level; }
    int GetMainProgressLastLevel() const; // and on its track
    void UpdateMainProgressLastLevel(int level) { m_Tiers.track = level; }
    Seen GetSeen() const { return {m_Tiers.barPercent, m_Tiers.scrollX}; }
    void SetSeen(const Seen& seen) { m_Tiers.barPercent = seen.barPercent, m_Tiers.scrollX = seen.scrollX; }
    bool TakePhasePackTurn(); // true once at every fifth tier, without the golden track
    int GetUserLevelCountWhenPhasePackDisplay() const { return m_Tiers.packShown; }
    void UpdateUserLevelWhenPhasePackDisplay() { m_Tiers.packShown = GetCurrentActLevel(); }

    // ---- its end
    bool IsComplete() const { return GetFinalRewardObtainedCount() >= MAX_GIFT_BOX_COUNT && IsAllAwardObtained(); }
    void SetActivityFinished();           // a complete pass rests, and its lives stay, until the month is over
    std::optional<Receipt> Settle();      // pays the cards that were forgotten, and resets
    void ResetAwardStatusAndClearScore(); // month and purchase stay
    void ResetAllGoldenTicketData(bool resetCountDown);

    void ProcessGoldPayZraEvent(const std::string& page) const;

private:
    static constexpr int NormalLevelPays = 10, HardLevelPays = 30;
    struct : SavedGroup {
        Saved<int> activity{this, "GoldenTicketLastestActivityIDKey"};
        Saved<bool> introduced{this, "GoldenTicketMainPopupDisplayedKey"}, rulesDue{this, GuideKey, true};
    } m_Month;
    struct : SavedGroup {
        Saved<int> score{this, "GoldenTicketScoreKey"}, boxes{this, "GoldenTicketFinalRewardObtainCountKey_"};
        Saved<int> normalLevel{this, "GoldenTicketNormalLevelScoreKey", NormalLevelPays};
        Saved<int> hardLevel{this, "GoldenTicketDifficultLevelScoreKey", HardLevelPays};
        Saved<int> lastSeenCard{this, "LastDisplayGoldenTicketAwardKey"}, counter{this, "GoldenTicketLastLevelKey"};
        Saved<int> track{this, "GoldenTicketLastMainProgressLevelKey"};
        Saved<float> barPercent{this, "GoldenTicketLastProgressPercentKey"}, scrollX{this, "GoldenTicketLastScrollRectPositionXKey"};
        Saved<int> packOffered{this, "LatestShowPhasePackLevelKey"}, packShown{this, "GoldenTicketPhasePackDisplayedLevelKey_"};
    } m_Tiers;
    int ActivityCollectCount = 0;

    std::vector<const Card*> Unclaimed(bool goldenToo) const;
    int LastReachedCard(int fromTier) const;
    const GoldenTicketFinalRewardConfig* GetRandomFinalReward();
    void MarkClaimed(const Card& card, const Reward& gift);
    void ProcessGoldResourceGetEvent(PassTrack track, const Reward& given) const;
    void Changed();
};

inline GoldenTicketManager& Pass() { return GoldenTicketManager::Instance(); }
