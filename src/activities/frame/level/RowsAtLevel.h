#pragma once
#include "economy/calendar/PopupEntry.h"
#include "economy/calendar/PopupManager.h"
#include "level/control/LevelActivities.h"

// The running rows that have something to show at a level, by one of their columns; equal ones stay in the table's order.
template <class Shows>
PopupManager::Rows RowsAtLevel(int PopupColumns::* order, Shows shows) {
    PopupManager::Rows rows;
    for (PopupDataConfig* row : PopupManager::Instance().GetFightAvailablePopConfig())
        if (auto* event = row->Entry().As<LevelActivities>())
            Safely(row->resourceName, [&] {
                if (shows(*row, *event)) rows.push_back(row);
            });
    std::ranges::stable_sort(rows, {}, order);
    return rows;
}
