/*
 * Checks how a scene is layered by depth and how a figure walks between linked points. The sorting
 * case builds things at different heights under one root with a sort manager, then removes and
 * adds some and reads the world depths again. The walking case lets time pass and reads position
 * and facing from the node.
 */
#include "activities/scenes/sorting/MapRendererSortManager.h"
#include "activities/scenes/sorting/RoleMoveControllerTest.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"

#include <gtest/gtest.h>

namespace {

MapRendererEntity& Stands(Node* parent, float y) {
    auto* entity = Node::New("thing", parent)->Add<MapRendererEntity>();
    entity->使用自定义渲染框 = true;
    entity->GetNode()->SetPosition(glm::vec2(0, y));
    return *entity;
}
float Depth(const Component& thing) { return thing.GetNode()->WorldPosition().z; }

TEST(SceneSortingTest, TheLowerThingIsInFrontWhileThingsComeAndGo) {
    Node* root = Node::New("scene");
    // The root's own depth of 7 must not show in the results, which are world depths.
    root->SetPosition(glm::vec3(0, 0, 7));
    root->Add<MapRendererSortManager>();
    auto &middle = Stands(root, 0.2f), &back = Stands(root, 0.4f), &front = Stands(root, 0);
    auto* sign = Node::New("sign", middle.GetNode())->Add<MapRendererLinkedEntity>();
    middle.m_LinkedEntityList.emplace_back(sign);
    auto* ground = Node::New("ground", root)->Add<MapRendererEntityBackground>();
    Frame::Steps(2);
    // The lowest thing gets 500 and each one above it 10 more. The linked sign stands 5 in front
    // of its owner, 510 - 5 = 505, and the ground lies far behind.
    EXPECT_EQ((std::vector{Depth(front), Depth(*sign), Depth(middle), Depth(back), Depth(*ground)}),
              (std::vector<float>{500, 505, 510, 520, 8000}));

    front.GetNode()->Destroy();
    Frame::Step();
    // With the front thing gone, the middle one moves up to 500 and takes its sign along to 495.
    EXPECT_EQ(Depth(*sign), 495);
    auto& late = Stands(root, -0.2f);
    // This sorts at once, so no frame has to pass before the depths are read.
    MapRendererSortManager::SortingOnce();
    EXPECT_EQ((std::vector{Depth(late), Depth(middle), Depth(back)}), (std::vector<float>{500, 510, 520}));
}

TEST(SceneSortingTest, AStrollerFacesHisWayAndTurnsBackOnlyAtItsEnd) {
    std::vector<RoleMoveRoadPointTest*> way;
    for (float x : {0.f, 1.f, 2.f})
        way.push_back(Node::New("point")->Add<RoleMoveRoadPointTest>()), way.back()->GetNode()->SetPosition(glm::vec2(x, 0));
    // The links go both ways, so at the middle point he could turn round. He must choose the point
    // he hasn't just left.
    way[0]->AddLinkedPoint(*way[1]), way[1]->AddLinkedPoint(*way[0]), way[1]->AddLinkedPoint(*way[2]), way[2]->AddLinkedPoint(*way[1]);
    auto* man = Node::New("man")->Add<RoleMoveControllerTest>();
    man->m_RoadPoint = way[0], man->speed = 1;
    Frame::For(1.5f);
    EXPECT_NEAR(man->GetNode()->Position().x, 1.5, 0.05);
    EXPECT_EQ(man->GetNode()->Scale().x, -1);
    // After 2.1 seconds at speed 1 he has passed the end at x = 2 and is on his way back, so his
    // scale flips from -1 to 1.
    Frame::For(0.6f);
    EXPECT_EQ(man->GetNode()->Scale().x, 1);
}

} // namespace
