/*
 * Times the work of a frame's drawing up to the rasterising, for many overlapping sprites and for
 * many texts, and apart from that the sorting of map entities. The first two build their nodes
 * under one camera and then call Draw in the loop, while the last hands its entities to the sorter
 * directly, without a camera. Positions and styles are computed from the index, so every run has
 * the same scene.
 */
#include "Bench.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Node.h"
#include "engine/text/TextRenderer.h"
#include "ui/looks/Ym2DSortEntityManager.h"

namespace {

// Narrows the clip of the drawing scope to a small square around its node, which gives the sprite
// benchmark its clipped sprites.
class Hole final : public Component, public ScopeChanger {
    COMPONENT(Hole)
public:
    void Enter(DrawScope& scope) override {
        // Made anew at each Enter from the node's world transform, so the clip follows the node
        // when it moves or turns.
        m_Clip = Clip::Make(GetNode()->World(), {{-0.3f, -0.3f}, {0.3f, 0.3f}}, 0.1f);
        scope.clip = Narrow(scope, m_Clip);
    }

private:
    Clip m_Clip;
};

// 500 sprites of 96 pixels in four depths that cover each other. Each depth shows things of four pages, mixed; every tenth
// is clipped. All but the rasterising.
void Sprites(benchmark::State& state) {
    ResetEngine();
    Screen::SetSize({1920, 1080});
    Node::New("camera")->Add<Camera>()->m_Size = 4.05f;
    std::vector<Ref<Picture>> pages;
    for (int i = 0; i < 4; ++i) pages.push_back(Picture::Make(Pixels(glm::ivec2(64)), glm::vec2(72)));
    for (int i = 0; i < 500; ++i) {
        Node* node = Node::New("sprite");
        // A grid of 26 columns, with the depth taken from the index. Sprite 30 is in column 4 and
        // row 1 at depth 2, so at x = -4.76 and y = -3.38. The spacing is less than a sprite's
        // width, which makes neighbours overlap.
        node->SetPosition(glm::vec3(-7 + 0.56f * (i % 26), -3.8f + 0.42f * (i / 26), i % 4));
        node->SetAngle(float(i % 10));
        if (i % 10 == 0) node->Add<Hole>();
        // Dividing by 4 first keeps the page independent of the depth: sprites 0 to 3 share page 0
        // over all four depths, and 4 to 7 share page 1. With i % 4 alone each depth would show
        // one page only, and nothing would be mixed.
        node->Add<SpriteRenderer>()->m_Picture = pages[i / 4 % 4];
    }
    for (auto _ : state) { Draw(); }
    // Read after the loop, so it is the count of the last frame drawn.
    state.counters["calls"] = DrawList::Shared().Result().Count();
    ResetEngine();
}
// Reports and filters know this benchmark as Draw, not as Sprites.
BENCHMARK(Sprites)->Name("Draw")->Unit(benchmark::kMicrosecond);

// 60 texts of a dozen letters with outline and shadow, as a busy screen has them.
void Write(benchmark::State& state) {
    ResetEngine();
    Screen::SetSize({1920, 1080});
    Node::New("camera")->Add<Camera>()->m_Size = 4.05f;
    auto font = Font::Make({"lilita-one/files/lilita-one-latin-400-normal.woff2"});
    for (int i = 0; i < 60; ++i) {
        auto* text = Node::New("text")->Add<TextRenderer>();
        // Six columns and ten rows: text 59 is in column 5 and row 9, at x = 6 and y = 2.5.
        text->GetNode()->SetPosition(glm::vec2(-6 + 2.4f * (i % 6), -3.8f + 0.7f * (i / 6)));
        text->m_Font = font;
        // The number makes each string different, so no text is a plain repeat of another.
        text->m_Text = fmt::format("Level {} of 60", i);
        text->m_Style = {27, {}, {0, 0, 0, 1}, 3, {0, 0, 0, 0.5f}};
    }
    for (auto _ : state) { Draw(); }
    state.counters["calls"] = DrawList::Shared().Result().Count();
    ResetEngine();
}
BENCHMARK(Write)->Unit(benchmark::kMicrosecond);

// 200 entities on one spot, points and lines.
void Sort(benchmark::State& state) {
    ResetEngine();
    std::vector<Ym2DSortEntity*> entities;
    for (int i = 0; i < 200; ++i) {
        auto* entity = Node::New("house")->Add<Ym2DSortEntity>();
        // Scatters the entities over a unit square without a random generator. Entity 3 is at
        // (0.11, 0.13), since 111 % 100 is 11 and 213 % 100 is 13. The pattern repeats after 100,
        // so entities 0 and 100 share a position and the sorter meets ties as well.
        entity->GetNode()->SetPosition(glm::vec2(i * 37 % 100 * 0.01f, i * 71 % 100 * 0.01f));
        entity->使用自定义渲染框 = true;
        // Every third entity, from 0 on, is a line with two points; the others are single points.
        entity->排序类型 = i % 3 ? Ym2DSortEntity_Type::单个点 : Ym2DSortEntity_Type::两个点;
        entity->m_Point2 = {0.5f, i % 2 * 0.3f};
        entities.push_back(entity);
    }
    for (auto _ : state) Ym2DSortEntityManager<>::UpdateSorting(entities);
    ResetEngine();
}
BENCHMARK(Sort)->Unit(benchmark::kMicrosecond);

} // namespace
