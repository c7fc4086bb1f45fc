/*
 * Draws small scenes, mostly of plain squares, and compares single pixels of the screen with the
 * colour expected there. SetUp makes the screen and one camera, Square puts a tinted white picture
 * into the world, and At finds the pixel for a place of the world. The shot is taken at the first
 * question and kept in m_Shot, so a test that changes the scene has to empty it before asking At
 * again.
 */
#include "engine/draw/Afterimage.h"
#include "engine/draw/Camera.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/Screen.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/files/Baked.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/pictures/Texture.h"
#include "engine/scene/Node.h"

#include <gtest/gtest.h>

namespace {

class Window2x1 final : public Component, public ScopeChanger { // two units wide, one high
    COMPONENT(Window2x1)
public:
    void Enter(DrawScope& scope) override {
        // Made anew on entering, so the window follows its node. Narrow keeps the windows already
        // in force, so nested ones show what lies in both.
        m_Clip = Clip::Make(GetNode()->World(), {{-1, -0.5f}, {1, 0.5f}});
        scope.clip = Narrow(scope, m_Clip);
    }

private:
    Clip m_Clip;
};

class DrawTest : public testing::Test {
protected:
    void SetUp() override {
        Screen::SetSize({144, 72}); // ten pixels a unit
        m_Camera = Node::New("camera")->Add<Camera>();
    }
    // A size of 200 is two units of the world, so the square reaches one unit to each side of its
    // middle. The picture is white, which leaves the colour to m_Colour.
    SpriteRenderer* Square(glm::vec3 at, Colour colour, float size = 200, Node* parent = nullptr) {
        Node* node = Node::New("square", parent);
        node->SetPosition(at);
        auto* sprite = node->Add<SpriteRenderer>();
        Pixels white(glm::ivec2(4));
        std::ranges::fill(white.rgba, 255);
        sprite->m_Picture = Picture::Make(white, glm::vec2(size));
        sprite->m_Colour = colour;
        return sprite;
    }
    // What the screen shows at a place of the world, as "#rrggbb".
    std::string At(float x, float y) {
        if (m_Shot.rgba.empty()) m_Shot = Screen::Shoot();
        glm::ivec2 pixel = m_Camera->ToScreen({x, y});
        // ToScreen counts rows from the bottom, a shot from the top: in 72 rows, row 0 becomes 71.
        const std::uint8_t* p = m_Shot.At(pixel.x, m_Shot.size.y - 1 - pixel.y);
        return fmt::format("#{:02x}{:02x}{:02x}", p[0], p[1], p[2]);
    }
    Camera* m_Camera = nullptr;
    Pixels m_Shot;
    const Colour m_Red{1, 0, 0, 1}, m_Green{0, 1, 0, 1}, m_Blue{0, 0, 1, 1};
};

TEST_F(DrawTest, APictureThatReachesAHairBeyondItsTextureIsDrawn) {
    Mesh& mesh = Node::New("quad")->Add<MeshRenderer>()->m_Mesh;
    // The square just lends its picture and stands at x = 50, far outside the 7.2 units that the
    // view reaches to each side.
    mesh.picture = Square({50, 0, 0}, m_Blue)->m_Picture;
    mesh.AddQuad({{-1, -1}, {1, 1}}, m_Red, {{-1e-6f, 0}, {1, 1.000001f}});
    EXPECT_EQ(At(0, 0), "#ff0000");
}

TEST_F(DrawTest, AnAfterimageLooksLikeWhatIsGoneAndThenGoesToo) {
    Node* window = Node::New("window");
    window->Add<Window2x1>();
    Node* square = Square({0, 0, 0}, m_Red, 400, window)->GetNode();
    ASSERT_EQ(At(0, 0), "#ff0000");
    const std::string ground = At(0, 1.5f);

    // Has to come before the window is destroyed, since the afterimage takes over how the square
    // looks now, the cut included.
    Afterimage::Leave(*square);
    window->Destroy();
    m_Shot = {};
    EXPECT_EQ(At(0, 0), "#ff0000");
    EXPECT_EQ(At(0, 1.5f), ground) << "it is still cut by the window above it";

    Frame::Steps(10);
    m_Shot = {};
    EXPECT_EQ(At(0, 0), ground);
}

TEST_F(DrawTest, LayerThenOrderThenDepthThenTreeDecideWhoIsInFront) {
    struct Case {
        SortingLayer layer;
        int order;
        float depth;
    };
    // In each case one rule lets the first win, and in the upper ones a later rule speaks against
    // it: order 5 doesn't beat a higher layer, nor depth -10 a higher order. With those equal, the
    // smaller depth is in front, -3 before -2.5.
    const std::pair<Case, Case> cases[] = {
        // the first is in front, though it comes first in the tree
        {{SortingLayer::UI, 0, 9}, {SortingLayer::Default, 5, 0}},
        {{SortingLayer::Default, -1, 9}, {SortingLayer::Scene, 30000, 0}},
        {{SortingLayer::Default, 1, 8000}, {SortingLayer::Default, 0, -10}},
        {{SortingLayer::Default, 0, -3}, {SortingLayer::Default, 0, -2.5f}},
        {{SortingLayer::Default, 0, 500}, {SortingLayer::Default, 0, 510}},
    };
    for (auto& [near, far] : cases) {
        SpriteRenderer* front = Square({0, 0, near.depth}, m_Red);
        SpriteRenderer* back = Square({0.5f, 0, far.depth}, m_Blue);
        front->m_SortingLayer = near.layer, front->m_SortingOrder = near.order;
        back->m_SortingLayer = far.layer, back->m_SortingOrder = far.order;
        m_Shot = {};
        EXPECT_EQ(At(0, 0), "#ff0000") << &near - &cases[0].first;
        EXPECT_EQ(At(1.3f, 0), "#0000ff");
        front->GetNode()->Destroy();
        back->GetNode()->Destroy();
    }
    Square({0, 0, 0}, m_Red);
    Square({0, 0, 0}, m_Green);
    m_Shot = {};
    EXPECT_EQ(At(0, 0), "#00ff00"); // equal in all: the later one in the tree
}

TEST_F(DrawTest, PicturesAreCutMixedGreyedAndMirrored) {
    Node* window = Node::New("window");
    window->Add<Window2x1>();
    Square({0, 0, 0}, m_Red, 400, window);
    Node* inner = Node::New("inner window", window);
    inner->SetPosition(glm::vec2(1, 0));
    inner->Add<Window2x1>();
    Square({0, 0, 0}, m_Blue, 400, inner); // seen where both windows are open
    Square({4, 0, 0}, {0, 1, 0, 0.5f});
    auto* grey = Square({-4, 0, 0}, m_Red);
    grey->m_Material = Material::Make("grey");
    auto* faint = Square({-4, 2.5f, 0}, {1, 0, 0, 0}); // nothing of it is seen
    // The outer window is open from -1 to 1 and the inner one, moved by 1, from 0 to 2. So blue is
    // seen from 0 to 1 and red to the left of it, while 1.5 stays black, as does 0.8 up, beyond
    // the half unit of height.
    EXPECT_EQ(At(-0.5f, 0.2f), "#ff0000");
    EXPECT_EQ(At(0.5f, 0.2f), "#0000ff");
    EXPECT_EQ(At(1.5f, 0), "#000000");
    EXPECT_EQ(At(0, 0.8f), "#000000");
    EXPECT_EQ(At(4, 0), "#008000");
    EXPECT_EQ(At(-4, 0), "#726878");
    EXPECT_EQ(At(-4, 2.5f), "#000000");

    // Left half red, right half blue; a negative scale turns them round, a flip turns them back.
    Pixels halves(glm::ivec2(4));
    for (int i = 0; i < 16; ++i) halves.rgba[i * 4 + (i % 4 < 2 ? 0 : 2)] = halves.rgba[i * 4 + 3] = 255;
    faint->m_Picture->SetPixels(halves);
    faint->m_Colour = {};
    faint->GetNode()->SetScale(glm::vec3(-1, 1, 0));
    m_Shot = {};
    EXPECT_EQ(At(-4.8f, 2.5f), "#0000ff");
    faint->m_FlipX = true;
    m_Shot = {};
    EXPECT_EQ(At(-4.8f, 2.5f), "#ff0000");
}

TEST_F(DrawTest, LargeTurnedPicturesAreWhole) {
    Screen::SetSize({1440, 720});
    auto* wide = Square({0, 0, 0}, {});
    Pixels halves({1281, 225}); // red above, blue below
    for (int y = 0; y < 225; ++y)
        for (int x = 0; x < 1281; ++x) halves.At(x, y)[y < 112 ? 0 : 2] = halves.At(x, y)[3] = 255;
    wide->m_Picture = Picture::Make(halves);
    wide->m_Size = {1600, 400};
    wide->GetNode()->SetAngle(1);
    // One shot serves all these points. A turn of one degree shifts the border between the colours
    // by 7 * tan(1°) = 0.12 units at the ends, so 0.4 stays on its side of it, and 1.7 stays
    // inside the picture, which reaches 2.
    for (float x = -7; x < 7; x += 0.1f)
        for (float y : {0.4f, 1.f, 1.7f}) {
            ASSERT_EQ(At(x, y), "#ff0000") << x << " " << y;
            ASSERT_EQ(At(x, -y), "#0000ff") << x << " " << -y;
        }
}

TEST_F(DrawTest, OldPagesMakeRoomAndComeBackAndLettersStay) {
    SpriteRenderer *shown = Square({0, 0, 0}, {}), *letters = Square({4, 0, 0}, {});
    auto show = [&](const BakedPicture& baked) {
        auto loading = Assets::Load<Picture>(baked.key);
        while (!loading.Done()) Frame::Step();
        shown->m_Picture = Assets::Loaded<Picture>(baked.key);
        return Screen::Shoot().rgba;
    };
    Pixels red(glm::ivec2(2));
    for (int i = 0; i < 4; ++i) red.rgba[i * 4] = red.rgba[i * 4 + 3] = 255;
    letters->m_Picture->SetPart(red, {0, 0});
    auto& pictures = Baked::Index().pictures;
    const auto first = show(pictures[0]);

    // Hidden while other pictures pass through, so the letters aren't in use when room is made.
    // Unlike the baked pictures they were written by code and can't be loaded again.
    letters->GetNode()->SetActive(false);
    std::int64_t bytes = 0;
    // Shows wide pictures until they add up to 120 MiB, more than the 100 allowed at once, so some
    // have to go on the way. The index needs to hold that much, as nothing else ends the loop.
    for (auto baked = pictures.begin(); bytes < 120 << 20; ++baked) {
        if (baked->piece.width < 1000) continue;
        show(*baked);
        bytes += baked->piece.width * baked->piece.height * 4;
        ASSERT_LE(Texture::BytesSent(), 100 << 20);
    }
    // Filled with ones so that the 200 MiB are really in memory when the pages are measured
    // against the lower limit of 64 MiB.
    const std::vector<char> restOfTheGame(200 << 20, 1);
    letters->GetNode()->SetActive(true);
    EXPECT_TRUE(show(pictures[0]) == first);
    EXPECT_LE(Texture::BytesSent(), 64 << 20) << "pages give way to the " << std::ranges::count(restOfTheGame, 1) << " bytes";
    EXPECT_EQ(At(3.2f, 0.8f), "#ff0000");
}

TEST_F(DrawTest, CamerasChooseLayersAndShareTheScreen) {
    m_Camera->m_Layers = LayerMask::Default;
    m_Camera->m_Viewport = {{0, 0}, {0.5f, 1}};
    m_Camera->m_Background = m_Green;
    auto* map = Node::New("map camera")->Add<Camera>();
    map->GetNode()->SetPosition(glm::vec2(100, 50));
    map->m_Layers = LayerMask::Map;
    map->m_Viewport = {{0.5f, 0}, {1, 1}};
    map->m_Size = 7.2f;
    map->m_Depth = 1;
    Square({0, 0, 0}, m_Red);
    Square({100, 50, 0}, m_Blue)->GetNode()->SetLayer(Layer::Map);

    EXPECT_EQ(Camera::Main(), m_Camera);
    Pixels shot = Screen::Shoot();
    auto at = [&](glm::vec2 screen) {
        const std::uint8_t* pixel = shot.At(int(screen.x), 71 - int(screen.y));
        return pixel[0] << 8 | pixel[2]; // red and blue
    };
    EXPECT_EQ(at(m_Camera->ToScreen({0, 0})), 0xff00);
    EXPECT_EQ(at(map->ToScreen({100, 50})), 0x00ff);
    for (Camera* camera : {m_Camera, map}) {
        glm::vec2 point(3, -2), there = camera->ToWorld(camera->ToScreen(point)), back = camera->FromViewport(camera->ToViewport(point));
        EXPECT_NEAR(glm::length(there - point) + glm::length(back - point), 0, 1e-4);
    }
    // The camera stands at this very point, so it falls in the middle of the camera's own
    // viewport, not of the screen. Its size of 7.2 is half the height of the view, 14.4.
    EXPECT_NEAR(glm::length(map->ToViewport({100, 50}) - glm::vec2(0.5f)), 0, 1e-5);
    EXPECT_NEAR(map->View().Size().y, 14.4f, 1e-4);
}

} // namespace
