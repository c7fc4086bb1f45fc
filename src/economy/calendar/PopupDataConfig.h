#pragma once
#include "economy/calendar/PopupWindow.h"
#include "economy/calendar/RefreshCycle.h"
#include "userdata/player/Progress.h"

class PopupEntry;

#define POPUP_TYPES(X) \
    X(Shop, 101) \
    X(Common, 102) \
    X(PiggyBank, 103) \
    X(LimitedTimeOffer, 104) \
    X(Activity, 105) \
    X(GiftPack, 106) \
    X(BlueLevelActivity, 107) /* while one runs, the map marks its blue level */ \
    X(MainLevelActivity, 108) \
    X(FlagLevelActivity, 109) /* and its flag levels */
NAMED_ENUM(Enum_PopupDataConfig_PopupType, POPUP_TYPES)
#define FLOAT_POSITIONS(X) X(Left, 3001) X(Right, 3002) X(Bottom, 3003) X(None, 3004) X(Top, 3005)
NAMED_ENUM(Enum_PopupDataConfig_FloatPosition, FLOAT_POSITIONS)
#define POPUP_CHANNELS(X) X(CN, 4001) X(OVERSEA, 4002) X(CN_WITHOUT_WX, 4003) X(WX, 4004)
NAMED_ENUM(Enum_PopupDataConfig_AvailableChannel, POPUP_CHANNELS)
#define WIDGET_LEVELS(X) \
    X(所有关卡, 0) X(主线关卡, 1) X(季节活动关卡, 21) X(蓝色关卡, 31) X(旗帜关卡, 51) // all, main line, season, blue and flag levels
NAMED_ENUM(Enum_PopupDataConfig_pt11t, WIDGET_LEVELS)

using FloatPosition = Enum_PopupDataConfig_FloatPosition;

// The columns of the table "PopupDataConfig".
struct PopupColumns {
    int id = 0;
    std::string resourceName; // by which its entry knows it
    Enum_PopupDataConfig_PopupType PopupType_enum{};
    std::string ref_product_id, remotePackName;

    // ---- when it runs
    int count_down = 0; // hours; 0: as long as its dates, or without end
    Enum_PopupDataConfig_DisplayRefreshType DisplayRefreshType_enum{};
    bool autoTime = false;                 // a round counts from its refresh moment, not from when it was first seen
    std::string availableDate, expireDate; // first and last day: "20270301"
    std::string adt;                       // weekdays: "6,7,1", where 1 is Monday
    int weeksControl = 0;                  // every so many weeks
    std::string availableLevel;            // "1-2-7-1": world, kitchen, level, stars
    int enterFightCount = 0;               // levels played since then, before it pops up
    Enum_PopupDataConfig_AvailableChannel AvailableChannel_enum{};

    // ---- its popup and its icon; 0 is no limit
    int priority = 0; // lower ones first; with 0 it has neither icon nor automatic popup
    bool needAutoPopup = false;
    int displayCountPerSession = 0, displayCountPerDay = 0;
    int popupInterval = 0; // days
    FloatPosition FloatPosition_enum = FloatPosition::None;
    int FloatPriority = 0;

    // ---- around a level
    bool displayOnLevelPage = false;
    int ps1 = 0, ps2 = 0, ps3 = 0, ps4 = 0, pw = 0; // its tag is shown before a level, after a win, after a loss; the tags' order
    int pt = 0, p1 = 0;                             // the order of its left icon; that has a score
    Enum_PopupDataConfig_pt11t pt11t_enum{};        // the levels that have this icon
    std::string pn, pt11, pn11;                     // names of the tag and the icon

    void Describe(Fields& f);
};

// One event or offer: whether it runs, for how long, and how often it has popped up. All of that lies in the main save.
// Where rows differ by more than their columns, the row asks its PopupEntry. Questions change nothing; rounds begin and end in TurnRound.
class PopupDataConfig : public PopupColumns {
public:
    using Stamp = Stamps::Stamp;

    PopupDataConfig(PopupColumns columns, PopupEntry* entry, std::optional<PopupWindow> window = {});
    PopupColumns Clone() const { return *this; }
    PopupEntry& Entry() const; // one that does nothing, when none serves it
    bool TakesPart() const;    // somebody serves it, and its columns make sense
    const std::string& Fault() const { return m_Fault; }

    bool IsAvailable(bool needCheckEnterFightCount = false) const; // only the queue asks for the levels played
    bool IsOver() const; // it doesn't run, nor only rests until its start, which lies ahead after a flight west past midnight

    // ---- its rounds
    void TurnRound();      // ends what is over, and begins the next round when its time has come. Only PopupManager::TurnRounds calls it
    void BeginWhenShown(); // its icon or page is on the screen: the time of a row without a refresh type runs from the first time on

    // ---- its gates
    bool IsBought() const;
    bool IsProductInAvailableLevel() const;
    bool IsProductInAvailableChannel() const;
    bool IsActivityInAvailableDate() const;
    bool CheckAvailableCountFromLevel() const;
    bool CheckWeeksControlAvailable() const;
    bool IsAvailableWeekDay() const;
    MapPlace GetAvailableLevel() const { return m_Level; }
    bool IsActiveWin(int world, int kitchen, int level, int star) const; // any one part lies beyond its level's

    // ---- its time
    int CountDown() const; // hours
    bool IsCountDownProduct() const { return CountDown() > 0; }
    Stamp GetCountDownStartTime() const; // 0: never started
    DateTime GetCountDownStartDateTime() const { return {GetCountDownStartTime() * TimeSpan::TicksASecond, DateTime::Zone::None}; }
    void UpdateCountDownStartTime(Stamp stamp = 0); // 0: now
    void ClearCountDownStartTime();
    Stamp GetLeftCountDownTime() const; // seconds, below 0 when it is over; all of it before its start
    Stamp GetAvailableWeekDayLeftTime() const;
    std::optional<Stamp> DatesBegin() const; // midnight before its first day
    std::optional<Stamp> DatesEnd() const;   // and after its last

    // ---- finished for this round
    bool IsActivityFinished() const;
    void SetActivityFinished();
    void ResetActivityFinishStatus();

    // ---- how often it pops up
    bool IsSessionDisplayCountAvailable() const { return displayCountPerSession == 0 || m_SessionDisplays < displayCountPerSession; }
    bool IsDailyDisplayCountAvailable() const;
    bool IsPopupIntervalAvailable() const;
    void UpdateDailyDisplayTimestamp(); // counts a display
    void UpdatePopupIntervalAvailable();
    void ClearDailyDisplayCount();

    bool ShowPopup_level() const { return ps1 == 1; }
    bool ShowDialogWin() const { return ps2 == 1; }
    bool ShowDialogLose() const { return ps3 == 1; }
    bool ShowCondition() const { return ps4 == 1; }
    std::string GetPopupResourcePath() const;
    std::string GetFloatResourcePath() const;

private:
    friend class PopupEntry; // its hooks end in the general rules below

    PopupEntry* m_Entry;
    std::optional<PopupWindow> m_Window;
    unsigned m_Weekdays = 0;
    MapPlace m_Level{0, 0, 0, 0};
    bool m_HasLevel = false;
    std::string m_Fault;
    mutable bool m_FaultLogged = false;
    int m_SessionDisplays = 0;
    bool m_HeldOpen = false; // its next round is due, and its entry lets this one go on

    std::string Key(std::string_view prefix) const;
    const RefreshCycle* Cycle() const { return RefreshCycle::Of(DisplayRefreshType_enum); }
    Stamp NewStart() const;
    void AdjustUserData(); // stamps of a clock that was ahead become now
    void TakeDates();      // of the latest run, for a row with days of the month
    void FollowWindow();   // and what is left of an earlier run goes
    void ExpireFinish();
    void Restart();

    int GeneralCountDown() const;
    Stamp StoredStart() const;
    Stamp GeneralLeftTime() const;
    bool GeneralDateWindow() const;
    bool GeneralAvailable(bool needCheckEnterFightCount) const;
    void GeneralTurn();
};
