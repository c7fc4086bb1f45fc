#pragma once
#include "economy/calendar/PopupEntry.h"
#include "ui/dialogs/Turn.h"

// What the events have to say when a map has loaded, one after another. One that fails is logged and passed.
struct ActivityStatusManager {
    static Task<> ShowTips() { return AskAll(MapMoment::Tips, {}); }
    // Those that have ended pay what they owe. Who goes on to play meanwhile hears of the others on the next map.
    static Task<> CheckActivityStatus(Turn turn = Turn()) { return AskAll(MapMoment::Settlement, turn); }

private:
    static Task<> AskAll(MapMoment moment, std::optional<Turn> turn) {
        auto entries = PopupEntry::All();
        std::ranges::stable_sort(entries, {}, &PopupEntry::MapReturnOrder);
        for (PopupEntry* entry : entries) {
            if (turn && !co_await turn->Comes()) co_return;
            try {
                co_await entry->OnMapReturn(moment, entry->Row());
            } catch (const std::exception&) { LogCurrentException(entry->Label()); }
        }
    }
};
