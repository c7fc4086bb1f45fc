/*
 * Checks which canvases the interface camera takes over and how a camera of fixed shape is placed
 * on the screen.
 */
#include "app/camera/UIMainCamera.h"

#include "engine/draw/Screen.h"
#include "engine/layout/Canvas.h"
#include "Game.h"
#include "spare/CameraAspectRatio.h"
#include "ui/dialogs/YmUIRootObject.h"

using InterfaceCamera = Game;

TEST_F(InterfaceCamera, DrawsEveryCanvasThatDoesNotRefuse) {
    Node* root = Node::New("page");
    auto* taken = Node::New("taken", root)->Add<Canvas>();
    auto* spared = Node::New("spared", root)->Add<Canvas>();
    spared->GetNode()->Add<UIMainCameraAttachIgnore>();
    // Canvases on hidden nodes have to be taken too, as they may be shown later.
    taken->GetNode()->SetActive(false);
    root->Add<UIMainCameraAttach>();
    EXPECT_EQ(taken->m_Camera.Get(), &YmUIRootObject::Instance().GetCamera());
    EXPECT_EQ(taken->GetNode()->GetLayer(), Layer::UI);
    EXPECT_FALSE(spared->m_Camera);
}

TEST_F(InterfaceCamera, AFixedShapeLiesBetweenBars) {
    // Both parts are 2:1. On 2400x1080 that leaves bars of 120 at the left and right, on 1920x1080
    // bars of 60 above and below.
    for (auto [screen, part] : {std::pair{glm::ivec2(2400, 1080), glm::vec2(2160, 1080)}, {{1920, 1080}, {1920, 960}}}) {
        Screen::SetSize(screen);
        auto* camera = Node::New("camera")->Add<Camera>();
        camera->GetNode()->Add<CameraAspectRatio>();
        Frame::Step();
        EXPECT_LT(glm::distance(camera->ScreenArea().Size(), part), 1);
        EXPECT_LT(glm::distance(camera->ScreenArea().Centre(), glm::vec2(screen) / 2.f), 1);
    }
}
