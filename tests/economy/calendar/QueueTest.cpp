/*
 * Plays the queue of popups that open by themselves on the map, and the settling of events on the
 * way back to it. Rows get a priority, the queue is built from them, and each row's entry opens a
 * popup whose closing brings the next one. The tests steer the entry by the name of a row, close
 * popups by hand, and read from the order of the notes whether the queue went on, waited or
 * stopped. Half a second of frames after each step lets a popup come or go.
 */
#include "economy/calendar/ActivityStatusManager.h"
#include "economy/calendar/Entries.h"
#include "economy/calendar/PopupBase.h"
#include "economy/calendar/PopupConstructor.h"
#include "economy/rewards/CommonRewardDialog.h"
#include "ExpectError.h"

namespace {

// Borrows the template of an existing message and makes Buy public, so that a test can buy from
// the popup as its own button would.
class TestPopup final : public PopupBase {
    DIALOG(TestPopup, "Assets/Kitchen/UI_Pub/Prefab/message_tips.prefab")
public:
    using PopupBase::Buy;
};

struct Opening : TestEntry {
    Task<> Open(PopupDataConfig& row, bool automatic) override {
        Hear(row.resourceName);
        // Fails after the note is taken but before a popup is up. TestNothing completes without
        // one too, and the queue must get past both.
        if (row.resourceName == "TestThrows") throw std::runtime_error("out of flour");
        if (row.resourceName != "TestNothing") co_await PopupBase::Show<TestPopup>(row, automatic);
    }
    std::string PopupKey(const PopupDataConfig& row) const override {
        // The key is the template that opens. TestLost gives the base's key instead, which the
        // queue has to report as an error before it goes on.
        return row.resourceName == "TestLost" ? TestEntry::PopupKey(row) : std::string(TestPopup::Templates()[0]);
    }
    bool PopsUp(const PopupDataConfig& row) const override {
        // TestAlone only joins while nothing else is in the queue.
        return row.resourceName != "TestAlone" || PopupManager::Instance().DisplayData().empty();
    }
    bool PopsUpLast(const PopupDataConfig& row) const override { return row.resourceName == "TestLast"; }
};

struct QueueTest : Entries {
    Opening& m_Entry = PopupEntry::Add<Opening>();

    // Rows of the same priority play in the order in which they were added, and most tests here
    // leave it at 10 for that.
    PopupDataConfig& Automatic(std::string name, int priority = 10, FloatPosition panel = FloatPosition::None) {
        return Row({.resourceName = std::move(name), .priority = priority, .needAutoPopup = true, .FloatPosition_enum = panel});
    }
    Task<> Show() {
        Task<> queue = Popups().ShowPopup();
        Frame::For(0.5f);
        return queue;
    }
    static TestPopup* Top() { return YmUIDialogManager::GetDialog<TestPopup>(); }
    static void Close() {
        Top()->OnClose();
        Frame::For(0.5f);
    }
};

TEST_F(QueueTest, WhoJoinsAndInWhichOrder) {
    EXPECT_TRUE(Show().Done());
    Row({.resourceName = "TestLast"});
    Automatic("TestAlone", 90);
    Automatic("TestB", 20, FloatPosition::Bottom);
    Automatic("TestC", 20, FloatPosition::Right);
    Automatic("TestA", 10);
    Automatic("TestNoPriority", 0);
    Row({.resourceName = "TestQuiet", .priority = 5});
    // Lower priorities come first, so 10 goes before 20. TestAlone stays out as others are queued,
    // priority 0 and rows that aren't automatic don't join, and TestLast needs neither a priority
    // nor the flag.
    EXPECT_EQ(Names(Popups().BuildQueue()), "TestA TestB TestC TestLast");
    // The first argument keeps only the rows of that panel, the second below leaves a panel out.
    // TestLast has no panel and joins in both cases.
    EXPECT_EQ(Names(Popups().BuildQueue(FloatPosition::Right)), "TestC TestLast");
    EXPECT_EQ(Names(Popups().BuildQueue(FloatPosition::None, FloatPosition::Bottom)), "TestA TestC TestLast");
    for (int i = 0; i < 60; ++i) Automatic("");
    // The limit cuts off the ordinary rows; TestLast comes on top of it, hence the 1.
    EXPECT_EQ(Popups().BuildQueue().size(), PopupManager::MaxGiftBagCount + 1);
}

TEST_F(QueueTest, TheQueueGoesOnHoweverARowFails) {
    for (auto* name : {"TestNothing", "TestThrows", "TestLost", "TestSwept", "TestClosed"}) Automatic(name);
    ExpectError("out of flour");
    ExpectError("TestLost");
    Task<> queue = Show();
    EXPECT_EQ(m_Entry.heard, "TestNothing TestThrows TestLost TestSwept");
    // Sweeps all dialogs away instead of closing the popup by itself. The queue must take this for
    // the end of TestSwept and open TestClosed.
    YmUIDialogManager::OnCloseAllDialog();
    Frame::For(0.5f);
    EXPECT_FALSE(queue.Done());
    Close();
    EXPECT_TRUE(queue.Done());
    EXPECT_EQ(m_Entry.heard, "TestNothing TestThrows TestLost TestSwept TestClosed");
}

TEST_F(QueueTest, OnlyTheQueuesOwnPopupAdvancesIt) {
    Automatic("TestA");
    Automatic("TestB");
    Task<> queue = Show();
    PopupConstructor::ShowPackPopup(Row({.resourceName = "TestIcon"}), false).Forget();
    Frame::For(0.5f);
    // Closes the popup on top, which is the one opened from outside the queue. TestA still stands,
    // so TestB must not come.
    Close();
    EXPECT_EQ(m_Entry.heard, "TestA TestIcon");

    Popups().ClearAllPopup(); // the map is left, and the next one has a queue of its own
    YmUIDialogManager::OnCloseAllDialog();
    Task<> next = Show();
    // TestA was swept away with the old map and not closed within its queue, so the new queue
    // starts with it again.
    EXPECT_EQ(m_Entry.heard, "TestA TestIcon TestA");
    // Clearing first means that the closing below has no queue to advance: both tasks are done and
    // TestB doesn't open.
    Popups().ClearAllPopup();
    Close();
    EXPECT_TRUE(queue.Done() && next.Done()) << "whoever waits for one goes on";
    EXPECT_FALSE(Top());
}

TEST_F(QueueTest, ASecondQueueFindsThatTheFirstHasShownAll) {
    Automatic("TestA");
    Automatic("TestB");
    Task<> first = Show();
    Task<> second = Show(); // asked again, while the first popup stands
    Close();
    Close();
    if (Top()) Close();
    EXPECT_TRUE(first.Done() && second.Done());
    // The second queue opens TestA again, as the first isn't through with it yet. TestB is shown
    // once, and whichever queue comes later finds nothing left.
    EXPECT_EQ(m_Entry.heard, "TestA TestA TestB");
}

TEST_F(QueueTest, TheNextPopupWaitsForTheGoodsOfItsOwnPurchase) {
    auto& store = FakeStore::Install();
    Automatic("TestOffer").ref_product_id = "com.pomelune.revive2.399";
    Automatic("TestNext");
    Show().Forget();
    // A purchase made elsewhere, though under the same page name. The popup must wait for its own
    // and not take this one for it.
    store.Buy({.id = 1200083, .page = "PopupBase"}, {}).Forget();
    Frame::For(1);
    store.m_Pays = false;
    Top()->Buy();
    Frame::For(1);
    ASSERT_TRUE(Top()) << "neither another purchase nor a cancelled one closes it";

    store.m_Pays = true;
    Top()->Buy();
    Frame::For(1);
    // The 50 of a new player and the diamonds of both purchases that went through; the cancelled
    // one adds nothing.
    EXPECT_EQ(Balances::Now().diamonds, 50 + 520 + 220);
    EXPECT_TRUE(YmUIDialogManager::GetDialog<CommonRewardDialog>());
    // The goods are still on show, so the next popup has to wait until their dialog has gone.
    EXPECT_EQ(m_Entry.heard, "TestOffer");
    Frame::For(6);
    EXPECT_EQ(m_Entry.heard, "TestOffer TestNext");
}

TEST_F(QueueTest, SettlementAsksEachEntryOnceInOrderAndPassesOneThatFails) {
    // Static, as a local struct can't reach the function's other variables. It outlives the test,
    // so it's cleared below before use.
    static std::string asked;
    struct Settling : TestEntry {
        int order = 0;
        bool Serves(std::string_view name) const override { return name == fmt::format("Test{}", order); }
        int MapReturnOrder() const override { return order; }
        Task<> OnMapReturn(MapMoment, PopupDataConfig* row) override {
            co_await Seconds(0.1f);
            asked += row ? row->resourceName : "-";
            // Thrown after the note, so "Test2" is in the result, and the third entry shows that
            // the settling went on.
            if (order == 2) throw std::runtime_error("out of flour");
        }
    };
    asked.clear();
    // Added out of order on purpose, so that only MapReturnOrder can bring them into line.
    for (int order : {2, 3, 1}) PopupEntry::Add<Settling>().order = order;
    Row({.expireDate = "20200101"});
    Row({});
    ExpectError("out of flour");
    Await(ActivityStatusManager::CheckActivityStatus());
    // The first row ran out in 2020 and is still handed to its entry. There is no third row, so
    // that entry gets a null row and notes "-".
    EXPECT_EQ(asked, "Test1Test2-");
}

TEST_F(QueueTest, TheEventsAreSettledInTheirOrder) {
    std::vector<int> orders;
    for (const char* name : {"EndlessChallenge", "GoldenTicket", "Season_SavoraFair", "CookingCompetition", "DailyTask", "MiniLeaderBoard",
                             "LightningSprint", "TennisMatch"})
        if (PopupEntry* entry = PopupEntry::Serving(name)) orders.push_back(entry->MapReturnOrder());
    EXPECT_TRUE(std::ranges::is_sorted(orders)) << testing::PrintToString(orders);
}

} // namespace
