#pragma once
#include "economy/calendar/PopupEntry.h"

// What the events have to say when a map has loaded, one after another. One that fails is logged and passed.
struct ActivityStatusManager {
    static Task<> ShowTips() { return AskAll(MapMoment::Tips); }
    static Task<> CheckActivityStatus() { return AskAll(MapMoment::Settlement); } // those that have ended pay what they owe

private:
    static Task<> AskAll(MapMoment moment) {
        auto entries = PopupEntry::All();
        std::ranges::stable_sort(entries, {}, &PopupEntry::MapReturnOrder);
        for (PopupEntry* entry : entries) {
            try {
                co_await entry->OnMapReturn(moment, entry->Row());
            } catch (const std::exception&) { LogCurrentException(entry->Label()); }
        }
    }
};
