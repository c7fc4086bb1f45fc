// The tables of the Drink Mixer, the Candy Workshop and the Gift Trail.
#include "activities/drinkmixer/DrinkMixerManager.h"
#include "activities/gifttrail/EndlessPartyDataManager.h"
#include "check/Check.h"
#include "economy/calendar/PopupDataConfig.h"
#include "economy/shop/ShopDataConfig.h"

#include <set>

namespace {

const std::string mixerLevels = "Assets/Kitchen/CD/Assets/DrinkMixerConfig.asset";
const std::string trailSteps = "Assets/Kitchen/CD/Assets/EndlessPartyRewardConfig.asset";
const std::string products = "Assets/Kitchen/CD/Assets/ShopDataConfig.asset";
const std::string popups = "Assets/Kitchen/CD/Assets/PopupDataConfig.asset";

const CheckRule mixer("Every level of the Drink Mixer can be guessed", [](Check& check) {
    auto& rows = check.Rows<DrinkMixerConfig>(mixerLevels);
    for (int level = 1; level <= DrinkMixerManager::LastLevel; ++level) {
        auto row = std::ranges::find(rows, level, &DrinkMixerConfig::level);
        if (row == rows.end()) return check.Say(mixerLevels, fmt::format("level {} is missing", level));
        const std::set<int> colors(row->BottleColors.begin(), row->BottleColors.end());
        if (colors.size() < 2 || colors.size() != row->BottleColors.size())
            check.Say(mixerLevels, level, "colors", "it needs 2 to 7 different colours");
        if (level == 1 && !colors.contains(int(BottleColor::RED)))
            check.Say(mixerLevels, level, "colors", "the lesson takes the red bottle");
    }
    if (!rows.back().colors.empty()) check.Say(mixerLevels, rows.back().level, "colors", "the last row is the box, and has no colour");
});

const CheckRule trail("The Gift Trail has no gaps, and sells what it shows", [](Check& check) {
    auto& sold = check.Rows<ShopDataConfig>(products);
    std::map<int, int> steps; // of each phase
    for (auto& row : check.Rows<EndlessPartyRewardConfig>(trailSteps)) {
        if (row.index != ++steps[row.phase]) check.Say(trailSteps, row.id, "index", fmt::format("it must be {}", steps[row.phase]));
        if (row.ref_product_id.empty()) continue;
        if (row.ref_product_id.find(EndlessPartyDataManager::Products) == std::string::npos)
            check.Say(trailSteps, row.id, "ref_product_id", "it would never be on sale again");
        auto product = std::ranges::find(sold, row.ref_product_id, &ShopDataConfig::product_id_internal);
        if (product != sold.end() && (product->diamond != row.diamond || product->coin != row.coin || product->props != row.props ||
                                      row.goldenTicketScore || !product->avatars.empty()))
            check.Say(trailSteps, row.id, "", "it shows other goods than its product gives");
    }
});

const CheckRule candy("The Candy Workshop puts flags on the map", [](Check& check) {
    for (auto& row : check.Rows<PopupColumns>(popups))
        if (row.resourceName == "CDF" && row.PopupType_enum != Enum_PopupDataConfig_PopupType::FlagLevelActivity)
            check.Say(popups, row.id, "PopupType", "no level would carry a flag");
});

} // namespace
