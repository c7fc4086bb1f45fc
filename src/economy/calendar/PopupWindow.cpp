/*
 * Walks back from the month of `now`, at most twelve months, to the newest listed month whose
 * first day has begun; the window it returns may already be over.
 */
#include "economy/calendar/PopupWindow.h"

#include "foundation/core/YmStringExtensions.h"

std::optional<PopupWindow::Dates> PopupWindow::LatestBegun(Stamps::Stamp now) const {
    std::vector<int> listed = SplitToIntList(months);
    for (int back = 0; back <= 12 && first >= 1 && first <= last; ++back) {
        DateTime month = Stamps::DateOf(Stamps::FirstOfMonth(now)).AddMonths(-back);
        int days = DateTime::DaysInMonth(month.Year(), month.Month());
        if (first > days || (!months.empty() && !std::ranges::count(listed, month.Month()))) continue;
        // A `last` of 31 becomes 28 or 29 in February.
        if (Dates dates{month.AddDays(first - 1), month.AddDays(std::min(last, days) - 1)}; Stamps::Of(dates.first) <= now) return dates;
    }
    return std::nullopt;
}
