#include "levelflow/boosters/Ym_Com_ItemProp.h"

#include "level/control/Ym_FightManager.h"
#include "levelflow/boosters/Ym_Popup_ItemDetail.h"

namespace {
using Item = Enum_CD0_GConfig_data;

struct Place {
    Item item;
    bool (*suits)(const CF2_1& row);
};
constexpr Place places[] = {
    {Item::超级炊具, [](const CF2_1& row) { return Ym_FightManager::Forbids(row.lc_enum_Real, Enum_CF2_1_lc::烤糊); }},
    {Item::双倍收入, [](const CF2_1& row) { return row.t_enum == Enum_CF2_1_t::获得一定金币; }},
    {Item::立即烹饪, [](const CF2_1& row) { return row.t_enum == Enum_CF2_1_t::获得一定点赞; }},
    {Item::自动上菜, [](const CF2_1& row) { return row.t_enum == Enum_CF2_1_t::上一定的菜品; }},
};
} // namespace

void Ym_Com_ItemProp::Init(Popup_LevelTips& tips, bool inFight) {
    Bind(*GetNode());
    for (int i = 0; Ym_Com_Item * slot : Slots()) slot->Init(places[i++].item, tips, inFight, [this] { UpdateTips(); });
}

void Ym_Com_ItemProp::SetCanBuyAutoSelect(bool selects) {
    for (Ym_Com_Item* slot : Slots()) slot->m_CanBuyAutoSelect = selects;
}

void Ym_Com_ItemProp::OnUpdateUI(const CF2_1& row) {
    m_LevelCfg = &row;
    for (Ym_Com_Item* slot : Slots()) slot->OnUpdateUI();
    UpdateTips();
}

void Ym_Com_ItemProp::UpdateTips() {
    bool given = !m_LevelCfg;
    for (int i = 0; Ym_Com_Item * slot : Slots()) {
        bool advised = !given && slot->IsUnlock() && !slot->Selected() && !slot->LockSelected && places[i].suits(*m_LevelCfg);
        m_ItemTipGroup->Child(i++)->SetActive(advised);
        slot->ShowTipAnimation(advised);
        given |= advised;
    }
}

std::vector<int> Ym_Com_ItemProp::GetUsingItemList() const {
    std::vector<int> items;
    for (Ym_Com_Item* slot : Slots())
        if (slot->Selected() && !slot->LockSelected) items.push_back(int(slot->Item()));
    return items;
}

Ym_Com_Item* Ym_Com_ItemProp::GetItem(int item) const {
    for (Ym_Com_Item* slot : Slots())
        if (int(slot->Item()) == item) return slot;
    return nullptr;
}

void Ym_Com_ItemProp::OnBtn_describ() { Ym_Popup_ItemDetail::Show().Forget(); }
