#include "engine/draw/MeshRenderer.h"
#include "engine/frame/Frame.h"
#include "ui/looks/Ym2DSortEntityManager.h"

#include <gtest/gtest.h>

namespace {

struct Thing {
    char name;
    glm::vec2 left, right; // its footprint; equal: one point
    bool far = false;      // away from the others
};

std::string Sorted(const std::vector<Thing>& things, bool byScene = false) {
    ResetEngine();
    std::vector<Ym2DSortEntity*> list;
    for (auto& thing : things) {
        Node* node = Node::New(std::string(1, thing.name));
        auto* entity = node->Add<Ym2DSortEntity>();
        if (thing.far) node->SetPosition(glm::vec2(1000, 0));
        auto* mesh = node->Add<MeshRenderer>();
        mesh->m_Mesh.AddQuad({{-50, -50}, {50, 50}});
        entity->排序类型 = thing.left == thing.right ? Ym2DSortEntity_Type::单个点 : Ym2DSortEntity_Type::两个点;
        entity->m_Point1 = thing.left, entity->m_Point2 = thing.right;
        list.push_back(entity);
    }
    std::string order;
    if (byScene) {
        Ym2DSortEntityManager<>::UpdateSorting();
        std::ranges::sort(list, {}, [](auto* entity) { return entity->GetNode()->template Get<Renderer>()->m_SortingOrder; });
    } else {
        Ym2DSortEntityManager<>::UpdateSorting(list);
    }
    for (auto* entity : list) order += entity->GetNode()->Name();
    ResetEngine();
    return order;
}

TEST(SortTest, ALongCycleIsCutWhereTwoPointsStandFarthestApart) {
    const struct {
        std::string_view lines;
        int cut; // who loses the next one
    } cases[] = {{"", 3}, {"a", 1}, {"abcd", 3}};
    for (auto& one : cases) {
        std::vector<Ym2DSortEntity*> ring;
        for (auto [name, x] : {std::pair{"a", 0.f}, {"b", 1.f}, {"c", 7.f}, {"d", 9.f}}) {
            auto* entity = ring.emplace_back(Node::New(name)->Add<Ym2DSortEntity>());
            if (one.lines.find(name) != one.lines.npos) entity->排序类型 = Ym2DSortEntity_Type::两个点;
            entity->m_Point1 = entity->m_Point2 = {x, 0};
            entity->SetUpdateStart();
        }
        for (int i = 0; i < 4; ++i) ring[i]->group = {ring[(i + 1) % 4]};
        auto* outside = Node::New("outside")->Add<Ym2DSortEntity>();
        outside->m_Point1 = {-100, 0};
        outside->SetUpdateStart();
        outside->group = {ring[0]};

        EXPECT_TRUE(RemoveDepInGroup(*outside));
        for (int i = 0; i < 4; ++i) EXPECT_EQ(ring[i]->group.empty(), i == one.cut) << one.lines << " " << i;
        EXPECT_FALSE(RemoveDepInGroup(*outside));
    }
}

TEST(SortTest, FromBackToFront) {
    const glm::vec2 low(0, 0), high(0, 10), left(-10, 0), right(10, 10);
    struct Case {
        const char* what;
        std::vector<Thing> things;
        const char* order;
        const char* inScene; // where the scene's own sort differs
    };
    const Case cases[] = {
        {"the higher point is behind", {{'a', low, low}, {'b', high, high}}, "ba", nullptr},
        {"what doesn't touch keeps its place", {{'a', low, low}, {'b', high, high, true}}, "ab", nullptr},
        {"a point above a line", {{'l', left, right}, {'p', {0, 11}, {0, 11}}}, "pl", nullptr},
        {"a point below a line", {{'p', {0, -1}, {0, -1}}, {'l', left, right}}, "lp", nullptr},
        {"between its ends the side decides", {{'p', {-8, 4}, {-8, 4}}, {'q', {8, 4}, {8, 4}}, {'l', left, right}}, "plq", nullptr},
        {"on the line is behind it", {{'l', left, right}, {'p', {0, 5}, {0, 5}}}, "pl", nullptr},
        {"an upright line counts by its middle", {{'l', low, high}, {'p', {3, 6}, {3, 6}}, {'q', {3, 4}, {3, 4}}}, "plq", nullptr},
        {"two lines, one wholly behind", {{'a', {-10, 0}, {10, 0}}, {'b', {-10, 3}, {10, 5}}}, "ba", nullptr},
        {"crossing lines count by their middle", {{'a', {-10, 0}, {10, 10}}, {'b', {-10, 12}, {10, 0}}}, "ba", nullptr},
        {"two at one height turn round", {{'a', low, low}, {'b', low, low}}, "ba", "ab"},
        {"three at one height stay", {{'a', low, low}, {'b', low, low}, {'c', low, low}}, "abc", nullptr},
        {"nobody", {}, "", nullptr},
    };
    for (auto& one : cases) {
        EXPECT_EQ(Sorted(one.things), one.order) << one.what;
        EXPECT_EQ(Sorted(one.things, true), one.inScene ? one.inScene : one.order) << one.what << ", in the scene";
    }
}

TEST(SortTest, WhoIsListedTwiceCountsOnce) {
    ResetEngine();
    auto* one = Node::New("one")->Add<Ym2DSortEntity>();
    std::vector<Ym2DSortEntity*> list{one, one};
    EXPECT_EQ(Ym2DSortEntityManager<>::UpdateSorting(list).size(), 1u);
    ResetEngine();
}

} // namespace
