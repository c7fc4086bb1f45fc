#pragma once
#include "engine/core/Service.h"
#include "level/control/LevelRun.h"
#include "level/control/LevelStart.h"
#include "level/rules/Ym_FightDataManager.h"

struct CD2_2;
class Ym_FightMono;
class Ym_FightRightItem;

#define FIGHT_STATES(X) \
    X(Init, 0)     /* it is being loaded */ \
    X(Start, 1)    /* it runs */ \
    X(Pause, 2)    /* something else than a lesson holds it */ \
    X(End, 3)      /* time or customers ran out */ \
    X(WaitEnd, 4)  /* won; the effect plays */ \
    X(WaitQuit, 5) /* lost; the popup is coming */ \
    X(WaitWin, 6)  /* won; the popup is coming */ \
    X(ErrorLoadData, 11)
NAMED_ENUM(Ym_FightState, FIGHT_STATES)

// The level controller: starts a level, steps it through its states, and ends it with a result.
class Ym_FightManager : public LevelRun {
public:
    static Ym_FightManager& Instance() { return Instances::Of<Ym_FightManager>(); }

    static constexpr float ComboWindow = 2; // seconds from one dish to the next
    static constexpr int ComboMax = 5;

    bool TouchEnable = true;
    bool FoodGuideDisableFlag = false;       // the level that starts points out no new dish; it clears this
    bool ShowFoodPrice = false;              // for developers, in the bubbles
    Listeners<const LevelStart&> OnStarting; // each start, retries too: the cover is up, and the set-up comes
    Listeners<const LevelStart&> OnStarted;  // it stands, and is paid for
    Listeners<Ym_FightResultState> OnEnded;  // once for each level
    Listeners<Ym_FightResultState> OnLeft;   // its scene goes, as soon as it is covered

    // ---- a level from its start to its end
    Task<bool> StartFight(LevelStart start);
    void OnStart(); // the display is ready: it runs in a moment
    void OnUpdate(float dt);
    void OnQuitFight(Ym_FightResultState result);
    void OnRetry(std::vector<int> items);
    LevelStart Again(std::vector<int> items) const; // the same level on another day

    Ym_FightState FightState() const { return m_FightState; }
    Ym_FightConfig* FightConfig() const { return m_FightConfig; }
    Ym_FightDataManager* FightData() const { return m_DataManager.get(); }
    Ym_FightMono* FightMono() const { return m_FightMono.Get(); }
    const LevelStart& Current() const { return m_Start; }
    bool IsPause() const { return !Ends() && !m_Holds->empty(); }
    bool Ends() const { return m_FightState >= Ym_FightState::End; } // nothing holds or turns it any more
    bool EnableTouch() const;
    bool FightWin() const { return m_FightWin; }
    float FightDuration() const { return m_FightDuration; } // seconds played

    // ---- held and released
    void OnPause();             // asked for from outside
    void OnAway(bool away);     // the player looks elsewhere, or is back: either asks for a pause
    bool OnShowPauseDialog();   // false when nobody could show it, or something holds the level already
    void OnTriggerPause();      // until the popup that is on its way has gone
    void OnGuideTriggerPause(); // for a lesson
    void OnGuideTriggerContinue();
    void OnTriggerContinue(const std::vector<int>& items);
    void OnContinue(const std::vector<int>& items); // paid for: burnt food and patience are as new

    // ---- told by the level
    void OnTriggerFightOver();
    void OnTriggerLose();
    void OnGMTriggerWin(); // a developer's short cut
    void OnTriggerCondition_生气(Ym_Customer& customer);
    void OnTriggerCondition_烤糊(Ym_Food& food);
    void OnTriggerCondition_垃圾(Ym_Food& food);
    void CountTask(int type, int count) { m_DailyTaskProgress[type] += count; }

    // ---- taps on foods; true when the tap was used
    bool OnTriggerFoodServe(Ym_Food& food);
    bool OnTriggerFoodCooking(Ym_DeviceTool* tool, Ym_Food& food);
    bool OnTriggerFoodDiscard(Ym_Food& food);
    bool ThrowAway(Ym_Food& food); // whatever the level forbids
    bool ServeFood(Ym_Food& food);
    void OnTriggerCombo(Ym_FightOrder& order);
    void OnUseItem(Ym_FightRightItem& button, bool freeuse); // an item for the customers; a free one is a tutorial's
    int ComboCount() const { return m_ComboCount; }
    float ComboSeconds() const { return m_ComboSeconds; } // left to serve the next one

    // Losses of a level since the program started. Every second one shows the item tip.
    void AddLevelLoseCount(const LevelId& id) { ++m_LevelLoseCount[Key(id)]; }
    bool ShowItemTip(const LevelId& id) const;

    static bool Forbids(Enum_CF2_1_lc condition, Enum_CF2_1_lc cause); // one of: angry, burnt, thrown away
    static bool IsLessonActive();
    static bool CheckRunOutLesson(Enum_CF2_1_m mode);
    static bool IsMisTapMode();

    // The call, as long as this start of a level goes on.
    template <class F>
    auto WhileRunning(F call) {
        return [this, run = m_Run, call = std::move(call)](auto&&... args) {
            if (run == m_Run && m_DataManager) call(std::forward<decltype(args)>(args)...);
        };
    }

private:
    LevelStart m_Start;
    int m_Run = 0; // counts starts
    Ym_FightConfig* m_FightConfig = nullptr;
    std::unique_ptr<Ym_FightDataManager> m_DataManager;
    Ref<Ym_FightMono> m_FightMono;
    Ym_FightState m_FightState = Ym_FightState::Init;
    bool m_Loading = false;
    std::map<std::array<int, 4>, int> m_LevelLoseCount;

    static std::array<int, 4> Key(const LevelId& id) { return {id.world, id.kitchen, id.level, id.star}; }
    Task<bool> Load();
    void Pay();
    void TakeDifficulty();
    void TakeUpgrades();
    void ShowUpgrades();
    Task<> WaitStart(const std::vector<const CD2_2*>* story); // its people talk first
    void SetState(Ym_FightState state);
    void OnUpdateStart(float dt);
    void OnUpdateEnd(float dt);
    void WatchDialogs(float dt);
    bool ConditionCounts() const;
    bool StartCondition(Enum_CF2_1_lc cause);
    Task<> OfferContinue(Enum_CF2_1_lc cause, Ref<Ym_Customer> customer, Ref<Ym_Food> food);
    void ShowWin();
    void OnWin();
    void OnFailed(float delay);
    void End(bool won);
};

inline Ym_FightManager& Controller() { return Ym_FightManager::Instance(); }
