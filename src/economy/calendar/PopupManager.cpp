#include "economy/calendar/PopupManager.h"

#include "config/game/AddressableAssetManager.h"
#include "economy/calendar/PopupConstructor.h"
#include "economy/calendar/PopupEntry.h"
#include "level/control/Ym_FightManager.h"
#include "platform/clock/YmTimeSystem.h"
#include "userdata/map/MapWorld.h"
#include "userdata/saves/YmSaveManager.h"

#include <ranges>

namespace {

using Rows = PopupManager::Rows;

// A row that takes no part isn't asked, and one whose entry fails doesn't stop the others.
template <class Test>
bool Passes(PopupDataConfig& row, Test test) {
    bool passes = false;
    if (row.TakesPart()) Safely(row.resourceName, [&] { passes = test(row); });
    return passes;
}
template <class Test>
Rows Passing(Rows rows, Test test) {
    std::erase_if(rows, [&](PopupDataConfig* row) { return !Passes(*row, test); });
    return rows;
}

bool IsLive(const PopupDataConfig& row) { return row.Entry().IsListed(row) && row.IsAvailable(); }

bool CheckPopupSpecialCondition(const PopupDataConfig& row) {
    const PopupEntry& entry = row.Entry();
    return row.IsPopupIntervalAvailable() && (row.IsDailyDisplayCountAvailable() || !entry.HeedsDailyLimit(row)) && entry.PopsUp(row);
}

template <class Column, class Value>
PopupDataConfig* First(std::deque<PopupDataConfig>& rows, Column column, Value value) {
    auto found = std::ranges::find(rows, value, column);
    return found == rows.end() ? nullptr : &*found;
}

struct RunningEvents final : MapEvents {
    bool Runs(Kind kind) override {
        return !PopupManager::Instance().GetAvailableFloatConfig(Enum_PopupDataConfig_PopupType(kind)).empty();
    }
};
const AtGameStart mapEvents([] { Service<MapEvents>::Set(&Instances::Of<RunningEvents>()); });

// A day has begun once its refresh moments have passed, a second after midnight.
Stamps::Stamp CurrentDay() { return Stamps::DayNumber(YmTimeSystem::GetTimeStamp() - 1); }

// When rounds turn by themselves: a level's begin and end, midnight, and when the clock can be trusted.
struct Moments {
    static void TurnRounds() { PopupManager::Instance().TurnRounds(); }
    static void FollowClock() { PopupManager::Instance().FollowClock(); }
    static Task<> WatchMidnight() {
        for (;; FollowClock()) co_await Until([day = CurrentDay()] { return CurrentDay() != day; });
    }

    Subscription m_Starting = Ym_FightManager::Instance().OnStarting.Add([](auto&) { TurnRounds(); });
    Subscription m_Ended = Ym_FightManager::Instance().OnEnded.Add([](auto) { TurnRounds(); });
    Subscription m_Settled = YmTimeSystem::Instance().OnSettled().Add(FollowClock);
    Moments() { WatchMidnight().Forget(); }
};
const AtGameStart moments([] { Instances::Of<Moments>(); });

} // namespace

// ---------------------------------------------------------------- rows

std::deque<PopupDataConfig>& PopupManager::PopupDataConfigs() {
    if (!m_TableTaken) TakeTable();
    return m_Rows;
}

void PopupManager::TakeTable() {
    auto* table = AddressableAssetManager::Instance().GetAssets<PopupColumns>("PopupDataConfig");
    auto* windows = AddressableAssetManager::Instance().GetAssets<PopupWindow>("PopupWindows");
    if (!table || !windows) return;
    m_TableTaken = true;
    for (const PopupColumns& columns : std::views::reverse(table->data)) { // they stand before rows that were added
        if (Twin(columns)) continue;
        auto window = std::ranges::find(windows->data, columns.id, &PopupWindow::id);
        m_Rows.emplace_front(columns, PopupEntry::Serving(columns.resourceName),
                             window == windows->data.end() ? std::nullopt : std::optional(*window));
    }
}

PopupDataConfig* PopupManager::Twin(const PopupColumns& columns) {
    PopupDataConfig* twin = First(m_Rows, &PopupColumns::id, columns.id);
    return twin ? twin : First(m_Rows, &PopupColumns::resourceName, columns.resourceName);
}

PopupDataConfig& PopupManager::AddRow(const PopupColumns& columns, std::optional<PopupWindow> window) {
    PopupDataConfig row(columns, PopupEntry::Serving(columns.resourceName), std::move(window));
    if (PopupDataConfig* twin = Twin(columns)) return *twin = std::move(row);
    return m_Rows.emplace_back(std::move(row));
}

Rows PopupManager::All() {
    Rows all;
    for (PopupDataConfig& row : PopupDataConfigs()) all.push_back(&row);
    return all;
}

Rows PopupManager::PriorityRows() {
    Rows rows = All();
    std::erase_if(rows, [](PopupDataConfig* row) { return row->priority <= 0; });
    std::ranges::stable_sort(rows, {}, &PopupColumns::priority);
    return rows;
}

PopupDataConfig* PopupManager::GetPopupDataConfig(std::string_view productID) {
    return productID.empty() ? nullptr : First(PopupDataConfigs(), &PopupColumns::ref_product_id, productID);
}
PopupDataConfig* PopupManager::GetPopupDataConfigById(int id) { return First(PopupDataConfigs(), &PopupColumns::id, id); }
PopupDataConfig* PopupManager::GetPopupDataConfigByResourceName(std::string_view name) {
    return First(PopupDataConfigs(), &PopupColumns::resourceName, name);
}
Rows PopupManager::GetPopupDataConfigByResourceNameSubString(std::string_view part) {
    Rows rows = All();
    std::erase_if(rows, [&](PopupDataConfig* row) { return row->resourceName.find(part) == std::string::npos; });
    return rows;
}

void PopupManager::TurnRounds() {
    if (m_Turning) return;                                        // a reset may settle something
    if (!YmTimeSystem::IsSettled()) return void(m_Announced = 0); // what the map offers meanwhile isn't all
    m_Turning = true;
    for (PopupDataConfig* row : All()) row->TurnRound();
    m_Turning = false;
    Rows running = Passing(All(), [](const PopupDataConfig& row) { return row.IsAvailable(); });
    if (std::exchange(m_Running, running) != running) PopupEntry::RebuildIcons();
}

void PopupManager::FollowClock() {
    TurnRounds();
    PopupEntry::RebuildIcons(); // some are shown only by the server's time
    if (YmTimeSystem::IsSettled() && std::exchange(m_Announced, CurrentDay()) != CurrentDay()) OnNewDay.Call();
}

// ---------------------------------------------------------------- what runs

Rows PopupManager::GetAvailableFloatConfig(FloatPosition position) {
    return Passing(PriorityRows(),
                   [&](PopupDataConfig& row) { return row.FloatPosition_enum == position && (row.Entry().KeepsIcon(row) || IsLive(row)); });
}

Rows PopupManager::GetAvailableFloatConfig(Enum_PopupDataConfig_PopupType type) {
    return Passing(PriorityRows(), [&](PopupDataConfig& row) { return row.PopupType_enum == type && IsLive(row); });
}

Rows PopupManager::GetFightAvailablePopConfig(bool) { return Passing(All(), IsLive); }

PopupDataConfig* PopupManager::GetActivePopupByPN(std::string_view pname, bool isDialogWin) {
    Rows rows = Passing(All(), [&](PopupDataConfig& row) { return row.pn == pname && IsLive(row); });
    if (rows.empty()) return nullptr;
    auto latest = MapPlace::Latest();
    return !isDialogWin || (latest && rows[0]->IsActiveWin(latest->world, latest->kitchen, latest->level, latest->stars)) ? rows[0]
                                                                                                                          : nullptr;
}

PopupDataConfig* PopupManager::LeadingToPlay() {
    Rows rows = Passing(All(), [](PopupDataConfig& row) { return row.Entry().LeadsToPlay(row); });
    return rows.empty() ? nullptr : rows[0];
}

// ---------------------------------------------------------------- the queue

const Rows& PopupManager::BuildQueue(FloatPosition position, std::optional<FloatPosition> without) {
    m_DisplayData.clear();
    auto joins = [&](PopupDataConfig& row) {
        return row.needAutoPopup && (position == FloatPosition::None || position == row.FloatPosition_enum) &&
               without != row.FloatPosition_enum && CheckPopupSpecialCondition(row) && row.IsAvailable(true);
    };
    for (PopupDataConfig* row : PriorityRows())
        if (m_DisplayData.size() < MaxGiftBagCount && Passes(*row, joins)) m_DisplayData.push_back(row);

    auto comesLast = [](PopupDataConfig& row) { return row.Entry().PopsUpLast(row) && row.IsAvailable(true); };
    for (PopupDataConfig* row : All())
        if (!std::ranges::count(m_DisplayData, row) && Passes(*row, comesLast)) m_DisplayData.push_back(row);
    return m_DisplayData;
}

Task<> PopupManager::ShowPopup(Turn turn, FloatPosition position, std::optional<FloatPosition> without) {
    if (!BuildQueue(position, without).empty()) OnQueue.Call(Rows(m_DisplayData));
    while (!m_DisplayData.empty() && co_await turn.Comes()) {
        if (m_DisplayData.empty()) break; // another queue has shown them meanwhile
        PopupDataConfig& row = *m_DisplayData.front();
        m_DisplayData.erase(m_DisplayData.begin());
        co_await PopupConstructor::ShowPackPopup(row, true);
    }
}

void PopupManager::ClearAllPopup() {
    Turn::LeavePlace();
    m_DisplayData.clear();
}

void PopupManager::ShowPackPopupWithCfg(PopupDataConfig* row) {
    if (row) PopupConstructor::ShowPackPopup(*row, true).Forget();
}
