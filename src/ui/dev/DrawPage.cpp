#include "engine/dev/Gallery.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/Screen.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/frame/Time.h"
#include "engine/scene/Node.h"
#include "engine/text/TextRenderer.h"
#include "foundation/scene/YmCamera2DFit.h"
#include "ui/looks/Ym2DSortEntityManager.h"

namespace {

// A round window that opens and closes: what lies below the node is seen in it only.
class RoundWindow final : public Component, public ScopeChanger {
    COMPONENT(RoundWindow)
public:
    void Enter(DrawScope& scope) override {
        float half = 1.5f + 0.4f * float(std::sin(Time::Now() * 2));
        m_Clip = Clip::Make(GetNode()->World(), {{-half, -0.55f}, {half, 0.55f}}, 0.35f);
        scope.clip = Narrow(scope, m_Clip);
    }

private:
    Clip m_Clip;
};

SpriteRenderer* Sprite(Node* parent, std::string_view name, glm::vec3 at, glm::vec2 pivot = {0.5f, 0.5f}) {
    Node* node = Node::New(std::string(name), parent);
    node->SetPosition(at);
    auto* sprite = node->Add<SpriteRenderer>();
    sprite->m_Picture = Assets::Loaded<Picture>(fmt::format("gallery/{}.png", name));
    sprite->m_Pivot = pivot;
    return sprite;
}

void ShowTown(Node* town) {
    struct House {
        const char* name;
        float x, y;
        glm::vec2 left, right;
    }; // a footprint of one point, or a line
    const House houses[] = {{"castle", -5.6f, 1.3f, {-1.1f, 0.5f}, {1.1f, 0.1f}}, {"house", -4.3f, 0.5f, {0, 0.2f}, {0, 0.2f}},
                            {"hotel", -3.1f, 1.2f, {-1, 0.1f}, {1, 0.5f}},        {"garden", -5.7f, -0.2f, {0, 0.2f}, {0, 0.2f}},
                            {"shop", -2.7f, -0.3f, {-0.9f, 0.1f}, {0.9f, 0.3f}},  {"tree", -4.3f, -0.4f, {0, 0.1f}, {0, 0.1f}}};
    std::vector<Ym2DSortEntity*> entities;
    for (auto& house : houses) {
        auto* entity = Sprite(town, house.name, {house.x, house.y, 0}, {0.5f, 0})->GetNode()->Add<Ym2DSortEntity>();
        entity->排序类型 = house.left == house.right ? Ym2DSortEntity_Type::单个点 : Ym2DSortEntity_Type::两个点;
        entity->m_Point1 = house.left, entity->m_Point2 = house.right;
        entities.push_back(entity);
    }
    float depth = 500;
    for (auto* entity : Ym2DSortEntityManager<>::UpdateSorting(entities))
        entity->GetNode()->SetPosition(glm::vec3(glm::vec2(entity->GetNode()->Position()), depth -= 10));
}

void Write(Node* parent, Ref<Font> font, glm::vec2 at, float size, std::string text, Colour outline) {
    Node* node = Node::New("words", parent);
    node->SetPosition(at);
    auto* words = node->Add<TextRenderer>();
    words->m_Font = font;
    words->m_Text = std::move(text);
    words->m_Pivot = {0, 0};
    words->m_Style = {size, {1, 1, 1, 1}, outline, size * 0.1f, *Colour::Parse("#2A0D2680")};
}

Task<> OpenDraw() {
    for (auto& key : Assets::Keys())
        if (key.starts_with("gallery/") && key.ends_with(".png")) co_await Assets::Load<Picture>(key);
    auto title = co_await Assets::Load<Font>("Assets/Font/font_ui.asset");
    auto sentence = co_await Assets::Load<Font>("Assets/Font/font_text.asset");
    auto grey = co_await Assets::Load<Material>("Assets/Kitchen/Shaders/UIGray.mat");

    Node* eye = Node::New("camera");
    eye->Add<Camera>()->m_Background = *Colour::Parse("#7CCFC3");
    eye->Add<YmCamera2DFit>();

    Node* page = Node::New("page");
    auto* ground = Node::New("design size", page)->Add<MeshRenderer>();
    ground->GetNode()->SetPosition(glm::vec3(0, 0, 8000));
    ground->m_Mesh.AddQuad({{-7.2f, -3.6f}, {7.2f, 3.6f}}, *Colour::Parse("#F6D9A8"));
    ground->m_Mesh.AddQuad({{-7.15f, -3.55f}, {7.15f, 3.55f}}, *Colour::Parse("#FFF6E2"));

    Node* town = Node::New("town", page);
    ShowTown(town);
    town->SetPosition(glm::vec2(0, -0.5f));

    // The same order in the tree as on the screen would be wrong here: only the depth tells who stands in front.
    Node* people = Node::New("people", page);
    for (int i = 0; i < 3; ++i) {
        auto name = fmt::format("customer{}", i + 1);
        Sprite(people, name, {-5.9f + 0.8f * i, -2.9f + 0.15f * i, 10.f + 10 * i}, {0.5f, 0.2f})->m_FlipX = i == 1;
    }

    Node* row = Node::New("masked row", page);
    row->SetPosition(glm::vec2(-1.5f, -2.7f));
    row->Add<RoundWindow>();
    for (int i = 0; i < 6; ++i) {
        auto* food = Sprite(row, i % 3 == 0 ? "burger" : i % 3 == 1 ? "fries" : "cake", {-2.25f + 0.9f * i, 0, 0});
        if (i >= 3) food->GetNode()->SetAngle(20);
    }

    Node* icons = Node::New("icons", page);
    const Colour tints[] = {{}, {}, {1, 0.6f, 0.6f, 1}, {0.6f, 0.8f, 1, 1}, {1, 1, 1, 0.5f}};
    for (int i = 0; i < 5; ++i) {
        auto* icon = Sprite(icons, "burger", {1.3f + 1.2f * i, 2.9f, 0});
        icon->m_Colour = tints[i];
        if (i == 1) icon->m_Material = grey;
    }

    const char* texts[] = {"Ready? Let's cook!",      "Überraschung, heiße Brötchen!",
                           "Ça mijote, cœur léger !", "¡Señor, más piñas!",
                           "Pão, maçã e emoção",      "继续游戏 直接开始",
                           "繼續遊戲 直接開始",       "ゲームを続ける 直接",
                           "계속하기 곧바로"};
    Node* languages = Node::New("languages", page);
    float y = 1.8f;
    for (const char* text : texts) {
        Write(languages, y > 1 ? title : sentence, {0.7f, y}, 27, text, *Colour::Parse("#4A1D33"));
        y -= 0.42f;
    }
    Write(languages, title, {0.7f, -2.3f}, 40, "$ £ € ￥ ฿ ₡ ₦ ₩ ₪ ₫ ₱ ₲ ₴ ₵ ₹ Kč zł", *Colour::Parse("#1F6B10"));
    Write(languages, title, {0.7f, -3.0f}, 46, "12,450 Überraschung!", *Colour::Parse("#4A1D33"));

    co_await Seconds(0.1f);
    auto* photo = Sprite(page, "the page out of focus", {-0.65f, 2.3f, 0}); // as it stands behind a popup
    photo->m_Picture = Screen::Blurred();
    photo->m_Size = {230, 230 / Screen::Aspect()};
}

const GalleryPage drawPage("draw", "depths, masks, tints and the letters of all languages", OpenDraw);

} // namespace
