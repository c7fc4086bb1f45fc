/*
 * Checks how an installed version is judged against a configuration text: whether a newer one is
 * announced, and whether the update is forced. The cases set channel, store and installed version
 * first, since the answer depends on all three. Broken texts must mean no update, and broken items
 * of a gift list must be passed over.
 */
#include "userdata/update/YmUpdateCheck.h"

#include "ExpectError.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "Game.h"

#include <nlohmann/json.hpp>

class Versions : public Game {
protected:
    static std::string Check(const std::string& parameters) {
        const auto [newer, forced] = YmUpdateCheck::Instance().CheckVersion(parameters);
        return std::string(newer ? "newer" : "none") + (forced ? ", forced" : "");
    }
};

TEST_F(Versions, AreAnnouncedByChannel) {
    using enum StoreChannel;
    // The value of upgrade is a string with JSON of its own inside, so it has to be parsed a
    // second time.
    std::string parameters = nlohmann::json{{"version", 1}, {"upgrade", R"({
        "googleplay": {"latestVersion": "1.6.0", "minVersion": "1.4.0", "forceUpdateVersions": ["1.5.1", "1.7.0"]},
        "ios": {"latestVersion": "1.5.3"}, "ios_cn": {"latestVersion": "1.1000.3"}, "android_cn": {"latestVersion": " 1.5.3 "},
        "oppo": {"latestVersion": "2.0.0"}, "vivo": {"coin": 5}, "honor": {"latestVersion": "1.6"}})"}}
                                 .dump();
    // Forced doesn't depend on newer: 1.3.9 lies below minVersion 1.4.0, 1.5.1 is on the list, and
    // so is 1.7.0, though it is already past the latest 1.6.0.
    const std::tuple<StoreChannel, const char*, const char*, const char*> cases[] = {
        {Ym_GOOGLEPLAY, "", "1.5.2", "newer"},
        {Ym_GOOGLEPLAY_PAD, "", "1.6.0", "none"},
        {Ym_GOOGLEPLAY, "", "1.3.9", "newer, forced"},
        {Ym_GOOGLEPLAY, "", "1.5.1", "newer, forced"},
        {Ym_GOOGLEPLAY, "", "1.7.0", "none, forced"},
        {Ym_IOS, "", "1.5.2", "none"}, // a patch is announced in China alone,
        {Ym_HARMONY, "", "1.5.2", "newer"},
        {Ym_IOS_CN, "", "1.1000.2", "newer"}, // or in a line of patches
        {Ym_IOS_CN, "", "1.999.0", "none"},
        {Ym_WX, "", "1.0.0", "none"},
        {Ym_Android_CN, "oppo", "1.9.0", "newer"},
        {Ym_Android_CN, "vivo", "1.5.2", "newer"}, // its own entry names no version
        {Ym_Android_CN, "honor", "1.5.2", "none"},
        {Ym_Android_CN, "huawei", "1.0.0", "none"},
    };
    for (auto& [channel, store, installed, answer] : cases) {
        YmGameConfigManager::Instance().SetChannel(channel);
        LocalPhone::Instance().Script("getChannelName", store);
        LocalPhone::Instance().Script("getVersionName", installed);
        EXPECT_EQ(Check(parameters), answer) << NameOf(channel) << " " << store << " " << installed;
    }
}

TEST_F(Versions, NonsenseMeansNoUpdate) {
    // The texts fail at different depths: no JSON, no upgrade, an upgrade that is no JSON or is a
    // list, and an entry that is a number.
    for (auto text : {"", "<html>", "{}", R"({"upgrade": "soon"})", R"({"upgrade": "[1]"})", R"({"upgrade": "{\"googleplay\": 7}"})"}) {
        EXPECT_EQ(Check(text), "none") << text;
        EXPECT_FALSE(YmUpdateCheck::Instance().CurrentVersionConfig());
    }
}

TEST_F(Versions, ABadItemOfTheGiftIsSkipped) {
    ExpectError("奖励数据配置错误");
    YmVersionConfig entry;
    // The first 109101 keeps its 2 against the later 5, and a bare 109121 counts as 1. An empty or
    // negative count, a third field or a word drops the item.
    entry.props = "109101_2,,1_2_3,cake,109101_5,109123_-4,109122_,109121";
    EXPECT_EQ(entry.PropsDictionary(), (YmVersionConfig::Props{{109101, 2}, {109121, 1}}));
}
