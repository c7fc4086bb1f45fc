/*
 * Runs a customer's bubble from opening to closing and takes a dish from request to served.
 * SetFood fills the list, Show binds a customer, and OnServeFood or OnUseItemServeFood starts a
 * flight; Serve marks the dish, and Arrive, FlySeconds later, ticks it off and tells the customer.
 * The dish moves from WaitServe through MarkServe and MarkFinish to ServeFinish. Delayed calls run
 * on the level's Waits and compare m_Showing, which Show and Hide both raise, so that a reused
 * bubble is not changed by an earlier customer's waits.
 */
#include "level/customers/Ym_FightOrder.h"

#include "engine/core/Log.h"
#include "engine/draw/Screen.h"
#include "engine/frame/Time.h"
#include "engine/scene/Template.h"
#include "level/control/Ym_FightManager.h"
#include "level/control/Ym_FightMono.h"
#include "level/customers/Ym_MonoCustomer.h"
#include "level/display/Ym_FightFlyAni.h"
#include "level/kitchen/Ym_MonoDeviceTool.h"
#include "level/rules/Ym_Customer.h"
#include "level/rules/Ym_CustomerPosCfg.h"

#include <glm/geometric.hpp>

using enum Ym_MonoUIFood_ServeFlag;

void Ym_FightOrder::Init(Ym_FightDataManager& level, int position) {
    m_Level = &level;
    PositionIndex = position;
    Bind(*GetNode());
    GetNode()->SetActive(false);
    m_ActIcon->Init(level);
}

void Ym_FightOrder::SetFood(const std::array<int, 3>& foods) {
    // Emptied before the nodes go, so the old dishes are out of the list while they are destroyed.
    for (auto& dish : std::exchange(m_FightOrderFoodList, {})) dish->GetNode()->Destroy();
    for (int food : foods) {
        if (food < 1) continue;
        auto* dish = Copy(*m_Level->Scene()->PrefabOrderItem, m_ItemList)->GetOrAdd<Ym_MonoUIFood>();
        dish->Init(*m_Level, food);
        m_FightOrderFoodList.push_back(dish);
    }
}

void Ym_FightOrder::OnDestroy() {
    m_Customer = nullptr;
    m_FightOrderFoodList.clear();
}

// ---------------------------------------------------------------- open and shut

void Ym_FightOrder::After(float seconds, std::function<void()> call) {
    m_Level->Waits.After(seconds, [self = Ref<Ym_FightOrder>(this), showing = m_Showing, call = std::move(call)] {
        // Drops the call if the bubble is gone or has been shown or hidden since the wait began.
        if (self && self->m_Showing == showing) call();
    });
}

void Ym_FightOrder::Show(bool init, Ym_Customer& customer) {
    // Cancels the waits of the showing before, above all the one in Hide that would switch this
    // node off again.
    ++m_Showing;
    m_Customer = &customer;
    m_OrderShowAniCompleted = false;
    GetNode()->SetActive(true);
    m_ActIcon->GetNode()->SetActive(true);
    for (auto copies = m_ItemFlyParent->Children(); auto& copy : copies) copy->Destroy();
    m_Animator->Play("Order_in", init ? 1 : 0);
    m_Animator->SetBool("Warning", false);
    m_ShowGoodIcon = m_Level->LevelCfg->t_enum == Enum_CF2_1_t::获得一定点赞;
    m_HeartIcon->SetActive(m_ShowGoodIcon);
    // None differs from whatever ShowMood can compute, so its first call always sets the colours.
    m_ColorIndex = Mood::None;
    After(OpenSeconds, [this] { m_OrderShowAniCompleted = true; });
}

void Ym_FightOrder::PlaceOverCustomer(const Ym_CustomerPosCfg& layout) {
    if (!m_Customer || !m_Customer->m_CustomerObject) return;
    glm::ivec2 screen = Screen::Size();
    // Whole-number division: 1920 by 1080 gives 1, 2400 by 1080 gives 2, and a screen taller than
    // wide gives 0.
    float rise = layout.OrderY * float(screen.x / screen.y); // once more on very wide screens
    glm::vec2 place = glm::vec2(m_Customer->m_CustomerObject->GetNode()->WorldPosition()) + glm::vec2(layout.OrderOffX, rise);
    Node& holder = *GetNode()->Parent();
    holder.SetScale({layout.OrderScale, 1});
    if (glm::distance(glm::vec2(holder.WorldPosition()), place) > 0.001f) holder.SetWorldPosition(place);
}

void Ym_FightOrder::Hide(bool immediate) {
    m_OrderShowAniCompleted = false;
    m_Customer = nullptr;
    // Raised before After below, so the wait belongs to the closing and a new Show within
    // OpenSeconds cancels it.
    ++m_Showing;
    if (immediate) return GetNode()->SetActive(false);
    m_Animator->Play(m_ColorIndex == Mood::Red ? "Order_out_red" : "Order_out");
    After(OpenSeconds, [this] { GetNode()->SetActive(false); });
}

// ---------------------------------------------------------------- patience

void Ym_FightOrder::OnUpdatePatience(float patience, float percent) {
    ShowMood(percent);
    m_BarColor->m_FillAmount = m_BarLight->m_FillAmount = percent;
    if (m_ShowGoodIcon) m_HeartIcon->SetActive(patience >= float(m_Level->PatienceGoodSeconds));
    m_ActIcon->OnUpdatePatience(patience, percent);
}

void Ym_FightOrder::ShowMood(float percent) {
    // The limits belong to the better mood: 0.5 is still green, 0.2 still yellow, 0.19 red.
    Mood mood = percent >= 0.5f ? Mood::Green : percent >= 0.2f ? Mood::Yellow : Mood::Red;
    if (mood == m_ColorIndex) return;
    m_ColorIndex = mood;
    static constexpr Colour bars[] = {{}, {0.27f, 0.67f, 0.1f}, {1, 0.58f, 0}, {0.85f, 0.08f, 0.08f}};
    static constexpr Colour lights[] = {{}, {0.75f, 0.95f, 0.38f}, {1, 0.74f, 0.21f}, {1, 0.2f, 0.2f}};
    m_BarColor->m_Colour = bars[int(mood)];
    m_BarLight->m_Colour = lights[int(mood)];
    m_Animator->SetBool("Warning", mood == Mood::Red);
}

void Ym_FightOrder::OnTriggerServeOrderGood() { m_HeartIcon->SetScale({2.2f, 2.2f, 1}); }
void Ym_FightOrder::OnComplete() { m_ActIcon->OnComplete(); }

void Ym_FightOrder::Update() {
    // Shrinks by 2 a second: from 2.2 the heart is back at 1 after about 0.6 seconds.
    if (float scale = m_HeartIcon->Scale().x; scale > 1) m_HeartIcon->SetScale({glm::vec2(std::max(1.f, scale - 2 * Time::Delta())), 1});
}

// ---------------------------------------------------------------- what it wants

bool Ym_FightOrder::Any(std::initializer_list<Ym_MonoUIFood_ServeFlag> flags) const {
    return std::ranges::any_of(m_FightOrderFoodList, [&](auto& dish) { return std::ranges::find(flags, dish->ServeFlag) != flags.end(); });
}
// A dish already in the air no longer matches, so two of the same food are served one after the
// other.
Ym_MonoUIFood* Ym_FightOrder::GetServeFoodById(int foodId) const {
    for (auto& dish : m_FightOrderFoodList)
        if (dish->ServeFlag == WaitServe && dish->Id == foodId) return dish.Raw();
    return nullptr;
}
Ym_MonoUIFood* Ym_FightOrder::GetWaitServeFood() const {
    for (auto& dish : m_FightOrderFoodList)
        if (dish->ServeFlag == WaitServe) return dish.Raw();
    return nullptr;
}
std::vector<int> Ym_FightOrder::GetServeFoodList() const {
    std::vector<int> foods;
    for (auto& dish : m_FightOrderFoodList)
        if (dish->ServeFlag == WaitServe) foods.push_back(dish->Id);
    return foods;
}

// ---------------------------------------------------------------- serving

void Ym_FightOrder::OnServeFood(Ym_Food& food) {
    Ym_MonoUIFood* dish = GetServeFoodById(food.Id);
    // Food not wanted under its own id may count as the dish its ServeFoodId names.
    if (!dish && food.Cfg && food.Cfg->ServeFoodId > 0) dish = GetServeFoodById(food.Cfg->ServeFoodId);
    if (!dish) return Log::Error("FoodID:{},PI:{},Ym_FightOrder.OnServeFood:foodui==null||food.m_FoodObject==null", food.Id, PositionIndex);
    // Without a tool there is no start for the flight, but the dish is served all the same.
    Node* slot = food.m_DeviceTool && food.m_DeviceTool->m_ToolObject ? food.m_DeviceTool->m_ToolObject->Storage() : nullptr;
    if (slot && dish->Icon()) Fly(*dish->Icon(), slot->WorldPosition(), 1.5f, *dish);
    Serve(*dish, food.Id, false);
}

void Ym_FightOrder::OnUseItemServeFood(int foodId, const Node& itemIcon) {
    Ym_MonoUIFood* dish = GetServeFoodById(foodId);
    if (!dish) return Log::Error("PI:{},Ym_FightOrder.OnUseItemServeFood:foodui==null", PositionIndex);
    Fly(itemIcon, itemIcon.WorldPosition(), 1, *dish);
    m_Customer->TriggerPatienceUseItem(true);
    Serve(*dish, foodId, true);
}

void Ym_FightOrder::Fly(const Node& picture, glm::vec2 from, float scale, Ym_MonoUIFood& dish) {
    Node* copy = Copy(picture, m_ItemFlyParent);
    copy->SetWorldPosition(from);
    copy->SetWorldScale(picture.WorldScale() * scale);
    // A rate, not a duration: 1 / 0.2 is 5 per second, timed to land when the wait in Serve ends.
    copy->Add<Ym_FightOrderItemAni>()->SetTarget(*dish.GetNode(), 1 / FlySeconds);
}

void Ym_FightOrder::Serve(Ym_MonoUIFood& dish, int foodId, bool magic) {
    dish.ServeFlag = MarkServe;
    // Asked after the mark, so the dish in hand no longer counts: of two dishes, the first gives
    // true and the second false.
    bool more = HasRequestFood();
    // Goes to Waits directly, because After would drop the call once the customer has gone, and
    // the dish must still be reported.
    m_Level->Waits.After(FlySeconds, [=, this, self = Ref<Ym_FightOrder>(this), dish = Ref<Ym_MonoUIFood>(&dish), showing = m_Showing] {
        if (!self) return;
        if (showing == m_Showing) Arrive(*dish, foodId, more, magic);
        else m_Level->OnTriggerServeFood(foodId, dish ? dish->GetNode() : nullptr); // the customer has given up: it is paid all the same
    });
    Ym_FightManager::Instance().OnTriggerCombo(*this);
}

void Ym_FightOrder::Arrive(Ym_MonoUIFood& dish, int foodId, bool more, bool magic) {
    // From here IsOrderCompleted can be true, though the tick stays on view for TickSeconds more.
    dish.ServeFlag = MarkFinish;
    dish.ShowTick();
    After(TickSeconds, [dish = Ref<Ym_MonoUIFood>(&dish)] {
        dish->ServeFlag = ServeFinish;
        dish->GetNode()->SetActive(false);
    });
    if (magic) m_Level->Scene()->PlayEffectOnce("eff_star3", *dish.GetNode(), 1);
    // A copy of its own, since a call below may hide the bubble and so clear m_Customer.
    Ref<Ym_Customer> customer = m_Customer;
    if (!customer) return;
    customer->OnCheckMoreFoodPatience(more);
    if (magic && more) customer->TriggerPatienceUseItem(false);
    customer->OnServeFood(foodId, dish.GetNode());
}
