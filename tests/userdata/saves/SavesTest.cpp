#include "config/game/CD0_GConfig.h"
#include "ExpectError.h"
#include "foundation/saves/YmGameUserData.h"
#include "Game.h"
#include "platform/phone/SDKMessageHandler.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "spare/GUserFlagSata.h"
#include "userdata/analytics/SGameLevelStats.h"
#include "userdata/player/GUserData.h"
#include "userdata/player/GUserFightData.h"
#include "userdata/player/GUserGuideData.h"
#include "userdata/player/Progress.h"

namespace {
using Key = GUserData::Key;
using Item = GUserData::Item;
using Stat = SGameLevelStats::Stat;

class Saves : public Game {
protected:
    Saves() {
        m_Table.LoadJsonFromString(R"({"data": [
            {"id": 1, "k": 119003, "p1": "50"}, {"id": 2, "k": 119004, "p1": "5"}, {"id": 3, "k": 119020, "p1": "zhcn"},
            {"id": 4, "k": 119102, "p1": "109101", "p2": "3"}, {"id": 5, "k": 119100, "p1": "109101", "p2": "2"}]})");
        CD0_GConfig_Helper::Instance().CacheGConfig(m_Table.data);
    }
    Table<CD0_GConfig> m_Table;
    GUserData& Save() { return GUserData::Instance(); }
    int Diamonds() { return Save().GetConfigValueIntP1(Key::S_钻石); }
};

TEST_F(Saves, BalancesBeginWithTheTable) {
    EXPECT_EQ(Diamonds(), 50);
    EXPECT_EQ(Save().GetThew(), 5);
    EXPECT_EQ(Save().GetConfigValueIntP2(Key::S_金币, 2), 0);
    EXPECT_EQ(Save().GetItemCount(Item::超级炊具), 3);
    EXPECT_EQ(Save().GetConfigValueIntP2(Key::S_道具状态, int(Item::超级炊具)), 2);
    EXPECT_EQ(Save().GetConfigValueStringP1(Key::S_当前语言), "zhcn");
    EXPECT_EQ(Save().GetConfigValueStringP1_OnlySave(Key::S_当前语言), "");
    EXPECT_EQ(Save().GetDataBase()->HasKey("k.119003"), false) << "nothing was changed yet";

    std::string changes;
    auto listener = Save().OnBalanceChanged().Add(
        [&](const BalanceChange& c) { changes += fmt::format("{}.{}: {} {}->{}\n", int(c.key), c.sub, c.change, c.before, c.after); });
    Save().AddConfigValueIntP1(Key::S_钻石, 0);
    Save().AddConfigValueIntP1(Key::S_钻石, 5);
    Save().AddConfigValueIntP2(Key::S_金币, 2, 300);
    ExpectError("AddConfigValueIntP1 value<0!");
    Save().AddConfigValueIntP1(Key::S_钻石, -100);
    Save().AddItemCount(Item::超级炊具, -1);
    EXPECT_EQ(changes, "119003.0: 5 50->55\n119001.2: 300 0->300\n119003.0: -100 55->0\n119102.109101: -1 3->2\n");

    std::string guid = Save().GetGUID();
    EXPECT_EQ(guid.size(), 39u);
    Save().SaveAndClose();
    EXPECT_EQ(Save().GetDataBase()->ReadInt("k.119001,p1.2"), 300);
    Save().AddConfigValueIntP2(Key::S_金币, 2, 5);
    EXPECT_EQ(Save().GetConfigValueIntP2(Key::S_金币, 2), 305);
    EXPECT_EQ(Save().GetGUID(), guid);
    EXPECT_EQ(Save().GetLastPurchaseDateTime().ticks, 0);
    Save().UpdateLastPurchaseTime(DateTime(2026, 5, 4, 9, 30, 15));
    EXPECT_EQ(Save().GetLastPurchaseDateTime(), DateTime(2026, 5, 4, 9, 30, 15));
}

// Every accessor answers what a restored file holds, also what it remembered before.
TEST_F(Saves, AnImageRestoredUnderTheRunningGame) {
    auto& fight = GUserFightData::Instance();
    auto& guide = GUserGuideData::Instance();
    auto& stats = SGameLevelStats::Instance();
    auto& flags = GUserFlagSata::Instance();
    auto play = [&](int n) {
        Save().SetConfigValueIntP1(Key::S_钻石, n);
        Save().AddItemUnlimited(Item::超级炊具, n * 100);
        fight.SetUpgradeStar(1, 1, 5, n);
        fight.SetUpgradeTargetStar(1, 1, 7, n, n == 1);
        guide.SetGuideComplete(10, n == 1 ? GUserGuideState::Complete : GUserGuideState::Doing);
        guide.SetCurrentGuideId(n);
        stats.Set(Stat::关卡A_B总开始次数C, 11001, 1, n);
    };
    auto state = [&] {
        return fmt::format("{} {} {} {} {} {} {} {}", Diamonds(), Save().GetItemBufSeconds(Item::超级炊具无限),
                           fight.GetUpgradeStar(1, 1, 5), fight.GetUpgradeTargetStar(1, 1, 7), fight.IfUpgradeEffect(1, 1, 7),
                           guide.HasGuideComplete(10), guide.GetCurrentGuideId(), stats.Get(Stat::关卡A_B总开始次数C, false, 11001, 1));
    };
    play(1);
    std::string images[] = {Save().GetDataBase()->GetBytes(), fight.GetDataBase()->GetBytes(), guide.GetDataBase()->GetBytes(),
                            stats.GetDataBase()->GetBytes()};
    fight.ClearUpgradeEffect(1, 1, 7);
    play(2);
    EXPECT_EQ(state(), "2 300 2 2 false false 2 2");

    ExpectError("not a sound save file");
    EXPECT_FALSE(GUserData::WriteFileFromMemory(images[0].substr(0, 9000)));
    EXPECT_EQ(Diamonds(), 2);
    EXPECT_EQ(GUserData::ReadFromMemory(images[0])->GetConfigValueIntP1(Key::S_钻石), 1);

    EXPECT_TRUE(GUserData::WriteFileFromMemory(images[0]) && GUserFightData::WriteFileFromMemory(images[1]) &&
                GUserGuideData::WriteFileFromMemory(images[2]) && SGameLevelStats::WriteFileFromMemory(images[3]));
    EXPECT_EQ(state(), "1 100 1 1 true true 1 1");
    stats.Add(Stat::关卡A_B总开始次数C, 11001, 1, 1);
    EXPECT_EQ(stats.Get(Stat::关卡A_B总开始次数C, false, 11001, 1), 2);

    // All of it goes, also what no store remembers of this run.
    flags.SetFlag(Enum_CD0_GEnum_flags::关卡选择按钮状态, 3);
    YmGameUserData::ClearCurrentDataFile();
    EXPECT_EQ(state(), "50 0 0 0 false false 0 0");
    EXPECT_EQ(flags.GetFlag(Enum_CD0_GEnum_flags::关卡选择按钮状态, 7), 7);
}

TEST_F(Saves, BoughtTimeIsSafeFromClocks) {
    auto& phone = LocalPhone::Instance();
    auto have = [&] { return Save().HaveItemUnlimited(Item::立即烹饪, true); };
    auto left = [&] { return Save().GetItemBufSeconds(Item::立即烹饪无限); };
    auto begin = [&](const char* zone, DateTime utc, const char* server) {
        Save().ClearItemUnlimitedById(Item::立即烹饪无限);
        Time::SetZone(zone);
        Time::SetClock(utc);
        phone.Script("time", server);
        YmBaseSDKManager::Instance().SetEnableNetWorkTime(true);
        Frame::Steps(3);
    };
    const DateTime spring(2026, 5, 4, 10);

    for (const char* server : {"ok", "never"}) {
        SCOPED_TRACE(server);
        begin("UTC", spring, server);
        Save().AddItemUnlimited(Item::立即烹饪, 12 * 3600);
        Save().AddItemUnlimited(Item::立即烹饪限时, 12 * 3600);
        EXPECT_TRUE(have());
        EXPECT_NEAR(left(), 20 * 3600, 1) << "two grants of 12 hours leave 20";
        EXPECT_EQ(Save().GetItemUnlimitedDateTime(Item::立即烹饪).Text("dd HH:mm"), "05 06:00");

        begin("UTC", spring, server);
        Save().AddItemUnlimited(Item::立即烹饪, 100);
        Save().AddItemUnlimited(Item::立即烹饪, 300);
        Away(398);
        EXPECT_TRUE(have());
        Frame::For(4);
        EXPECT_FALSE(have());
        EXPECT_TRUE(Save().HaveItemUnlimited(Item::立即烹饪)) << "a booster in play works on";
        Frame::For(5);
        EXPECT_FALSE(Save().HaveItemUnlimited(Item::立即烹饪));

        begin("Europe/Berlin", DateTime(2026, 10, 24, 23, 30), server); // the night in which summer time ends
        Save().SetItemUnlimited(Item::立即烹饪, 20 * 3600);
        Away(2 * 3600);
        EXPECT_TRUE(have());
        EXPECT_NEAR(left(), 18 * 3600, 2);
        Time::SetZone("America/New_York"); // and a flight west
        EXPECT_TRUE(have());
        EXPECT_NEAR(left(), 18 * 3600, 2);
    }

    begin("UTC", spring, "ok");
    phone.TurnClock(TimeSpan::Minutes(-20)); // a phone behind the server
    Save().SetItemUnlimited(Item::立即烹饪, 20 * 3600);
    phone.Script("time", "never");
    Away(100);
    EXPECT_TRUE(have()) << "it is only compared with itself";
    EXPECT_NEAR(left(), 20 * 3600 - 100, 2);

    phone.TurnClock(TimeSpan::Hours(-1));
    EXPECT_FALSE(have());
    Frame::For(32);
    EXPECT_FALSE(have());
    phone.TurnClock(TimeSpan::Minutes(80));
    EXPECT_TRUE(have()) << "it has waited for its clock: the server knew how long it lasts";

    // Nor does a phone without a network bring back what was used up, or is over.
    for (int minutes : {50, 90}) {
        begin("UTC", spring, "never");
        Save().SetItemUnlimited(Item::立即烹饪, 3600);
        Away(60 * minutes);
        Frame::For(32);
        phone.TurnClock(TimeSpan::Minutes(10 - minutes));
        Frame::For(2);
        EXPECT_EQ(left(), 0) << minutes;
        phone.TurnClock(TimeSpan::Minutes(minutes - 10));
    }

    // Nor is time made by a phone that is turned back while the server answers, or before it first does.
    begin("UTC", spring, "ok");
    Save().SetItemUnlimited(Item::立即烹饪, 3600);
    Save().AddIthewTime(3600, true);
    phone.TurnClock(TimeSpan::Hours(-10));
    Frame::For(1.1f);
    phone.Script("time", "never");
    Away(100);
    Frame::For(32);
    EXPECT_NEAR(left(), 3467, 2);
    EXPECT_NEAR(Save().GetIthewTimeSeconds(), 3467, 2);
    Save().SetConfigValueIntP1(Key::无限体力状态到期时间戳, 0);
    phone.TurnClock(TimeSpan::Hours(10));

    begin("UTC", spring, "never");
    Save().SetItemUnlimited(Item::立即烹饪, 3600);
    phone.TurnClock(TimeSpan::Hours(-10));
    phone.Script("time", "ok");
    Away(100);
    EXPECT_NEAR(left(), 3600, 2);
    phone.TurnClock(TimeSpan::Hours(10));

    // A phone that runs wrong since last night, and a server that takes its time: nothing is taken away meanwhile.
    for (int days : {7, -7}) {
        SCOPED_TRACE(days);
        begin("UTC", spring, "ok");
        Save().SetItemUnlimited(Item::立即烹饪, 3600);
        Save().AddIthewTime(3600, true);
        phone.TurnClock(TimeSpan::Days(days));
        phone.Script("time", "ok after 3");
        Away(100);
        Frame::For(5);
        EXPECT_NEAR(left(), 3495, 5);
        EXPECT_NEAR(Save().GetIthewTimeSeconds(), 3495, 5);
        phone.TurnClock(TimeSpan::Days(-days));
        Save().SetConfigValueIntP1(Key::无限体力状态到期时间戳, 0);
    }
}

// An hour is earned in the first start, and each lasts ten minutes.
TEST_F(Saves, ClocksThatAreWrongForOneStartTakeNoBoughtTime) {
    struct Start {
        const char* server;
        int phone = 0, both = 0; // hours that the phone's clock is wrong, or the server's with it, as on a computer
    };
    const struct {
        const char* what;
        std::vector<Start> starts;
        int left; // minutes
    } cases[] = {
        {"clocks that are right", {{"ok"}, {"never"}, {"ok"}}, 30},
        {"a fast phone, put right before a start without a network", {{"ok", 24}, {"never"}, {"ok"}}, 30},
        {"a phone that is fast without a network", {{"ok"}, {"never", 24}, {"never"}}, 30},
        {"a phone that is slow without a network", {{"ok"}, {"never", -24}, {"never"}}, 30},
        {"a fast computer is put right", {{"ok", 0, 24}, {"ok"}, {"ok"}}, 30},
        {"a computer that is slow", {{"ok"}, {"ok", 0, -24}, {"ok"}}, 30},
        {"no network at all, and a phone that is turned back", {{"never"}, {"never", -1}}, 0},
    };
    auto& phone = LocalPhone::Instance();
    for (auto& [what, starts, left] : cases) {
        SCOPED_TRACE(what);
        DateTime time(2026, 5, 4, 10);
        Save().ClearItemUnlimitedById(Item::立即烹饪无限);
        Save().SetConfigValueIntP1(Key::无限体力状态到期时间戳, 0);
        for (const Start& start : starts) {
            Time::SetClock(time.AddSeconds(start.both * 3600));
            phone.TurnClock(TimeSpan::Hours(start.phone));
            phone.Script("time", start.server);
            YmBaseSDKManager::Instance().SetEnableNetWorkTime(true);
            Frame::Steps(3);
            if (&start == &starts.front()) {
                Save().AddItemUnlimited(Item::立即烹饪, 3600);
                Save().AddIthewTime(3600, true);
            }
            Away(565);
            Frame::For(35); // without a network the phone's clock counts by then
            time = time.AddSeconds(600);
            if (&start == &starts.back()) {
                auto file = GUserData::ReadFromMemory(Save().GetDataBase()->GetBytes());
                EXPECT_NEAR(file->GetItemBufSeconds(Item::立即烹饪无限), left * 60, 60);
                EXPECT_NEAR(file->GetIthewTimeSeconds(), left * 60, 60);
            }
            phone.TurnClock(TimeSpan::Hours(-start.phone));
        }
    }
}

TEST_F(Saves, Lives) {
    LocalPhone::Instance().Script("time", "never");
    EXPECT_TRUE(Save().IsThewFull());
    Save().IncreaseTempThewCostValue();
    EXPECT_FALSE(Save().IsThewFull());
    Save().SetCurrentThewValue(6);
    EXPECT_EQ(Save().GetThew(), 5);
    Save().SetCurrentThewValue(1);
    EXPECT_FALSE(Save().HaveEnoughIthewToPlay()) << "the last one is reserved";

    Save().AddIthewTime(1800, false);
    Save().AddIthewTime(3600, true);
    EXPECT_EQ(Save().GetIthewTimeSeconds(), 5400);
    EXPECT_EQ(Save().GetTempThewCostValue(), 0);
    EXPECT_TRUE(Save().HaveEnoughIthewToPlay());
    Save().IncreaseTempThewCostValue();
    EXPECT_EQ(Save().GetTempThewCostValue(), 0) << "nothing is reserved meanwhile";
    EXPECT_EQ(Save().GetDataBase()->ReadString("k.119123"), "1777888800");

    LocalPhone::Instance().TurnClock(TimeSpan::Hours(-2));
    EXPECT_FALSE(Save().IsIthewInInfinite());
    EXPECT_EQ(Save().GetIthewTimeSeconds(), 0);
    LocalPhone::Instance().TurnClock(TimeSpan::Hours(2));
    EXPECT_EQ(Save().GetIthewTimeSeconds(), 5400) << "the right time brings it back";
    Away(5401);
    EXPECT_FALSE(Save().IsIthewInInfinite());
    EXPECT_EQ(Told("trackZRAEvent").find("清空用户无限体力"), std::string::npos) << "the clock isn't settled";
    Frame::For(32);
    EXPECT_FALSE(Save().IsIthewInInfinite());
    EXPECT_NE(Told("trackZRAEvent").find("清空用户无限体力"), std::string::npos);
}

// An older version counted the end of unlimited lives from 2021.
TEST_F(Saves, UnlimitedLivesOfAnOlderVersion) {
    const int end = int((DateTime(2026, 5, 4, 10, 10) - DateTime(2021, 1, 1)).TotalSeconds());
    Save().SetConfigValueIntP1(Key::无限体力状态到期时间戳, end);
    EXPECT_NEAR(Save().GetIthewTimeSeconds(), 600, 1);
    EXPECT_EQ(Save().GetDataBase()->ReadInt("k.119121"), end) << "a question changes nothing";
    Save().AddIthewTime(60, false);
    EXPECT_NEAR(Save().GetIthewTimeSeconds(), 660, 1);
}

struct OnTheMap : MapProgress {
    std::string latest;
    std::string GetLatestLevel() override { return latest; }
    int GetLevelStarNum(int, int, int) override { return 0; }
};

TEST_F(Saves, BoostersOpenOnTheMap) {
    OnTheMap map;
    Service<MapProgress>::Set(&map);
    const std::tuple<const char*, Item, bool> cases[] = {
        {"1_1_12_0", Item::超级炊具, false},   {"1_1_13_0", Item::超级炊具, true}, {"1_2_5_0", Item::立即烹饪, false},
        {"1_2_6_1", Item::立即烹饪无限, true}, {"1_2_6_1", Item::自动上菜, false}, {"1_3_1_0", Item::自动上菜限时, true},
        {"2_1_1_0", Item::糖果, true},         {"2_1_1_0", Item::重试机会, false}, {"nonsense", Item::糖果, false},
    };
    for (auto& [latest, item, open] : cases) {
        map.latest = latest;
        EXPECT_EQ(GUserData::IsItemUnlock(item), open) << latest << " " << TextOf(item);
    }
    Service<MapProgress>::Set(nullptr);
}

TEST_F(Saves, CountersOfOneDayEndAtMidnight) {
    auto& stats = SGameLevelStats::Instance();
    stats.Add(Stat::当日挑战餐厅A_挑战次数B, 3, 2);
    stats.Add(Stat::挑战餐厅A_挑战总次数B, 3, 2);
    stats.Add(Stat::当前关卡服务顾客数, 4);
    stats.Add(Stat::当前连胜音乐节活动阶段数A_次数B, 1, 5);
    stats.SaveAndClose();
    stats.Add(Stat::当日挑战餐厅A_挑战次数B, 3, 1);
    EXPECT_EQ(stats.Get(Stat::当日挑战餐厅A_挑战次数B, false, 3), 3);
    EXPECT_EQ(stats.Get(Stat::当日挑战餐厅A_挑战次数B, true, 3), 3);
    EXPECT_EQ(stats.GetDataBase()->ReadInt("2312.1"), 5);
    EXPECT_FALSE(stats.GetDataBase()->HasKey("1001")) << "the running level's stay in memory";
    Away(15 * 3600);
    EXPECT_EQ(stats.Get(Stat::当日挑战餐厅A_挑战次数B, false, 3), 0);
    EXPECT_EQ(stats.Get(Stat::挑战餐厅A_挑战总次数B, false, 3), 2);
    stats.DeleteAll(Stat::当前连胜音乐节活动阶段数A_次数B);
    EXPECT_FALSE(stats.GetDataBase()->HasKey("2312.1"));
}

TEST_F(Saves, FollowingAPageIsRewardedOnce) {
    for (const char* page : {"weibo", "weibo", "Weibo", "facebook"})
        SDKMessageHandler::Instance().Receive("HandleResumeFromMarket", fmt::format("{{\"msg\": \"{}\"}}", page));
    EXPECT_EQ(Diamonds(), 50 + 2 * 20);
}
} // namespace
