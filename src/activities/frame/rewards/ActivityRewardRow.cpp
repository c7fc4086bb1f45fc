/*
 * Turns a row of an event's table into a reward and pays it through Booking. Current picks the set
 * of columns, Gift builds the reward from it, and Pay books and reports that reward. Claim adds
 * the check and the mark that let a row pay once, under the same key that the booking gets.
 */
#include "activities/frame/rewards/ActivityRewardRow.h"

#include "economy/rewards/RewardReport.h"
#include "economy/services/PassScore.h"
#include "economy/services/TreasureHunts.h"
#include "engine/core/Log.h"
#include "engine/scene/Fields.h"
#include "foundation/core/YmStringExtensions.h"
#include "userdata/player/MainSave.h"

void ActivityRewardRow::Describe(Fields& f) {
    f("id", &id), f("avatarId", &avatarId).To("avatar");
    f("diamond_normal", &normal.diamond), f("diamond_treasurehunt", &treasurehunt.diamond);
    f("coin_normal", &normal.coin), f("coin_treasurehunt", &treasurehunt.coin);
    f("goldenTicketScore_normal", &normal.goldenTicketScore), f("goldenTicketScore_treasurehunt", &treasurehunt.goldenTicketScore);
    f("props_normal", &normal.props).To("items"), f("props_treasurehunt", &treasurehunt.props).To("items");
    f("description_normal", &normal.description), f("description_treasurehunt", &treasurehunt.description);
}

// Decided anew at each call, so a gift shown before a hunt starts or ends can differ from the one
// paid after.
const ActivityRewardRow::Columns& ActivityRewardRow::Current() const { return TreasureHunts::Runs() ? treasurehunt : normal; }

Reward ActivityRewardRow::Gift() const {
    const Columns& columns = Current();
    // With coin 200 and goldenTicketScore 5, a running pass gives 5 points and no coins, and
    // without a pass it is 200 coins. A score of 0 leaves the coins in place even during a pass.
    const int points = PassScore::Runs() ? columns.goldenTicketScore : 0;
    return {.diamonds = columns.diamond,
            .coins = points > 0 ? 0 : columns.coin,
            .passScore = points,
            .items = ItemList::Read(columns.props, std::to_string(id)),
            .avatars = SplitToIntList(avatarId)};
}

bool ActivityRewardRow::IsAwardObtained() const { return MainSave().ReadBool(Key()); }
void ActivityRewardRow::SetAwardObtained() const { MainSave().WriteBool(Key(), true); }
void ActivityRewardRow::ResetAwardStatus() const { MainSave().WriteBool(Key(), false); }

std::optional<Receipt> ActivityRewardRow::Claim(Source source, const Booking::Marks& marks) const {
    if (IsAwardObtained()) return std::nullopt;
    return Pay(source, [&] {
        // Set inside the marks and not after Pay, so that the flag belongs to the same booking as
        // the gift.
        SetAwardObtained();
        if (marks) marks();
    });
}

std::optional<Receipt> ActivityRewardRow::Pay(Source source, const Booking::Marks& marks) const {
    auto receipt = Booking::Give(Key(), Gift(), marks);
    // Reports what the receipt says was given; a booking without a receipt isn't reported.
    if (receipt) ReportReward(source, receipt->given);
    return receipt;
}
