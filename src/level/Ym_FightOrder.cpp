#include "level/Ym_FightOrder.h"

#include "engine/Log.h"
#include "engine/Node.h"
#include "level/Ym_Customer.h"
#include "level/Ym_FightDataManager.h"
#include "level/Ym_FightManager.h"

using enum Ym_MonoUIFood_ServeFlag;

void Ym_FightOrder::Init(Ym_FightDataManager& level, int position) {
    m_Level = &level;
    PositionIndex = position;
    GetNode()->SetActive(false);
}

void Ym_FightOrder::SetFood(const std::array<int, 3>& foods) {
    for (auto& dish : std::exchange(m_FightOrderFoodList, {})) dish->GetNode()->Destroy();
    for (int food : foods) {
        if (food < 1) continue;
        auto* dish = Node::New(std::to_string(food), GetNode())->Add<Ym_MonoUIFood>();
        dish->Id = food;
        m_FightOrderFoodList.push_back(dish);
    }
}

void Ym_FightOrder::After(float seconds, std::function<void()> call) {
    m_Level->Waits.After(seconds, [self = Ref<Ym_FightOrder>(this), showing = m_Showing, call = std::move(call)] {
        if (self && self->m_Showing == showing) call();
    });
}

void Ym_FightOrder::Show(bool, Ym_Customer& customer) {
    ++m_Showing;
    m_Customer = &customer;
    m_OrderShowAniCompleted = false;
    GetNode()->SetActive(true);
    After(OpenSeconds, [this] { m_OrderShowAniCompleted = true; });
}

void Ym_FightOrder::Hide(bool immediate) {
    m_OrderShowAniCompleted = false;
    m_Customer = nullptr;
    ++m_Showing;
    if (immediate) GetNode()->SetActive(false);
    else After(OpenSeconds, [this] { GetNode()->SetActive(false); });
}

void Ym_FightOrder::OnDestroy() {
    m_Customer = nullptr;
    m_FightOrderFoodList.clear();
}

void Ym_FightOrder::OnUpdateUI() {}
void Ym_FightOrder::OnUpdatePatience(float, float) {}
void Ym_FightOrder::OnTriggerServeOrderGood() {}
void Ym_FightOrder::OnComplete() {}

bool Ym_FightOrder::Any(std::initializer_list<Ym_MonoUIFood_ServeFlag> flags) const {
    return std::ranges::any_of(m_FightOrderFoodList, [&](auto& dish) { return std::ranges::find(flags, dish->ServeFlag) != flags.end(); });
}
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

void Ym_FightOrder::OnServeFood(Ym_Food& food) {
    Ym_MonoUIFood* dish = GetServeFoodById(food.Id);
    if (!dish && food.Cfg && food.Cfg->ServeFoodId > 0) dish = GetServeFoodById(food.Cfg->ServeFoodId);
    if (!dish) return Log::Error("FoodID:{},PI:{},Ym_FightOrder.OnServeFood:foodui==null||food.m_FoodObject==null", food.Id, PositionIndex);
    dish->ServeFlag = MarkServe;
    bool more = HasRequestFood();
    After(FlySeconds, [this, dish = Ref<Ym_MonoUIFood>(dish), id = food.Id, more] { Arrive(*dish, id, more); });
    Ym_FightManager::Instance().OnTriggerCombo(*this);
}

void Ym_FightOrder::Arrive(Ym_MonoUIFood& dish, int foodId, bool more) {
    dish.ServeFlag = MarkFinish;
    After(TickSeconds, [dish = Ref<Ym_MonoUIFood>(&dish)] { dish->ServeFlag = ServeFinish; });
    Ref<Ym_Customer> customer = m_Customer;
    if (!customer) return;
    customer->OnCheckMoreFoodPatience(more);
    customer->OnServeFood(foodId);
}
