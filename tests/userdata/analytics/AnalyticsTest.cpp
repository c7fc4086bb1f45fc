#include "config/game/AddressableAssetManager.h"
#include "ExpectError.h"
#include "Game.h"
#include "userdata/analytics/StatisticsManager.h"
#include "userdata/analytics/ZRAPro_SGameEvent.h"
#include "userdata/player/GUserData.h"
#include "userdata/player/Progress.h"

namespace {
class Analytics : public Game {
protected:
    Analytics() {
        for (const char* name : {"CD19_Statistics", "ZraProConfig"})
            AddressableAssetManager::Instance().LoadAssetConfig(fmt::format("Assets/Kitchen/CD/Assets/{}.asset", name)).Forget();
        Frame::Steps(20);
    }
};

struct ALevel : LevelReporter {
    std::optional<LevelFacts> facts;
    std::optional<LevelFacts> Facts() override { return facts; }
};

TEST_F(Analytics, ALevelFromStartToEnd) {
    ALevel level;
    Service<LevelReporter>::Set(&level);
    auto& events = ZRAPro_SGameEvent::Instance();
    events.SendEvent_LevelEnter();
    EXPECT_EQ(Told("trackZRAEvent"), "") << "no level, no event";

    level.facts = LevelFacts{.world = 1,
                             .kitchen = 2,
                             .level = 14,
                             .star = 2,
                             .difficulty = 1,
                             .mode = 100001,
                             .modeStart = 12,
                             .modeLeft = 3,
                             .target = 100101,
                             .targetCount = 900,
                             .reached = 950,
                             .loseCondition = 4,
                             .conditionBroken = true,
                             .seconds = 61.9f,
                             .retries = 1};
    GUserData::Instance().AddConfigValueIntP2(GUserData::Key::S_金币, 1, 70);
    events.SendEvent_LevelEnter();
    events.SendEvent_LevelResult(1);
    const char* owned =
        R"("current_gem":0,"current_coin":70,"current_ultracooker":0,"current_doubleprofit":0,"current_instantcook":0,"current_autoserving":0,)"
        R"("current_cake":0,"current_magicwand":0,"current_candy":0,"current_secondchance":0,"current_3customers":0,"current_30seconds":0,"current_coupon":0})";
    EXPECT_EQ(
        Told("trackZRAEvent"),
        std::string(
            R"(levelenter {"model":1,"world_id":1,"kitchen_id":2,"level_id":14,"star":2,"level_d":"一级降难","level_tag":"customer12",)"
            R"("level_type":"金币","coin_target":900,"limited":"生气_烧焦","current_energy":0,"archive_id":"phone","isdebug":"release",)") +
            owned + "\n" +
            R"(levelresult {"model":1,"world_id":1,"kitchen_id":2,"level_id":14,"star":2,"level_d":"一级降难","level_tag":"3",)"
            R"("level_type":"金币","coin_target":900,"coin_get":950,"limited":"生气_烧焦","is_limited":"是","level_time_used":61,"level_result":"revive_failed",)"
            R"("current_energy":0,"archive_id":"phone","isdebug":"release",)" +
            owned + "\n");
    Service<LevelReporter>::Set(nullptr);
}

TEST_F(Analytics, ParametersAreEscapedAndResourcesListed) {
    ZRAParam param;
    param.AddResouce(Enum_ZraProConfig_ResType::钻石数量, 20)
        .AddResouce(Enum_ZraProConfig_ResType::金币数量, 0)
        .AddParam("what", "a \"quote\"\n");
    param.AddParam("flag", true, true).AddParam("share", 0.1f).AddParam("res_type", "mine").WorldID(3);
    EXPECT_TRUE(param.AddResouce_Item(Enum_CD0_GConfig_data::糖果, 2));
    EXPECT_FALSE(param.AddResouce_Item(Enum_CD0_GConfig_data::重试机会, 2));
    EXPECT_EQ(param.ToJsonString(ZRAParam::Nothing),
              R"({"gem":20,"what":"a \"quote\"\n","share":0.1,"res_type":"gem_candy","world_id":3,"candy":2,"archive_id":"phone"})");

    ZRAPro_SGameEvent::Instance().InitErrorMessageEvent();
    ExpectError("broken");
    YmDebug::LogWarning("only a warning");
    YmDebug::LogError("broken");
    YmDebug::LogError("broken");
    std::string told = Told("trackZRAEvent");
    EXPECT_TRUE(told.starts_with(R"(error_info {"error":{"et":"Error","msg":"broken","st":"","param":"{\"archive_id\":\"phone\",)"))
        << told;
    EXPECT_EQ(std::ranges::count(told, '\n'), 1) << "each text once";
}

TEST_F(Analytics, EventsThatCountPlayersAreSentOnce) {
    using Event = StatisticsManager::Event;
    for (int restart = 0; restart < 2; ++restart) {
        StatisticsManager::Send(Event::付费过的用户);
        StatisticsManager::Send(Event::使用钻石的次数);
        GUserData::Instance().SaveAndClose();
    }
    EXPECT_EQ(Told("sendEvent"), "1_payer\n0_diamonds_spent\n0_diamonds_spent\n");
    StatisticsTrigger::Instance().TriggerItemUse(49);
    EXPECT_EQ(Told("sendEvent").find("1_items_50"), std::string::npos);
    StatisticsTrigger::Instance().TriggerItemUse(1);
    EXPECT_NE(Told("sendEvent").find("1_items_50"), std::string::npos);
}
} // namespace
