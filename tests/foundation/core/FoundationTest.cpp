/*
 * Checks the helpers under the game: logging, web requests, store channels, saved values, JSON,
 * curves and rounding, big numbers, field dumps and small functions for texts, nodes and random
 * picks. Most tests compare a call with a result worked out by hand and keep to their own values.
 * Those about logs, requests and the install time also work through shared engine state, so there
 * the order of steps matters.
 */
#include "engine/draw/SpriteRenderer.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/pictures/Colour.h"
#include "engine/scene/Node.h"
#include "ExpectError.h"
#include "foundation/core/BigInteger.h"
#include "foundation/core/ObjectDump.h"
#include "foundation/core/YmBezier.h"
#include "foundation/core/YmDebug.h"
#include "foundation/core/YmStringExtensions.h"
#include "foundation/saves/YmKVDataBase.h"
#include "foundation/scene/YmGameUtil.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "spare/YmAssemblyExtensions.h"
#include "spare/YmCoreExtensions.h"
#include "spare/YmCoroutineInstance.h"
#include "spare/YmJsonHelper.h"
#include "spare/YmMath.h"
#include "TestServer.h"

#include <gtest/gtest.h>

namespace {

TEST(Foundation, WarningsAndErrorsReachTheHook) {
    std::string heard;
    YmDebug::SetOnOutputLog([&](LogType type, const std::string& text) { heard += fmt::format("{} {}\n", NameOf(type), text); });
    // Announces the first error before it is logged. The second needs no announcement, as
    // EnableLogError is off by then and it reaches the hook alone.
    ExpectError("金币 5");
    YmDebug::Log("plain");
    YmDebug::LogWarning("{} left", 3);
    YmDebug::LogError("金币 {}", 5);
    YmDebug::Instance().EnableLogError = false;
    YmDebug::LogError("only the hook hears this");
    // The plain Log is missing on purpose: the hook gets warnings and errors only.
    EXPECT_EQ(heard, "Warning 3 left\nError 金币 5\nError only the hook hears this\n");
}

TEST(Foundation, TheHostReportsEachRequestOnce) {
    Time::UseSteps();
    // Only /good gets a good answer. The 404 has a body as well, but it must not reach the success
    // callback.
    TestServer server([](const std::string& request) {
        return request.starts_with("GET /good") ? TestServer::Ok("hello") : TestServer::Ok("gone fishing", "404 Not Found");
    });
    ExpectError("ProtocolError: ");
    std::string heard;
    for (std::string path : {"/good", "/bad"}) {
        YmCoroutineInstance::Instance().HttpRequestGet(
            server.Url() + path, [&](const std::string& text) { heard += text; }, [&] { heard += " failed"; });
        // The answer arrives over frames. Ten of them also leave time for a second report, which
        // would show up as a repeated word in heard.
        for (int i = 0; i < 10; ++i) Frame::Step();
    }
    EXPECT_EQ(heard, "hello failed");
}

TEST(Foundation, TheChannelDecidesByName) {
    auto& config = YmGameConfigManager::Instance();
    EXPECT_EQ(config.Channel(), StoreChannel::Ym_GOOGLEPLAY);
    // A channel may be given by name or by number, as "4" shows. Whatever isn't iOS counts as
    // Android, an unknown store included. china is wider than the two CN columns: Ym_WX and
    // Ym_HARMONY have it without being androidCN.
    const struct {
        const char* text;
        bool ios, iosCN, android, androidCN, china;
    } cases[] = {
        {"Ym_GOOGLEPLAY", false, false, true, false, false},
        {"Ym_GOOGLEPLAY_PAD", false, false, true, false, false},
        {"Ym_IOS", true, false, false, false, false},
        {"Ym_IOS_CN", true, true, false, false, true},
        {"4", false, false, true, true, true},
        {"Ym_WX", false, false, true, false, true},
        {"Ym_HARMONY", false, false, true, false, true},
        {"a new store", false, false, true, false, false},
    };
    for (auto& one : cases) {
        config.SetChannelString(one.text);
        EXPECT_EQ(config.IsIOS(), one.ios) << one.text;
        EXPECT_EQ(config.IsIOSCN(), one.iosCN) << one.text;
        EXPECT_EQ(config.IsAndroid(), one.android) << one.text;
        EXPECT_EQ(config.IsAndroidCN(), one.androidCN) << one.text;
        EXPECT_EQ(config.IsChannelCN(), one.china) << one.text;
    }
}

TEST(Foundation, TheFirstStartIsRememberedForGood) {
    auto first = YmGameConfigManager::Instance().GetInstallTimeSecond();
    // Plays the part of a new start. The clock is then moved on, so a time taken afresh would
    // differ from the first; only a stored one can be equal.
    ResetEngine();
    Time::UseSteps();
    Time::Pass(1000);
    EXPECT_EQ(YmGameConfigManager::Instance().GetInstallTimeSecond(), first);
    // The seconds count on DateTime's own scale, hence its ticks divided down to seconds.
    EXPECT_GT(first, DateTime(2020, 1, 1).ticks / TimeSpan::TicksASecond);
}

// The smallest record with a described field; the JSON tests and the dump both use it.
struct Number {
    int n = 0;
    void Describe(Fields& f) { f("n", &n); }
};

TEST(Foundation, ListsTravelAsJson) {
    EXPECT_EQ(YmJsonHelper::ToJson<Number>({{1}, {2}}), R"({"Items":[{"n":1},{"n":2}]})");
    // ToJson wraps its list in "Items", ToJsonDatas in "data".
    EXPECT_EQ(YmJsonHelper::ToJsonDatas<Number>({}, false), R"({"data":[]})");
    auto read = YmJsonHelper::FromJson<Number>(R"({"Items":[{"n":1},{"n":2}]})");
    ASSERT_TRUE(read && read->size() == 2);
    EXPECT_EQ((*read)[1].n, 2);
    // Text that isn't JSON gives no list at all, while JSON without "Items" gives an empty one.
    // Callers can tell the two apart.
    EXPECT_FALSE(YmJsonHelper::FromJson<Number>("<html>"));
    EXPECT_TRUE(YmJsonHelper::FromJson<Number>(R"({"data":[{"n":1}]})")->empty());
}

TEST(Foundation, CurvesGoWhereTheyShould) {
    const struct {
        float t, popup, close;
    } cases[] = {{-1, 0.75f, 1}, {0, 0.75f, 1}, {0.5f, 1.0125f, 0.75f}, {1, 1, 0}, {7, 1, 0}};
    // t is held between 0 and 1, so -1 gives the start and 7 the end. Halfway the popup curve is
    // 0.25 * 0.75 + 0.5 * 1.15 + 0.25 * 1 = 1.0125, a little beyond its goal.
    for (auto& one : cases) {
        EXPECT_NEAR(YmBezier::Bezier3(0.75f, 1.15f, 1.f, one.t), one.popup, 1e-6) << one.t;
        EXPECT_NEAR(YmBezier::Bezier3(1.f, 1.f, 0.f, one.t), one.close, 1e-6) << one.t;
    }
    // The formula for four points and the stepwise way for any number of them have to agree.
    std::vector<glm::vec2> points = {{0, 0}, {1, 5}, {4, -2}, {6, 1}};
    for (float t : {0.f, 0.2f, 0.9f, 1.f}) {
        glm::vec2 curve = YmBezier::Bezier4(points[0], points[1], points[2], points[3], t), steps = YmBezier::NOrderBezier(points, t);
        EXPECT_NEAR(curve.x, steps.x, 1e-5);
        EXPECT_NEAR(curve.y, steps.y, 1e-5);
    }
    // Both reach -1.5, but Bezier2 gives -2 and Lerp drops the fraction to -1.
    EXPECT_EQ(YmBezier::Bezier2(0, -3, 0.5f), -2);
    EXPECT_EQ(YmMath::Lerp(0, -3, 0.5f), -1);
    // A move covers at least 1 and never passes its goal: 5% of 10 would be half a step and
    // becomes 1, and from 9.5 that step would overshoot, so it ends at 10.
    EXPECT_EQ(YmMath::SmoothMove(0, 10, 0.05f), 1);
    EXPECT_EQ(YmMath::SmoothMove(9.5f, 10.f, 0.5f), 10);
    EXPECT_EQ(YmMath::SmoothMove(3, -7, 0.5f), -2);
    EXPECT_EQ(YmMath::SmoothMove(2, 2, 0.5f), 2);
    EXPECT_NEAR(YmMath::RotatePoint({2, 1}, {1, 1}, 90).y, 2, 1e-6);
}

TEST(Foundation, WholeNumbersLoseTheirFraction) {
    // A quarter of -10 is -2.5, cut towards zero. In the same way 135 degrees gives 7.07 and
    // leaves 7.
    EXPECT_EQ(YmMath::SmoothMove(0, -10, 0.25f), -2);
    EXPECT_EQ(YmMath::RotatePoint<int>({10, 0}, {0, 0}, 90), glm::ivec2(0, 10));
    EXPECT_EQ(YmMath::RotatePoint<int>({10, 0}, {0, 0}, 135), glm::ivec2(-7, 7));
    // In whole numbers only 0 and 1 can come out: 9 of 10 is still 0. Equal edges give 0 instead
    // of a division by zero.
    for (auto [value, step] : {std::pair{-20, 0}, {9, 0}, {10, 1}, {35, 1}}) EXPECT_EQ(YmMath::SmoothStep(0, 10, value), step) << value;
    EXPECT_EQ(YmMath::SmoothStep(4, 4, 9), 0);
}

TEST(Foundation, CurvesFollowNodesInTheWorld) {
    // Each node hangs below the one before, so in the world they stand at {1, 0}, {3, 4} and {5,
    // 0}. The curves use those places: halfway x is 0.25 * 1 + 0.5 * 3 + 0.25 * 5 = 3.
    Node *from = Node::New("from"), *over = Node::New("over", from), *to = Node::New("to", over);
    from->SetPosition(glm::vec2(1, 0));
    over->SetPosition(glm::vec2(2, 4));
    to->SetPosition(glm::vec2(2, -4));
    EXPECT_EQ(YmBezier::QuadraticBezierInterp(*from, *over, *to, 0.5f), glm::vec2(3, 2));
    EXPECT_EQ(YmBezier::CubicBezierInterp(*from, *over, *over, *to, 0.5f), glm::vec2(3, 3));
    EXPECT_EQ(YmBezier::NOrderBezierInterp({from, to}, 7), glm::vec2(5, 0));
    // A single node makes no curve, and the result is zero, not its place.
    EXPECT_EQ(YmBezier::NOrderBezierInterp({to}, 0.5f), glm::vec2(0));
}

// Names are read in any case and numbers by value. An empty text gives the default silently, an
// unknown name gives it with an error.
TEST(Foundation, ATextThatNamesNoMemberGivesTheDefault) {
    for (auto [text, type] : {std::pair{"warning", LogType::Warning}, {"1", LogType::Assert}, {"", LogType::Log}})
        EXPECT_EQ(ToEnum(text, LogType::Log), type) << text;
    ExpectError("\"Shout\" names no member");
    EXPECT_EQ(ToEnum("Shout", LogType::Log), LogType::Log);
}

TEST(Foundation, BigIntegersAreReadAndOrdered) {
    // Listed from small to large, each beside its plain form: leading zeros, a plus sign, outer
    // spaces and the minus of zero are dropped.
    const std::pair<const char*, const char*> rising[] = {
        {"-100000000000000000000", "-100000000000000000000"},  {"-12", "-12"}, {"-011", "-11"}, {"-0", "0"}, {" +9 ", "9"}, {"10", "10"},
        {"99999999999999999999999", "99999999999999999999999"}};
    // An empty optional is less than any value, so the first comparison holds without a special
    // case.
    std::optional<BigInteger> before;
    for (auto [text, plain] : rising) {
        auto number = BigInteger::Parse(text);
        ASSERT_TRUE(number) << text;
        EXPECT_EQ(number->Text(), plain);
        EXPECT_TRUE(before < number) << text;
        before = number;
    }
    // Spaces are allowed around a number, but not inside it, and a sign needs digits.
    for (const char* text : {"", " ", "-", "+-1", "1.5", "12a", "1 2"}) EXPECT_FALSE(BigInteger::Parse(text)) << text;
}

// Records inside records down to Nest<0>, one level deeper than a dump goes.
template <int Levels>
struct Nest {
    Nest<Levels - 1> inner;
    void Describe(Fields& f) { f("inner", &inner); }
};
template <>
struct Nest<0> : Number {};

// One field for each way a dump can go: plain text, an empty reference, a filled list, an empty
// list and a deep record.
struct DumpedTray final : Component {
    COMPONENT(DumpedTray)
public:
    std::string dish = "soup";
    Ref<Node> guest;
    std::vector<Number> rows = {{4}, {5}}, none;
    Nest<3> box;
    void Describe(Fields& f) override {
        f("dish", &dish);
        f("guest", &guest);
        f("rows", &rows);
        f("none", &none);
        f("box", &box);
    }
};

TEST(Foundation, SubClassesAreFoundThroughTheirBases) {
    auto drawn = GetAllSubClasses<Drawable>(); // by way of Renderer
    // Found once even though another class lies between them. A class isn't listed among its own
    // subclasses, as the last check shows.
    EXPECT_EQ(std::ranges::count(drawn, &ClassOf<SpriteRenderer>()), 1);
    EXPECT_EQ(std::ranges::count(drawn, &ClassOf<DumpedTray>()), 0);
    EXPECT_TRUE(GetAllSubClasses<DumpedTray>().empty());
}

TEST(Foundation, ADumpShowsThreeLevelsOfFields) {
    DumpedTray& tray = *Node::New("table")->Add<DumpedTray>();
    // List elements are numbered from 1 and stand without the list's name, so the empty list
    // leaves no trace. box shows two inner records; the third, Nest<0>, lies below the last level.
    EXPECT_EQ(ObjectToString(tray), "<b>" + tray.Label() + R"(</b>

Variables:
  dish - soup
  guest - NULL
  Element 1
      n - 4
  Element 2
      n - 5
  box - record
      inner - record
          inner - record
)");
}

TEST(Foundation, TextsAreTakenApart) {
    // Pieces that are no number, the empty one included, are left out rather than read as 0.
    EXPECT_EQ(SplitToIntList("1, 2,x,,-3"), (std::vector{1, 2, -3}));
    EXPECT_EQ(SplitToIntList("+4;5", ';'), (std::vector{4, 5}));
    EXPECT_TRUE(SplitToIntList("").empty());
    EXPECT_EQ(AddSpaces("HelloWide World"), "Hello Wide World");
    // Reaches from the first opening bracket to the last closing one.
    EXPECT_EQ(FindStringInsideBrackets("x[a][b]"), "a][b");
    // Parts are held between 0 and 1 and cut, not rounded: 0.5 * 255 = 127.5 becomes 7F. Alpha
    // isn't written.
    EXPECT_EQ(ToHex({2, 0.5f, -1, 0.2f}), "#FF7F00");
}

TEST(Foundation, FlipsAreSetNotToggledAndSignsComeByChance) {
    Node& node = *Node::New("figure");
    node.SetScale({2, -3, 1});
    // The flag decides the sign whatever it was before, so the second FlipX changes nothing and
    // false turns -3 into 3.
    FlipX(node, true), FlipX(node, true), FlipY(node, false);
    EXPECT_EQ(node.Scale(), glm::vec3(-2, 3, 1));

    int even = 0, uneven = 0;
    for (int i = 0; i < 1000; ++i) even += SetRandomSign(1), uneven += SetRandomSign(5);
    EXPECT_NEAR(even, 0, 150);
    // With 5 a plus comes about once in ten: 100 - 900 = -800. The margin of 150 is more than four
    // standard deviations in both sums, so chance hardly ever breaks the test.
    EXPECT_NEAR(uneven, -800, 150);
}

TEST(Foundation, AComponentIsLookedForOnlyWhenItIsNotKnown) {
    Node *parent = Node::New("parent"), *child = Node::New("child", parent);
    auto* below = child->Add<SpriteRenderer>();
    auto find = [&](SpriteRenderer* known, bool all) { return YmGameUtil::GetComponentOrInChindrenIfNull(*parent, known, all); };
    // Goes from the plain search to the wider one: switched off, the child's component is found
    // only with all, and one on the parent itself comes before it. A known component is returned
    // as it is, though it's off and the parent has its own.
    EXPECT_EQ(find(nullptr, false), below);
    YmGameUtil::DeactiveComponentInScene<SpriteRenderer>();
    EXPECT_EQ(find(nullptr, false), nullptr);
    EXPECT_EQ(find(nullptr, true), below);
    auto* own = parent->Add<SpriteRenderer>();
    EXPECT_EQ(find(nullptr, true), own);
    EXPECT_EQ(find(below, false), below);
}

TEST(Foundation, RecordsAreCopiedInTheirType) {
    auto from = YmKVDataBase::FromBytes(""), to = YmKVDataBase::FromBytes("");
    from->WriteLong("number", -5), from->WriteString("text", std::string(900, 'x'));
    // The caller names no type, so the copy has to take it from the source record. A missing
    // source gives false.
    EXPECT_TRUE(to->WriteRecord("a", *from, "number") && to->WriteRecord("b", *from, "text"));
    EXPECT_FALSE(to->WriteRecord("c", *from, "missing"));
    EXPECT_EQ(to->ReadLong("a"), -5);
    EXPECT_EQ(to->ReadString("b"), from->ReadString("text"));
}

TEST(Foundation, UniquePicksAreUnique) {
    std::vector<int> list = {5, 6, 7, 8};
    // Counts outside the list are pulled to 0 or 4. The list has no equal values, so after sorting
    // two equal neighbours would mean one was picked twice.
    for (int count : {-1, 0, 2, 4, 9}) {
        auto chosen = GetUniqueRandomObjects(list, count);
        std::ranges::sort(chosen);
        EXPECT_EQ(int(chosen.size()), std::clamp(count, 0, 4));
        EXPECT_TRUE(std::ranges::adjacent_find(chosen) == chosen.end());
    }
    EXPECT_EQ(GetByIndexOrRandom(list, 3), 8);
    // Index 4 is past the end, so any element may come, and 5 is the smallest.
    EXPECT_GE(GetByIndexOrRandom(list, 4), 5);
}

} // namespace
