/*
 * Checks how events plug into levels and popups, with made-up events in place of real ones. Each
 * is registered as an entry with a row of its own in the popup table; the level flow then asks it
 * for tags, icons, checks, awards and results. What it was told is written down in order, so a
 * test can compare one string. The remaining tests take the parts that events share: the entry
 * popup, the reward row, the gift bar and the listed assets.
 */
#include "activities/frame/EventEntryPopup.h"
#include "activities/frame/rewards/ActivityRewardRow.h"
#include "activities/frame/rewards/GiftBar.h"
#include "economy/calendar/PopupEntry.h"
#include "economy/calendar/PopupManager.h"
#include "economy/services/TreasureHunts.h"
#include "ExpectError.h"
#include "levelflow/LevelPopups.h"
#include "levelflow/pause/LevelStakes.h"
#include "spare/NamedAssets.h"

namespace {

// One object plays both roles, the popup's entry and the level's activity, and its answers are set
// by plain fields. Tests may change those fields after registration, even while a level is on.
struct MadeUp : PopupEntry, LevelActivities {
    std::string name, heard;
    int order = 0;
    bool throws = false, runs = true;
    std::optional<LevelKind> kind; // of type 900

    bool Serves(std::string_view row) const override { return row == name; }
    Task<> Open(PopupDataConfig&, bool) override { co_return; }
    bool IsAvailable(const PopupDataConfig&, bool) const override { return runs; }

    void Work() const {
        if (throws) throw std::runtime_error("out of order");
    }
    // Work comes first, so an event that throws leaves no word in what it heard.
    void Hear(const char* what) { Work(), heard += what; }
    bool HasTag(Ym_ActFightDropEntryType, const LevelStart&) const override { return Work(), true; }
    // The award's count is the event's order.
    std::vector<LevelAward> OnWin(const LevelStart&) override { return Hear("win "), std::vector<LevelAward>{{.count = order}}; }
    std::vector<Ym_ActFightConfirmCheck> ConfirmChecks(const LevelStart&) const override {
        Work();
        return {{.Order = order, .items = {{.Icon = name}}}};
    }
    // Speaks up for the Yacht type alone; for other types the empty answer leaves the kind to
    // others.
    std::optional<LevelKind> KindOf(LevelType type) const override { return type == LevelType::Yacht ? kind : std::nullopt; }
    Task<bool> ShowResult(bool won, std::vector<LevelAward> awards) override {
        heard += fmt::format("result {} {}", won, awards.size());
        co_return true;
    }
};

class RegisterTest : public LevelPopups {
protected:
    RegisterTest() {
        // Admits rows with a name of one letter, which keeps the game's own events out of the
        // expected strings.
        PopupManager::Instance().m_Admits = [](const PopupDataConfig& row) { return row.resourceName.size() == 1; };
    }

    // Names must be single letters, or the row isn't admitted, and different ones, as the letter
    // also serves as the row's id. The order goes to the tag, the icon and the check alike. The
    // returned reference is to the registered event, so later changes reach it.
    MadeUp& Add(const char* name, int order, PopupColumns row = {}) {
        MadeUp& event = PopupEntry::Add<MadeUp>();
        event.name = row.resourceName = name;
        event.order = row.pw = row.pt = order;
        row.id = name[0];
        row.ps1 = row.ps2 = 1;
        if (row.pn.empty()) row.pn = "Act_Sample/fight/Prefab/ActDrop";
        row.pt11 = "Act_Sample/fight/Prefab/ActIcon.prefab";
        PopupManager::Instance().AddRow(row);
        return event;
    }
    static std::string In(std::string_view column) {
        std::string names;
        for (auto& child : Seen(column)->Children()) names += child->Name();
        return names;
    }
    static std::string Stakes() {
        std::string icons;
        // One letter is a made-up event's icon; whatever else is at stake becomes a heart.
        for (auto& item : LevelStakes::OnCheckActConfirmItem()) icons += item.Icon.size() == 1 ? item.Icon : "♥";
        return icons;
    }
};

TEST_F(RegisterTest, TwoTagsAndThreeIconsInTheirOrder) {
    // Added out of order on purpose, so that sorting is seen. The row of b is limited to blue
    // levels.
    Add("d", 4), Add("a", 1), Add("c", 3), Add("b", 2, {.pt11t_enum = Enum_PopupDataConfig_pt11t::蓝色关卡});
    ShowStart(2, 25);
    Frame::For(1);
    EXPECT_EQ(In("/activities"), "ab");
    // Four events want a place, but there is room for two tags and three icons, so d is left out
    // until b drops away on the other level.
    EXPECT_EQ(In("/ActLeft"), "abc");

    YmUIDialogManager::OnCloseAllDialog();
    ShowStart(1, 7);
    Frame::For(1);
    EXPECT_EQ(In("/activities"), "") << "it isn't the blue level";
    EXPECT_EQ(In("/ActLeft"), "acd");
}

TEST_F(RegisterTest, ChecksComeByTheirOrderThenByTheTable) {
    Add("z", 130), Add("y", 130), Add("x", 200);
    Open(7);
    // z and y share 130 and keep the order in which they were added. The heart stands between 130
    // and 200.
    EXPECT_EQ(Stakes(), "zy♥x");
    Add("a", 100), Add("b", 110).runs = false, Add("c", 120);
    // Four checks are shown at most: with a and c in front, the heart and x fall off. b has a
    // smaller order than c but isn't running.
    EXPECT_EQ(Stakes(), "aczy");
}

TEST_F(RegisterTest, AnEventThatFailsIsPassed) {
    ExpectError("out of order"), ExpectError("Act_Lost");
    Add("a", 1).throws = true;
    // Only the tag's prefab is lost here, so b still takes part in the checks.
    Add("b", 2, {.pn = "Act_Lost/tag"});
    MadeUp& sound = Add("c", 3);
    OpenBlue();
    EXPECT_EQ(Stakes(), "bc♥");
    Win(100, 0);
    ASSERT_TRUE(Comes("btn_continue"));
    EXPECT_EQ(Coins(), 100);
    // The win reaches c although a, which comes before it, threw, and the 100 coins are paid as
    // usual.
    EXPECT_EQ(sound.heard, "win ");
    EXPECT_EQ(In("/activities"), "c");
}

TEST_F(RegisterTest, ALevelOfItsOwnEndsInItsPopupEvenWhenItsTimeIsUp) {
    MadeUp& event = Add("a", 1);
    event.kind = LevelKind{.blue = true};
    Open({.id = {1, 1, 7, 1}, .params = {.type = LevelType::Yacht}});
    EXPECT_TRUE(controller.Current().params.isBlueLevel);
    // The time runs out between start and win, and the event must still get its win and show its
    // result. Its popup takes the place of the usual ending, hence no coins, and no life is lost.
    event.runs = false;
    Win(100, 0);
    EXPECT_EQ(event.heard, "win result true 1");
    EXPECT_EQ(Coins(), 0);
    EXPECT_EQ(Lives::Left(), 5);
}

TEST_F(RegisterTest, GoJoinsAndLeadsOn) {
    MadeUp& event = Add("a", 1, {.count_down = 2});
    auto next = [&]() -> Task<> {
        event.heard += "page ";
        co_await Seconds(1);
    };
    Task<> through = EventEntryPopup::Show(
        *event.Row(), true,
        {.join = [&] { event.heard += "join "; }, .next = next, .key = "Assets/Kitchen/Act_Sample/map/Prefab/entry.prefab", .phase = 2});
    ASSERT_TRUE(Comes("btn_start"));
    EXPECT_EQ(Reads("phase/Text"), "Round 2");
    Press("btn_start");
    Frame::For(0.5f);
    // After half a second the join has happened and the page is still in its one-second wait, so
    // the popup's task must not be done yet.
    EXPECT_EQ(event.heard, "join page ");
    EXPECT_FALSE(through.Done());
    Frame::For(1);
    EXPECT_TRUE(through.Done());
}

TEST_F(RegisterTest, ARowPaysTheColumnsOfTheMomentOnce) {
    struct Hunt : TreasureHunts {
        bool IsTreasureHuntActivityAvailable() override { return true; }
    };
    ActivityRewardRow row("Test_");
    row.normal = {.diamond = 1, .coin = 100, .goldenTicketScore = 5};
    row.treasurehunt = {.diamond = 2, .props = "109160_1"};
    EXPECT_EQ(row.Gift().coins, 100);
    EXPECT_EQ(row.Gift().passScore, 0);
    Service<TreasureHunts>::Set(&Instances::Of<Hunt>());
    EXPECT_TRUE(row.Claim(ActivityRewardRow::Source::连胜活动获得));
    EXPECT_FALSE(row.Claim(ActivityRewardRow::Source::连胜活动获得));
    // 50 to begin with and 2 from the hunt's column. The second claim adds nothing and isn't
    // reported.
    EXPECT_EQ(Diamonds(), 52);
    EXPECT_EQ(Reported("resget"), 1);
}

TEST_F(RegisterTest, EachGiftOfABarHasAnEqualShare) {
    GiftBar& bar = *Make("<gift-bar/>")->Get<GiftBar>();
    bar.SetSteps({{10}, {30}, {60}});
    // Three gifts get a third of the bar each, however far apart their scores are. A score of 5 is
    // half of the first third, 16.67; 20 lies halfway from 10 to 30, so 33.33 + 16.67 = 50. Beyond
    // 60 the bar stays full.
    for (auto [score, percent] : {std::pair{0, 0.f}, {5, 16.67f}, {20, 50.f}, {60, 100.f}, {99, 100.f}})
        EXPECT_NEAR(bar.PercentAt(score), percent, 0.01) << score;
}

TEST_F(RegisterTest, ListedAssetsAreFoundByTheirNameInAnyCase) {
    Node& popup = *Make(R"(<node> <Ym_Popup_SpriteAssets assets="Assets/Kitchen/UI_Pub/Sprites/giftbox/gift1.png"/> </node>)");
    EXPECT_TRUE(popup.Get<Ym_Popup_SpriteAssets>()->GetSpriteByName("Gift1"));
    // The whole file name without its extension must match; its beginning isn't enough.
    EXPECT_FALSE(popup.Get<Ym_Popup_SpriteAssets>()->GetSpriteByName("gift"));
}

} // namespace
