/*
 * Checks that a kitchen's tables are loaded once and shared, and that merge rules are worked out
 * from the foods. The loading tests start coroutines on the one loader instance and step frames by
 * hand until a result appears. The merge test needs no frames: it feeds rows straight into a
 * config and compares the rules as text.
 */
#include "config/kitchen/Ym_FightDataLoader.h"
#include "config/levels/CF0_7.h"
#include "engine/core/Service.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "ExpectError.h"

#include <gtest/gtest.h>

namespace {

class KitchenTest : public testing::Test {
protected:
    static Task<> Ask(int kitchen, LevelType type, Ym_FightConfig** into) {
        *into = co_await Ym_FightDataLoader::Instance().LoadKitchenData(1, kitchen, type);
    }

    // A kitchen of which only the foods are known, each with its parts.
    static Ym_FightConfig Foods(std::string_view rows) {
        Ym_FightConfig config;
        config.Take("CF4.json", fmt::format(R"({{"data": [{}]}})", rows), "foods");
        // The rules are counted from the rows just taken, so this has to come after Take.
        config.CountFoodMergeConfig();
        return config;
    }
    static std::string Rules(const std::vector<Ym_FoodMergeCfg>* rules) {
        std::string text;
        if (rules)
            for (auto& rule : *rules) text += fmt::format("{}+{}={} ", rule.Id1, rule.Id2, rule.TargetId);
        return text;
    }
};

TEST_F(KitchenTest, IsLoadedOnceForAllWhoAsk) {
    Ym_FightConfig *first = nullptr, *second = nullptr, *later = nullptr, *other = nullptr;
    // Both calls are made before a frame runs, so the second meets a load still under way and must
    // end with the same config, although its level type differs.
    Ask(1, LevelType::MainLine, &first).Forget();
    Ask(1, LevelType::Pink, &second).Forget();
    EXPECT_EQ(first, nullptr);
    Frame::Steps(30);
    ASSERT_NE(first, nullptr);
    EXPECT_TRUE(first->Loaded());
    EXPECT_FALSE(first->IsVisualConfigLoaded());
    EXPECT_EQ(first, second);
    const CF0_7* combos = CF0_7::Helper::DataInstance().GetComboConfig(1, 1);

    Ask(1, LevelType::MainLine, &later).Forget();
    EXPECT_EQ(later, first); // inside the call

    Ask(2, LevelType::MainLine, &other).Forget();
    Frame::Steps(30);
    ASSERT_NE(other, nullptr);
    EXPECT_NE(other, first);
    EXPECT_EQ(CF0_7::Helper::DataInstance().GetComboConfig(1, 2), combos); // shared rows stay where they are
}

TEST_F(KitchenTest, TablesUnderTestNeedAServer) {
    Ym_FightDataLoader& loader = Ym_FightDataLoader::Instance();
    loader.LoadFromLocal = false;
    ExpectError("从服务器加载资源异常"); // no address is set
    // The task is kept instead of forgotten, because its result is read from it once it is done.
    Task<Ym_FightConfig*> loading = loader.LoadKitchenData(1, 1);
    Frame::Steps(5);
    ASSERT_TRUE(loading.Done());
    EXPECT_EQ(loading.await_resume(), nullptr);
}

TEST_F(KitchenTest, FoodsMergeOnePartAtATime) {
    auto three = Foods(R"({"id": 12, "r": "2;1"}, {"id": 123, "r": "3;1;2"}, {"id": 13, "r": "1;3"}, {"id": 23, "r": "2;3"})");
    EXPECT_EQ(Rules(three.GetFoodMergeCfgByTargetId(123)), "3+12=123 12+3=123 2+13=123 13+2=123 1+23=123 23+1=123 ");
    EXPECT_EQ(Rules(three.GetFoodMergeCfgById(1)), "1+2=12 1+3=13 1+23=123 "); // foods of two parts come first

    // Food 100 is 101 plus part 7. It is also 102 plus part 6, yet no such rule is expected, and
    // the eight parts of 103 give none at all.
    auto seven = Foods(
        R"({"id": 100, "r": "1;2;3;4;5;6;7"}, {"id": 101, "r": "1;2;3;4;5;6"}, {"id": 102, "r": "1;2;3;4;5;7"}, {"id": 103, "r": "1;2;3;4;5;6;7;8"})");
    EXPECT_EQ(Rules(seven.GetFoodMergeCfgByTargetId(100)), "7+101=100 101+7=100 ");
    EXPECT_EQ(Rules(seven.GetFoodMergeCfgByTargetId(103)), "");
}

} // namespace
