/*
 * Runs one customer from the door to a place, through the wait for dishes, and out again. OnUpdate
 * moves it through its states. The order bubble is borrowed from the stage by position and held
 * from arrival until the customer turns to leave, and most questions about wanted food depend on
 * it. Patience falls only in the waiting state and is refilled by dishes and items. The figure
 * merely shows what happens, so the rules also run without one.
 */
#include "level/rules/Ym_Customer.h"

#include "engine/core/Log.h"
#include "level/control/Ym_FightManager.h"
#include "level/customers/Ym_FightOrder.h"
#include "level/customers/Ym_MonoCustomer.h"
#include "level/rules/Ym_CustomerPosCfg.h"

// IsInFight already holds while the customer walks in, but m_Order is still null then, so these
// queries find nothing wanted before the bubble is there.
bool Ym_Customer::HasRequestFood() const { return IsInFight() && m_Order && m_Order->HasRequestFood(); }
bool Ym_Customer::HasWaitingOrder() const { return IsInFight() && m_Order && m_Order->HasRequestFoodOrAnimation(); }
bool Ym_Customer::WantFood(int foodId) const { return foodId > 0 && IsInFight() && m_Order && m_Order->WantFood(foodId); }
std::vector<int> Ym_Customer::WaitFoodList() const { return IsInFight() && m_Order ? m_Order->GetServeFoodList() : std::vector<int>(); }

// ---------------------------------------------------------------- in and out

// The ways are as long on every screen, so that none changes a level.
static constexpr const Ym_CustomerPosCfg& Ways = Ym_CustomerPosCfgIPhone;

// OrderPositionID must be 1 to 4, as it indexes the places. Customers for places 1 and 2 come from
// the left, the others from the right.
void Ym_Customer::Enter() {
    bool fromLeft = OrderPositionID <= 2;
    Status = Init;
    X = fromLeft ? Ways.CInLeft : Ways.CInRight;
    XTarget = Ways.CPos_X[OrderPositionID - 1];
    int drawn = Speed < 1 ? m_Level.Chance.Range(m_Level.CustomerSpeedMin, m_Level.CustomerSpeedMax) : 0;
    // A speed below 1 is replaced by a draw: 10 gives 0.75 + 0.5 * 10 / 20 = 1. A given speed of 1
    // or more uses no draw, and the clamp turns 2 into 1.25.
    Speed = std::clamp(Speed < 1 ? std::lerp(MIN_SPEED, MAX_SPEED, float(drawn) / 20) : Speed, MIN_SPEED, MAX_SPEED);
    if (m_Level.Stage()) m_CustomerObject = m_Level.Stage()->MakeCustomer(*this);
}

// Enter has to come first, since it sets the XTarget to which the customer jumps here.
void Ym_Customer::InitToWaitOrder(int patience) {
    X = XTarget;
    Status = WaitingOrder;
    ShowOrder(true);
    // Has to follow ShowOrder, which fills patience up to the level's full value.
    m_Patience = float(patience);
    m_PatienceMax = float(std::max(1, m_Level.PatienceSeconds));
    if (m_Order) m_Order->OnUpdatePatience(m_Patience, m_Patience / m_PatienceMax);
    // With 8 of 20 seconds left the customer starts out angry. Setting the flag here keeps the
    // first waiting update from showing the change again.
    m_AngryFlag = m_Patience < m_PatienceMax / 2;
    if (m_AngryFlag && m_CustomerObject) m_CustomerObject->Show(CustomerAct::AngryAtOnce);
    m_Level.CustomerStandBy();
}

void Ym_Customer::ShowOrder(bool init) {
    m_Tick = 0;
    m_Patience = m_PatienceMax = float(m_Level.PatienceSeconds);
    m_Order = m_Level.Stage() ? m_Level.Stage()->GetOrderByPositionId(OrderPositionID) : nullptr;
    // With m_Order null the customer wants nothing, so its first waiting update sends it away.
    if (!m_Order) return Log::Error("顾客点菜PID:{}未找到菜单组件", OrderPositionID);
    m_Order->SetFood(Foods);
    m_Order->Show(init, *this);
    m_Order->OnUpdatePatience(m_Patience, 1);
    if (m_CustomerObject) m_CustomerObject->Show(CustomerAct::Idle, 1);
}

void Ym_Customer::HideOrder(bool immediate) {
    if (m_Order) m_Order->Hide(immediate);
    m_Order = nullptr;
}

void Ym_Customer::PlaceFigure(const Ym_CustomerPosCfg& screen) const {
    if (!m_CustomerObject) return;
    const int place = OrderPositionID - 1;
    const float depth = Status == MovingIn ? 5 : Status == MovingOut ? 10 : 0;
    // X is kept in the coordinates of Ways and shifted only for display. At place 1, X = -4.85 is
    // one unit short of -3.85 and appears at -4.579 on the pad, one unit short of -3.579. Walking
    // times thus do not depend on the screen.
    m_CustomerObject->GetNode()->SetPosition({X - Ways.CPos_X[place] + screen.CPos_X[place], screen.CPos_Y, depth});
}

bool Ym_Customer::Walk(float dt) {
    float way = XTarget - X, step = Speed * BaseSpeed * dt;
    // A last step that would reach or pass the target lands on it exactly. At speed 1 and 1/60 s a
    // step is 0.06 units.
    bool there = std::abs(way) <= step;
    X = there ? XTarget : X + std::copysign(step, way);
    if (m_CustomerObject && !there) m_CustomerObject->Face(way > 0 ? 1 : -1);
    return there;
}

void Ym_Customer::OnUpdate(float dt) {
    switch (Status) {
    case Init:
        Status = MovingIn;
        if (m_CustomerObject) m_CustomerObject->Show(CustomerAct::Walk);
        return;
    case MovingIn: {
        // Taken before Walk, because on arrival X equals XTarget and the direction can no longer
        // be told.
        int direction = XTarget > X ? 1 : -1;
        if (!Walk(dt)) return;
        bool tooLate = m_Level.LevelCfg->m_enum == Enum_CF2_1_m::时间模式 && m_Level.m_CurrentModeValueFloat < 1;
        if (tooLate) return OnMovingOut(false, direction); // without an order
        Status = WaitingShowOrder;
        m_Level.CustomerStandBy();
        return ShowOrder(false);
    }
    case WaitingShowOrder:
        // ShowOrder has set m_Tick to 0. Patience does not fall during this half second.
        m_Tick += dt;
        if (m_Tick > 0.5f) Status = WaitingOrder;
        return;
    case WaitingOrder: return OnUpdateWaiting(dt);
    case WaitingMovingOut:
        m_Tick += dt;
        if (m_Tick > LeaveSeconds) Status = MovingOut; // as happy or angry as the figure is by then
        return;
    case MovingOut:
        if (Walk(dt)) Status = WaitDestory;
        return;
    case WaitDestory: return;
    }
}

void Ym_Customer::OnUpdateWaiting(float dt) {
    // Nothing wanted and nothing in the air means the meal is over. Getting past this line also
    // guarantees that m_Order is set for the code below.
    if (!HasWaitingOrder()) return LeaveAfterMeal(true);
    if (m_TriggerPatienceUseItem) {
        m_TriggerPatienceUseItemDelay += dt;
        if (m_TriggerPatienceUseItemDelay > 5) m_TriggerPatienceUseItem = false;
    } else if (!m_TriggerPatienceAdd && HasRequestFood()) { // nobody gets angry over a dish in the air
        m_Patience -= dt;
    }
    float part = m_Patience / m_PatienceMax;
    m_Order->OnUpdatePatience(m_Patience, std::max(0.f, part));
    // The customer is already leaving, its order let go, when the controller hears of the anger.
    if (m_Patience < 0) {
        ++m_Level.Figures.CustomerAngryCount;
        LeaveAfterMeal(false);
        return Ym_FightManager::Instance().OnTriggerCondition_生气(*this);
    }
    bool angry = part < 0.5f;
    // Shown only when the half mark is crossed: at a maximum of 20, falling to 9.9 shows Angry,
    // and a refill to 14.9 shows Happy.
    if (m_CustomerObject && angry != m_AngryFlag) m_CustomerObject->Show(angry ? CustomerAct::Angry : CustomerAct::Happy);
    m_AngryFlag = angry;
}

void Ym_Customer::LeaveAfterMeal(bool happy) {
    if (m_CustomerObject) m_CustomerObject->Show(happy ? CustomerAct::LeaveHappy : CustomerAct::LeaveAngry);
    // Without a figure there is nothing to show, so the pause before walking out is skipped.
    OnMovingOut(bool(m_CustomerObject), 0);
}

void Ym_Customer::OnMovingOut(bool wait, int direction) {
    HideOrder(false);
    m_Tick = 0;
    Status = wait ? WaitingMovingOut : MovingOut;
    // A draw below 51 sends it out to the right, any other to the left.
    if (direction == 0) direction = m_Level.Chance.Range(0, 100) < 51 ? 1 : -1;
    XTarget = direction > 0 ? Ways.CInRight : Ways.CInLeft;
}

void Ym_Customer::OnLeave() {
    // Clears m_Order, so the gentler HideOrder in OnMovingOut finds nothing left to hide.
    HideOrder(true);
    if (m_CustomerObject) m_CustomerObject->Show(CustomerAct::Leave);
    OnMovingOut(false, 0);
}

void Ym_Customer::OnFightEndLeave() {
    // One that has not started walking is simply finished. Customers already on their way out are
    // left to go on.
    if (Status == Init) Status = WaitDestory;
    else if (Status == MovingIn) OnMovingOut(false, OrderPositionID <= 2 ? 1 : -1); // on to the far side
    else if (Status == WaitingShowOrder || Status == WaitingOrder) OnLeave();
}

void Ym_Customer::OnDestory() {
    if (m_CustomerObject) m_CustomerObject->GetNode()->Destroy();
    m_CustomerObject = nullptr;
    m_Order = nullptr;
    Destroy();
}

// ---------------------------------------------------------------- the meal

void Ym_Customer::ServeFood(Ym_Food& food) {
    if (m_Order) m_Order->OnServeFood(food);
    else Log::Error("Ym_Customer.ServeFood:{}未找到菜单组件", OrderPositionID);
    // Runs even when no order was found.
    food.TriggerServe();
}

void Ym_Customer::OnCheckMoreFoodPatience(bool hasMoreFood) {
    if (hasMoreFood) AddPatience(float(m_Level.PatienceFoodSeconds), false);
}

void Ym_Customer::OnServeFood(int foodId, const Node* icon) {
    if (!m_Order) return;
    // If dishes are still wanted, the customer is just pleased. If none is wanted but the order is
    // not complete, only the dish is counted, at the end. A completed order is rewarded here, but
    // leaving is left to OnUpdateWaiting.
    if (m_Order->HasRequestFood()) {
        if (m_CustomerObject) m_CustomerObject->Show(CustomerAct::Happy);
    } else if (m_Order->IsOrderCompleted()) {
        m_Order->OnComplete();
        if (m_Patience >= float(m_Level.PatienceGoodSeconds)) {
            m_Order->OnTriggerServeOrderGood();
            m_Level.OnTriggerServeFoodGood(icon);
        }
        // This mark is relative, 15 s at a maximum of 20, whereas the one above is in plain
        // seconds.
        if (m_Patience >= 0.75f * m_PatienceMax) m_Level.CountAct(YmEnum_ActCollectType::糖果, 1, m_Order->m_ActIcon->Icon());
        m_Level.OnTriggerServeOrderCompleted(m_Patience, m_PatienceMax);
        ++m_Level.Figures.CustomerCount;
        Ym_FightManager::Instance().CountTask(103, 1);
    }
    m_Level.OnTriggerServeFood(foodId, icon);
}

// ---------------------------------------------------------------- patience

void Ym_Customer::AddPatience(float seconds, bool ignoreOverflow) {
    m_Patience += seconds;
    // With a maximum of 20, 18 + 5 gives 20, or 23 where overflow is allowed. The cap also pulls
    // down patience that was above the maximum before.
    if (!ignoreOverflow && !m_Level.PatienceOverflow) m_Patience = std::min(m_Patience, m_PatienceMax);
}
void Ym_Customer::AddPatiencePercent(float fraction, bool ignoreOverflow) {
    // The fraction replaces what was left: 0.5 of 20 gives 10, whatever it was before.
    m_Patience = 0;
    AddPatience(m_PatienceMax * fraction, ignoreOverflow);
}
void Ym_Customer::AddPatienceMax(float seconds) { m_Patience = m_PatienceMax + seconds; }

void Ym_Customer::TriggerPatienceUseItem(bool flag) {
    m_TriggerPatienceUseItem = flag;
    m_TriggerPatienceUseItemDelay = 0;
}

void Ym_Customer::AddItemUseAddPatience(const Node& itemIcon, std::function<void(Ym_Customer&)> arrived) {
    static constexpr float seconds = 1 / 3.f;
    if (!m_Order) return;
    m_TriggerPatienceAdd = true;
    // An order can only have come from the stage, so the stage exists here.
    m_Level.Stage()->ShowGift(itemIcon, *m_Order, seconds);
    // The wait belongs to the level and may outlast the customer, hence the reference checked on
    // arrival. A third of a second is 20 ticks, during which patience stands still.
    m_Level.Waits.After(seconds, [self = Ref<Ym_Customer>(this), arrived = std::move(arrived)] {
        if (!self) return;
        self->m_TriggerPatienceAdd = false;
        arrived(*self);
    });
}
