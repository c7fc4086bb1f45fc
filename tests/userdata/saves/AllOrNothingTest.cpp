#include "userdata/saves/AllOrNothing.h"

#include "economy/booking/Booking.h"
#include "economy/shop/ShopDataManager.h"
#include "economy/shop/YmIAPManager.h"
#include "ExpectError.h"
#include "foundation/saves/YmGameUserData.h"
#include "Game.h"
#include "userdata/analytics/StatisticsManager.h"
#include "userdata/player/GUserData.h"
#include "userdata/saves/KilledSaves.h"
#include "userdata/start/BootMoment.h"

#include <sys/syscall.h>
#include <unistd.h>

// Every write to a save file passes here.
extern "C" ssize_t pwrite(int file, const void* bytes, size_t size, off_t at) {
    if (s_BeforeWrite && !s_BeforeWrite()) return errno = ENOSPC, -1;
    return syscall(SYS_pwrite64, file, bytes, size, at);
}

namespace {

struct Marks final : SaveStore, YmSingleton<Marks> {
    Marks() : SaveStore("marks.ndb") {}
};

class Together : public Game, public KilledSaves {
protected:
    const std::string m_Note = std::string(700, 'x'); // of several records
    const std::string m_Nothing = "30 0 0 offered 0", m_All = "20 500 2 claimed 700";

    Together() {
        GUserData::Instance().SetConfigValueIntP1(GUserData::Key::S_钻石, 30);
        Balances::Now();
        Marks::Instance().GetDataBase()->WriteBool("offered", true);
    }
    ~Together() override { s_BeforeWrite = {}; }

    bool Book() {
        return Booking::Buy("test", {.diamonds = 10}, {.coins = 500, .items = {{Reward::Item::糖果, 2}}},
                            [&] {
                                Marks::Instance().GetDataBase()->Delete("offered");
                                Marks::Instance().GetDataBase()->WriteString("note", m_Note);
                            })
            .has_value();
    }
    static std::string State() {
        YmKVDataBase& marks = *Marks::Instance().GetDataBase();
        return fmt::format("{} {} {} {} {}", Balances::Now().diamonds, Balances::Now().coins,
                           GUserData::Instance().GetItemCount(Reward::Item::糖果), marks.HasKey("offered") ? "offered" : "claimed",
                           marks.ReadString("note").size());
    }
};

TEST_F(Together, AKillAfterAnyWriteIsFinishedAtTheNextStartAndSoIsAKillThere) {
    auto kills = Kills([&] { Book(); });
    ASSERT_GT(kills.size(), 10u);
    EXPECT_EQ(Now().size(), kills[0].size() - 1) << "the record is gone";
    for (const Folder& killed : kills) {
        StartWith(killed);
        auto again = Kills([&] { EXPECT_EQ(State(), m_All); });
        if (&killed != &kills[kills.size() / 2]) continue;
        for (const Folder& killedAgain : again) {
            StartWith(killedAgain);
            EXPECT_EQ(State(), m_All);
        }
    }
}

TEST_F(Together, AnOrderArrivesOnceWhereverItsDeliveryIsKilledOrRefused) {
    Await(BootMoment::PassAll());
    ShopDataConfig& box = *ShopDataManager::Instance().GetProductByID(1200011);
    box.AvatarsList = {8011};
    auto deliver = [&] { YmIAPManager::Instance().ProcessProductObtain(box.product_id_internal, false, true, "order-1"); };
    auto expectOnce = [] {
        auto& save = GUserData::Instance();
        EXPECT_EQ(Balances::Now().diamonds, 380); // an avatar that came twice would have added 50
        EXPECT_EQ(save.GetItemCount(Reward::Item::超级炊具), 2);
        EXPECT_EQ(save.GetIthewTimeSeconds(), 3600);
        EXPECT_EQ(StatisticsManager::Instance().GetEventCount(StatisticsCountEventType::付费次数), 1);
    };

    ExpectError("数据库写入失败");
    s_BeforeWrite = [] { return false; };
    deliver();
    EXPECT_EQ(std::ranges::count(LocalPhone::Instance().Calls(), "notifySkuFinished", &LocalPhone::Call::method), 0);

    for (const Folder& killed : Kills(deliver)) {
        StartWith(killed);
        deliver();
        expectOnce();
    }
}

TEST_F(Together, APackIsBoughtTogetherWithItsGoods) {
    Await(BootMoment::PassAll());
    const ShopDataConfig& pack = *ShopDataManager::Instance().GetProductByID(1200030);
    auto deliver = [&] { YmIAPManager::Instance().ProcessProductObtain(pack.product_id_internal, false, true, "order-1"); };
    for (const Folder& killed : Kills(deliver)) {
        StartWith(killed);
        deliver();
        EXPECT_EQ(Balances::Now().diamonds, 90);
        EXPECT_TRUE(pack.IsPurchased() && GUserData::Instance().GetDataBase()->ReadBool("NewRestaurantPurchasedKey"));
    }
}

TEST_F(Together, ARecordThatWasCutOffCountsForNothing) {
    Folder killed = Kills([&] { Book(); })[0];
    std::string& record = killed.at(YmGameUserData::gamePersistentDataPath() / "unfinished.record");
    for (size_t length : {record.size() - 1, record.size() / 2, size_t(40), size_t(1), size_t(0)}) {
        record.resize(length);
        StartWith(killed);
        EXPECT_EQ(State(), m_Nothing) << length;
    }
}

TEST_F(Together, AWriteThatFailsOrAMarkThatThrowsTakesEverythingBack) {
    ExpectError("数据库写入失败");
    ExpectError("no mark");
    int heard = 0;
    auto listens = Booking::OnBooked().Add([&](const Receipt&) { ++heard; });
    EXPECT_FALSE(Booking::Give("test", {.coins = 5}, [] { throw std::runtime_error("no mark"); }));
    for (int failing = 0;; ++failing) {
        int writes = 0;
        s_BeforeWrite = [&] { return writes++ != failing; };
        bool booked = Book();
        s_BeforeWrite = {};
        if (booked) break;
        ASSERT_EQ(State(), m_Nothing) << failing;
        StartWith(Now());
        ASSERT_EQ(State(), m_Nothing) << failing;
    }
    EXPECT_EQ(State(), m_All);
    EXPECT_EQ(heard, 1);
}

} // namespace
