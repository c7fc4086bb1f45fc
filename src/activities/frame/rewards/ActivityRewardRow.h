#pragma once
#include "config/game/ZraProConfig.h"
#include "economy/booking/Booking.h"

class Fields;

// A row of an event's table that pays once. Its second set of columns holds while a hunt runs.
//     struct CakeRow : ActivityRewardRow {
//         int level = 0;
//         CakeRow() : ActivityRewardRow("CakeObtained_") {}
//         void Describe(Fields& f) { ActivityRewardRow::Describe(f), f("level", &level); }
//     };
struct ActivityRewardRow {
    using Source = Enum_ZraProConfig_ResSourceGet;
    struct Columns { // in the table with "_normal" or "_treasurehunt" behind them
        int diamond = 0, coin = 0, goldenTicketScore = 0;
        std::string props, description;
    };

    int id = 0;
    Columns normal, treasurehunt;
    std::string avatarId; // "8011,9003"

    explicit ActivityRewardRow(const char* claimedPrefix) : m_ClaimedPrefix(claimedPrefix) {} // with the id, its key in the main save
    void Describe(Fields& f);

    const Columns& Current() const;
    Reward Gift() const; // as it would be paid now: the pass's points take the place of coins while one runs

    bool IsAwardObtained() const;
    void SetAwardObtained() const;
    void ResetAwardStatus() const;

    // Pays, marks and reports, with the caller's own marks as one step. No receipt: it was claimed before, or not saved.
    std::optional<Receipt> Claim(Source source, const Booking::Marks& marks = {}) const;
    std::optional<Receipt> Pay(Source source, const Booking::Marks& marks = {}) const; // a row without a flag of its own

private:
    const char* m_ClaimedPrefix;
    std::string Key() const { return m_ClaimedPrefix + std::to_string(id); }
};
