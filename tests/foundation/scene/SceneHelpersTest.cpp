/*
 * Tests helpers around the scene's nodes: a camera that fits the design to the screen, boxes and
 * centres, snapshots, rectangles, look-ups, sounds and a curved flight. The tests build their own
 * nodes, let frames run by steps or seconds where something needs time, and compare the outcome
 * with numbers worked out by hand. Where boxes or pictures are measured, Thing supplies a coloured
 * quad on a child node as the content.
 */
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/Screen.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "foundation/scene/CurvedFlight.h"
#include "foundation/scene/YmCamera2DFit.h"
#include "foundation/scene/YmGameObject.h"
#include "foundation/scene/YmGameUtil.h"
#include "foundation/scene/YmRectTransformExtensions.h"
#include "foundation/scene/YmSnapShotUtil.h"
#include "foundation/scene/YmSoundManager.h"

#include <gtest/gtest.h>

namespace {

class SceneHelpersTest : public testing::Test {
protected:
    // Something that spans a part of its node's space.
    static Renderer* Thing(Node* parent, Box area, Colour colour = {}) {
        auto* mesh = Node::New("thing", parent)->Add<MeshRenderer>();
        mesh->m_Mesh.AddQuad(area, colour);
        return mesh;
    }
};

TEST_F(SceneHelpersTest, TheWholeDesignIsSeenOnEveryScreen) {
    Node* eye = Node::New("eye");
    auto* camera = eye->Add<Camera>();
    auto* fit = eye->Add<YmCamera2DFit>();
    using enum YmCamera2DFit::CameraFitType;
    struct Case {
        glm::ivec2 screen;
        YmCamera2DFit::CameraFitType type;
        float size, low, high; // half the height that it sees; its part of the screen
    };
    // The design is 14.4 wide and 7.2 high. Fitted by width, 1920 x 1080 sees a height of 14.4 *
    // 1080 / 1920 = 8.1, half of which is 4.05; fitted by height it is 3.6. FitAuto takes the
    // larger of the two, except at 1300 x 1000: there it keeps 3.6 and draws into 650 of the 1000
    // rows, from 0.175 to 0.825, which has the design's shape of 2 : 1.
    const Case cases[] = {
        {{1920, 1080}, FitAuto, 4.05f, 0, 1},          {{1920, 1080}, FitWidth, 4.05f, 0, 1}, {{1920, 1080}, FitHeight, 3.6f, 0, 1},
        {{2400, 1080}, FitAuto, 3.6f, 0, 1},           {{2400, 1080}, FitWidth, 3.24f, 0, 1}, {{1024, 768}, FitAuto, 5.4f, 0, 1},
        {{1300, 1000}, FitAuto, 3.6f, 0.175f, 0.825f},
    };
    for (auto& one : cases) {
        Screen::SetSize(one.screen);
        fit->SetCameraFitType(one.type);
        Frame::Step();
        auto name = fmt::format("{} x {}, {}", one.screen.x, one.screen.y, NameOf(one.type));
        EXPECT_NEAR(camera->m_Size, one.size, 1e-4) << name;
        EXPECT_NEAR(camera->m_Viewport.min.y, one.low, 1e-4) << name;
        EXPECT_NEAR(camera->m_Viewport.max.y, one.high, 1e-4) << name;
    }
    EXPECT_NEAR(camera->PixelsPerUnit(), 1300 / 14.4f, 0.01f);
    // There is no size to divide by now, so the camera keeps what it had.
    Screen::SetSize({0, 0}); // minimised
    Frame::Step();
    EXPECT_NEAR(camera->m_Size, 3.6f, 1e-4);

    fit->SetCameraScale(0.5f); // comes nearer by itself, and arrives
    Frame::Step();
    EXPECT_GT(camera->m_Size, 3.4f);
    Frame::For(2);
    EXPECT_NEAR(camera->m_Size, 1.8f, 0.01f);
}

TEST_F(SceneHelpersTest, BoxesAndCentresOfWhatANodeShows) {
    Node* spot = Node::New("spot");
    spot->SetPosition(glm::vec3(5, 1, 0));
    spot->SetScale(2);
    Thing(spot, {{10, 0}, {20, 2}});
    // The box's centre is (15, 1), moved by the node's (5, 1); with the scale it would be (35, 3).
    EXPECT_EQ(YmGameUtil::Instance().GetTransformCenterV3(*spot), glm::vec3(20, 2, 0)); // as if unscaled
    Thing(spot, {{100, 0}, {120, 2}})->GetNode()->SetActive(false);
    EXPECT_EQ(YmGameUtil::Instance().GetTransformCenterV3(*spot).x, 20);
    // The bounds do count the scale and the inactive child: from 5 + 2 * 10 = 25 to 5 + 2 * 120 =
    // 245.
    Bounds all = YmGameUtil::GetBoundsOfObject(*spot);
    EXPECT_EQ(all.Min(), glm::vec3(25, 1, 0));
    EXPECT_EQ(all.Max(), glm::vec3(245, 5, 0));

    Node* bare = Node::New("bare");
    bare->SetPosition(glm::vec3(3, 4, 5));
    EXPECT_EQ(YmGameUtil::GetBoundsOfObject(*bare).centre, glm::vec3(3, 4, 5));
    EXPECT_EQ(YmGameUtil::GetBoundsOfObject(*bare).extents, glm::vec3(0));

    spot->SetScale(1);
    glm::vec3 before = spot->Child(0)->WorldPosition();
    // This one moves the node itself to the centre, and its child must stay where it was in the
    // world.
    YmGameUtil::Instance().GetTransformCenter(*spot);
    EXPECT_EQ(spot->WorldPosition(), glm::vec3(20, 2, 0));
    EXPECT_EQ(spot->Child(0)->WorldPosition(), before);
}

TEST_F(SceneHelpersTest, ASnapshotShowsTheNodeAlone) {
    auto* camera = Node::New("eye")->Add<Camera>();
    Node* house = Node::New("house");
    house->SetPosition(glm::vec2(50, 50));
    Thing(house, {{0, 0}, {0.4f, 0.2f}}, {1, 0, 0, 1});
    auto* flag = Thing(house, {{0.3f, 0.1f}, {0.4f, 0.9f}}, {0, 0, 1, 1});
    Thing(nullptr, {{40, 40}, {60, 60}}, {0, 1, 0, 1}); // in front of it, but no part of it
    auto file = std::filesystem::temp_directory_path() / fmt::format("snapshot-{}.png", getpid());

    ASSERT_TRUE(YmGameUtil::SnapShotToFile(*camera, *house, file));
    Pixels shot = Pixels::ReadPng(file);
    // The two boxes together span 0.4 x 0.9, at 100 pixels a unit. Rows count from the top, so (5,
    // 85) lies 0.05 above the bottom.
    ASSERT_EQ(shot.size, glm::ivec2(40, 90));
    using Rgba = std::array<int, 4>;
    auto at = [&](int x, int y) { return Rgba{shot.At(x, y)[0], shot.At(x, y)[1], shot.At(x, y)[2], shot.At(x, y)[3]}; };
    EXPECT_EQ(at(5, 85), (Rgba{255, 0, 0, 255}));
    EXPECT_EQ(at(35, 10), (Rgba{0, 0, 255, 255}));
    EXPECT_EQ(at(5, 10)[3], 0);

    ASSERT_TRUE(YmSnapShotUtil::SnapShotToFile(*camera, *house, file, {flag})); // seen, but not measured
    shot = Pixels::ReadPng(file);
    ASSERT_EQ(shot.size, glm::ivec2(40, 20));
    EXPECT_EQ(at(35, 5), (Rgba{0, 0, 255, 255}));

    Node* street = Node::New("street"); // longer than any picture can be
    Thing(street, {{0, 0}, {300, 2}}, {1, 0, 0, 1});
    Thing(street, {{299, 0}, {300, 2}}, {0, 0, 1, 1});
    ASSERT_TRUE(YmGameUtil::SnapShotToFile(*camera, *street, file));
    shot = Pixels::ReadPng(file);
    // At 100 pixels a unit this would be 30000 wide, so the picture is scaled down; whole pixels
    // make its ratio of 300 : 2 inexact.
    EXPECT_NEAR(float(shot.size.x) / shot.size.y, 150, 5);
    EXPECT_EQ(at(5, 5), (Rgba{255, 0, 0, 255}));
    EXPECT_EQ(at(shot.size.x - 3, 5), (Rgba{0, 0, 255, 255}));

    // Removed first, so that the last check can show that a failed snapshot writes nothing.
    std::filesystem::remove(file);
    EXPECT_FALSE(YmGameUtil::SnapShotToFile(*camera, *Node::New("nothing"), file));
    EXPECT_FALSE(std::filesystem::exists(file));
}

TEST_F(SceneHelpersTest, RectanglesByTheirSides) {
    using R = YmRectTransformExtensions;
    Node* panel = Node::New("panel");
    panel->SetRect({.extra = {400, 200}});
    Node* bar = Node::New("bar", panel);
    bar->SetRect({.anchorMin = {0, 0}, .anchorMax = {1, 1}, .pivot = {0, 1}});
    EXPECT_EQ(bar->Size(), glm::vec2(400, 200));
    // The setters give the node back, so they can be nested. The width becomes 400 - 30 - 10 =
    // 360, the height 200 - 20 - 5 = 175.
    R::SetLeft(R::SetRight(*bar, 30), 10);
    R::SetAnchoredBottom(R::SetAnchoredTop(*bar, 20), 5);
    EXPECT_EQ(bar->Size(), glm::vec2(360, 175));
    EXPECT_EQ(R::GetX(*bar), 10);
    EXPECT_EQ(R::GetY(*bar), -20);
    R::SetY(R::SetX(*bar, 50), 0); // moved, not stretched
    EXPECT_EQ(bar->Size(), glm::vec2(360, 175));
    // Points count from the panel's middle: the bar's left side is at -200 + 50 = -150 and its
    // bottom at 100 - 175 = -75. This corner still belongs to it, the upper edge doesn't.
    EXPECT_TRUE(R::IsPositionInRect(*bar, {-150, -75}));
    EXPECT_FALSE(R::IsPositionInRect(*bar, {-151, 0}));
    EXPECT_FALSE(R::IsPositionInRect(*bar, {0, 100})); // on its upper edge
    Node* plain = Node::New("plain");
    // A node without a rectangle ignores the width and isn't given a rectangle for it.
    YmEngineExt::SetUI_Width(*plain, 50);
    EXPECT_EQ(YmEngineExt::GetUI_Width(*plain), 0);
    EXPECT_FALSE(plain->HasRect());
}

TEST_F(SceneHelpersTest, ChildrenLayersAndLookUps) {
    Node* shop = Node::New("shop");
    Node* list = Node::New("list", shop);
    for (const char* name : {"A", "Keep", "B"}) Node::New(name, list)->Add<SpriteRenderer>();
    // Among the sprites in the list just this one gets a rectangle, and with it the UI layer; shop
    // gets the layer as the root, without having one.
    list->Child(0)->SetRect({});
    shop->Add<SpriteRenderer>();

    YmGameObjectExtensions::SetAllChildrenUILayer(*shop);
    EXPECT_EQ(shop->GetLayer(), Layer::UI);
    EXPECT_EQ(list->Child(0)->GetLayer(), Layer::UI);
    EXPECT_EQ(list->Child(1)->GetLayer(), Layer::Default);
    EXPECT_EQ(YmGameObjectExtensions::GetRoute(*list->Child(1), "/"), "shop/list/Keep");
    EXPECT_EQ(YmGameObject::GetComponentsInScene<SpriteRenderer>().size(), 4u);
    EXPECT_EQ(YmGameUtil::GetComponentsInScene<SpriteRenderer>().size(), 5u); // the root's own comes twice

    YmGameObjectExtensions::RemoveChildren(*list, "Keep");
    ASSERT_EQ(list->ChildCount(), 1);
    EXPECT_EQ(list->Child(0)->Name(), "Keep");
}

TEST_F(SceneHelpersTest, SoundsKeepTheirDistance) {
    std::vector<std::string> heard;
    auto listening = AudioSource::OnPlay().Add([&](const AudioClip& clip) { heard.push_back(clip.Name()); });
    YmSoundManager& sounds = YmSoundManager::Instance();
    auto clip = [](const char* name) { return AudioClip::Make(name, 0.5f); };
    sounds.PlayMusic("map"); // remembered, though nothing can play yet
    sounds.Init(*Node::New("sounds"));
    Ref<AudioClip> map = clip("map"), pan = clip("pan"), button = clip("button");
    sounds.AddMusic(*map);
    sounds.SetBtnSound(button.Get());
    sounds.PlaySound("pan"); // not known yet, and not held against it
    sounds.AddSound(*pan);

    sounds.SetMusicEnable(true);
    for (int i = 0; i < 2; ++i) { // 0.05 s apart
        sounds.PlaySound("pan");
        sounds.PlayButtonSound();
        Frame::Steps(3);
    }
    EXPECT_EQ(heard, (std::vector<std::string>{"map", "pan", "button"}));
    // Six more steps make 0.2 s since the first sounds, enough for both to be heard again; 0.05 s
    // was too short.
    Frame::Steps(6);
    sounds.PlaySound("pan");
    sounds.PlayButtonSound();
    EXPECT_EQ(heard.size(), 5u);

    auto* music = Scene::Find<AudioSource>();
    // Ten times the clip's 0.5 s. It also outlasts the pause between equal sounds, so the last
    // "pan" is silent because of the switch alone.
    Frame::For(5);
    EXPECT_TRUE(music->Playing()); // it loops
    sounds.SetMusicEnable(false);
    EXPECT_FALSE(music->Playing());
    sounds.SetSoundEnable(false);
    sounds.PlaySound("pan");
    EXPECT_EQ(heard.size(), 5u);
}

TEST_F(SceneHelpersTest, ACurvedFlightBeginsSlowlyAndLandsExactly) {
    Node& prize = *Node::New("prize");
    // The flight is a temporary that ends with this line, so whatever moves the prize must not
    // depend on it.
    CurvedFlight{.to = {4, 2}, .seconds = 1, .bends = {{4, 1}}, .scale = 0.5f}.Start(prize);
    Frame::For(0.5f);
    // Progress is the square of the time, 0.25 at half time. With the bend at x = 4 that gives 2 *
    // 0.25 * 0.75 * 4 + 0.25 * 0.25 * 4 = 1.75; at an even pace x would be 3.
    EXPECT_NEAR(prize.WorldPosition().x, 1.75f, 0.15f);
    Frame::For(0.6f);
    EXPECT_EQ(glm::vec2(prize.WorldPosition()), glm::vec2(4, 2));
    EXPECT_EQ(prize.Scale().x, 0.5f);
}

} // namespace
