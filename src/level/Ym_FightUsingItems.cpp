/*
 * Keeps the list of items in use during a level, each with a number of seconds. Entries store the
 * id as it was given, while lookups go through the base item, so an unlimited or timed variant
 * also answers for its plain one.
 */
#include "level/Ym_FightUsingItems.h"

using Item = Enum_CD0_GConfig_data;

int Ym_FightUsingItems::GetRealItem(int item) {
    switch (Item(item)) {
    case Item::超级炊具无限:
    case Item::超级炊具限时: return int(Item::超级炊具);
    case Item::双倍收入无限: return int(Item::双倍收入);
    case Item::立即烹饪无限:
    case Item::立即烹饪限时: return int(Item::立即烹饪);
    case Item::自动上菜无限:
    case Item::自动上菜限时: return int(Item::自动上菜);
    default: return item;
    }
}

const Ym_FightUsingItemData* Ym_FightUsingItems::Find(int item) const {
    for (auto& used : m_ItemUsingList)
        if (GetRealItem(used.item) == GetRealItem(item)) return &used;
    return nullptr;
}

bool Ym_FightUsingItems::AddItemToList(int item, float seconds) {
    // Compares raw ids, so a plain item and its unlimited variant can both be listed, though Find
    // treats them as one.
    if (std::ranges::find(m_ItemUsingList, item, &Ym_FightUsingItemData::item) != m_ItemUsingList.end()) return false;
    m_ItemUsingList.push_back({item, seconds});
    return true;
}

void Ym_FightUsingItems::InitUsingItemList(const std::vector<int>& chosen, const std::vector<int>& advertised, bool) {
    m_ItemUsingList.clear();
    for (int item : chosen) AddItemToList(item, 0);
    // Skipped when a variant of the same item was chosen; otherwise it is listed with 30 seconds
    // instead of 0.
    for (int item : advertised)
        if (!Find(item)) AddItemToList(item, 30);
}

std::vector<int> Ym_FightUsingItems::AddUsingItem(const std::vector<int>& items) {
    std::vector<int> taken;
    for (int item : items)
        if (AddItemToList(item, 0)) taken.push_back(item);
    return taken;
}
