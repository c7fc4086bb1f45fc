#include "activities/season/decoration/KitchenDecorationItem.h"

#include "activities/scenes/map/EventCameraController.h"
#include "activities/scenes/sorting/MapRendererSortManager.h"
#include "activities/season/SeasonTheme.h"
#include "engine/core/Log.h"
#include "engine/draw/Afterimage.h"
#include "engine/motion/Animator.h"
#include "foundation/scene/YmAnimatorExt.h"
#include "foundation/scene/YmGameUtil.h"
#include "ui/dialogs/YmGameResManager.h"

namespace {

constexpr AnimatorId ANI_ID_COMPLETE = "complete";
constexpr const char* ANI_ID_ANIMATION = "animation";

Animator* AnimatorOf(const Node* node) {
    Node* ani = node ? node->Find("ani") : nullptr;
    return ani ? ani->Get<Animator>() : nullptr;
}

Task<> PlayAnimation(Animator* animator) {
    if (animator && animator->HasState(ANI_ID_ANIMATION)) co_await YmAnimatorExt::PlayAsync(*animator, ANI_ID_ANIMATION);
}

} // namespace

Animator* KitchenDecorationItem::GetAnimator() const { return AnimatorOf(m_Instance.Get()); }

Task<> KitchenDecorationItem::Init(std::string activityName) {
    _activityName = std::move(activityName);
    _decorationTypeID = DecorationManager::GetDecorationTypeIDByName(GetNode()->Name(), _activityName);
    if (!_decorationTypeID) co_return Log::Error("没有对应的装饰类别id------>decorationTypeName:{}", GetNode()->Name());
    const DecoData record = DecorationManager::Instance().GetDecorationRecord(_activityName, _decorationTypeID);
    co_await Place(record.decorationID ? record.decorationID : DecorationConfig::MessOf(_decorationTypeID));
    if (record.decorationID && m_Instance) Log::Info("InitMapKitchen------IN:{}", _decorationID);
    _decorationID = record.decorationID;
    if (record.cleaned) ShowCompleteStatus();
    else ShowDefaultStatus();
    Log::Info("InitMapKitchen:{}", _decorationID);
}

// The theme is the kitchen's own, whichever season the save holds.
Task<> KitchenDecorationItem::ShowDecoration() {
    const auto* theme = std::ranges::find(SeasonThemes, GetNode()->FindUp<Ym_FightLvMono>()->KitchenId, &SeasonTheme::kitchen);
    HideFixNode();
    if (theme != std::end(SeasonThemes)) co_await Init(std::string(theme->name));
}

Task<> KitchenDecorationItem::Place(int decorationID) {
    const std::string key = DecorationManager::TemplateKey(_activityName, GetNode()->Name(), decorationID);
    Ref<Template> look;
    if (Assets::Exists(key)) look = co_await YmGameResManager::LoadPrefab(key);
    if (!Alive()) co_return;
    ClearDecorationItems();
    if (look) m_Instance = look->Instantiate(GetNode());
}

void KitchenDecorationItem::ClearDecorationItems() {
    if (Ref<Node> old = std::exchange(m_Instance, nullptr)) old->Destroy();
}

void KitchenDecorationItem::ShowDefaultStatus() {
    if (Animator* animator = GetAnimator()) animator->SetBool(ANI_ID_COMPLETE, false);
}

void KitchenDecorationItem::ShowCompleteStatus() {
    if (Animator* animator = GetAnimator()) animator->SetBool(ANI_ID_COMPLETE, true);
}

// ---------------------------------------------------------------- its sign

const Node& KitchenDecorationItem::Sign() const {
    const Node* sign = GetNode()->Find("fix_node");
    return sign ? *sign : *GetNode();
}

void KitchenDecorationItem::HideFixNode() {
    if (Node* sign = GetNode()->Find("fix_node")) Afterimage::SetActive(*sign, false);
}

void KitchenDecorationItem::UpdateFixNode(const DecorationManager::Fixes& fixDatas, int unseenStars) {
    Node* sign = GetNode()->Find("fix_node");
    const auto fix = std::ranges::find(fixDatas, _decorationTypeID, &DecorationConfig::decorateTypeID);
    if (!sign || fix == fixDatas.end()) return HideFixNode();
    sign->SetActive(true);
    sign->GetOrAdd<FixNode>()->SetData(**fix, unseenStars, [this](const DecorationConfig& cfg) {
        if (OnFixEvent) OnFixEvent(*this, cfg);
    });
}

// ---------------------------------------------------------------- a fix

// Close to the scenery's ends the camera stays where it is.
Task<> KitchenDecorationItem::ZoomToFit(EventCameraController& camera) {
    constexpr float MinZoom = 0.7f, MaxZoom = 2.2f, Seconds = 0.5f;
    camera.target = nullptr;
    if (!m_Instance || !camera.GetUpdateBoundsAction()) co_return;
    const Bounds shown = YmGameUtil::GetBoundsOfObject(*m_Instance);
    const glm::vec2 size = shown.Max() - shown.Min(), at = m_Instance->WorldPosition();
    const float usual = camera.Fit()->DefaultCameraOrthographicSize();
    const float high = std::clamp(std::max(size.x / 2, size.y) / 2, MinZoom * usual, MaxZoom * usual);
    const float wide = high * camera.CachedCamera()->Aspect();
    Box scenery{};
    camera.GetUpdateBoundsAction()(scenery);
    if (at.x - wide > scenery.min.x && at.y + high > scenery.min.y && at.x + wide < scenery.max.x && at.y - high < scenery.max.y)
        co_await camera.TravelTo(glm::vec2(shown.Min() + shown.Max()) / 2.f, Seconds);
}

Task<> KitchenDecorationItem::Clean() { return PlayChange(); }

Task<> KitchenDecorationItem::ChangeDecoration(int decorationID) {
    _decorationID = decorationID;
    co_await Place(decorationID);
    MapRendererSortManager::SortingOnce();
    co_await PlayChange();
}

Task<> KitchenDecorationItem::PlayChange() {
    if (!m_Instance) co_return;
    Task<> own = PlayAnimation(GetAnimator());
    if (auto* mask = m_Instance->FindIn<KitchenCleanMaskItem>(Search::All)) co_await mask->ShowCleanMaskAnimation();
    co_await own;
    ShowCompleteStatus();
}

Task<> KitchenCleanMaskItem::ShowCleanMaskAnimation() {
    GetNode()->SetActive(true);
    co_await PlayAnimation(AnimatorOf(GetNode()));
    if (Alive()) GetNode()->SetActive(false);
}
