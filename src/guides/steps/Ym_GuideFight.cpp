#include "guides/steps/Ym_GuideFight.h"

#include "economy/booking/Booking.h"
#include "foundation/core/YmDebug.h"
#include "level/control/Ym_FightManager.h"
#include "level/control/Ym_FightMono.h"
#include "level/kitchen/Ym_MonoDeviceTool.h"
#include "level/kitchen/Ym_MonoFood.h"
#include "levelflow/offers/Ym_Popup_Offer.h"
#include "levelflow/results/Ym_Popup_Win.h"
#include "levelflow/start/Ym_Popup_Level.h"
#include "map/upgrade/Ym_Popup_Upgrade.h"
#include "userdata/player/GUserData.h"
#include "userdata/player/GUserFightData.h"

namespace {
using Act = GuideStep::Act;
using Aim = GuideStep::Aim;

constexpr int BaseWait = 20;            // milliseconds
constexpr int FreeBoosterSeconds = 301; // its card shows five whole minutes

bool NeedsTarget(const GuideStep::Deed& deed) { return deed.act == Act::SpeedUp || deed.act == Act::SetToBurn; }

Node* PageOf(const GuideSubject& subject) {
    if (subject.popup) return subject.popup->GameObject();
    return subject.node ? subject.node->Parent() : nullptr;
}
} // namespace

Ym_GuideFight::Ym_GuideFight(const GuideStep& step, GuideSubject subject)
    : Ym_GuideCore(step.id, PageOf(subject)), m_Step(step), m_Subject(std::move(subject)),
      m_Food(static_cast<Ym_Food*>(m_Subject.food.Get())) {
    if (step.doubleTap) m_Wanted = GuideTouch::Double;
}

bool Ym_GuideFight::IsUpgraded(const GuideStep::Trigger& when) {
    return when.upgrade && GUserFightData::Instance().GetUpgradeStar(when.level.world, when.level.kitchen, when.upgrade) > 1;
}

// ---------------------------------------------------------------- its course

Task<> Ym_GuideFight::OnShow() {
    HoldLevel();
    for (const auto& deed : m_Step.before)
        if (!NeedsTarget(deed)) Do(deed);
    co_await Milliseconds(BaseWait + m_Step.wait);
    for (const GuideStep::Target& target : m_Step.targets) {
        Node* node = Find(target);
        if (!node && target.mayMiss) continue;
        if (!node) ErrorStop(fmt::format(fmt::runtime(target.missing), Name()));
        AddTarget(target.plain ? Enum_CD2_1_Guide_ht::高亮 : m_GuideData->ht_enum, *node,
                  target.rounded ? Ym_GuideTargetType::圆角矩形 : Ym_GuideTargetType::圆, glm::vec2(target.size), target.autoSize);
    }
    for (const auto& deed : m_Step.before)
        if (NeedsTarget(deed)) Do(deed);
}

void Ym_GuideFight::HoldLevel() const {
    const bool holds = m_GuideData->c_enum == Mode::暂停游戏等待点击引导区 || m_GuideData->c_enum == Mode::暂停游戏等待点击任意位置;
    Log::Info("新手引导显示[{}]{}", holds ? "战斗暂停" : "战斗继续", Name());
    if (holds) Controller().OnGuideTriggerPause();
    else Controller().OnGuideTriggerContinue();
}

bool Ym_GuideFight::Completed() const { return Level().FindFood(m_Step.waitsFor); }

Ref<Ym_GuideCore> Ym_GuideFight::Next() {
    const GuideStep* next = GuideStep::Find(m_Step.next);
    if (!next || IsUpgraded(next->when)) return nullptr;
    return Ref<Ym_GuideCore>(new Ym_GuideFight(*next, m_Subject));
}

void Ym_GuideFight::OnNext() {
    for (const auto& deed : m_Step.after) Do(deed);
}

// ---------------------------------------------------------------- what it points at

Ym_FightDataManager& Ym_GuideFight::Level() {
    if (!Controller().FightMono()) ErrorStop("找不到Ym_FightMono");
    return *Controller().FightData();
}

Ym_FightRightItem& Ym_GuideFight::ItemButton(int item) {
    Ym_FightRightItemGroup& items = *Level().Scene()->m_ItemList;
    for (Ym_FightRightItem* button : {&items.Item1(), &items.Item2(), &items.Item3()})
        if (button->Item() == item) return *button;
    ErrorStop("找不到目标");
}

template <class T>
T& Ym_GuideFight::Popup() const {
    T* popup = dynamic_cast<T*>(m_Subject.popup.Get());
    if (!popup) ErrorStop(fmt::format("找不到{}", DialogClassOf<T>().name));
    return *popup;
}

Ym_Com_Item& Ym_GuideFight::Booster(int item) const {
    Ym_Com_Item* card = Popup<Ym_Popup_Level>().Guide_GetItem(item);
    if (!card) ErrorStop("找不到目标");
    return *card;
}

Ym_Popup_UpgradeItem& Ym_GuideFight::UpgradeRow(int upgrade) const {
    Ym_Popup_UpgradeItem* row = Popup<Ym_Popup_Upgrade>().GetUpgradeItemById(upgrade);
    if (!row) ErrorStop("找不到升级物");
    return *row;
}

Node* Ym_GuideFight::Find(const GuideStep::Target& target) {
    switch (target.aim) {
    case Aim::Device:
        m_Tool = Level().FindDeviceTool(target.id);
        if (!m_Tool || !m_Tool->m_ToolObject) ErrorStop(fmt::format("找不到设备{}", target.id));
        return m_Tool->m_ToolObject->GetNode();
    case Aim::Food:
        m_Food = Level().FindFood(target.id);
        if (!m_Food) ErrorStop(fmt::format("找不到食物{}", target.id));
        return m_Food->m_FoodObject->GetNode()->Parent();
    case Aim::Path: return Level().Scene()->GetNode()->Find(target.path);
    case Aim::Item: return ItemButton(target.id).GetNode();
    case Aim::Given: return m_Subject.node.Get();
    case Aim::PlayButton: return Popup<Ym_Popup_Level>().m_btn_play;
    case Aim::UpgradeButton: return Popup<Ym_Popup_Level>().m_btn_upgrade;
    case Aim::StarKey: return Popup<Ym_Popup_Level>().Guide_StarKey2();
    case Aim::Booster: return Booster(target.id).GetNode();
    case Aim::UpgradeRow: Popup<Ym_Popup_Upgrade>().ScrollTo(UpgradeRow(target.id)); return UpgradeRow(target.id).LinkedObject();
    case Aim::UpgradeDetail: return Popup<Ym_Popup_Upgrade>().m_Detail->GetNode();
    case Aim::UpgradeCost: return Popup<Ym_Popup_Upgrade>().m_UpgradeBtnCost;
    case Aim::ComboCoins: return Popup<Ym_Popup_Win>().m_ComboObject;
    case Aim::OfferItem: return Popup<Ym_Popup_Offer>().m_ItemIconObject;
    case Aim::OfferButton: return Popup<Ym_Popup_Offer>().m_BtnUseCenter;
    }
    return nullptr;
}

// ---------------------------------------------------------------- what it does

void Ym_GuideFight::Do(const GuideStep::Deed& deed) {
    switch (deed.act) {
    case Act::TapSlot:
        if (Ym_DeviceTool* slot = m_Food ? m_Food->m_DeviceTool : m_Tool.Get()) slot->OnSimTouchDown();
        return;
    case Act::SpeedUp: return SpeedUp(deed.id, deed.times);
    case Act::SetToBurn: return m_Food->SetCooking2ProgressGuideCookout();
    case Act::Discard: return Discard();
    case Act::ResumeLevel: return Controller().OnGuideTriggerContinue();
    case Act::GrantBooster: return GrantBooster(deed.id);
    case Act::SelectBooster: return Booster(deed.id).SetSelected(true);
    case Act::FreeItem: return ItemButton(deed.id).SetFreeUse(true);
    case Act::UseItem: return ItemButton(deed.id).Use(true);
    case Act::SelectRow: return UpgradeRow(deed.id).OnSelect();
    case Act::Upgrade: return Popup<Ym_Popup_Upgrade>().OnUpgradeGuide();
    case Act::OpenOffer: return Level().OfferSecondChance().Forget();
    case Act::FreeContinue: return Popup<Ym_Popup_Offer>().SetItemFreeUse();
    case Act::PressPlay: return Popup<Ym_Popup_Level>().Guide_OnStartFight();
    case Act::PressUpgrade: return Popup<Ym_Popup_Level>().OnShowUpgrade();
    case Act::PressUse: return Popup<Ym_Popup_Offer>().OnBtn_btn_use();
    case Act::PressGiven: return m_Subject.press();
    }
}

void Ym_GuideFight::SpeedUp(int device, float times) const {
    Ym_DeviceTool* slot = device ? Level().FindDeviceTool(device) : m_Food->m_DeviceTool;
    if (!slot) YmDebug::LogError("找不到设备{}", device);
    else if (slot->m_Food) slot->m_Food->EnableGuideSpeed(times);
}

// It doesn't count against the player.
void Ym_GuideFight::Discard() const {
    if (m_Food) Controller().ThrowAway(*m_Food);
}

void Ym_GuideFight::GrantBooster(int item) const {
    Ym_Com_Item& card = Booster(item);
    const auto unlimited = GUserData::GetItemUnlimited(card.Item());
    const int lacking = FreeBoosterSeconds - std::max(0, GUserData::Instance().GetItemBufSeconds(unlimited));
    if (lacking > 0) Booking::Give("tutorial", {.items = {{unlimited, lacking}}});
    card.SetSelected(true);
}
