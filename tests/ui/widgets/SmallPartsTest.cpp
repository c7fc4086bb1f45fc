#include "engine/core/Service.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/layout/Image.h"
#include "spare/YmTexture2DExtensions.h"
#include "ui/dialogs/YmCameraUI2D.h"
#include "ui/looks/LightControl.h"
#include "ui/looks/YmUIGray.h"
#include "ui/touch/YmUISelectButton.h"
#include "ui/widgets/OffsetNode.h"
#include "ui/widgets/PropsItem.h"

#include <gtest/gtest.h>

namespace {

TEST(SmallPartsTest, TheNotchMovesOneEdge) {
    Node* screen = Node::New("screen");
    screen->SetRect({.extra = {1600, 720}});
    Node* bar = Node::New("bar", screen);
    bar->SetRect({.anchorMin = {0, 0}, .anchorMax = {1, 1}});
    bar->Add<OffsetNode>();
    Screen::SetSize({2400, 1080});
    Screen::SetNotch(80);
    Frame::Step();
    EXPECT_NEAR(bar->GetRect().anchorMin.x, 80 / 2400.f, 1e-5);
    EXPECT_EQ(bar->GetRect().anchorMax.x, 1);
    Screen::SetOrientation(Screen::Orientation::LandscapeRight);
    Frame::Step();
    EXPECT_EQ(bar->GetRect().anchorMin.x, 0);
    EXPECT_NEAR(bar->GetRect().anchorMax.x, 1 - 80 / 2400.f, 1e-5);
}

TEST(SmallPartsTest, AnotherWorldsCoinChangesOnlyACellOfCoins) {
    struct Bar final : BalanceBar {
        Ref<Picture> coins[2] = {Picture::Make(Pixels({1, 1})), Picture::Make(Pixels({1, 1}))};
        Look GetLook() const override { return {}; }
        void SetLook(const Look&) override {}
        void Show(CurrencyType, bool, int) override {}
        void SetSortingOrder(int) override {}
        Picture* GetWorldCoinIcon(int world) override { return coins[world == 2].Get(); }
    } bar;
    Service<BalanceBar>::Set(&bar);
    for (CurrencyType type : {CurrencyType::COIN, CurrencyType::DIAMOND}) {
        Node* node = Node::New("cell");
        auto* icon = Node::New("icon", node)->Add<Image>();
        auto* cell = node->Add<PropsItem>();
        cell->UpdateCurrencyItem(type, 5).Forget();
        Frame::Steps(5);
        cell->UpdateCoinIcon(2);
        EXPECT_EQ(icon->m_Picture == bar.coins[1], type == CurrencyType::COIN);
    }
    Service<BalanceBar>::Set(nullptr);
}

TEST(SmallPartsTest, TheCameraShowsAllOfTheDesign) {
    Node* node = Node::New("camera");
    auto* camera = node->Add<Camera>();
    auto* fit = node->Add<YmCameraUI2D>();
    struct Case {
        glm::vec2 design;
        glm::ivec2 screen;
        YmCameraUI2DFitType type;
        float size;
    } cases[] = {
        {{720, 1440}, {1080, 1920}, YmCameraUI2DFitType::FitAuto, 7.2f}, {{720, 1440}, {1080, 2400}, YmCameraUI2DFitType::FitAuto, 8},
        {{1440, 720}, {2400, 1080}, YmCameraUI2DFitType::FitAuto, 3.6f}, {{1440, 720}, {1024, 768}, YmCameraUI2DFitType::FitAuto, 5.4f},
        {{1440, 720}, {2880, 720}, YmCameraUI2DFitType::FitWidth, 1.8f}, {{1440, 720}, {1024, 768}, YmCameraUI2DFitType::FitHeight, 3.6f},
    };
    for (auto& [design, screen, type, size] : cases) {
        fit->_DesignResolution = design;
        fit->SetCameraFitType(type);
        Screen::SetSize(screen);
        Frame::Step();
        EXPECT_NEAR(camera->m_Size, size, 1e-4) << screen.x << " × " << screen.y;
    }
}

TEST(SmallPartsTest, ASelectButtonSwitchesItselfWhileNobodyListens) {
    Node* node = Node::New("button");
    node->Add<Image>();
    auto* button = node->Add<YmUISelectButton>();
    button->NormalSpriteFrame = Picture::Make(Pixels({4, 4}), {40, 40});
    button->SelectSpriteFrame = Picture::Make(Pixels({4, 4}), {60, 60});
    int changes = 0;
    button->SetSelectedChangedHandle([&](YmUISelectButton&, bool) { ++changes; });
    Frame::Step();
    EXPECT_EQ(node->Size(), glm::vec2(40, 40));
    button->SimTouched();
    EXPECT_TRUE(button->Select());
    EXPECT_EQ(node->Size(), glm::vec2(60, 60));
    button->SimTouched(); // too soon
    Frame::For(0.3f);
    button->SetTouchedCallBack([] {});
    button->SimTouched();
    EXPECT_TRUE(button->Select());
    EXPECT_EQ(changes, 1);

    YmUIGray::SetGray(node);
    EXPECT_TRUE(node->Get<Image>()->m_Material);
    YmUIGray::RemoveGray(node);
    EXPECT_FALSE(node->Get<Image>()->m_Material);
    YmUIGray::SetGray(nullptr);
    YmUIGray::SetGray(Node::New("bare"));
}

TEST(SmallPartsTest, ALightRunsFromImageToImage) {
    Node* group = Node::New("group");
    std::vector<Image*> images;
    for (int i = 0; i < 3; ++i) {
        Node* node = Node::New("image", group);
        images.push_back(node->Add<Image>());
        node->Add<LightNode>();
    }
    auto* light = group->Add<LightControl>();
    light->Interval = 0;
    Frame::Step();
    light->StartLighting();
    light->StartLighting(); // again, after a popup closed: no second list
    auto lit = [&] {
        std::string which;
        for (auto* image : images) which += image->m_Material->Number("_Progress") < 2 ? 'x' : '.';
        return which;
    };
    std::string seen;
    for (int i = 0; i < 4; ++i) {
        Frame::For(0.5f);
        seen += lit() + " ";
        Frame::For(0.55f);
    }
    EXPECT_EQ(seen, "x.. .x. ..x x.. ");
}

TEST(SmallPartsTest, CutsOutWhatLiesInside) {
    Pixels source({100, 50});
    for (int x = 0; x < 100; ++x)
        for (int y = 0; y < 50; ++y)
            source.At(x, y)[0] = std::uint8_t(x), source.At(x, y)[1] = std::uint8_t(49 - y); // rows from the bottom
    auto part = YmTexture2DExtensions::GetSplite(source, -10, 40, 50, 20);
    ASSERT_TRUE(part);
    EXPECT_EQ(part->size, glm::ivec2(40, 10));
    EXPECT_EQ(part->At(39, 9)[0], 39);
    EXPECT_EQ(part->At(39, 9)[1], 40);
    EXPECT_FALSE(YmTexture2DExtensions::GetSplite(source, 100, 0, 10, 10));
}

} // namespace
