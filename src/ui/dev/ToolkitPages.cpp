// Pages of the gallery that show the interface toolkit. Each has a play of the same name.
#include "engine/dev/Gallery.h"
#include "engine/dev/Play.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/input/Collider.h"
#include "engine/layout/Image.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/text/Text.h"
#include "ui/lists/Ym_ScrollPage.h"
#include "ui/lists/YmScrollPageView.h"
#include "ui/lists/YmScrollView.h"
#include "ui/looks/LightControl.h"
#include "ui/looks/YmUIGray.h"
#include "ui/touch/YmSpriteTouch.h"
#include "ui/touch/YmUIButton.h"
#include "ui/widgets/Ym_GuideMaskImage.h"
#include "ui/widgets/YmTweenProgressBar.h"

#include <fmt/format.h>

namespace {

Task<Node*> Open(std::string name) {
    Ref<Template> page = co_await Assets::Load<Template>("gallery/" + name);
    co_return page->Instantiate()->Find("canvas");
}

void OnTap(Node* canvas, std::string_view path, std::function<void()> call) {
    if (Node* node = canvas->Find(path)) node->Get<YmUIButton>()->SetTouchedCallBack(std::move(call));
}

void Write(Node* canvas, std::string_view path, std::string_view text) { canvas->Find(path)->FindIn<Text>(Search::All)->SetText(text); }

// ---------------------------------------------------------------- every part

Task<> ShowParts() {
    Node* canvas = co_await Open("ui");
    canvas->Find("btn_off")->Get<YmUIButton>()->SetEnable(false);
    YmUIGray::SetGray(canvas->Find("btn_off"));
    YmUIGray::SetTextGray(*canvas->Find("btn_off/Text")->Get<Text>());
    canvas->Parent()->Get<LightControl>()->StartLighting();
    auto* bar = canvas->Find("bar/inside")->Get<YmTweenProgressBar>();
    bar->SetPercent(64);
    OnTap(canvas, "panel/btn_play", [=] { // counts up, and fills the bar
        auto show = [=](float coins) { Write(canvas, "panel/well/count", fmt::format("{}", int(coins))); };
        Tween::Value(*canvas, 0, 1248, 0.8f, show, Ease::OutCubic);
        bar->SetPercent(0);
        bar->SetPercentWithDuration(100, 0.8f);
    });
    OnTap(canvas, "panel/btn_close", [=] { canvas->Find("panel")->Destroy(); });
}
const GalleryPage parts("ui", "every part of the interface in every state", ShowParts);

// ---------------------------------------------------------------- a long list

class ShopRow final : public YmScrollViewItem {
public:
    int m_Number = 0;
    Node* m_Canvas = nullptr;

    void SetLinkedObject(Node* node) override {
        YmScrollViewItem::SetLinkedObject(node);
        if (!node) return;
        Write(node, "Text", fmt::format("{}", m_Number));
        OnTap(node, "btn_buy", [this] { Write(m_Canvas, "bought", fmt::format("Nr. {}", m_Number)); });
    }
};

Task<> ShowList() {
    Node* canvas = co_await Open("list");
    Node* node = canvas->Find("panel/list");
    Node* row = node->Find("Viewport/Content/row");
    Ref<YmObjectPool> pool(new YmObjectPool);
    pool->Init(row);
    Ref<YmScrollViewItemConfig> config(new YmScrollViewItemConfig);
    config->CellCount = 3;
    config->Top = 16, config->Bottom = 16;
    config->Width = int(row->Size().x), config->Height = int(row->Size().y) + 12;
    config->SetObjectPool(pool.Get());
    auto* list = node->Get<YmScrollView>();
    list->Init();
    for (int i = 1; i <= 500; ++i) {
        auto* item = new ShopRow;
        item->Cfg = config, item->m_Number = i, item->m_Canvas = canvas;
        list->AddItem(item);
    }
    list->OnCountItems();
    list->OnUpdateItems(true);
}
const GalleryPage list("list", "500 rows in three columns", ShowList);

// ---------------------------------------------------------------- pagers

Task<> ShowPagers() {
    Node* canvas = co_await Open("pager");
    canvas->Find("panel/pager")->Get<Ym_ScrollPage>()->Init();
    auto* worlds = canvas->Find("worlds")->Get<YmScrollPageView>();
    worlds->OnSelectGridChanged = [=](int page) { Write(canvas, "which", fmt::format("{}", page + 1)); };
    OnTap(canvas, "btn_last", [=] { worlds->MoveToPageIndex(4); });
}
const GalleryPage pagers("pager", "pages that snap, and pages with dots", ShowPagers);

// ---------------------------------------------------------------- a tutorial's mask

class MovingHoles final : public Component {
    COMPONENT(MovingHoles)
public:
    int m_Step = 0;

    void Next() {
        static constexpr const char* targets[][2] = {{"btn_a", nullptr}, {"btn_b", "pan"}, {"pan", nullptr}, {nullptr, nullptr}};
        Node* canvas = GetNode()->Parent();
        auto* mask = GetNode()->Get<Ym_GuideMaskImage>();
        mask->ClearHighlight();
        for (const char* target : targets[m_Step]) {
            if (!target) continue;
            bool round = std::string_view(target) == "pan";
            mask->AddHighlight(canvas->Find(target), round ? Ym_GuideTargetType::圆 : Ym_GuideTargetType::圆角矩形, true, 0, 0);
            mask->SetAlpha(0.65f);
        }
        m_Step = (m_Step + 1) % 4;
    }
};

Task<> ShowGuide() {
    Node* canvas = co_await Open("guide");
    auto* holes = canvas->Find("mask")->Add<MovingHoles>();
    holes->Next();
    for (const char* button : {"btn_a", "btn_b"}) OnTap(canvas, button, [=] { holes->Next(); });
    OnTap(canvas, "pan", [=] { holes->Next(); });
}
const GalleryPage guide("guide", "a dimmed screen whose holes move", ShowGuide);

const PlayCommand expectHoles("expect holes", "[PATH] [PATH]", "the dimmed screen has holes around these, and no others",
                              [](Play& play, const PlayWords& words) {
                                  auto* mask = Scene::Find<Ym_GuideMaskImage>();
                                  if (!mask || mask->Highlights().size() != words.size())
                                      Play::Fail(fmt::format("it has {}", mask ? mask->Highlights().size() : 0));
                                  Box screen = mask->GetNode()->WorldArea();
                                  for (auto& path : words) {
                                      glm::vec2 middle = (play.Get(path)->WorldArea().Centre() - screen.min) / screen.Size();
                                      auto around = [&](auto& hole) {
                                          return Box{{hole.area.x, hole.area.y}, {hole.area.z, hole.area.w}}.Holds(middle);
                                      };
                                      if (std::ranges::none_of(mask->Highlights(), around)) Play::Fail(path + " lies in the dark");
                                  }
                              });

// ---------------------------------------------------------------- touch in the world

class Tapped final : public Component, public PointerDownHandler {
    COMPONENT(Tapped)
public:
    Ref<Text> m_Says;
    void OnPointerDown(PointerEvent&) override { m_Says->SetText(GetNode()->Name()); }
};

Task<> ShowKitchen() {
    Node* canvas = co_await Open("kitchen-touch");
    Text* says = canvas->Find("says")->Get<Text>();
    Node* kitchen = canvas->Parent()->Find("kitchen");
    for (auto* collider : kitchen->FindAllIn<Collider>(Search::All)) collider->GetNode()->Add<Tapped>()->m_Says = Ref<Text>(says);
    Node* popup = canvas->Find("popup");
    OnTap(canvas, "btn_popup", [=] { popup->SetActive(true); });
    OnTap(canvas, "popup/btn_close", [=] { popup->SetActive(false); });
}
const GalleryPage kitchen("kitchen-touch", "foods over pans under a popup", ShowKitchen);

} // namespace
