/*
 * Passes calls on to the phone's help desk class, and drops them on channels where Exists is
 * false. Before the desk opens it can be told the language, in its own codes, and a profile of the
 * player made from purchases, diamonds and progress.
 */
#include "userdata/support/YmAIHelper.h"

#include "engine/files/Json.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "userdata/analytics/StatisticsManager.h"
#include "userdata/player/GUserData.h"
#include "userdata/player/Progress.h"

#include <nlohmann/json.hpp>

bool YmAIHelper::Exists() { return !YmGameConfigManager::Instance().IsAndroidCN() && !YmGameConfigManager::Instance().IsHarmony(); }

void YmAIHelper::Tell(const std::string& method, const std::string& text) {
    if (Exists()) m_Desk.Call(method, text);
}

std::string YmAIHelper::ParseLanguageCode(std::string_view languageCode) {
    constexpr std::pair<std::string_view, const char*> codes[] = {{"zhcn", "zh_CN"}, {"zhtw", "zh_TW"}, {"jp", "ja"}, {"ptbr", "pt"},
                                                                  {"ko", "ko"},      {"es", "es"},      {"fr", "fr"}};
    // "zhtw" gives "zh_TW"; a code that isn't listed, such as "de", gives "en".
    for (auto& [ours, theirs] : codes)
        if (ours == languageCode) return theirs;
    return "en";
}

void YmAIHelper::UpdateUserInfo(const std::string& pageName) {
    constexpr int gemBands[] = {100, 200, 500, 1000}; // where each ends
    int purchases = StatisticsManager::Instance().GetEventCount(StatisticsCountEventType::付费次数);
    int diamonds = GUserData::Instance().GetConfigValueIntP1(GUserData::Key::S_钻石);
    MapPlace latest = MapPlace::Latest().value_or(MapPlace());
    // Numbers the kitchens through all worlds: world 1 keeps its own numbers, and kitchen 1 of
    // world 2 gives 1 + 6 - 2 = 5, that of world 3 gives 8.
    int shop = latest.world == 1 ? latest.kitchen : latest.kitchen + 3 * latest.world - 2;
    // A band includes its end: 100 diamonds are still band 1, 101 are band 2, and more than 1000
    // are band 5.
    auto band = 1 + std::ranges::count_if(gemBands, [&](int end) { return diamonds > end; });

    Tell("updateUserInfo", JsonText(Json{
                               {"tag", fmt::format("{},gem{},shop{},ori_{}", purchases < 1 ? "free" : "pay", band, shop, pageName)},
                               {"customData", {{"recharge", purchases}, {"shop", shop}, {"gem", diamonds}, {"ori", pageName}}},
                           }));
}
