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

Task<> Land(Completion<> flight, const AnimationType& type, Ref<CurrencyBar> bar) {
    co_await flight;
    if (!bar) co_return;
    if (&type == &Thew) bar->OnLivesLanded(); // first, so that the icon which jumps is the new one
    if (type.counter != NONE) bar->TriggerScale(type.counter);
    if (&type == &Props) bar->pacIcon->FindIn<PackIcon>(Search::All)->TriggerScale();
    if (type.landing) YmKitchenSoundsManager::Play(*type.landing);
}

Task<> Fly(Flight flight) {
    const AnimationType& type = flight.type;
    Subscription noTaps = BarHolds::HoldTouch();
    Ref<CurrencyBar> bar = co_await CurrencyBar::Load();
    Ref<Template> flier = co_await LoadFlier(type.flier);
    Node* target = bar && flier ? TargetOf(type, *bar) : nullptr;

    int count = target ? std::clamp(flight.count, 0, MostFliers) : 0;
    std::vector<Task<>> landings;
    for (int i = 0; i < count; ++i) {
        Node* node = LoadAnimationNode(*flier, flight, flight.parent ? *flight.parent : *bar->GetNode());
        node->SetName(std::to_string(i));
        node->Add<BackKeyBlocker>();
        auto* icon = node->GetOrAdd<YmIconAni>();
        glm::vec3 to = Helper::SeenAt(*target);
        float delay = float(i) * FliersApart + Random::Shared().Range(0.f, type.latest);
        icon->OnScaleAnimation(1);
        landings.push_back(Land(icon->OnFlyToPosition(to, Helper::RandomBezierControlpoint(flight.from, to), delay), type, bar));
    }
    for (int i = 0; i < std::max(count - 1, std::min(count, 1)); ++i) {
        co_await landings[i];
        noTaps.End();
    }
    if (&type != &Thew || !count) BarHolds::Release(type.counter);
}

Task<> RiseAndFade(Flight flight, bool isInfinite) {
    Ref<CurrencyBar> bar = co_await CurrencyBar::Load();
    Ref<Template> flier = co_await LoadFlier(flight.type.flier);
    if (!bar || !flier) co_return;
    Ref<Node> node = LoadAnimationNode(*flier, flight, *bar->GetNode());
    if (Node* flag = node->Find(isInfinite ? "time_flag/infinite" : "time_flag/timelimit")) flag->SetActive(true);
    if (co_await Tween::MoveWorld(*node, glm::vec2(flight.from) + glm::vec2(0, 0.5f), 0.3f, Ease::InQuad))
        co_await Tween::Alpha(*node, 0, 0.3f);
    node->Destroy();
    YmKitchenSoundsManager::Play(Sound::ItemLands);
}

// What a reward's cell asks for.
class CellFlights final : public IconFlights {
    Task<> Fly(const Flight& flight) override {
        auto [kind, icon, from, count, scale] = flight;
        switch (kind) {
        case Flight::Coins: return Helper::ShowCoinFlyAnimation(icon, from, count, scale);
        case Flight::Diamonds: return Helper::ShowDiamondFlyAnimation(from, count, scale);
        case Flight::DailyTaskScore: return Helper::ShowDailyTaskScoreFlyAnimation(from, count, scale);
        case Flight::Thew:
        case Flight::Item: return Helper::ShowPropsFlyAnimation(icon, from, kind == Flight::Thew, scale);
        default: return Helper::ShowTimePropsFlyAnimation(icon, kind == Flight::InfiniteItem, from, scale);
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

Task<> Helper::ShowCoinFlyAnimation(Picture* coin, glm::vec3 from, int count, float scale) {
    return Fly({.type = Coins, .from = from, .count = count, .scale = scale, .picture = coin});
}
Task<> Helper::ShowDiamondFlyAnimation(glm::vec3 from, int count, float scale) {
    return Fly({.type = Diamonds, .from = from, .count = count, .scale = scale});
}
Task<> Helper::ShowDailyTaskScoreFlyAnimation(glm::vec3 from, int count, float scale) {
    return Fly({.type = DailyTaskScore, .from = from, .count = count, .scale = scale});
}
Task<> Helper::ShowStarFlyAnimation(glm::vec3 from, Node* parent, float scale) {
    return Fly({.type = Star, .from = from, .scale = scale, .parent = parent});
}
Task<> Helper::ShowPropsFlyAnimation(Picture* icon, glm::vec3 from, bool isThew, float scale) {
    return Fly({.type = isThew ? Thew : Props, .from = from, .scale = scale, .picture = icon});
}
Task<> Helper::ShowTimePropsFlyAnimation(Picture* icon, bool isInfinite, glm::vec3 from, float scale) {
    return RiseAndFade({.type = Props, .from = from, .scale = scale, .picture = icon}, isInfinite);
}

Task<> Helper::ShowKeyFlyAnimation(Ref<Node> parent, glm::vec3 from, glm::vec3 to, float targetScale) {
    Ref<Template> flier = co_await LoadFlier(keyFlier);
    if (!flier || !parent) co_return;
    Node* node = flier->Instantiate(parent.Get());
    node->SetWorldPosition(from);
    auto* key = node->GetOrAdd<YmIconAni>();
    key->OnScaleAnimation(targetScale);
    co_await key->OnFlyToPosition(to, (from + to) * glm::vec3(0.5f, 0, 0.5f), 0);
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
