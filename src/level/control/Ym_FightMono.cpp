/*
 * Builds a level's scene from its nodes and then drives it frame by frame. Init prepares the
 * kitchen, the display, the devices and the starting food and customers, in that order; Open and
 * StartFight then decide whether the banner and the pause button show. Update turns frame time
 * into whole ticks for Ym_FightManager, and LateUpdate places figures and bubbles afterwards.
 * MakeCustomer, MakeFood and PlayEffectOnce copy looks into the scene, and escape, pause and focus
 * events go on to the manager.
 */
#include "level/control/Ym_FightMono.h"

#include "config/kitchen/Ym_FightDataLoader.h"
#include "engine/core/Log.h"
#include "engine/frame/Time.h"
#include "engine/scene/Template.h"
#include "level/control/Ym_FightManager.h"
#include "level/customers/Combo.h"
#include "level/customers/Ym_FightOrder.h"
#include "level/customers/Ym_MonoCustomer.h"
#include "level/display/Ym_FightFlyAni.h"
#include "level/display/Ym_FightFollow.h"
#include "level/kitchen/ToolParts.h"
#include "level/kitchen/Ym_FightLvMono.h"
#include "level/kitchen/Ym_MonoDevice.h"
#include "level/kitchen/Ym_MonoFood.h"
#include "level/rules/Ym_Customer.h"
#include "level/rules/Ym_CustomerPosCfg.h"
#include "level/rules/Ym_Device.h"
#include "level/rules/Ym_FightDataManager.h"

Task<bool> Ym_FightMono::Init(Ym_FightDataManager& level) {
    Bind(*GetNode());
    m_FightLvMono = GetNode()->FindIn<Ym_FightLvMono>(Search::BelowStart);
    if (!m_FightLvMono) {
        Log::Error("Ym_FightMono.Init m_FightLvMono is null!");
        co_return false;
    }
    // The kitchen is ready before InitDevice hands it to the device views, and the four bubbles
    // are set up before the last step brings in customers.
    co_await m_FightLvMono->Init(level);
    co_await InitDisplay(level);
    InitDevice(level);
    InitDataBeforeFightStart(level);
    co_return true;
}

Task<> Ym_FightMono::InitDisplay(Ym_FightDataManager& level) {
    co_await m_TopTargetBar->Init(level, m_FlyAniContainer);
    m_TopTargetBar->m_CloseTarget = GetNode()->Find("fight_ui_sp/Canvas_CloseTarget/CloseTarget");
    co_await Banner().Init(level, *m_TopTargetBar);
    m_TopItemBufBar->Init(level, *m_ItemBufAni);
    m_ItemList->Init(m_BtnPauseRoot);
    m_UseItemAni->Init();
    m_DeviceTipClick->Init();
    m_guide_food->Init(level);
    if (Node* remote = GetNode()->Find("fight_ui/DataModeTip")) remote->SetActive(!Ym_FightDataLoader::Instance().LoadFromLocal);
    m_BtnPause->SetActive(false);
    for (int place = 1; place <= 4; ++place) {
        // Places count from 1 and the array from 0: place 3 is the node Order03 and sits at index
        // 2.
        m_Orders[place - 1] = GetNode()->Find(fmt::format("fight_ui/OrderList/Order0{}/order", place))->GetOrAdd<Ym_FightOrder>();
        m_Orders[place - 1]->Init(level, place);
    }
}

Ym_FightTargetBar& Ym_FightMono::Banner() const { return *GetNode()->Find("TargetBar")->GetOrAdd<Ym_FightTargetBar>(); }

// The first levels have no banner: whoever opens the game for the first time can cook at once.
void Ym_FightMono::Open() {
    const LevelStart& start = Ym_FightManager::Instance().Current();
    // Levels 1 to 4 of the first kitchen count, level 5 does not, and a type for which
    // LevelKind::Of finds something keeps the banner even there.
    bool first = !LevelKind::Of(start.params.type) && start.id.world == 1 && start.id.kitchen == 1 && start.id.level < 5;
    Banner().GetNode()->SetActive(!first);
    if (first) Banner().StartWithOutAnimation();
}

// Init leaves the button hidden, and an introduction level keeps it so.
void Ym_FightMono::StartFight() { m_BtnPause->SetActive(!Ym_FightManager::Instance().Current().IsIntroduction()); }

void Ym_FightMono::OnBtn_Pause() { Ym_FightManager::Instance().OnShowPauseDialog(); }

void Ym_FightMono::ShowComboEffect(const Ym_FightOrder& order, int combo) {
    Node* badge = Copy(*m_ComboPrefab, m_ContainerCombo);
    badge->SetWorldPosition(glm::vec2(order.m_ComboPosition->WorldPosition()));
    badge->SetActive(true);
    // The badge removes itself, at once if the combo is outside 3 to 5.
    badge->GetOrAdd<Combo>()->ShowCombo(combo);
}

void Ym_FightMono::InitDevice(Ym_FightDataManager& level) {
    for (auto* view : GetNode()->FindAllIn<Ym_MonoDevice>(Search::All)) {
        view->CheckID();
        if (Ym_Device* device = level.GetDeviceById(view->Id)) {
            Log::Info("初始化设备:{},LV:{}", view->Id, device->Lv);
            view->Init(*device, *m_FightLvMono);
        } else {
            // A device the level does not have stays in view only if it has something to show as
            // locked.
            view->GetNode()->SetActive(view->ShowLockObject);
            if (view->ShowLockObject) view->ShowUnlock(*m_FightLvMono);
        }
    }
    // A second pass, so that BindAnimation starts after the views above have been set up or
    // hidden.
    for (auto& device : level.Devices())
        if (device->DeviceObj) device->DeviceObj->BindAnimation(*device, *m_FightLvMono);
    for (auto* part : GetNode()->FindAllIn<Ym_MonoDevice_Visiable>(Search::All)) part->Init();
}

void Ym_FightMono::InitDataBeforeFightStart(Ym_FightDataManager& level) {
    if (!level.LevelCfgDetailList) return;
    for (const CF2_2* row : *level.LevelCfgDetailList) {
        if (row->p_enum == Enum_CF2_2_p::默认烹饪设备内的食物) level.OnInitFoodBeforeStartFight(row->p1, row->p2);
        else if (row->p_enum == Enum_CF2_2_p::店铺内顾客点菜)
            level.OnInitCustomerBeforeStartFight(row->p1, row->p2, {row->p3, row->p4, row->p5});
    }
}

Ym_FightOrder* Ym_FightMono::GetOrderByPositionId(int position) const {
    return position >= 1 && position <= 4 ? m_Orders[position - 1].Get() : nullptr;
}

Node* Ym_FightMono::Resource(std::string_view list, std::string_view name) const {
    Node* looks = GetNode()->Find(list);
    return looks ? looks->Find(name) : nullptr;
}

Ym_MonoCustomer* Ym_FightMono::MakeCustomer(Ym_Customer& customer) {
    Node* look = Resource("Customers", std::to_string(customer.Id));
    // An unknown customer id borrows a random look from the list, with an error in the log; null
    // comes back if there is none to borrow or no root to hold the figure.
    if (Node* looks = GetNode()->Find("Customers"); !look && looks && looks->ChildCount()) {
        Log::Error("no customer look {}", customer.Id);
        look = looks->Child(Random::Shared().Range(0, looks->ChildCount()));
    }
    if (!look || !m_CustomerRoot) return nullptr;
    auto* view = Copy(*look, m_CustomerRoot)->GetOrAdd<Ym_MonoCustomer>();
    view->Init(customer);
    view->GetNode()->SetActive(true);
    return view;
}

Ym_MonoFood* Ym_FightMono::MakeFood(int foodId, Node& storage, std::vector<int>& sides) {
    Node* look = m_FightLvMono ? m_FightLvMono->GetFoodLook(foodId, sides) : nullptr;
    if (!look) return nullptr;
    Node* node = Copy(*look, &storage);
    node->SetName(std::to_string(foodId));
    node->SetPosition(glm::vec3(0));
    auto* view = node->GetOrAdd<Ym_MonoFood>();
    view->Id = foodId;
    return view;
}

void Ym_FightMono::ShowGift(const Node& item, Ym_FightOrder& order, float seconds) {
    Node& heart = *order.m_HeartIcon;
    Node* copy = Copy(item, m_FlyAniContainer);
    copy->SetWorldPosition(item.WorldPosition());
    auto* flight = copy->Add<Ym_FightItemUseAni>();
    // The flight takes a rate, not a duration: 0.5 seconds become 2 per second, so seconds must
    // not be zero.
    flight->SetTarget(heart, 1 / seconds);
    flight->SetScale(glm::vec2(heart.WorldScale()) * 1.4f, heart.WorldScale());
}

Node* Ym_FightMono::PlayEffectOnce(std::string_view name, Node& parent, float seconds) {
    Node* look = Resource("Effects", name);
    if (!look) return nullptr;
    Node* effect = Copy(*look, &parent);
    effect->SetScale(1);
    effect->SetPosition(glm::vec3(0, 0, -20));
    effect->SetActive(true);
    effect->Destroy(seconds);
    return effect;
}

void Ym_FightMono::PlayEffectOnceAndFollow(std::string_view name, Node& target, float seconds) {
    // The effect hangs beside the target, under the same parent, so a target without a parent gets
    // none.
    if (Node* effect = target.Parent() ? PlayEffectOnce(name, *target.Parent(), seconds) : nullptr)
        effect->Add<Ym_FightFollow>()->Follow(target);
}

// A frame close to 1/60 s is one tick, a slow one several, a fast one none until a tick is full.
void Ym_FightMono::Update() {
    // Starting from zero, the slack lets a frame of 0.9 ticks count as one and leaves minus 0.1 as
    // a debt, so the remainder runs from minus a quarter to under three quarters of a tick.
    static constexpr float slack = LevelWaits::Tick / 4;
    static constexpr int most = 5; // under 12 frames a second the level slows down, and stays playable
    m_Time += Time::Delta();
    int ticks = int((m_Time + slack) / LevelWaits::Tick);
    // Subtracts the ticks beyond the limit too: a frame worth 8 ticks runs 5 and drops 3, instead
    // of carrying them into later frames.
    m_Time -= float(ticks) * LevelWaits::Tick;
    // A tick may end this scene, so Alive is asked before each one and again before the bars are
    // touched.
    for (int i = 0; i < std::min(ticks, most) && Alive(); ++i) Ym_FightManager::Instance().OnUpdate(LevelWaits::Tick);
    if (!Alive()) return;
    m_TopTargetBar->OnUpdateUI();
    m_TopItemBufBar->OnUpdateUI();
}

// In each frame, also while the level is held: a window may be dragged and a phone turned at any time.
void Ym_FightMono::LateUpdate() {
    const Ym_CustomerPosCfg& places = CustomerScaleConfig(m_Camera->Aspect());
    // Figures before bubbles, because a bubble takes its place from its figure's world position.
    for (auto& customer : Ym_FightManager::Instance().FightData()->CustomerListInFight) customer->PlaceFigure(places);
    for (auto& order : m_Orders) order->PlaceOverCustomer(places);
    m_ItemList->OnUpdateOrientation(places);
}

void Ym_FightMono::Awake() {
    Time::SetFrameRate(60);
    // Clears the listeners before adding this one; the other way round would drop it as well.
    YmInputController::ClearAllListener();
    YmInputController::AddEscapeListener(*this);
}

bool Ym_FightMono::OnEscapePressed() {
    Ym_FightManager::Instance().OnPause();
    return true;
}
void Ym_FightMono::OnPause(bool paused) { Ym_FightManager::Instance().OnAway(paused); }
void Ym_FightMono::OnFocus(bool focused) { Ym_FightManager::Instance().OnAway(!focused); }
