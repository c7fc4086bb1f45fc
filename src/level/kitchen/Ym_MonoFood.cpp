/*
 * Builds the visible dish in a slot and passes taps on it to the level's controller. Show sets the
 * stack size and has Init choose the parts. Each shown part then copies in the look that fits its
 * food, level and stack, and the look's root connects its touch to the food and the slot. A dish
 * that pops in gets a short-lived component that drops and squashes it, then removes itself.
 */
#include "level/kitchen/Ym_MonoFood.h"

#include "engine/core/Log.h"
#include "engine/frame/Time.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Template.h"
#include "foundation/core/YmBezier.h"
#include "level/control/Ym_FightManager.h"
#include "level/control/Ym_FightMono.h"
#include "level/kitchen/LevelLook.h"
#include "level/kitchen/Ym_FightLvMono.h"
#include "level/kitchen/Ym_MonoDeviceTool.h"
#include "level/rules/Ym_Device.h"

#include <numbers>

// ---------------------------------------------------------------- the look of a part

void Ym_MonoFoodItemRenderer::Variant::Describe(Fields& f) { f("Index", &Index), f("gameObject", &gameObject); }
void Ym_MonoFoodItemRenderer::Describe(Fields& f) { f("RCfgList", &RCfgList); }

void Ym_MonoFoodItemRenderer::Init(Ym_MonoFood& owner) {
    m_MonoFood = &owner;
    // Food, slot and slot view may each be absent. Without a view the variants keep the state they
    // came with; with one of order 2, the variants with Index 2 are shown and the others hidden.
    Ym_DeviceTool* tool = owner.m_Food ? owner.m_Food->m_DeviceTool : nullptr;
    Ym_MonoDeviceTool* slot = tool ? tool->m_ToolObject.Get() : nullptr;
    if (auto* touch = GetNode()->Get<Ym_MonoFoodItemTouch>()) {
        touch->SetToucheDownCallbackAction([this] { OnTouchDown(); });
        touch->SetThrowCallbackAction([this] { OnTriggerFoodDiscard(); });
        if (slot && slot->Touch()) touch->m_LinkedAni = slot->Touch();
    }
    for (auto& variant : RCfgList)
        if (slot && variant.gameObject) variant.gameObject->SetActive(variant.Index == slot->m_Order);
}

void Ym_MonoFoodItemRenderer::OnTouchDown() {
    Ref<Ym_Food> food = m_MonoFood ? m_MonoFood->m_Food : nullptr;
    Ym_FightManager& controller = Ym_FightManager::Instance();
    if (!food || !controller.EnableTouch()) return;
    // Read before the controller acts, so that the search below starts from the slot the food lay
    // in when it was tapped.
    Ref<Ym_DeviceTool> tool = food->m_DeviceTool;
    bool taken = controller.OnTriggerFoodCooking(nullptr, *food);
    // An untaken tap goes to the device's other slots, lowest order first, until one accepts it.
    // Ym_Device::OnTouchDown has the same p11 rule, but links to other devices are not followed
    // here.
    if (!taken && tool && tool->Device().Cfg && tool->Device().Cfg->p11 == 1)
        for (Ym_DeviceTool* other : tool->Device().ToolsInOrder())
            if (other != tool.Raw() && other->OnTouchDown()) break;
}

void Ym_MonoFoodItemRenderer::OnTriggerFoodDiscard() {
    if (m_MonoFood && m_MonoFood->m_Food) Ym_FightManager::Instance().OnTriggerFoodDiscard(*m_MonoFood->m_Food);
}

void Ym_MonoFoodItem::Describe(Fields& f) { f("Id", &Id), f("ex", &ex); }

// The old look goes first, so a part with an Id below 1, or one whose food or look is not found,
// ends up empty. Level and stack count as at least 1. The copy is named by both numbers: food 12
// at level 3 becomes "12_3".
void Ym_MonoFoodItem::Init(Ym_MonoFood& owner) {
    for (auto children = GetNode()->Children(); auto& child : children) child->Destroy();
    Ym_FightDataManager* level = Ym_FightManager::Instance().FightData();
    if (Id < 1 || !level || !level->Kitchen()) return;
    const CF4* food = level->Tables().GetFoodCfgById(Id);
    if (!food) return Log::Error("Ym_MonoFoodItem.Init, 无法找到食物ID:{}的配置", Id);
    int lv = std::max(1, level->GetFoodLvById(Id));
    Node* look = level->Kitchen()->GetFoodByIdLv(Id, lv, food, std::max(1, owner.StackCount), ex);
    if (!look) return;
    Node* node = Copy(*look, GetNode());
    node->SetName(fmt::format("{}_{}", Id, lv));
    node->SetPosition(glm::vec3(0));
    if (auto* shown = node->Get<Ym_MonoFoodItemRenderer>()) shown->Init(owner);
}

// ---------------------------------------------------------------- the dish

void Ym_MonoFood::Describe(Fields& f) { f("Stackable", &Stackable); }

void Ym_MonoFood::Init(const std::vector<int>& sides) {
    m_FoodItems.clear();
    for (auto* item : GetNode()->FindAllIn<Ym_MonoFoodItem>(Search::All)) {
        // With parts 3, 5 and 7 and the list {3, 7}, part 5 is switched off and m_FoodItems
        // becomes {3, 7}. An empty list switches nothing, so parts that are already inactive stay
        // hidden and unlisted.
        if (!sides.empty()) item->GetNode()->SetActive(std::ranges::find(sides, item->Id) != sides.end());
        if (!item->GetNode()->ActiveSelf()) continue;
        item->Init(*this);
        m_FoodItems.push_back(item->Id);
    }
    LevelLook::InitAll(*GetNode());
}

void Ym_MonoFood::Show(int count, const std::vector<int>& sides, bool pop, bool effect) {
    // Must be set before Init, because the parts choose their look by StackCount.
    StackCount = std::max(1, count);
    Init(sides);
    GetNode()->SetActive(true);
    if (pop && !GetNode()->Get<Ym_MonoFoodAni>()) GetNode()->Add<Ym_MonoFoodAni>()->Init();
    if (effect) PlayEffect("eff_star4");
}

void Ym_MonoFood::PlayEffect(std::string_view name) {
    if (auto* scene = Ym_FightManager::Instance().FightMono()) scene->PlayEffectOnceAndFollow(name, *GetNode(), 1);
}

void Ym_MonoFood::AddEffect(const std::string& name) {
    auto* scene = Ym_FightManager::Instance().FightMono();
    if (name.empty() || !scene) return;
    Node* look = scene->Resource("Effects", name);
    if (!look) return Log::Warning("食物{},特效配置[{}]不存在", Id, name);
    Node* effect = Copy(*look, GetNode());
    effect->SetPosition(glm::vec3(0, 0, -20));
    effect->SetActive(true);
}

// ---------------------------------------------------------------- the drop

void Ym_MonoFoodAni::Raise(float by) {
    for (auto& child : GetNode()->Children()) child->SetPosition(child->Position() + glm::vec3(0, by, 0));
}

// The children go up by 0.75 and the node down to -0.65, so the food starts 0.1 above its place
// while scaling turns about a point 0.75 below it.
void Ym_MonoFoodAni::Init() {
    Raise(Lift);
    GetNode()->SetPosition(glm::vec3(0, Drop - Lift, 0));
}

void Ym_MonoFoodAni::Update() {
    // At 3.33 per second the whole drop takes about 0.3 s.
    m_Tick = std::min(1.f, m_Tick + Time::Delta() * Speed);
    if (m_Tick < 1) {
        // A bend of 0.13, the most this factor allows, makes the food 1.13 wide and 0.922 high. A
        // negative bend makes it narrow and tall.
        float bend = std::sin(std::numbers::pi_v<float> * YmBezier::Bezier3(0.f, 1.8f, 1.f, m_Tick)) * 0.13f;
        GetNode()->SetPosition(glm::vec3(0, YmBezier::Bezier3(Drop - Lift, -Lift, -Lift, 2 * m_Tick), 0));
        GetNode()->SetScale({1 + bend, 1 - 0.6f * bend, 1});
        return;
    }
    // Undoes Init exactly: the children come down by the same 0.75 and the node returns to 0. With
    // the component gone, a later Show can pop again.
    GetNode()->SetScale(1);
    Raise(-Lift);
    GetNode()->SetPosition(glm::vec3(0));
    Destroy();
}
