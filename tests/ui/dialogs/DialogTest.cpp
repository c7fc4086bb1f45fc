#include "Await.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/input/EventSystem.h"
#include "engine/layout/Canvas.h"
#include "engine/layout/Image.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "ExpectError.h"
#include "foundation/core/YmDebug.h"
#include "ui/dialogs/DialogCache.h"
#include "ui/dialogs/TouchBlock.h"
#include "ui/dialogs/Turn.h"
#include "ui/dialogs/WhileLoading.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "ui/dialogs/YmUIRootObject.h"
#include "ui/messages/CommonIntroduceTips.h"
#include "ui/messages/MessageTips.h"
#include "ui/messages/OperationLoading.h"

#include <gtest/gtest.h>

namespace {

std::vector<std::string> story;
void Tell(const YmUIDialog& dialog, std::string_view what) { story.push_back(fmt::format("{} {}", dialog.Class().name, what)); }

class TestDialog : public YmUIDialog {
public:
    bool m_Over = false; // shows over the current one
    std::string m_Fails; // the step that throws

    void Init(Node* node) override {
        YmUIDialog::Init(node);
        GameObject()->SetName(std::string(Class().name));
    }
    void OnConfig() override {
        YmUIDialog::OnConfig();
        if (m_Over) OptionsShow = YmUIDialogOptionsShow::默认显示;
    }
    Task<> OnLoadRes(bool) override {
        if (m_Fails == "OnLoadRes") throw std::runtime_error("no picture");
        co_return;
    }
    void OnShow() override {
        YmUIDialog::OnShow();
        Tell(*this, "shows");
    }
    void OnUpdateDialog(float) override {
        if (m_Fails == "OnUpdateDialog") throw std::runtime_error("no time");
    }
};
class A final : public TestDialog {
    DIALOG(A, "gallery/popup")
};
class B final : public TestDialog {
    DIALOG(B, "gallery/popup")
};
class C final : public TestDialog {
    DIALOG(C, "gallery/popup")
};
class Kept final : public TestDialog {
    DIALOG(Kept, "gallery/popup")
public:
    Kept() { m_DestoryOnClose = false; }
};
class Slow final : public TestDialog {
    DIALOG(Slow, "gallery/popup")
    Task<> OnLoadRes(bool) override { co_await Seconds(1); }
};
class Shop final : public TestDialog {
    DIALOG(Shop, "gallery/popup")
public:
    int m_Bought = 0;
    Child<YmUIButton> m_Button{this, "Bg/btn_close"};
    void OnBuy() { ++m_Bought; }
    Tap m_OnBuy{this, "Bg/btn_close", &Shop::OnBuy};
};
class Introduction final : public CommonIntroduceTips {
    DIALOG(Introduction, "gallery/popup")
};

class DialogTest : public testing::Test {
protected:
    Node* root = nullptr;

    void SetUp() override {
        Node::New("camera")->Add<Camera>();
        root = YmUIRootObject::Instance().GetNode();
        story.clear();
    }

    template <class T>
    static Ref<T> Show(bool over = false, std::function<void(T&)> set = {}) {
        Ref<T> shown;
        Go([&shown, over, set]() -> Task<> {
            shown = co_await YmUIDialogManager::ShowDialog<T>([=](T& dialog) {
                if (over) dialog.OptionsShow = YmUIDialogOptionsShow::默认显示;
                if (set) set(dialog);
            });
        }).Forget();
        for (int i = 0; i < 1000 && !shown && !YmUIDialogManager::GetDialog<T>(); ++i) Frame::Step();
        Frame::For(0.5f);
        return Ref<T>(YmUIDialogManager::GetDialog<T>());
    }

    // What one sees, from the lowest up: "A56 mask60 B66".
    std::string Seen() const {
        std::map<int, std::string> layers;
        auto add = [&](Node& node) {
            int order = node.Get<Canvas>()->m_SortingOrder;
            if (node.ActiveInTree()) layers[order] += fmt::format("{}{} ", node.Name(), order);
        };
        for (auto& dialog : root->Find("dialogs")->Children())
            if (dialog) add(*dialog);
        for (auto* name : {"mask", "loading"}) add(*root->Find(name));
        std::string seen;
        for (auto& [order, text] : layers) seen += text;
        return seen.empty() ? seen : seen.substr(0, seen.size() - 1);
    }
    static void Back() {
        YmInputController::DispatchEscapePressedEvent();
        Frame::For(0.5f);
    }
};

TEST_F(DialogTest, TheRootOutlivesEveryScene) {
    GlobalEventInterrupter::Instance()->StarInterruptEvent();
    Scene::Clear();
    EXPECT_TRUE(GlobalEventInterrupter::Instance()->IsEventInterrupted());
    Show<A>();
    EXPECT_EQ(Seen(), "mask50 A56");
    EXPECT_EQ(Scene::FindAll<YmUIRootObject>(Search::All).size(), 1u);
}

TEST_F(DialogTest, AnyNodeBecomesAButtonWithOneHandler) {
    Node& card = *Node::New("card");
    std::string heard;
    YmUIButton::BindEventTouched(card, [&] { heard += "old "; });
    YmUIButton& button = YmUIButton::BindEventTouched(card, [&] { heard += "new "; }, true);
    button.SimTouched(), button.SimTouched();
    EXPECT_EQ(heard, "new new ");
}

TEST_F(DialogTest, ItsLockIsNotAButtonsOwnSwitch) {
    auto shop = Show<Shop>(false, [](Shop& shop) { shop.m_Button->SetEnable(false); });
    YmUIButton& button = *shop->m_Button;
    EXPECT_FALSE(button.Enable()) << "sold out, also once the dialog has opened";
    EXPECT_FALSE(button.Locked());

    button.SetEnable(true);
    PointerEvent finger;
    button.OnPointerDown(finger);
    shop->OnSetButtonsEnable(false);
    EXPECT_TRUE(button.Locked());
    button.OnPointerClick(finger);
    EXPECT_EQ(shop->m_Bought, 0) << "the press ended with the lock";
}

TEST_F(DialogTest, ClosingAllDropsOnlyWhatWaitedBefore) {
    Show<A>();
    auto b = Show<B>(true, [](B& b) { b.OptionsClose = YmUIDialogOptionsClose::关闭时关闭所有弹窗; });
    b->OnClose([] { YmUIDialogManager::ShowDialog<C>().Forget(); });
    Frame::For(1);
    EXPECT_EQ(Seen(), "mask50 C56");

    Show<Slow>(true);
    YmUIDialogManager::OnCloseAllDialog();
    Frame::For(1);
    EXPECT_EQ(Seen(), "mask50 Slow56") << "it was loading, and comes like one that was queued";
}

TEST_F(DialogTest, AKeptDialogLetsGoOfTheBackKey) {
    auto a = Show<A>();
    Show<Kept>(true);
    YmUIDialogManager::CloseDialog<Kept>();
    Back();
    EXPECT_FALSE(a);
}

TEST_F(DialogTest, ADialogMadeInAdvanceWaitsUnseen) {
    auto a = Show<A>();
    for (auto* type : {&DialogClassOf<Kept>(), &DialogClassOf<Kept>(), &DialogClassOf<B>()})
        DialogCache::LoadDialogBackground(*type, "gallery/popup").Forget();
    Frame::For(0.5f);
    Node* waiting = root->Find("Kept");
    ASSERT_TRUE(waiting);
    EXPECT_FALSE(waiting->ActiveSelf());
    EXPECT_FALSE(root->Find("B")) << "it isn't of a kind that is kept";
    Back();
    EXPECT_FALSE(a);

    EXPECT_EQ(Show<Kept>()->GameObject(), waiting);
    EXPECT_EQ(Seen(), "mask50 Kept56");
    EXPECT_FALSE(root->Find("Kept")) << "only one was made";
}

TEST_F(DialogTest, OnlyAKeptDialogComesAtOnce) {
    EXPECT_FALSE(YmUIDialogManager::ShowCachedDialog<Kept>());
    auto kept = Show<Kept>();
    const int first = kept->Id;
    Back();
    auto a = Show<A>();

    EXPECT_EQ(YmUIDialogManager::ShowCachedDialog<Kept>([](Kept& one) { one.OptionsShow = YmUIDialogOptionsShow::默认显示; }), kept.Get());
    EXPECT_EQ(kept->Id, first + 2);
    EXPECT_FALSE(YmUIDialogManager::ShowCachedDialog<Kept>()) << "it has left the cache";
    Frame::For(0.5f);
    EXPECT_EQ(Seen(), "A56 mask60 Kept66");
}

TEST_F(DialogTest, ALatePictureNeverReplacesANewerOne) {
    const std::string late = "gallery/castle.png", loaded = "Assets/Kitchen/UI_Pub/kit/dim.png";
    Frame::Steps(5);
    auto* image = Node::New("image")->Add<Image>();
    YmUIDialog::SetSprite(image, late);
    YmUIDialog::SetSprite(image, loaded);
    Frame::Steps(5);
    EXPECT_EQ(image->m_Picture->Key(), loaded);
}

TEST_F(DialogTest, DialogsStackAndComeBack) {
    auto a = Show<A>();
    EXPECT_EQ(Seen(), "mask50 A56");
    auto b = Show<B>();
    EXPECT_EQ(Seen(), "mask50 B56") << "it takes the place of the one that it hides";
    Back();
    EXPECT_FALSE(b);
    EXPECT_EQ(Seen(), "mask50 A56");

    Show<B>(true);
    auto c = Show<C>(true);
    EXPECT_EQ(Seen(), "A56 B66 mask70 C76");
    story.clear();
    Back();
    EXPECT_EQ(Seen(), "A56 mask60 B66");
    EXPECT_EQ(story, std::vector<std::string>{"B shows"}) << "its own steps run again though it was never hidden";

    Show<C>(false, [](C& dialog) { dialog.OptionsClose = YmUIDialogOptionsClose::关闭时仅关闭当前弹窗; });
    EXPECT_EQ(Seen(), "A56 mask60 C66");
    YmUIDialogManager::GetDialog<C>()->OptionsClose = YmUIDialogOptionsClose::关闭时关闭上一个弹窗; // it may change its mind
    Back();
    EXPECT_EQ(Seen(), "mask50 A56");
    Back();
    EXPECT_EQ(Seen(), "");
    Back(); // nobody there
}

TEST_F(DialogTest, ShowsWaitTheirTurn) {
    // Both are asked for before the first template is there.
    YmUIDialogManager::ShowDialog<A>().Forget();
    auto b = Show<B>(true);
    EXPECT_EQ(Seen(), "A56 mask60 B66");

    // Close, then show the next: it finds the closed one gone, and the one below back.
    bool gone = false;
    b->OptionsCloseAni = YmUIDialogOptionsAni::默认动画;
    b->OnClose([&] { gone = true; });
    EXPECT_FALSE(gone);
    Show<C>(true, [&](C&) {
        EXPECT_TRUE(gone);
        EXPECT_FALSE(b);
    });
    EXPECT_EQ(Seen(), "A56 mask60 C66");

    // The same from inside its last word.
    auto c = Ref<C>(YmUIDialogManager::GetDialog<C>());
    c->OnClose([&] {
        YmUIDialogManager::ShowDialog<B>([&](B&) {
            EXPECT_FALSE(c);
            EXPECT_TRUE(YmUIDialogManager::GetDialog<A>());
        }).Forget();
    });
    Frame::For(0.5f);
    EXPECT_EQ(Seen(), "mask50 B56");
    Back();
    EXPECT_EQ(Seen(), "mask50 A56");

    // Taking a place before its owner could show.
    YmUIDialogManager::OnCloseAllDialog();
    YmUIDialogManager::ShowDialog<A>().Forget();
    YmUIDialogManager::ShowDialog<B>().Forget();
    Frame::For(0.5f);
    EXPECT_EQ(Seen(), "mask50 B56");
    Back();
    EXPECT_EQ(Seen(), "mask50 A56");

    // The same, and the taker ends before it could show, with all others.
    YmUIDialogManager::OnCloseAllDialog();
    YmUIDialogManager::ShowDialog<A>().Forget();
    Ref<B> taker;
    YmUIDialogManager::ShowDialog<B>([&](B& b) {
        b.OptionsClose = YmUIDialogOptionsClose::关闭时关闭所有弹窗;
        taker = Ref<B>(&b);
    }).Forget();
    while (!taker) Frame::Step();
    taker->OnClose();
    Frame::For(0.5f);
    EXPECT_EQ(Seen(), "mask50 A56") << "it was queued, and hidden by nobody any more";
}

TEST_F(DialogTest, NoFingerGetsThroughBetweenTwoDialogs) {
    Node* bar = Copy(*root->Find("loading"), root); // lies over the dialogs, as the balances do
    bar->Get<Canvas>()->m_SortingOrder = 200;
    bar->SetActive(true);
    Frame::Step();
    auto reached = [&] { return EventSystem::HitTest(glm::vec2(Screen::Size()) / 2.f).node->IsBelow(bar); };
    auto heldUntil = [&](std::string_view told) {
        for (; story.empty() || story.back() != told; Frame::Step()) EXPECT_FALSE(reached()) << "before " << told;
        EXPECT_TRUE(reached()) << told;
    };
    EXPECT_TRUE(reached());
    YmUIDialogManager::ShowDialog<A>().Forget();
    heldUntil("A shows");

    auto* a = YmUIDialogManager::GetDialog<A>();
    a->OptionsCloseAni = YmUIDialogOptionsAni::默认动画;
    a->OnClose([] { YmUIDialogManager::ShowDialog<B>().Forget(); });
    heldUntil("B shows");

    Subscription loading = WhileLoading();
    Show<C>();
    EXPECT_FALSE(reached()) << "the shorter load doesn't end the longer one";
    loading.End();
    EXPECT_TRUE(reached());
}

TEST_F(DialogTest, AFailedShowLeavesNoTrace) {
    ExpectError("LoadAssetAsync(gallery/nothing)");
    ExpectError("[B]gallery/nothing");
    auto a = Show<A>();
    EXPECT_FALSE(Await(YmUIDialogManager::ShowDialog<B>({}, "gallery/nothing")));
    EXPECT_EQ(Seen(), "mask50 A56");

    ExpectError("no price");
    YmUIDialogManager::ShowDialog<B>([](B&) { throw std::runtime_error("no price"); }).Forget();
    Frame::For(0.5f);
    EXPECT_EQ(Seen(), "mask50 A56");

    ExpectError("no picture");
    Show<B>(true, [](B& dialog) { dialog.m_Fails = "OnLoadRes"; });
    EXPECT_EQ(Seen(), "A56 mask60 B66") << "it shows without its picture";

    std::string reported;
    YmDebug::SetOnOutputLog([&](LogType, const std::string& text) { reported = text; });
    ExpectError("no time");
    YmUIDialogManager::GetDialog<B>()->m_Fails = "OnUpdateDialog";
    Frame::For(0.5f);
    EXPECT_EQ(reported, "[B.OnUpdate]\nno time");
    YmDebug::SetOnOutputLog({});
}

TEST_F(DialogTest, ClosingAllDropsWhatWaits) {
    auto a = Show<A>();
    bool plain = false;
    a->OptionsCloseAni = YmUIDialogOptionsAni::默认动画;
    a->OnClose([&] { plain = true; });
    const Task<Ref<B>> waits = YmUIDialogManager::ShowDialog<B>(); // for the close
    YmUIDialogManager::OnCloseAllDialog();
    Frame::For(0.5f);
    EXPECT_EQ(Seen(), "");
    EXPECT_FALSE(plain);
    EXPECT_TRUE(waits.Done());

    // One that is queued already still shows, and can be closed as any other.
    YmUIDialogManager::ShowDialog<C>().Forget();
    YmUIDialogManager::OnCloseAllDialog();
    Frame::For(0.5f);
    EXPECT_EQ(Seen(), "mask50 C56");
    Back();
    EXPECT_EQ(Seen(), "");
}

TEST_F(DialogTest, TheBackKeyComesBackWheneverADialogEnds) {
    Show<A>();
    YmUIDialogManager::OnCloseAllDialog();
    const int nodes = Scene::NodeCount();
    for (int frames = 0; frames < 20; ++frames) {
        Ref<A> a;
        Go([&]() -> Task<> { a = co_await YmUIDialogManager::ShowDialog<A>(); }).Forget();
        ASSERT_TRUE(a) << "a loaded template answers at once";
        EXPECT_FALSE(YmInputController::EscapeEventEnable());
        Frame::Steps(frames);
        a->OnDestory();
        Frame::Step(); // the one in which it loads
        EXPECT_TRUE(YmInputController::EscapeEventEnable()) << frames;
        YmUIDialogManager::OnCloseAllDialog();
        a = {};
        Frame::For(0.3f);
        EXPECT_EQ(Seen(), "");
    }
    EXPECT_EQ(Scene::NodeCount(), nodes);
}

TEST_F(DialogTest, OneThatWasCoveredWhileItOpenedHoldsTheBackKeyAgain) {
    YmUIDialogManager::ShowDialog<A>().Forget();
    while (story.empty()) Frame::Step();
    Show<B>()->OnClose();
    Frame::For(0.1f);
    EXPECT_FALSE(YmInputController::EscapeEventEnable()) << "it doesn't listen yet: the key would reach what lies below";
    Frame::For(0.5f);
    Back();
    EXPECT_EQ(Seen(), "");
}

TEST_F(DialogTest, OneThatWasCoveredWhileItLoadedShowsOnceItIsFree) {
    YmUIDialogManager::ShowDialog<Slow>().Forget();
    YmUIDialogManager::ShowDialog<B>().Forget();
    Frame::For(0.5f);
    YmUIDialogManager::GetDialog<B>()->OnClose();
    Frame::For(3); // it loads anew as it comes back
    EXPECT_EQ(Seen(), "mask50 Slow56");
}

TEST_F(DialogTest, APageThatGoesTakesItsRulesAlong) {
    ExpectError("no state caption_in");
    auto page = Show<A>();
    Show<Introduction>();
    page->OnClose();
    Frame::For(0.5f);
    EXPECT_EQ(Seen(), "");
}

TEST_F(DialogTest, WhatOpensByItselfComesInTurnAndEachRequestIsAnswered) {
    std::string heard;
    auto ask = [&](std::string name) {
        Go([&heard, name]() -> Task<> {
            Turn turn;
            heard += name + (co_await turn.Comes() ? "+ " : "- ");
            if (name == "a") co_await YmUIDialogManager::ShowDialog<A>();
            co_await Seconds(0.2f);
        }).Forget();
    };
    auto page = Show<B>();
    for (auto* name : {"a", "b", "c"}) ask(name);
    Frame::For(1);
    EXPECT_EQ(heard, "") << "it never opens over a popup";
    EXPECT_TRUE(YmInputController::EscapeEventEnable()) << "which the player can close";

    page->OnClose();
    for (int frame = 0; frame < 60 && !(YmUIDialogManager::GetDialog<A>() && !YmUIDialogManager::Opens()); ++frame, Frame::Step())
        EXPECT_FALSE(YmInputController::EscapeEventEnable()) << "the key would reach what lies below";
    EXPECT_EQ(heard, "a+ ");
    Turn::LeavePlace();
    ask("d");
    Frame::For(1);
    EXPECT_EQ(heard, "a+ b- c- ");
    Back();
    EXPECT_EQ(heard, "a+ b- c- d+ ") << "what is asked for afterwards comes";
    Frame::For(0.5f);
    EXPECT_FALSE(Turn::Holds());
}

TEST_F(DialogTest, AStepThatNeverEndsBlocksNobodyForGood) {
    ExpectError("a step shows nothing");
    std::string heard;
    for (auto over : {Turn::Nothing, Turn::Dialogs, Turn::Nothing})
        Go([&heard, over]() -> Task<> {
            Turn turn(over);
            heard += co_await turn.Comes() ? "+" : "-";
            co_await Completion<>();
        }).Forget();
    Frame::For(1);
    EXPECT_FALSE(YmInputController::EscapeEventEnable());
    Frame::For(31);
    EXPECT_TRUE(YmInputController::EscapeEventEnable());
    EXPECT_EQ(heard, "++-") << "who waits is answered";
}

TEST_F(DialogTest, AnInnerTouchBlockDoesntFreeTheOuterOne) {
    TouchBlock outer;
    { TouchBlock inner; }
    EXPECT_TRUE(GlobalEventInterrupter::Instance()->IsEventInterrupted());
}

TEST_F(DialogTest, AThousandPopupsLeaveNothing) {
    Show<A>();
    YmUIDialogManager::OnCloseAllDialog();
    Frame::For(0.3f);
    const int nodes = Scene::NodeCount();
    for (int i = 0; i < 1000; ++i) {
        YmUIDialogManager::ShowDialog<B>().Forget();
        Frame::Steps(2 + i % 3);
        if (auto* b = YmUIDialogManager::GetDialog<B>()) b->OnClose();
    }
    Frame::For(0.3f);
    EXPECT_EQ(Scene::NodeCount(), nodes);
    EXPECT_EQ(Seen(), "");
}

TEST_F(DialogTest, AnIntroductionWithoutItsMoveShowsAllTheSame) {
    ExpectError("no state caption_in");
    auto introduction = Show<Introduction>();
    EXPECT_EQ(introduction->State(), YmUIDialogState::OnShowed);
    Back();
    EXPECT_FALSE(introduction);
}

TEST_F(DialogTest, TheWaitingSignFollowsTheLastCall) {
    OperationLoading::Show("first"); // its template still loads
    OperationLoading::Remove();
    OperationLoading::Show("last");
    Frame::For(0.5f);
    auto signs = Scene::FindAll<OperationLoading>();
    ASSERT_EQ(signs.size(), 1u);
    EXPECT_EQ(signs[0]->GetNode()->Find("loading_ani/content/Text")->Get<Text>()->m_Text, "last");
    auto a = Show<A>();
    Back(); // it keeps the key from everybody
    EXPECT_TRUE(a);
    OperationLoading::Remove();
    EXPECT_FALSE(Scene::Find<OperationLoading>());
    Back();
    EXPECT_FALSE(a);
}

TEST_F(DialogTest, MessagesAnswerOnce) {
    struct {
        const char* cancel;
        bool needClose;
        const char* tap; // none: the back key
        const char* answer;
    } const cases[] = {
        {"", false, "btn_single", "yes"}, {"No", false, "btn_confirm", "yes"}, {"No", false, "btn_cancel", "no"}, {"No", true, nullptr, ""},
        {"", true, nullptr, ""},          {"", false, nullptr, "yes"},
    };
    for (auto& one : cases) {
        std::string answer;
        MessageTips::ShowMessage(
            "Title", "Message", "Yes", one.cancel,
            [&](bool yes) {
                answer += yes ? "yes" : "no";
                MessageTips::ShowMessage("Again", "Message", "Yes", "", {}); // the answer may ask again
            },
            one.needClose);
        MessageTips::ShowMessage("Title", "dropped", "Yes", "", [&](bool) { answer += "never"; });
        for (int i = 0; i < 1000 && !YmUIDialogManager::GetDialog<MessageTips>(); ++i) Frame::Step();
        Frame::For(0.5f);
        auto* box = YmUIDialogManager::GetDialog<MessageTips>();
        ASSERT_TRUE(box);
        if (one.tap) box->Find(std::string("Bg/buttons/") + one.tap)->Get<YmUIButton>()->SimTouched();
        else YmInputController::DispatchEscapePressedEvent();
        Frame::For(0.5f);
        EXPECT_EQ(answer, one.answer) << one.cancel << " " << (one.tap ? one.tap : "back");
        EXPECT_EQ(bool(YmUIDialogManager::GetDialog<MessageTips>()), *one.answer != 0);
        YmUIDialogManager::OnCloseAllDialog();
    }
}

} // namespace
