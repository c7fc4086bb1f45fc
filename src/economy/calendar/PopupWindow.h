#pragma once
#include "economy/calendar/Stamps.h"
#include "engine/scene/Fields.h"

// A row of "PopupWindows": the days of the month on which a row of the popup table runs, year after year.
struct PopupWindow {
    int id = 0;         // of that row
    std::string months; // "1,3,5"; empty: all
    int first = 0, last = 0;
    void Describe(Fields& f) { f("id", &id), f("months", &months), f("first", &first), f("last", &last); }

    struct Dates {
        DateTime first, last;
    };
    std::optional<Dates> LatestBegun(Stamps::Stamp now) const;                                     // none when it names no day of any year
    bool HoldsADay() const { return LatestBegun(Stamps::Of(DateTime(2000, 12, 31))).has_value(); } // a leap year has them all
};
