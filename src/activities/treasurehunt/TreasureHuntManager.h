#pragma once
#include "activities/treasurehunt/HuntTheme.h"
#include "activities/treasurehunt/TreasureHuntRewardConfig.h"
#include "activities/treasurehunt/TreasureHuntTypeConfig.h"
#include "economy/booking/Booking.h"
#include "foundation/core/YmSingleton.h"

// What all hunts share: their tables and their tickets. Tickets lie in the main save, all else in the hunts' own file.
class TreasureHuntManager final : public YmSingleton<TreasureHuntManager> {
public:
    std::vector<int> m_NextJokers; // for plays and tests: the joker rounds of the next run

    const TreasureHuntTypeConfig* TypeConfig(const HuntCard& card) const;
    HuntPrizes RewardConfigs(const HuntCard& card) const; // in the table's order

    int GetTicketCount(const HuntCard& card) const;
    bool HasTickets() const;
    void AddTicket(const HuntCard& card, int count);
    bool CostTicket(const HuntCard& card, int count, const Booking::Marks& marks); // false: too few, and nothing is written
    bool IsTreasureHuntOpened(const HuntTheme& theme) const;
    void SetTreasureHuntOpened(const HuntTheme& theme, bool opened);
    void GiveFreeTickets(const HuntTheme& theme); // one of each, once in a period
    void ResetAllData(const HuntTheme& theme);    // its runs, and the tickets of all hunts but those that are kept
    void Keep(const ItemList& goods);             // bought tickets stay until they are used
};

inline TreasureHuntManager& Hunts() { return TreasureHuntManager::Instance(); }
