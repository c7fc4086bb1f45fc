/*
 * Tests an event dispatcher, whose listeners append what they hear to one shared string, and timed
 * callbacks that run on a host in the scene. The string shows who was called and in which order,
 * and is emptied before a test. The dispatcher is a single instance that outlives the tests, so
 * they use different event ids or remove their listeners.
 */
#include "engine/frame/Frame.h"
#include "foundation/core/YmEventDispatcher.h"
#include "spare/YmCoroutineInstance.h"

#include "engine/frame/Time.h"
#include "engine/scene/Scene.h"
#include "ExpectError.h"

#include <gtest/gtest.h>

namespace {

constexpr int coins = 129001;
std::string heard;

class Bar : public Object {
public:
    char name;
    explicit Bar(char name) : name(name) {}
    void OnCoins(int, int amount) { heard += name + std::to_string(amount) + " "; }
    void OnText(int, const std::string& text) { heard += text; }
    void OnAny(int) { heard += name; }
    // Leaves while the dispatcher is still going through its listeners, which must not make it
    // skip another.
    void Once(int id) {
        heard += name;
        YmEventDispatcher::Instance().RemoveEventAction(id, this, &Bar::Once);
    }
    void Fail(int) { throw std::runtime_error("no room"); }
};

class DispatcherTest : public testing::Test {
protected:
    YmEventDispatcher& events = YmEventDispatcher::Instance();
    Ref<Bar> a{new Bar('a')}, b{new Bar('b')}, c{new Bar('c')};
    void SetUp() override { heard.clear(); }
};

TEST_F(DispatcherTest, TheYoungestHearsFirstAndOnlyItsKindOfCall) {
    events.AddEventAction(coins, a.Raw(), &Bar::OnCoins);
    events.AddEventAction(coins, b.Raw(), &Bar::OnCoins);
    events.AddEventAction(coins, a.Raw(), &Bar::OnCoins); // known already: keeps its place
    events.AddEventAction(coins, a.Raw(), &Bar::OnText);
    events.AddEventAction(coins, c.Raw(), &Bar::OnAny);
    events.DoEventAction(coins, 5);
    events.DoEventAction(coins);
    events.DoEventAction(coins, std::string("five"));
    EXPECT_EQ(heard, "b5 a5 cfive");
    // With true, c takes the place of a and b, so the 6 is heard once.
    events.AddEventAction(coins, c.Raw(), &Bar::OnCoins, true);
    events.DoEventAction(coins, 6);
    EXPECT_EQ(heard, "b5 a5 cfivec6 ");
    events.RemoveAllEventAction(coins);
    events.DoEventAction(coins);
    EXPECT_EQ(heard, "b5 a5 cfivec6 ");
}

TEST_F(DispatcherTest, ListenersLeaveInTheMiddleOfACall) {
    ExpectError("no room");
    events.AddEventAction(7, a.Raw(), &Bar::OnAny);
    events.AddEventAction(7, b.Raw(), &Bar::Once);
    events.AddEventAction(7, c.Raw(), &Bar::Fail); // the others are called all the same
    events.DoEventAction(7);
    // In the first call c throws, then b and a answer: "ba". Now b has left, which adds one "a".
    // After Destroy a is silent too, though nobody removed it.
    events.DoEventAction(7);
    a->Destroy();
    events.DoEventAction(7);
    EXPECT_EQ(heard, "baa");
}

TEST_F(DispatcherTest, TimedCallbacksGoWithTheirScene) {
    Time::UseSteps();
    auto& host = YmCoroutineInstance::Instance();
    EXPECT_EQ(&host, &YmCoroutineInstance::Instance());
    host.Delay(0, [] { heard += "soon "; });
    host.Delay(1, [] { heard += "never "; });
    Frame::AtEnd([] { heard += "drawn "; });
    EXPECT_EQ(heard, "");
    Frame::Steps(2);
    // This takes the host and its waiting callback along; the two seconds that follow would have
    // reached the delay of 1.
    Scene::Clear();
    Frame::For(2);
    // Instance() is asked anew, as host refers to the one that went with the scene.
    YmCoroutineInstance::Instance().DelayFrame([] { heard += "end "; });
    Frame::Step();
    EXPECT_EQ(heard, "soon drawn end ");
}

} // namespace
