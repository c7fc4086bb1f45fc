/*
 * Asks the gift manager for offers at chosen hours and checks which ones come, until when, and
 * what it leaves in its record file. Start loads the table of offers, Ask puts the question for
 * one kind of gift, and Told turns the answer into short text to compare. The special offer
 * depends on what was seen and paid before, so steps are replayed in order of time, and the
 * manager is started again between them to read its state back.
 */
#include "economy/offers/strategy/YmGiftManagerSDK.h"
#include "engine/files/Files.h"
#include "ExpectError.h"

#include <gtest/gtest.h>

namespace {

using Kind = Enum_YmGiftConfig_t;

// Two special offers in each tier, 11 and 12 to 41 and 42, but one in the second.
constexpr const char* Offers = R"({"data": [
    {"id": 11, "t": 20, "l": 1, "lv": "1-2-1", "cd1": 24, "cd2": 72, "cd3": 7}, {"id": 12, "t": 20, "l": 1, "lv": "1-2-1", "cd1": 24, "cd2": 72, "cd3": 7},
    {"id": 21, "t": 20, "l": 2, "lv": "1-2-1", "cd1": 24, "cd2": 72, "cd3": 3},
    {"id": 31, "t": 20, "l": 3, "lv": "1-2-1", "cd1": 24, "cd2": 72, "cd3": 7}, {"id": 32, "t": 20, "l": 3, "lv": "1-3-5", "cd1": 24, "cd2": 72},
    {"id": 41, "t": 20, "l": 4, "lv": "1-2-1", "cd1": 24, "cd2": 72, "cd3": 7}, {"id": 42, "t": 20, "l": 4, "lv": "1-2-1", "cd1": 24, "cd2": 72},
    {"id": 1, "t": 1, "lv": "1-1-1", "cd1": 5}, {"id": 2, "t": 1, "lv": "1-2-12", "cd1": 6},
    {"id": 7, "t": 10}, {"id": 5, "t": 10}, {"id": 9, "t": 10, "a": 1}, {"id": 6, "t": 10}]})";

struct Strategy : testing::Test {
    YmGiftManagerSDK m_Strategy;

    // Hour 0 is ten in the morning, so hour 14 is midnight and already the next calendar day.
    static DateTime At(double hours) { return DateTime(2030, 1, 1, 10).AddHours(hours); }
    static Files::Path File() { return Files::DataFolder() / "__kestrumDataV2__" / "__pr.jdb"; }
    void Start(double hours = 0, const char* table = Offers) { m_Strategy.Init(table, At(hours), false); }
    std::vector<DGift> Ask(double hours, Kind kind = Kind::限时特惠, int kitchen = 2, int level = 10) {
        return m_Strategy.GetActiveGiftConfigList(1, kitchen, level, At(hours), kind);
    }
    static std::string Told(const std::vector<DGift>& offers) { // "31 until 24"
        std::string told;
        for (auto& offer : offers)
            told += fmt::format("{}{}", told.empty() ? "" : ", ", offer.id) +
                    (offer.exp.ticks ? fmt::format(" until {}", (offer.exp - At(0)).TotalHours()) : "");
        return told;
    }
};

TEST_F(Strategy, TierOfferAndEndFollowWhatWasSeenAndPaid) {
    struct Step {
        double hours;
        int cents = 0, product = 0; // without cents the player only looks
    };
    // An offer runs for cd1 hours, then comes a pause of cd2: seen at 0, it ends at 24, hour 96
    // (24 + 72) still has none, and hour 97 brings one until 121. Buying the offer itself puts 12
    // hours of quiet in place of that, so one bought at 1 is followed at 13.
    const struct {
        const char* story;
        std::vector<Step> before;
        double hours;
        int tier;
        double end; // 0: no offer
    } cases[] = {
        {"a new player", {}, 0, 3, 24},
        {"its last moment", {{0}}, 24, 3, 24},
        {"the pause", {{0}}, 96, 3, 0},
        {"after the pause", {{0}}, 97, 3, 121},
        {"eight days without paying", {{0}}, 192, 4, 216},
        {"the last tier stays", {{0}, {192}}, 400, 4, 424},
        {"498 cents", {{0}, {1, 498}}, 2, 3, 26},
        {"499 cents", {{0}, {1, 499}}, 2, 2, 26},
        {"998 cents", {{0}, {1, 499}, {1, 499}}, 2, 2, 26},
        {"999 cents", {{0}, {1, 999}}, 2, 1, 26},
        {"a little, from the last tier", {{0}, {192}, {193, 99}}, 194, 2, 218},
        {"paying never moves down", {{0, 999}, {1}, {200, 99}}, 201, 1, 225},
        {"what was paid over a week ago", {{0}, {1, 999}}, 170, 3, 194},
        {"quiet after a bought offer", {{0}, {1, 999, 31}}, 12.9, 1, 0},
        {"its successor", {{0}, {1, 999, 31}}, 13, 1, 37},
        {"the tier's only row was just bought", {{0, 499}, {1}, {2, 1, 21}}, 15, 3, 39},
    };
    for (auto& [story, before, hours, tier, end] : cases) {
        Files::Remove(File());
        Start();
        for (auto& step : before) {
            if (step.cents) m_Strategy.PaySuccess(1, 2, 10, step.cents, step.product, At(step.hours));
            else Ask(step.hours);
            Start(step.hours); // all that counts is in the file
        }
        // Has to come before the tier is read, because the question itself moves it: after eight
        // days without paying, no earlier call has seen the new hour.
        auto offers = Ask(hours);
        EXPECT_EQ(m_Strategy.Record()->gift20lv, tier) << story;
        EXPECT_EQ(offers.size(), end ? 1u : 0u) << story;
        if (offers.empty()) continue;
        EXPECT_EQ(offers[0].id / 10, tier) << story;
        EXPECT_EQ(offers[0].exp, At(end)) << story;
        // Asking again at the same hour gives the running offer and doesn't draw another.
        EXPECT_EQ(Told(Ask(hours)), Told(offers)) << story;
    }
}

TEST_F(Strategy, TheNextOfferIsAnotherOneAndTheDebugSwitchTurnsThrough) {
    Start();
    EXPECT_TRUE(Ask(0, Kind::限时特惠, 1, 5).empty());
    EXPECT_EQ(Told(Ask(0)), "31 until 24");
    // Hour 100 lies past the pause that ends after 96, and level 5 of kitchen 3 just meets the
    // "1-3-5" of offer 32. The switch at 101 turns back to 31 but keeps the end, 100 + 24.
    EXPECT_EQ(Told(Ask(100, Kind::限时特惠, 3, 5)), "32 until 124");
    EXPECT_EQ(Told(m_Strategy.GetActiveGiftConfigList_Debug_限时特惠(At(101))), "31 until 124");
}

TEST_F(Strategy, NovicePacksAndThoseThatEndTheAds) {
    // The cases share one record, so their order counts: pack 1, first seen at 0, keeps its end of
    // 5 when asked for at 10, while pack 2 joins at level 12 and ends at 10 + 6. Against the ads,
    // the row with "a": 1 leads and the second goes 5, 6, 7 and 5 again, by id and not by place in
    // the table.
    const struct {
        Kind kind;
        double hours;
        int level;
        const char* offers;
    } cases[] = {
        {Kind::新手礼包, 0, 10, "1 until 5"}, {Kind::新手礼包, 10, 12, "1 until 5, 2 until 16"},
        {Kind::去广告礼包, 0, 1, "9, 5"},     {Kind::去广告礼包, 14, 1, "9, 6"},
        {Kind::去广告礼包, 120, 1, "9, 7"},   {Kind::去广告礼包, -48, 1, "9, 5"},
        {Kind::节日礼包, 0, 1, ""},
    };
    Start();
    for (auto [kind, hours, level, offers] : cases) EXPECT_EQ(Told(Ask(hours, kind, 2, level)), offers);
}

TEST_F(Strategy, ItsFileReadsSoAndForgetsWhatWasPaidAYearAgo) {
    Start();
    EXPECT_EQ(Files::Read(File()), "{}");
    // None of this may survive: a tier the table doesn't have, a payment 366 days old and one
    // whose date can't be read. The tier comes back as 3, that of a new player.
    Files::Replace(File(), R"({"gift20lv": 9, "pdata": [{"amount": 1999, "datetime": "2028-12-31 10:00:00"}, {"datetime": "soon"}]})");
    Start();
    Ask(0);
    m_Strategy.PaySuccess(1, 2, 10, 99, 1200001, At(1));
    EXPECT_EQ(Files::Read(File()), R"({"pdata":[{"amount":99,"datetime":"2030-01-01 11:00:00","giftid":1200001}],)"
                                   R"("giftstates":[{"giftid":31,"datetime":"2030-01-01 10:00:00"}],"adday":"","gift20lv":3,"gift20id":31,)"
                                   R"("gift20date":"2030-01-01 10:00:00","gift20buydate":"","gift20nextdate":"","gift20needupdate":true})");

    // The payment left gift20needupdate true, so one more question goes first; the one after the
    // removal has nothing left to change.
    Ask(2);
    Files::Remove(File());
    Ask(3);
    EXPECT_FALSE(Files::Read(File())) << "asking for the running offer writes nothing";
}

TEST_F(Strategy, ADamagedFileIsSetAside) {
    ExpectError("is damaged");
    Files::Replace(File(), R"({"pdata": [{"amo)");
    Start();
    EXPECT_EQ(Files::Read(File().string() + ".damaged"), R"({"pdata": [{"amo)");
    EXPECT_EQ(Told(Ask(0)), "31 until 24");
}

TEST_F(Strategy, WithoutATablePurchasesAreStillRecorded) {
    ExpectError("Get JSON Null!"), ExpectError("无法解析数据");
    m_Strategy.PaySuccess(1, 2, 10, 99, 1, At(0));
    Start(0, "{}");
    m_Strategy.PaySuccess(1, 2, 10, 199, 31, At(1));
    EXPECT_TRUE(Ask(20).empty());
    // With the record dropped from memory, the sum depends on what was stored: 99 from before a
    // table was loaded and 199 under an empty one.
    m_Strategy.ForgetRecord();
    EXPECT_EQ(m_Strategy.GetRecordHelper(At(2)).GetLast7DayPayAmount(At(2)), 298);
}

} // namespace
