#pragma once
#include "economy/calendar/Entries.h"
#include "userdata/player/GUserData.h"

// The real rows of the daily events, for a player who has one star on every level of the first kitchens.
class Daily : public Entries, public MapProgress {
protected:
    int m_Beyond = 9; // the first kitchen without stars

    Daily() {
        Service<MapProgress>::Set(this);
        Popups().m_Admits = [](const PopupDataConfig& row) { return row.id <= 1400004 || row.resourceName == "LuckyWheel"; };
        Popups().TurnRounds();
    }
    std::string GetLatestLevel() override { return "1_3_1_0"; }
    int GetLevelStarNum(int, int kitchen, int) override { return kitchen < m_Beyond; }

    static PopupDataConfig& RowOf(std::string_view name) { return *Popups().GetPopupDataConfigByResourceName(name); }
};
