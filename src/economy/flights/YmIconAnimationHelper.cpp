#include "economy/flights/YmIconAnimationHelper.h"

#include "economy/bar/CurrencyBar.h"
#include "economy/flights/YmIconAni.h"
#include "engine/core/Random.h"
#include "engine/draw/Camera.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Scene.h"
#include "foundation/tables/YmAsyncLoader.h"
#include "ui/sound/YmKitchenSoundsManager.h"
#include "ui/touch/BackKeyBlocker.h"
#include "userdata/saves/YmSaveManager.h"

using Helper = YmIconAnimationHelper;
using enum CurrencyType;

namespace {

const AssetKey coinFlier("Assets/Kitchen/UI_Pub/Prefab/Coin_ani.prefab"), diamondFlier("Assets/Kitchen/UI_Pub/Prefab/Diamond_ani.prefab"),
    propsFlier("Assets/Kitchen/UI_Pub/Prefab/Props_ani.prefab"), starFlier("Assets/Kitchen/UI_Pub/Prefab/Star_ani.prefab"),
    scoreFlier("Assets/Kitchen/UI_Pub/Prefab/DailyTaskScore_ani.prefab"), keyFlier("Assets/Kitchen/GameMap/base/Prefabs/Key_ani.prefab");

// What flies, and where to.
struct AnimationType {
    const AssetKey& flier;
    CurrencyType counter = NONE; // of the bar; without one it goes to the bag, or to the tasks' icon
    std::optional<Sound> landing = {};
    float latest = 0; // a single one sets off within so many seconds
};
const AnimationType Coins{coinFlier, COIN, Sound::CoinLands}, Diamonds{diamondFlier, DIAMOND, Sound::DiamondLands},
    Star{starFlier, STAR, Sound::DiamondLands}, Thew{propsFlier, THEW, Sound::ItemLands, 0.5f},
    Props{propsFlier, NONE, Sound::ItemLands, 0.5f}, DailyTaskScore{scoreFlier};

constexpr int MostFliers = 10;
constexpr float FliersApart = 0.05f; // seconds

struct Flight {
    const AnimationType& type;
    glm::vec3 from;
    int count = 1;
    float scale = 1;
    Ref<Picture> picture; // else the template's own
    Ref<Node> parent;     // else the bar
};

Task<Ref<Template>> LoadFlier(const AssetKey& key) {
    Ref<Template> flier = co_await YmAsyncLoader::LoadAssetAsync<Template>(key);
    if (!flier) Log::Error("资源加载失败=====>{}", key.Text());
    co_return flier;
}

Node* LoadAnimationNode(const Template& flier, const Flight& flight, Node& parent) {
    Node* node = flier.Instantiate(&parent);
    node->SetWorldPosition(glm::vec2(flight.from));
    node->SetScale({flight.scale, flight.scale, 1});
    if (flight.picture) node->FindIn<Image>(Search::All)->SetPicture(flight.picture.Get());
    return node;
}

Node* TargetOf(const AnimationType& type, CurrencyBar& bar) {
    if (type.counter != NONE) return bar.Icon(type.counter);
    Component* target = bar.pacIcon->FindIn<PackIcon>(Search::All);
    if (&type == &DailyTaskScore) target = Scene::Find<DailyTaskScoreIcon>(Search::All);
    return target ? target->GetNode() : nullptr;
}

void Land(const AnimationType& type, CurrencyBar& bar) {
    if (type.counter != NONE) bar.TriggerScale(type.counter);
    if (&type == &Props) bar.pacIcon->FindIn<PackIcon>(Search::All)->TriggerScale();
    if (type.landing) YmKitchenSoundsManager::Play(*type.landing);
}

Task<> Fly(Flight flight, Helper::Done complete) {
    const AnimationType& type = flight.type;
    Subscription noTaps = BarHolds::HoldTouch();
    Ref<CurrencyBar> bar = co_await CurrencyBar::Load();
    Ref<Template> flier = co_await LoadFlier(type.flier);
    Node* target = bar && flier ? TargetOf(type, *bar) : nullptr;

    int count = target ? std::clamp(flight.count, 0, MostFliers) : 0;
    std::vector<Completion<>> landings(static_cast<size_t>(count));
    for (int i = 0; i < count; ++i) {
        Node* node = LoadAnimationNode(*flier, flight, flight.parent ? *flight.parent : *bar->GetNode());
        node->SetName(std::to_string(i));
        node->Add<BackKeyBlocker>();
        auto* icon = node->GetOrAdd<YmIconAni>();
        glm::vec3 to = Helper::SeenAt(*target);
        float delay = float(i) * FliersApart + Random::Shared().Range(0.f, type.latest);
        icon->OnScaleAnimation(1);
        icon->OnFlyToPosition(to, Helper::RandomBezierControlpoint(flight.from, to), delay, [=, &type, landing = landings[i]]() mutable {
            if (&type == &Thew && bar) bar->OnLivesLanded(); // first, so that the icon which jumps is the new one
            if (bar) Land(type, *bar);
            landing.Set();
        });
    }
    for (int i = 0; i < std::max(count - 1, std::min(count, 1)); ++i) {
        co_await landings[i];
        noTaps.End();
    }
    if (&type != &Thew || !count) BarHolds::Release(type.counter);
    if (complete) complete();
}

Task<> RiseAndFade(Flight flight, bool isInfinite, Helper::Done complete) {
    Ref<CurrencyBar> bar = co_await CurrencyBar::Load();
    Ref<Template> flier = co_await LoadFlier(flight.type.flier);
    if (bar && flier) {
        Ref<Node> node = LoadAnimationNode(*flier, flight, *bar->GetNode());
        if (Node* flag = node->Find(isInfinite ? "time_flag/infinite" : "time_flag/timelimit")) flag->SetActive(true);
        if (co_await Tween::MoveWorld(*node, glm::vec2(flight.from) + glm::vec2(0, 0.5f), 0.3f, Ease::InQuad))
            co_await Tween::Alpha(*node, 0, 0.3f);
        node->Destroy();
        YmKitchenSoundsManager::Play(Sound::ItemLands);
    }
    if (complete) complete();
}

Task<> FlyKey(Ref<Node> parent, glm::vec3 from, glm::vec3 to, float targetScale, Helper::Done complete) {
    Ref<Template> flier = co_await LoadFlier(keyFlier);
    if (flier && parent) {
        Node* node = flier->Instantiate(parent.Get());
        node->SetWorldPosition(from);
        auto* key = node->GetOrAdd<YmIconAni>();
        key->OnScaleAnimation(targetScale);
        key->OnFlyToPosition(to, (from + to) * glm::vec3(0.5f, 0, 0.5f), 0, std::move(complete));
    } else if (complete) {
        complete();
    }
}

// What a reward's cell asks for.
class CellFlights final : public IconFlights {
    void Fly(const Flight& flight, Helper::Done complete) override {
        auto [kind, icon, from, count, scale] = flight;
        switch (kind) {
        case Flight::Coins: return Helper::ShowCoinFlyAnimation(icon, from, count, complete, scale);
        case Flight::Diamonds: return Helper::ShowDiamondFlyAnimation(from, count, complete, scale);
        case Flight::DailyTaskScore: return Helper::ShowDailyTaskScoreFlyAnimation(from, count, complete, scale);
        case Flight::Thew:
        case Flight::Item: return Helper::ShowPropsFlyAnimation(icon, from, kind == Flight::Thew, complete, scale);
        default: return Helper::ShowTimePropsFlyAnimation(icon, kind == Flight::InfiniteItem, from, complete, scale);
        }
    }
};
const AtGameStart start([] { Service<IconFlights>::Set(&Instances::Of<CellFlights>()); });

Camera* CameraOf(Layer layer) {
    auto all = Camera::All();
    auto topmost = std::find_if(all.rbegin(), all.rend(), [&](Camera* camera) { return camera->Shows(layer); });
    return topmost == all.rend() ? nullptr : *topmost;
}

} // namespace

void Helper::ShowCoinFlyAnimation(Picture* coin, glm::vec3 from, int count, Done complete, float scale) {
    Fly({.type = Coins, .from = from, .count = count, .scale = scale, .picture = coin}, std::move(complete)).Forget();
}
void Helper::ShowDiamondFlyAnimation(glm::vec3 from, int count, Done complete, float scale) {
    Fly({.type = Diamonds, .from = from, .count = count, .scale = scale}, std::move(complete)).Forget();
}
void Helper::ShowDailyTaskScoreFlyAnimation(glm::vec3 from, int count, Done complete, float scale) {
    Fly({.type = DailyTaskScore, .from = from, .count = count, .scale = scale}, std::move(complete)).Forget();
}
void Helper::ShowStarFlyAnimation(glm::vec3 from, Node* parent, Done complete, float scale) {
    Fly({.type = Star, .from = from, .scale = scale, .parent = parent}, std::move(complete)).Forget();
}
void Helper::ShowPropsFlyAnimation(Picture* icon, glm::vec3 from, bool isThew, Done complete, float scale) {
    Fly({.type = isThew ? Thew : Props, .from = from, .scale = scale, .picture = icon}, std::move(complete)).Forget();
}
void Helper::ShowTimePropsFlyAnimation(Picture* icon, bool isInfinite, glm::vec3 from, Done complete, float scale) {
    RiseAndFade({.type = Props, .from = from, .scale = scale, .picture = icon}, isInfinite, std::move(complete)).Forget();
}
void Helper::ShowKeyFlyAnimation(Node* parent, glm::vec3 from, glm::vec3 to, float targetScale, Done complete) {
    FlyKey(parent, from, to, targetScale, std::move(complete)).Forget();
}

glm::vec3 Helper::RandomBezierControlpoint(glm::vec3 from, glm::vec3 to) {
    int across = Random::Shared().Range(-1, 1), up = Random::Shared().Range(-2, 2);
    return (from + to) / 2.f + glm::vec3(across, up, 0);
}

glm::vec3 Helper::SeenAt(const Node& node) {
    Camera *own = CameraOf(node.GetLayer()), *interface = CameraOf(Layer::UI);
    return own && interface ? glm::vec3(interface->ToWorld(own->ToScreen(node.WorldPosition())), 0) : node.WorldPosition();
}

float Helper::SeenScale(const Node& node) {
    Camera *own = CameraOf(node.GetLayer()), *interface = CameraOf(Layer::UI);
    return std::abs(node.WorldScale().x) * (own && interface ? own->PixelsPerUnit() / interface->PixelsPerUnit() : 1);
}
