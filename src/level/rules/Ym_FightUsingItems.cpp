/*
 * Keeps the items in use during a level. An item can have several forms, such as a stocked and a
 * timed one; GetRealItem maps them to one value, by which Find compares. InitUsingItemList fills
 * the list at the start, AddUsingItem extends it during play, and OnUpdate lets timed forms run
 * out.
 */
#include "level/rules/Ym_FightUsingItems.h"

#include "level/control/LevelReport.h"
#include "userdata/player/GUserData.h"

using Item = GUserData::Item;

int Ym_FightUsingItems::GetRealItem(int item) { return int(GUserData::GetRealItemEnum(Item(item))); }

const Ym_FightUsingItemData* Ym_FightUsingItems::Find(int item) const {
    for (auto& used : m_ItemUsingList)
        if (GetRealItem(used.item) == GetRealItem(item)) return &used;
    return nullptr;
}

int Ym_FightUsingItems::GetUsingItem(int item) const {
    // Answers with the form in use, or the item asked for if there is none.
    auto* used = Find(item);
    return used ? used->item : item;
}
float Ym_FightUsingItems::GetUsingItemBufSeconds(int item) const {
    auto* used = Find(item);
    return used ? used->bufSeconds : 0;
}
bool Ym_FightUsingItems::IsSelectUsingItem(int item) const {
    auto* used = Find(item);
    return used && !GUserData::IsBufItem(Item(used->item));
}

void Ym_FightUsingItems::OnUpdate(float dt) {
    // The seconds are counted down inside the test, and only for timed forms; others stay until
    // the list is cleared or they are replaced.
    std::erase_if(m_ItemUsingList,
                  [dt](Ym_FightUsingItemData& used) { return GUserData::IsBufItem(Item(used.item)) && (used.bufSeconds -= dt) <= 0; });
}

bool Ym_FightUsingItems::AddItemToList(int item, float seconds) {
    if (std::ranges::find(m_ItemUsingList, item, &Ym_FightUsingItemData::item) != m_ItemUsingList.end()) return false;
    // A timed form gets its remaining seconds, but at least 10: with 4 left it runs for 10, with
    // 120 for 120. A request of 30 stays 30.
    if (seconds < 10 && GUserData::IsBufItem(Item(item)))
        seconds = std::max(10.f, float(GUserData::Instance().GetItemBufSeconds(Item(item))));
    m_ItemUsingList.push_back({item, seconds});
    return true;
}

void Ym_FightUsingItems::Pay(int item) {
    if (GUserData::IsBaseItem(Item(item))) GUserData::Instance().AddItemCount(Item(item), -1);
}

void Ym_FightUsingItems::InitUsingItemList(const std::vector<int>& chosen, const std::vector<int>& advertised, bool blueLevel) {
    m_ItemUsingList.clear();
    for (int item : chosen) {
        // Paid only once it is listed, so a duplicate choice costs nothing.
        if (!AddItemToList(item, 0)) continue;
        Pay(item);
        ReportItemUse(item);
    }
    // Chosen items come first, so a timed or advertised form of the same item is not added beside
    // them.
    if (blueLevel)
        for (Item timed : GUserData::Instance().GetItemBufList())
            if (!Find(int(timed))) AddItemToList(int(timed), 0);
    for (int item : advertised)
        if (!Find(item)) AddItemToList(item, 30);
    std::vector<int> used;
    for (auto& one : m_ItemUsingList) used.push_back(one.item);
    ReportItemsTaken(used);
}

// A timed form makes way for the stocked one. Forms that last the whole level refuse a second; double income goes beside the first.
bool Ym_FightUsingItems::AddUsingItem(int item) {
    for (auto& used : m_ItemUsingList) {
        if (used.item == item) return false;
        if (GetRealItem(used.item) != GetRealItem(item)) continue;
        if (GUserData::IsBufItem(Item(used.item))) {
            // Replaced in place, so the rest of the timed form's seconds is dropped for this
            // level.
            used = {item, 0};
            Pay(item);
            return true;
        }
        if (GetRealItem(item) != int(Item::双倍收入)) return false;
    }
    // Paying first is fine here: the loop has ruled out the same id, so AddItemToList won't
    // refuse.
    Pay(item);
    return AddItemToList(item, 0);
}

std::vector<int> Ym_FightUsingItems::AddUsingItem(const std::vector<int>& items) {
    std::vector<int> taken;
    for (int item : items) {
        if (!AddUsingItem(item)) continue;
        taken.push_back(item);
        ReportItemUse(item);
    }
    ReportItemsTaken(taken);
    return taken;
}
