#pragma once
#include "economy/calendar/LateGifts.h"
#include "level/control/LevelStart.h"
#include "levelflow/results/Ym_FightHelper.h"
#include "userdata/saves/SavedGroup.h"

class Ym_FightConfig;

// An event with a scene and levels of its own. Card, level popups, warning and the booking of results are the same for all:
// a member fills in its Traits, and says how its run goes. docs/scenes.md tells how to add one.
class SceneEvent : public LateGifts, public LevelActivities {
public:
    struct Traits {
        std::string_view name; // of its row
        LevelType type{};
        LevelKind kind;
        int model = 0; // for analytics

        // ---- its templates
        std::string card, rules, complete, start, lose, win;
        std::string warning, panel; // none: giving up costs no progress
        int warningOrder = 0;

        // ---- in the main save
        Saved<bool>* introduced = nullptr; // its card was shown: the icon leads straight to the scene
        Saved<bool>* inLevel = nullptr;    // a level of its run is being played, or was when the game ended; none: a loss costs nothing
        std::string rulesKey;              // until its rules have shown; none: they show only when asked for

        bool restarts = false;         // for a video or diamonds, in place of giving up
        bool flagLevels = false;       // other events collect in its levels
        bool teachesAfterLoss = false; // every second one points at a booster

        // ---- for the log: who asked, world, kitchen, level, star
        const char *begins = "", *noTables = "", *noRow = "";
    };
    struct Result { // of the level that has just ended, for its popup
        int m_CurrentLv = 0, m_NextLv = 0;
        std::optional<PiggyDeposit> jar;
    };
    enum class Window { Card, Start, Win, Lose };

    const Traits Is;

    static SceneEvent* Of(LevelType type);
    void Enter() const;       // its scene
    void SettleKilledLevel(); // one that the game's end has cut off counts as lost
    const Result& LastResult() const { return m_Result; }

    // ---- its run
    virtual int GetUserLevel() const = 0; // the one to play
    virtual Task<LevelId> NextLevel(std::string fromlocation) = 0;
    virtual const CF2_1* LevelRow(Ym_FightConfig& tables, LevelId& id); // may fall back to another level
    virtual void SetInLevel(bool inLevel) {
        if (Is.inLevel) *Is.inLevel = inLevel;
    }
    Listeners<> m_OnNewRun;                          // its open scene shows it
    void ProcessZraEvent(const Receipt& gift) const; // tells analytics

    // ---- its popups
    virtual Task<> Dress(Window, Node& /*popup*/) { co_return; }                 // what its template can't know, before it shows
    virtual bool HasLeftIcons(const LevelStart&) const { return Is.flagLevels; } // of other events
    virtual const char* BeginLog() const { return Is.begins; }

    bool Serves(std::string_view name) const override { return name == Is.name; }
    Task<> Open(PopupDataConfig& row, bool automatic) override;
    std::string PopupKey(const PopupDataConfig&) const override { return Is.card; }
    void EnterPlay(PopupDataConfig&) override { Enter(); }
    void AfterRestart(PopupDataConfig&) override { BeginRun(true); }
    void OnFinishExpired(PopupDataConfig&) override { BeginRun(false); }
    bool AddScore(PopupDataConfig& row, int wins) override;

    std::optional<LevelKind> KindOf(LevelType type) const override;
    std::optional<Title> PauseTitle(const LevelStart& start) const override;
    bool CanRestart(const LevelStart&) const override { return Is.restarts; }
    std::vector<Ym_ActFightConfirmCheck> ConfirmChecks(const LevelStart& start) const override;
    std::vector<LevelAward> OnWin(const LevelStart& start) override;
    void OnLose(const LevelStart& start) override;
    void OnClearAllActData(const LevelStart& start) override;
    Task<bool> ShowResult(bool won, std::vector<LevelAward> awards) override;

protected:
    explicit SceneEvent(Traits traits);

    // Each is saved as one with the level's result.
    virtual std::vector<LevelAward> OnSaveWin() = 0;
    virtual void OnSaveLoss() {}
    virtual bool HasProgressAtStake() const { return false; }
    virtual bool WasInLevel() const { return Is.inLevel && *Is.inLevel; }
    virtual void ResetRun(bool /*nextRound*/) {} // its gifts are paid by then; false: the round that was finished opens again

    void PayLate(const Reward& gift, const Booking::Marks& marks);

private:
    Result m_Result;

    bool BelongsToRun(const LevelStart& start) const { return start.params.type == Is.type && !start.modeTest; }
    bool Runs() const;
    void BeginRun(bool nextRound);
    void Lose();
};
