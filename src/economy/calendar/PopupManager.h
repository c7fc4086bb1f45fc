#pragma once
#include "economy/calendar/PopupDataConfig.h"
#include "engine/frame/Task.h"
#include "foundation/core/YmSingleton.h"
#include "ui/dialogs/Turn.h"

#include <deque>

// The popup table, and what is asked of it: which popups open by themselves on a map, which icons a panel has, and which
// events run in a level. Rows stay in place for the whole run.
class PopupManager : public YmSingleton<PopupManager> {
public:
    using Rows = std::vector<PopupDataConfig*>;
    static constexpr std::size_t MaxGiftBagCount = 50;

    // ---- rows; a lookup gives the first that fits, whether it runs or not
    std::deque<PopupDataConfig>& PopupDataConfigs(); // none until the game's tables are loaded
    PopupDataConfig* GetPopupDataConfig(std::string_view productID);
    PopupDataConfig* GetPopupDataConfigById(int id);
    PopupDataConfig* GetPopupDataConfigByResourceName(std::string_view name);
    Rows GetPopupDataConfigByResourceNameSubString(std::string_view part);

    // Here alone rounds begin, end and are wiped, and only while the clock is settled. It is called when a map has loaded, a level
    // begins or ends, at midnight, when the clock settles, for a purchase and a settled event. The map hears of rows that come or go.
    void TurnRounds();
    void FollowClock();   // at midnight, and when the clock settles
    Listeners<> OnNewDay; // rounds have turned behind an open map: what it offers when it loads may be due

    // ---- what runs now
    Rows GetAvailableFloatConfig(FloatPosition position); // by priority
    Rows GetAvailableFloatConfig(Enum_PopupDataConfig_PopupType type);
    Rows GetFightAvailablePopConfig(bool isDialogWin = false);                     // in the table's order
    PopupDataConfig* GetActivePopupByPN(std::string_view pname, bool isDialogWin); // with the flag: if the latest win counts for it
    PopupDataConfig* LeadingToPlay();                                              // takes the place of the map's next level

    // ---- the queue. None as position stands for all; rows of the panel `without` stay out.
    // Ends when the player is through, or has left or gone on to play.
    Task<> ShowPopup(Turn turn = Turn(), FloatPosition position = FloatPosition::None, std::optional<FloatPosition> without = {});
    const Rows& BuildQueue(FloatPosition position = FloatPosition::None, std::optional<FloatPosition> without = {}); // and shows nothing
    const Rows& DisplayData() const { return m_DisplayData; } // those that wait; while it is built, those that have joined
    void ClearAllPopup();                                     // and all turns end. Whoever leaves a map does this before closing dialogs
    void ShowPackPopupWithCfg(PopupDataConfig* row);          // as an automatic one, beside the queue

    // ---- for plays, bots and tests
    Listeners<const Rows&> OnQueue;                       // these open by themselves now, one after another
    std::function<bool(const PopupDataConfig&)> m_Admits; // none: the whole table counts
    bool Admits(const PopupDataConfig& row) const { return !m_Admits || m_Admits(row); }
    PopupDataConfig& AddRow(const PopupColumns& columns, std::optional<PopupWindow> window = {}); // in place of one with its id or name

private:
    std::deque<PopupDataConfig> m_Rows;
    bool m_TableTaken = false, m_Turning = false;
    Rows m_Running;                // as the map knows them
    Stamps::Stamp m_Announced = 0; // the latest day that OnNewDay told of; 0: the clock isn't settled
    Rows m_DisplayData;

    void TakeTable();
    PopupDataConfig* Twin(const PopupColumns& columns);
    Rows All();
    Rows PriorityRows();
};
