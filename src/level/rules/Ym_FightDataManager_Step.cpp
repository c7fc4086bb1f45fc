/*
 * Drives a level tick by tick. OnUpdateFighting runs the due waits, moves the clocks, updates the
 * customers, lets at most one newcomer in and then asks whether the level is over. The order
 * matters, since CheckArrival draws from the m_FreePlaces that UpdateCustomers has just rebuilt.
 * When the end comes without the goal, CheckEnd holds the level, OnLanded looks again after a
 * short wait, and OfferSecondChance leads either to more time or customers or to the loss.
 */
#include "foundation/core/Safely.h"
#include "level/control/LevelReport.h"
#include "level/control/Ym_FightManager.h"
#include "level/rules/Ym_Customer.h"
#include "level/rules/Ym_FightDataManager.h"
#include "ui/sound/YmKitchenSoundsManager.h"

// The level from tick to tick: who comes, who goes, and when it is over.

namespace {
constexpr float ShortestDay = 3;       // seconds, also after a second chance
constexpr float LandingSeconds = 0.5f; // for a dish that is in the air, and what it earns
constexpr float Ticks(float dt) { return dt * 60; }
} // namespace

void Ym_FightDataManager::OnUpdateFighting(float dt) {
    Waits.Step();
    bool time = LevelCfg->m_enum == Enum_CF2_1_m::时间模式, lesson = Ym_FightManager::IsLessonActive();
    Items.OnUpdate(dt);
    // A lesson stops the clocks, while customers and devices are still updated below.
    if (!lesson) {
        m_CurrentFightTick += dt;
        m_DelayRetryTick += dt;
        m_TriggerNextCustomerTickTimer -= dt;
        if (time) {
            m_CurrentModeValueFloat -= dt;
            int seconds = int(m_CurrentModeValueFloat);
            // Plays once per whole second from 10 down, as the exchange reports a change only on
            // the first tick of each: 9.9 and 9.1 both give 9.
            if (seconds >= 0 && seconds <= 10 && std::exchange(m_SoundCount, seconds) != seconds)
                YmKitchenSoundsManager::Play(Sound::TimeRunsOut);
        }
    }
    bool empty = UpdateCustomers(dt);
    // Back to 0 during a lesson, so CheckArrival lets nobody in until more than a second after it.
    m_CustomerUpdateDelay = lesson ? 0 : m_CustomerUpdateDelay + dt;
    // Must be read before CheckArrival lowers the counter. If the last customer enters now, empty
    // is still true from before and the counter falls from 1 to 0; read later, the level would end
    // with that customer at the door.
    bool toCome = m_CurrentModeValueInt > 0; // also if the last one comes in now
    CheckArrival(dt);

    if (!time) {
        CheckEnd(empty && !toCome);
    } else if (m_CurrentModeValueFloat > 0) {
        m_CurrentModeWaitingSeconds = 0;
        CheckEnd(false);
    } else if (m_CurrentTargetValueDelay >= m_CurrentTargetValueMax) {
        Ym_FightManager::Instance().OnTriggerFightOver();
    } else { // credits may still be on their way
        m_CurrentModeWaitingSeconds += dt;
        CheckEnd(m_CurrentModeWaitingSeconds > 0.75f || empty);
    }
    Scripts.OnUpdateFightingVisual(dt);
    for (auto& device : m_DeviceList) device->OnUpdate(Ticks(dt));
}

void Ym_FightDataManager::OnUpdatePause() {
    // Loops over a copy, so a change to the device list during the calls can't upset the loop.
    for (auto devices = m_DeviceList; auto& device : devices) device->OnUpdatePause();
}

void Ym_FightDataManager::OnUpdateFighEnd(float dt) {
    Scripts.Visual_StopAll(); // nothing hangs in the air behind the result
    Waits.Step();
    for (auto customers = CustomerListInFight; auto& customer : customers) {
        // Called again on every tick after the end, so it has to bear repeats.
        customer->OnFightEndLeave();
        customer->OnUpdate(dt);
    }
    // The comma runs OnDestory just before the entry is dropped; erase_if tests each entry once,
    // so it is called once per customer.
    std::erase_if(CustomerListInFight, [](auto& customer) { return customer->NeedDestory() && (customer->OnDestory(), true); });
}

// ---------------------------------------------------------------- customers

bool Ym_FightDataManager::UpdateCustomers(float dt) {
    bool empty = true;
    m_FreePlaces = {1, 2, 3, 4};
    // Goes by index and holds its own Ref, because a push_back during OnUpdate may move the list's
    // storage.
    for (std::size_t i = 0; i < CustomerListInFight.size(); ++i) { // a lesson may bring one more meanwhile
        Ref<Ym_Customer> customer = CustomerListInFight[i];
        customer->OnUpdate(dt);
        if (!customer->IsInFight()) continue; // its place is free at once
        empty = false;
        std::erase(m_FreePlaces, customer->OrderPositionID);
    }
    std::erase_if(CustomerListInFight, [](auto& customer) { return customer->NeedDestory() && (customer->OnDestory(), true); });
    return empty;
}

// The first in the queue waits only while somebody could come in.
void Ym_FightDataManager::CheckArrival(float dt) {
    bool time = LevelCfg->m_enum == Enum_CF2_1_m::时间模式;
    bool more = time ? m_CurrentModeValueFloat > 0 : m_CurrentModeValueInt > 0;
    auto& queue = Queue.m_CustomerListWaitingFight;
    // The countdown below stands still whenever one of these holds, so a full counter delays the
    // next customer and does not let several pile up.
    if (m_CustomerUpdateDelay <= 1 || m_FreePlaces.empty() || queue.empty() || !more) return;
    // The very first customer keeps to its own time. The call comes before the countdown test
    // because it also moves the timers of CallsNextCustomer.
    bool early = m_CurrentCreateCustomerCount > 0 && CallsNextCustomer(dt);
    queue.front()->TimeInUpdate -= dt;
    if (queue.front()->TimeInUpdate >= 0 && !early) return;

    if (!time) --m_CurrentModeValueInt;
    Ref<Ym_Customer> next = queue.front();
    queue.pop_front();
    next->Id = Queue.RandomCustomerId();
    // The place stays in m_FreePlaces until the next rebuild, which is fine as long as one
    // customer at most enters per tick.
    next->OrderPositionID = Chance.Pick(m_FreePlaces);
    ++m_CurrentCreateCustomerCount;
    CustomerListInFight.push_back(next);
    next->Enter();
}

bool Ym_FightDataManager::CallsNextCustomer(float dt) {
    // A call set by quick serving goes out once its delay has run down; only then does the pause
    // of CustomerOrderTriggerCD begin.
    if (m_TriggerNextCustomer) {
        m_TriggerNextCustomerTick -= dt;
        if (m_TriggerNextCustomerTick < 0) {
            m_TriggerNextCustomer = false;
            m_TriggerNextCustomerTickTimer = CustomerOrderTriggerCD;
            return true;
        }
    }
    bool busy = std::ranges::any_of(CustomerListInFight, [](auto& customer) { return customer->Status < Ym_Customer::MovingOut; });
    m_WaitNextCustomerTimer = busy ? 0 : m_WaitNextCustomerTimer + dt;
    if (m_WaitNextCustomerTimer <= 0.5f) return false; // an empty shop calls after half a second
    m_WaitNextCustomerTimer = 0;
    return true;
}

// Quick serving calls the next customer. A slow order puts this rule to sleep for the rest of the day.
void Ym_FightDataManager::OnTriggerServeOrderCompleted(float patience, float patienceMax) {
    if (m_TriggerNextCustomerTickTimer > 0) return;
    // Set before the tests, so another order can't start a second call while one is pending.
    // CallsNextCustomer replaces it when the call goes out.
    m_TriggerNextCustomerTickTimer = 999;
    // What counts is the patience used up. With a limit of 8 and 30 at most, 25 left means 5 used
    // and calls a customer after h12 seconds; 20 left means 10 used and does not.
    if (patienceMax - patience >= CustomerOrderTriggerPatience || LevelCfg->h12 == 0) return;
    m_TriggerNextCustomer = true;
    m_TriggerNextCustomerTick = float(LevelCfg->h12);
}

void Ym_FightDataManager::CustomerStandBy() { m_RealModeValue = std::max(0, m_RealModeValue - 1); }

void Ym_FightDataManager::OnInitCustomerBeforeStartFight(int positionId, int patience, std::array<int, 3> foods) {
    // Bypasses the queue and the draw of a place, so the caller must name a free one. As it counts
    // as created, the next arrival may already be called early.
    Ref<Ym_Customer> customer(new Ym_Customer(*this));
    customer->Id = Queue.RandomCustomerId();
    customer->Foods = foods;
    customer->OrderPositionID = positionId;
    CustomerListInFight.push_back(customer);
    customer->Enter();
    customer->InitToWaitOrder(patience);
    ++m_CurrentCreateCustomerCount;
    --m_CurrentModeValueInt;
}

void Ym_FightDataManager::AllCustomerLeave() {
    // Works on a copy, so OnLeave may change the list.
    for (auto customers = CustomerListInFight; auto& customer : customers)
        if (customer->IsInFight()) customer->OnLeave();
}

void Ym_FightDataManager::ResetCustomerPatience() {
    // Only ever raises: 12 of 30 becomes 30, but an overfull 35 stays 35.
    for (auto& customer : CustomerListInFight)
        if (customer->IsWaitingOrder()) customer->m_Patience = std::max(customer->m_Patience, customer->m_PatienceMax);
}

bool Ym_FightDataManager::IngnoreCondition() const {
    if (!LevelCfg) return true;
    if (LevelCfg->m_enum == Enum_CF2_1_m::时间模式) return m_CurrentModeValueFloat < 1;
    auto stays = [](auto& customer) { return customer->IsInFight() && customer->m_Patience > 1; };
    // A customer with a patience of 1 or less no longer counts as staying, though it may still be
    // in its place.
    return m_CurrentModeValueInt < 1 && std::ranges::none_of(CustomerListInFight, stays);
}

bool Ym_FightDataManager::IsTimeLeft() const { return LevelCfg->m_enum != Enum_CF2_1_m::时间模式 || m_CurrentModeValueFloat > 0.3f; }

// ---------------------------------------------------------------- the end

void Ym_FightDataManager::CheckEnd(bool over) {
    Ym_FightManager& controller = Ym_FightManager::Instance();
    // The smaller of the two clocks must pass ShortestDay. After 90 seconds of play and 2 since a
    // second chance, the level can't end yet.
    if (!over || controller.IsPause() || std::min(m_CurrentFightTick, m_DelayRetryTick) <= ShortestDay) return;
    if (m_CurrentTargetValueDelay >= m_CurrentTargetValueMax) return controller.OnTriggerFightOver();
    controller.Offer = controller.Hold(Ym_FightManager::Why::Offer);
    // The goal is tested again after this wait, because a dish still in the air may yet reach it.
    Waits.After(LandingSeconds, [this] { OnLanded(); });
}

void Ym_FightDataManager::OnLanded() {
    Ym_FightManager& controller = Ym_FightManager::Instance();
    if (m_CurrentTargetValueDelay >= m_CurrentTargetValueMax) {
        AllCustomerLeave();
        controller.OnTriggerFightOver();
    } else if (Ym_FightManager::CheckRunOutLesson(LevelCfg->m_enum)) {
        controller.Offer.End(); // the lesson holds the level, and leads to the offer
    } else {
        OfferSecondChance().Forget();
    }
}

Task<> Ym_FightDataManager::OfferSecondChance() {
    Ym_FightManager& controller = Ym_FightManager::Instance();
    // Takes a hold of its own, since OnLanded may have ended the earlier one in favour of a
    // lesson.
    controller.Offer = controller.Hold(Ym_FightManager::Why::Offer);
    const auto end = controller.WhileRunning([this](const std::optional<LevelContinue>& paid) {
        if (paid) return OnUseItemTryagain(*paid);
        AllCustomerLeave();
        Ym_FightManager::Instance().OnTriggerLose();
    });
    auto* flow = Service<LevelFlow>::Get();
    // Without a LevelFlow service the answer is empty, which counts as a refusal and loses the
    // level.
    end(flow ? co_await Safely(flow->OfferSecondChance(LevelCfg->m_enum)) : std::nullopt);
}

void Ym_FightDataManager::OnUseItemTryagain(const LevelContinue& paid) {
    YmKitchenSoundsManager::Play(Sound::SecondChance);
    // The fraction gives the first whole second its length: 10.99 is cut to 10, so the countdown
    // sound starts at 10.
    if (LevelCfg->m_enum == Enum_CF2_1_m::时间模式) m_CurrentModeValueFloat = paid.watchedAd ? 10.99f : 30.99f;
    else m_CurrentModeValueInt = m_RealModeValue = paid.watchedAd ? 1 : 3;
    // Starts ShortestDay anew for CheckEnd.
    m_DelayRetryTick = 0;
    using Item = Enum_CD0_GConfig_data;
    bool time = LevelCfg->m_enum == Enum_CF2_1_m::时间模式;
    Item bought = time ? Item::获得额外30秒 : Item::获得3个新顾客, given = time ? Item::获得额外15秒 : Item::获得1个新顾客;
    // The report gets the bought item even after an ad and learns the difference from paid; the
    // scene is shown the item given.
    ReportContinue(int(bought), paid, true);
    if (Stage()) Stage()->ShowContinue(int(paid.watchedAd ? given : bought));
    Ym_FightManager::Instance().OnContinue({});
}
