#include "levelflow/boosters/Ym_Com_Item.h"

#include "engine/frame/Time.h"
#include "level/control/Ym_FightManager.h"
#include "levelflow/boosters/Ym_Com_ItemBuyAni.h"
#include "levelflow/boosters/Ym_Popup_ItemBuy.h"
#include "platform/clock/YmTimeSystem.h"
#include "ui/sound/YmKitchenSoundsManager.h"
#include "ui/words/TextId.h"
#include "userdata/map/MapDataManager.h"
#include "userdata/player/Boosters.h"
#include "userdata/player/GUserData.h"

static const TextId OpensAtLevel{9306009};
constexpr float RefreshSeconds = 0.1f;

void Ym_Com_Item::Init(Enum_CD0_GConfig_data item, Popup_LevelTips& tips, bool inFight, std::function<void()> onUpdate) {
    Bind(*GetNode());
    m_Item = item;
    m_TipsAni = &tips;
    m_OnUpdateItemre = std::move(onUpdate);
    const Ym_FightDataManager* level = Ym_FightManager::Instance().FightData();
    LockSelected = inFight && level && level->Items.IsSelectUsingItem(int(item));
    m_Selected = inFight ? LockSelected : GUserData::Instance().HaveItemUnlimited(item, true);
    if (!IsUnlock()) FindUnlockLevel().Forget();
    OnUpdateUI();
}

Task<> Ym_Com_Item::FindUnlockLevel() {
    const Booster& booster = *Booster::Find(m_Item);
    m_LockText->GetNode()->SetActive(false);
    MapWorld* world = co_await MapDataManager::Instance().GetMapWorldInfo(1);
    const MapLevel* level = world ? world->GetLevelCfg(booster.kitchen, booster.level + 1) : nullptr;
    if (!level) co_return;
    m_UnlockLevel = level->level;
    m_LockText->OnSetText(m_UnlockLevel);
    m_LockText->GetNode()->SetActive(true);
}

bool Ym_Com_Item::IsUnlock() const { return GUserData::IsItemUnlock(m_Item); }
bool Ym_Com_Item::AtHand() const {
    return GUserData::Instance().HaveItemUnlimited(m_Item, false) || GUserData::Instance().GetItemCount(m_Item) > 0;
}
bool Ym_Com_Item::Selected() const { return m_Selected && IsUnlock() && AtHand(); }

void Ym_Com_Item::SetSelected(bool selected) {
    if (std::exchange(m_Selected, selected) != selected) YmKitchenSoundsManager::Play(Sound::PickItem);
    OnUpdateUI();
    m_OnUpdateItemre();
}

// ---------------------------------------------------------------- its look

void Ym_Com_Item::Update() {
    if (!m_TipsAni || (m_UpdateTick += Time::Delta()) <= RefreshSeconds) return;
    m_UpdateTick = 0;
    OnUpdateUI();
}

void Ym_Com_Item::OnUpdateUI() {
    GUserData& save = GUserData::Instance();
    const int stock = save.GetItemCount(m_Item);
    const bool unlimited = save.HaveItemUnlimited(m_Item, true);
    const bool locked = !LockSelected && (!IsUnlock() || (stock == -1 && !unlimited)), free = !locked && !LockSelected;
    if (locked || (free && !unlimited && stock < 1)) m_Selected = false;

    m_Item_Lock->SetActive(locked);
    m_Item_props_icon->GetNode()->SetActive(!locked);
    m_Item_Bg_Select->SetActive(m_Selected && !(free && unlimited));
    m_Item_Select_Number->SetActive(free && m_Selected);
    m_Unlimited->SetActive(free && unlimited);
    m_Inf->SetActive(free && unlimited);
    m_Item_Btn_Plus->SetActive(free && !unlimited && stock < 1);
    m_Item_Bg_Number->SetActive(free && !unlimited && stock > 0 && !m_Selected);
    m_Item_Text_Number->SetText(std::to_string(stock));
    if (unlimited) ShowTimeLeft();
}

void Ym_Com_Item::ShowTimeLeft() {
    m_InfTimer->SetText(YmTimeSystem::TimeSpanFormat(GUserData::Instance().GetItemBufSeconds(GUserData::GetItemUnlimited(m_Item))));
}

void Ym_Com_Item::ShowTipAnimation(bool wiggles) {
    if (wiggles != (m_IconAnimator->StateName() == "prop_standby")) m_IconAnimator->Play(wiggles ? "prop_standby" : "still");
}

Task<> Ym_Com_Item::ShowEffect() {
    m_eff_halostar->SetActive(false);
    m_eff_halostar->SetActive(true);
    co_await Milliseconds(500);
    if (m_eff_halostar) m_eff_halostar->SetActive(false);
}

// ---------------------------------------------------------------- taps

void Ym_Com_Item::OnBtn_Item_Btn() {
    if (LockSelected) return;
    if (!IsUnlock()) {
        if (m_UnlockLevel > 0) m_TipsAni->Show(*GetNode(), OpensAtLevel, {m_UnlockLevel, 1});
    } else if (AtHand()) {
        SetSelected(!m_Selected);
        if (m_Selected) ShowEffect().Forget();
    } else if (GUserData::Instance().GetItemCount(m_Item) == 0) {
        Ym_Popup_ItemBuy::Show(m_Item, WhileAlive(*this, [this](glm::vec3 from, int count) { OnBuyCompleted(from, count); })).Forget();
    }
}

void Ym_Com_Item::OnBuyCompleted(glm::vec3 position, int count) {
    m_Bought = {position, count};
    if (m_CanBuyAutoSelect) SetSelected(true);
    if (Running()) OnEnable();
}

void Ym_Com_Item::OnEnable() {
    if (m_Bought.count) StartRoutine(StartBuyItemAnimation(std::exchange(m_Bought, {})));
}

Task<> Ym_Com_Item::StartBuyItemAnimation(Bought bought) {
    for (int i = 0; i < bought.count; ++i) {
        auto* flight = Node::New("item", GetNode())->Add<Ym_Com_ItemBuyAni>();
        flight->SetIcon(m_Item_props_icon->m_Picture.Get());
        flight->FlyTo(bought.from, *GetNode(), 2);
        flight->SetCompletedTrigger([] { YmKitchenSoundsManager::Play(Sound::ItemLands); });
        co_await Milliseconds(350);
    }
}
