// The Chef's Pass: each month has its 36 tiers on both tracks, and its pages.
#include "activities/chefspass/GoldenTicketRewardConfig.h"
#include "check/Check.h"
#include "config/game/AvatarConfig.h"
#include "config/rewards/GoldenTicketActivityConfig.h"
#include "engine/files/Asset.h"

#include <set>

namespace {

using Card = GoldenTicketRewardConfig;
// Checks the pass from the year down to the single tier. The rule gathers the activities that the
// months name, and CheckPass then compares the reward rows of each with the order they must have,
// and looks for its pages. Last come the weights of the final boxes, which all passes share.
const std::string tables = "Assets/Kitchen/CD/Assets/", months = tables + "GoldenTicketActivityConfig.asset",
                  cards = tables + "GoldenTicketRewardConfig.asset", boxes = tables + "GoldenTicketFinalRewardConfig.asset";

void CheckPass(Check& check, int activity) {
    // A copy, because the rows of other passes are erased and the rest is sorted by id, and the
    // table itself must stay as it is.
    std::vector<Card> rows = check.Rows<Card>(cards);
    std::erase_if(rows, [&](const Card& row) { return row.acitivtyId != activity; });
    std::ranges::sort(rows, {}, &Card::id);
    // Two tracks of 36 tiers make 72 rows. With another number the check ends here, since the
    // positions below would mean nothing.
    if (rows.size() != 2 * (Card::LastTier + 1))
        return check.Say(cards, fmt::format("pass {} needs tiers 0 to 35 on both tracks", activity));

    const auto& avatars = check.Rows<AvatarConfig>(tables + "AvatarConfig.asset");
    for (int i = 0; i < int(rows.size()); ++i) {
        const Card& row = rows[i];
        auto say = [&](std::string_view column, std::string text) { check.Say(cards, row.id, column, std::move(text)); };
        // After sorting, the position gives tier and track: row 6 is the free row of tier 3, row 7
        // its golden one.
        if (row.level != i / 2 || row.IsGolden() != (i % 2 == 1)) say("id", "ids rise by tier, the free row first");
        // Scores are tested on the free row only, once for each tier.
        if (!row.IsGolden() && row.level == 0 && row.score) say("score", "tier 0 is reached without tickets");
        if (!row.IsGolden() && row.level > 0 && row.score < 1) say("score", "the tier would be reached with the one before");
        for (int avatar : row.AvatarIds)
            if (!std::ranges::count(avatars, avatar, &AvatarConfig::id)) say("avatarId", fmt::format("there is no avatar {}", avatar));
    }
    for (auto page :
         {"GoldenTicket", "GoldenTicketPage", "GoldenTicketPack", "GoldenTicketPhasePack", "GoldenTicketFinished", "ShopGoldenTicketItem"})
        if (auto key = fmt::format("Assets/Kitchen/Act_GoldenTicket/map/Prefab/{}/{}.prefab", activity, page); !Assets::Exists(key))
            check.Say(months, fmt::format("there is no {}", key));
}

const CheckRule rule("Each month has a whole pass", [](Check& check) {
    // A set, so that a pass named by several months is checked once.
    std::set<int> activities;
    const auto& rows = check.Rows<GoldenTicketActivityConfig>(months);
    for (const auto& row : rows) activities.insert(row.acitivtyId);
    // Both a missing month and one with two rows are reported.
    for (int month = 1; month <= 12; ++month)
        if (std::ranges::count(rows, month, &GoldenTicketActivityConfig::month) != 1)
            check.Say(months, fmt::format("month {} needs one row", month));
    for (int activity : activities) CheckPass(check, activity);

    // One row with a weight is enough; an empty table sums to 0 and is reported.
    int weights = 0;
    for (const auto& row : check.Rows<GoldenTicketFinalRewardConfig>(boxes)) weights += row.count;
    if (weights < 1) check.Say(boxes, "all rows weigh 0");
});

} // namespace
