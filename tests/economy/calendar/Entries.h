/*
 * Gives the calendar tests a popup calendar that holds just the rows they add, and a clock they
 * can set to a given minute. The filter set in the constructor keeps rows of other names out, so a
 * test names its rows "Test..." or leaves the name empty. A test adds rows, moves the clock, and
 * reads from the entry's notes what the calendar has done with them.
 */
#pragma once
#include "economy/calendar/PopupEntry.h"
#include "economy/calendar/PopupManager.h"
#include "economy/Money.h"
#include "platform/clock/YmTimeSystem.h"
#include "platform/phone/YmBaseSDKManager.h"

// Serves the rows whose names begin with "Test", and notes what happens to them.
struct TestEntry : PopupEntry {
    std::string heard;

    bool Serves(std::string_view name) const override { return name.starts_with("Test"); }
    // Only takes a note and completes at once, without a popup; an entry that needs one overrides
    // this.
    Task<> Open(PopupDataConfig& row, bool) override { co_return Hear(row.resourceName); }
    void AfterRestart(PopupDataConfig&) override { Hear("reset"); }
    void OnFinishExpired(PopupDataConfig&) override { Hear("expired"); }
    void Hear(const std::string& what) { heard += (heard.empty() ? "" : " ") + what; }
};

// A game in which only made-up rows take part, on the phone's own clock. 4 May 2026 is a Monday.
class Entries : public Money {
protected:
    using Refresh = Enum_PopupDataConfig_DisplayRefreshType;

    Entries() {
        YmBaseSDKManager::Instance().SetEnableNetWorkTime(false);
        Popups().m_Admits = [](const PopupDataConfig& row) { return row.resourceName.starts_with("Test"); };
    }

    static PopupManager& Popups() { return PopupManager::Instance(); }
    PopupDataConfig& Row(PopupColumns columns, std::optional<PopupWindow> window = {}) {
        // The rows count from 1, and one without a name takes its number: the second is "Test2".
        // Tests rely on these names.
        columns.id = ++m_Rows;
        if (columns.resourceName.empty()) columns.resourceName = fmt::format("Test{}", m_Rows);
        return Popups().AddRow(columns, window);
    }
    static std::string Names(const PopupManager::Rows& rows) {
        std::string names;
        for (auto* row : rows) names += (names.empty() ? "" : " ") + row->resourceName;
        return names;
    }

    // "05-04 10:00" of 2026
    static Stamps::Stamp At(const std::string& time) { return Stamps::Of(*DateTime::Parse("2026-" + time, "yyyy-MM-dd HH:mm")); }
    static void SetClock(const std::string& time) {
        // Shifts the clock by the difference between the wanted time and the game's own, so the
        // phone's time zone doesn't matter: from 09:00 to 10:00 is 3600 seconds, and an earlier
        // time moves it back.
        Time::SetClock(Time::ClockUtc() + TimeSpan::Seconds(double(At(time) - YmTimeSystem::GetTimeStamp())));
    }
    static void ItIs(const std::string& time) { // and a map has loaded
        SetClock(time);
        // Comes after the clock is set, as the rounds turn by the new time.
        Popups().TurnRounds();
    }

private:
    int m_Rows = 0;
};
