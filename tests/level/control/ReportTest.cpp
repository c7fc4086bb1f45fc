/*
 * Checks which tracking events are told when a level is continued or started with boosters. The
 * fixture first loads the two config assets, then each test calls a report function and reads the
 * new events through News as short words. News keeps its place in the growing log, so every call
 * returns what came since the one before, and the cases can share one log.
 */
#include "config/game/AddressableAssetManager.h"
#include "engine/files/Json.h"
#include "Game.h"
#include "level/control/LevelFlow.h"
#include "level/control/LevelReport.h"

#include <nlohmann/json.hpp>

namespace {

class Reports : public Game {
protected:
    Reports() {
        for (const char* name : {"CD19_Statistics", "ZraProConfig"})
            AddressableAssetManager::Instance().LoadAssetConfig(fmt::format("Assets/Kitchen/CD/Assets/{}.asset", name)).Forget();
        Frame::Steps(20);
    }
    // "resuse use_gem_fail gem, …" since the last time
    std::string News() {
        std::istringstream lines(Told("trackZRAEvent").substr(m_Read));
        std::string text;
        // The place moves on by the line and its line break, so the next call starts at the first
        // unread event.
        for (std::string line; std::getline(lines, line); m_Read += line.size() + 1) {
            const std::size_t space = line.find(' ');
            const Json facts = Json::parse(line.substr(space));
            text += fmt::format("{}{} {} {}", text.empty() ? "" : ", ", line.substr(0, space), facts.value("res_source", ""),
                                facts.value("res_type", ""));
        }
        return text;
    }

private:
    std::size_t m_Read = 0;
};

TEST_F(Reports, HowALevelWasContinued) {
    using Item = Enum_CD0_GConfig_data;
    struct Case {
        Item item;
        LevelContinue paid;
        const char* told;
    };
    // The second number is the price: above 0 gems are spent and the item is got and used, 0 uses
    // one that is owned, and -1 tells nothing. An advertisement replaces the gems as the source.
    const Case cases[] = {
        {Item::获得额外30秒, {false, 60}, "resuse use_gem_fail gem, resget get_gem seconds30, resuse use_props_fail seconds30"},
        {Item::获得3个新顾客, {true, 0}, "resget get_vad customers3, resuse use_props_fail customers3"},
        {Item::重试机会,
         {false, 50},
         "resuse use_gem_secondchance gem, resget get_gem secondchance, resuse use_props_secondchance secondchance"},
        {Item::重试机会, {false, 0}, "resuse use_props_secondchance secondchance"}, // from the stock
        {Item::重试机会, {false, -1}, ""},                                          // free
    };
    for (auto& c : cases) {
        // The last argument is false for the second chance, which turns use_..._fail into
        // use_..._secondchance.
        ReportContinue(int(c.item), c.paid, c.item != Item::重试机会);
        EXPECT_EQ(News(), c.told);
    }
    ReportItemsTaken({int(Item::超级炊具), int(Item::双倍收入无限), int(Item::立即烹饪), int(Item::自动上菜限时)});
    // Four items make two events: the two plain ones share one, the unlimited one has its own, and
    // the timed one is not told.
    EXPECT_EQ(News(), "resuse use_lv ultracooker_instantcook, resuse use_infinite_prop doubleprofit");
}

} // namespace
