/*
 * Spends one of the customer items through its button. OnUseItem finds the button's item in
 * customerItems, gathers the customers who still request food, sorts them by patience and hands
 * them to the row's function. That function tells whether the item had any use; after a false
 * nothing is paid, played or reported. Delight adds the effects beside the heart of a customer's
 * bubble.
 */
#include "engine/frame/Time.h"
#include "level/control/LevelReport.h"
#include "level/control/Ym_FightManager.h"
#include "level/control/Ym_FightMono.h"
#include "level/customers/Ym_FightOrder.h"
#include "level/rules/Ym_Customer.h"
#include "ui/sound/YmKitchenSoundsManager.h"
#include "userdata/player/GUserData.h"

// The three items for customers: candy and cake for their patience, a wand for their dish.

namespace {

using Item = GUserData::Item;
using Customers = std::vector<Ym_Customer*>; // who want something, the least patient first

void Delight(Ym_Customer& customer, std::initializer_list<std::string_view> effects) {
    Ym_FightMono* scene = Ym_FightManager::Instance().FightMono();
    if (!scene || !customer.m_Order) return;
    for (std::string_view effect : effects) scene->PlayEffectOnce(effect, *customer.m_Order->m_HeartIcon->Parent(), 1);
}

bool GiveCandy(const Customers& customers, const Node& icon) {
    customers.front()->AddItemUseAddPatience(icon, [](Ym_Customer& customer) {
        customer.AddPatiencePercent(1.1f, true);
        Delight(customer, {"eff_star2", "eff_face"});
    });
    return true;
}

bool GiveCake(const Customers& customers, const Node& icon) {
    // One waiting customer is enough: the cake then goes to the whole list, also to those for whom
    // IsWaitingOrder is false.
    if (std::ranges::none_of(customers, &Ym_Customer::IsWaitingOrder)) return false;
    for (Ym_Customer* customer : customers)
        customer->AddItemUseAddPatience(icon, [](Ym_Customer& customer) {
            customer.AddPatienceMax(10);
            Delight(customer, {"eff_heart", "eff_face"});
            YmKitchenSoundsManager::Play(Sound::CakeGlow);
        });
    return true;
}

bool WaveWand(const Customers& customers, const Node& icon) {
    Ym_FightOrder& order = *customers.front()->m_Order;
    order.OnUseItemServeFood(order.GetWaitServeFood()->Id, icon);
    return true;
}

struct CustomerItem {
    Item item;
    float pause; // real seconds until the next one
    Sound sound;
    bool (*use)(const Customers& customers, const Node& icon); // false: it would do nothing now
};
constexpr CustomerItem customerItems[] = {
    {Item::糖果, 1.5f, Sound::Candy, GiveCandy}, {Item::小蛋糕, 1.5f, Sound::Candy, GiveCake}, {Item::魔法棒, 0, Sound::Wand, WaveWand}};

} // namespace

void Ym_FightManager::OnUseItem(Ym_FightRightItem& button, bool freeuse) {
    auto row = std::ranges::find(customerItems, Item(button.Item()), &CustomerItem::item);
    // The time is kept by item, so a candy holds back the next candy for 1.5 real seconds but not
    // a cake.
    if (row == std::end(customerItems) || !m_DataManager || Time::RealSeconds() < m_NextUseItemTime[button.Item()] ||
        !m_DataManager->IsTimeLeft())
        return;
    Customers customers;
    for (auto& customer : m_DataManager->CustomerListInFight)
        if (customer->HasRequestFood()) customers.push_back(customer.Raw());
    // Stable, so customers with equal patience stay in the order of the level's list.
    std::ranges::stable_sort(customers, {}, &Ym_Customer::m_Patience);
    // The check for an empty list comes first, because the candy and the wand take front()
    // unasked.
    if (customers.empty() || !row->use(customers, *button.m_itemIcon->GetNode())) return;
    if (!freeuse) GUserData::Instance().AddItemCount(row->item, -1);
    YmKitchenSoundsManager::Play(row->sound);
    m_NextUseItemTime[button.Item()] = Time::RealSeconds() + row->pause;
    ReportCustomerItem(button.Item(), freeuse);
}
