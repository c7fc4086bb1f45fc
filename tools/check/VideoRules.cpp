// The places where videos are offered.
#include "check/Check.h"
#include "economy/ads/RewardAdsDataConfig.h"
#include "economy/services/Adverts.h"

namespace {

const CheckRule places("Each video button has its row, and free diamonds pay something", [](Check& check) {
    const std::string table = "Assets/Kitchen/CD/Assets/RewardAdsDataConfig.asset";
    // Ids must differ from row to row, while served gathers the places that have a row, for the
    // comparison with the enum at the end.
    std::set<int> ids, served;
    for (const RewardAdsDataConfig& row : check.Rows<RewardAdsDataConfig>(table)) {
        served.insert(int(row.PositionType_enum));
        if (!ids.insert(row.id).second) check.Say(table, row.id, "id", "two places would count their views together");
        // The upper end is left out of the draw: 5 and 6 pay 5 each time, while 5 and 5 leave
        // nothing to draw and are reported.
        if (int(row.PositionType_enum) == int(VideoPlace::FreeDiamonds) && (row.p1a < 1 || row.p1b <= row.p1a))
            check.Say(table, row.id, "p1a", "diamonds are drawn from p1a, at least 1, to below p1b");
    }
    for (auto [place, name] : MembersOf(VideoPlace{}))
        if (!served.contains(place)) check.Say(table, fmt::format("a button asks for the place {} ({}), which has no row", place, name));
});

} // namespace
