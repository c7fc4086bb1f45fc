/*
 * Runs the upgrade popup from loading to payment. OnLoadRes fetches the kitchen and its icons and
 * builds the list, and selecting an item fills the detail panel. A tap leads to Upgrade, at once
 * or by way of the exchange dialog; there payment and star are booked together, and Celebrate then
 * plays the change and refreshes panel and list. If the kitchen can't be loaded, m_Upgrades stays
 * empty, and so do the list and the selection.
 */
#include "map/upgrade/Ym_Popup_Upgrade.h"

#include "config/kitchen/Ym_FightDataLoader.h"
#include "config/rewards/DailyTaskConfig.h"
#include "economy/booking/Booking.h"
#include "economy/calendar/ActivityStatusManager.h"
#include "economy/services/Adverts.h"
#include "engine/layout/ScrollView.h"
#include "level/control/LevelActivities.h"
#include "levelflow/UpgradeEntry.h"
#include "map/upgrade/UpgradeLook.h"
#include "map/upgrade/YmDialog_popup_upgradeExchange.h"
#include "map/world/GameMapScene.h"
#include "ui/dialogs/YmGameResManager.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "ui/sound/YmKitchenSoundsManager.h"
#include "userdata/analytics/ZRAPro_SGameEvent.h"
#include "userdata/player/GUserData.h"
#include "userdata/saves/CloudSave.h"
#include "userdata/saves/YmSaveManager.h"

namespace {
constexpr int Lessons[] = {160, 170, 221};
constexpr int FirstWorldNames = 9350000, LaterWorldNames = 9310000; // texts, by world and kitchen

// Registered as a service at the game's start, so that a level can open the popup through
// UpgradeEntry alone.
struct FromLevelPopups final : UpgradeEntry {
    void ShowUpgrade(const LevelId& level, LevelType type, bool inLevel) override {
        Go([=]() -> Task<> {
            if (auto popup = co_await Ym_Popup_Upgrade::Show(level.world, level.kitchen, type, inLevel))
                popup->SetZRAParam({Enum_UpgradeShowFrom::关卡内, level.world, level.kitchen, level.level, level.star});
        }).Forget();
    }
};
const AtGameStart entry([] { Service<UpgradeEntry>::Set(&Instances::Of<FromLevelPopups>()); });
} // namespace

// ---------------------------------------------------------------- opening and closing

Task<Ref<Ym_Popup_Upgrade>> Ym_Popup_Upgrade::Show(int worldId, int kitchenId, LevelType levelType, bool inFight) {
    // The values are captured by copy, because Show isn't a coroutine and its parameters end when
    // it returns the task.
    return YmUIDialogManager::ShowDialog<Ym_Popup_Upgrade>([=](Ym_Popup_Upgrade& popup) {
        popup.m_WorldId = worldId;
        popup.m_KitchenId = kitchenId;
        popup.levelType = levelType;
        popup.m_InFight = inFight;
    });
}

Task<> Ym_Popup_Upgrade::ShowFromMap(int worldId, int kitchenId) {
    if (auto popup = co_await Show(worldId, kitchenId, LevelType::MainLine, false))
        popup->SetZRAParam({Enum_UpgradeShowFrom::主界面, worldId, kitchenId});
}

void Ym_Popup_Upgrade::OnConfig() {
    YmUIDialog::OnConfig();
    OptionsShowAni = YmUIDialogOptionsAni::无动画;
}

Task<> Ym_Popup_Upgrade::OnLoadRes(bool resume) {
    // A resumed popup keeps what it loaded the first time.
    if (resume) co_return;
    WhileOpen(BarHolds::CountCoinsOf(m_WorldId));
    Ym_FightConfig* kitchen = co_await Ym_FightDataLoader::Instance().LoadKitchenData(m_WorldId, m_KitchenId, levelType);
    auto icons =
        co_await YmGameResManager::LoadPrefab(Ym_FightDataLoader::ParseKitchenAssetPath(m_WorldId, m_KitchenId) + "/UpgradeIcon.prefab");
    if (!Alive()) co_return;
    // The icons have to be there before the list is built, as its items receive the pointer when
    // they are made. Without them the popup still opens, with empty pictures.
    if (icons) m_PopSprites = icons->Instantiate(GameObject())->Get<Ym_PopSprites>();
    else Log::Error("Ym_Popup_Upgrade, UpgradeIcon.prefab is null");
    if (kitchen) m_Upgrades.emplace(*kitchen);
    // Also runs without a kitchen, since it hides the detail panel when there are no rows.
    ReCountItemData();
}

void Ym_Popup_Upgrade::OnShow() {
    YmUIDialog::OnShow();
    // World 2, kitchen 3 gives 9310000 + 20 + 3 = 9310023; in world 1 it would be 9350013.
    m_KitchenNameText->OnSetLanCfgId((m_WorldId > 1 ? LaterWorldNames : FirstWorldNames) + m_WorldId * 10 + m_KitchenId);
    if (m_GMObject && !GUserData::Instance().CanShowDebugView()) m_GMObject->Destroy();
    UpgradeLook::ShowBalances();
    // Recomputes the saved flag at each showing, so that it agrees with the kitchen's present
    // data.
    if (m_Upgrades) m_Upgrades->CheckKitchenUpgrade();
}

void Ym_Popup_Upgrade::OnShowed() {
    YmUIDialog::OnShowed();
    // The lessons are tried in their order, and the first that accepts ends the method, so the
    // list doesn't scroll away under it.
    if (auto* lessons = Service<UpgradeLessons>::Get(); lessons && m_Upgrades && levelType == LevelType::MainLine)
        for (int step : Lessons)
            if (lessons->OnCheck(step, m_WorldId, m_KitchenId, m_Upgrades->Level, *this)) return;
    if (m_CurrentSelectUpgradeItem && m_CurrentSelectUpgradeItem->Recommend) ScrollTo(*m_CurrentSelectUpgradeItem);
}

void Ym_Popup_Upgrade::OnClosed() {
    // Holds the popup for the rest of the method, which still reads its members after the base
    // class has closed it.
    Ref<Ym_Popup_Upgrade> kept(this);
    YmUIDialog::OnClosed();
    if (m_InFight) return;
    // Free coins are offered only to a player who leaves for the map without having upgraded.
    if (auto* adverts = Service<Adverts>::Get(); adverts && !m_DoUpgradeAction) adverts->OfferFreeCoins().Forget();
    if (GameMapScene::Instance()) ActivityStatusManager::ShowTips().Forget();
}

// ---------------------------------------------------------------- the list

void Ym_Popup_Upgrade::ReCountItemData() {
    m_OrderItemScrollView->Init();
    m_OrderItemList.clear();
    // The selection refers to an item of the list just cleared, so the two are reset together.
    m_CurrentSelectUpgradeItem = nullptr;
    // The pool is made once and serves later rebuilds.
    if (!m_OrderItemPool) {
        m_OrderItemPool = new YmObjectPool;
        m_OrderItemPool->Init(m_OrderItem);
    }
    Ref<YmScrollViewItemConfig> grid(new YmScrollViewItemConfig);
    grid->CellCount = 3;
    grid->Top = 28;
    grid->Bottom = 10;
    grid->Width = int(m_OrderItem->Size().x);
    grid->Height = int(m_OrderItem->Size().y);
    grid->SetObjectPool(m_OrderItemPool.Get());

    for (const CF6* row : m_Upgrades ? m_Upgrades->Rows() : std::vector<const CF6*>()) {
        auto& item = m_OrderItemList.emplace_back(new Item(*m_Upgrades, *row, m_PopSprites.Get()));
        item->Cfg = grid;
        item->SetSelect(WhileAlive(*this, [this](Item& chosen) { OnSelectOrderItem(chosen); }));
        m_OrderItemScrollView->AddItem(item.Get());
    }
    m_Detail->GetNode()->SetActive(!m_OrderItemList.empty());
    // Below, front() needs at least one item.
    if (m_OrderItemList.empty()) return;
    m_OrderItemScrollView->OnCountItems();
    // Has to come before the search, which reads the Recommend marks it sets. Without an advised
    // item the first one is selected.
    UpdateRecommend();
    auto advised = std::ranges::find_if(m_OrderItemList, [](auto& item) { return item->Recommend; });
    (advised == m_OrderItemList.end() ? m_OrderItemList.front() : *advised)->OnSelect();
}

Ym_Popup_UpgradeItem* Ym_Popup_Upgrade::GetUpgradeItemById(int upgradeId) const {
    auto found = std::ranges::find(m_OrderItemList, upgradeId, [](auto& item) { return item->UpgradeConfig.id; });
    return found == m_OrderItemList.end() ? nullptr : found->Get();
}

void Ym_Popup_Upgrade::OnSelectOrderItem(Item& item) {
    for (auto& other : m_OrderItemList)
        if (other != &item) other->ClearSelect();
    m_CurrentSelectUpgradeItem = &item;
    m_Detail->Show(*m_Upgrades, item.UpgradeConfig, m_PopSprites.Get());
}

void Ym_Popup_Upgrade::UpdateRecommend() {
    int advised = m_Upgrades->GetRecommendId();
    // The advice looks at stored stars, where a locked upgrade has 0 like one never raised, so
    // locked ones are ruled out here.
    for (auto& item : m_OrderItemList) item->Recommend = item->UpgradeConfig.id == advised && m_Upgrades->Star(item->UpgradeConfig) > 0;
    m_OrderItemScrollView->OnUpdateItems(true);
}

// To the top of the list, as far as the list goes.
void Ym_Popup_Upgrade::ScrollTo(const Item& item) {
    constexpr float Above = 50;
    auto& view = *m_OrderItemScrollView->GetNode()->Get<ScrollView>();
    // Not below 0 when the content is shorter than the view, as the clamp needs its upper bound to
    // be no less than its lower.
    float most = std::max(0.f, view.m_Content->Size().y - view.m_Viewport->Size().y);
    // Positions fall below zero down the list. An item at -400 with height 200 gives 400 - 100 -
    // 50 = 250, which leaves 50 above it; with 900 of content in a view of 500, the limit is 400.
    view.SetOffset({view.Offset().x, std::clamp(-item.y - item.height * 0.5f - Above, 0.f, most)});
    m_OrderItemScrollView->OnUpdateItems(false);
}

// ---------------------------------------------------------------- upgrading

std::optional<int> Ym_Popup_Upgrade::SelectedCost() const {
    // A selection exists only once m_Upgrades is filled, so testing the selection covers both.
    return m_CurrentSelectUpgradeItem ? m_Upgrades->Cost(m_CurrentSelectUpgradeItem->UpgradeConfig) : std::nullopt;
}

void Ym_Popup_Upgrade::OnBtn_Upgrade() {
    std::optional<int> cost = SelectedCost();
    // Taps are ignored while a celebration runs.
    if (!cost || m_Celebrations > 0) return;
    // Keeps the item chosen at the tap, so that the exchange dialog pays for that one whatever is
    // selected later.
    auto pay = WhileAlive(*this, [this, item = m_CurrentSelectUpgradeItem](const Price& price) { Upgrade(*item, price); });
    if (Price price{.coins = *cost, .world = m_WorldId}; Booking::CanPay(price)) pay(price);
    else YmDialog_popup_upgradeExchange::Show(m_WorldId, *cost, pay).Forget();
}

// The guided upgrade asks for no more than the player has: at a cost of 50 with 30 coins, it takes
// 30. It skips the exchange dialog and the check for a running celebration.
void Ym_Popup_Upgrade::OnUpgradeGuide() {
    m_DoUpgradeAction = true;
    if (std::optional<int> cost = SelectedCost())
        Upgrade(*m_CurrentSelectUpgradeItem, {.coins = std::min(*cost, Balances::Now(m_WorldId).coins), .world = m_WorldId});
}

void Ym_Popup_Upgrade::Upgrade(Item& item, Price price) {
    const CF6& row = item.UpgradeConfig;
    // The cost is checked again, as the exchange dialog may have stood open since the tap. It also
    // keeps the new star within 2 and 3.
    if (!m_Upgrades->Cost(row)) return;
    // The star and the daily task change inside the booking; saving, sound, animation and report
    // follow only if it succeeds.
    bool booked = bool(Booking::Pay("upgrade", price, [&] {
        m_Upgrades->SetStar(row, m_Upgrades->Star(row) + 1);
        if (auto* tasks = Service<LevelActivities>::Get()) tasks->CountTask(int(Enum_DailyTaskConfig_TaskType::在厨房进行升级次数), 1);
    }));
    if (!booked) return;
    m_DoUpgradeAction = true;
    if (auto* cloud = Service<CloudSave>::Get()) cloud->SaveGameLevel();
    YmKitchenSoundsManager::Play(Sound::UpgradeTap);
    Celebrate(&item).Forget();
    Report(price);
}

void Ym_Popup_Upgrade::Report(const Price& paid) const {
    // Level and star describe the level from which the popup was opened; from the map both are
    // sent as 0.
    bool inLevel = m_Source.from == Enum_UpgradeShowFrom::关卡内;
    ZRAParam event;
    event.Model(1)
        .WorldID(m_Source.world)
        .KitchenID(m_Source.kitchen)
        .Level(inLevel ? m_Source.level : 0)
        .Star(inLevel ? m_Source.star : 0);
    // A price of 3 diamonds and 55 coins is sent as "gem_coin" with both amounts. When nothing was
    // paid, no resource type is added.
    if (paid.diamonds > 0) event.AddParam("res_type", paid.coins > 0 ? "gem_coin" : "gem").AddParam("gem", paid.diamonds);
    else if (paid.coins > 0) event.AddParam("res_type", "coin");
    if (paid.coins > 0) event.AddParam("coin_world", m_Source.world).AddParam("coin", paid.coins);
    ZRAPro_SGameEvent::Instance().SendEvent_ResourceUse(event.SetResSourcePosition("use_upgrade"));
}

// Takes a reference of its own, so that the item and the row read from it outlast a rebuild of the
// list during the waits.
Task<> Ym_Popup_Upgrade::Celebrate(Ref<Item> item) {
    const CF6& row = item->UpgradeConfig;
    // A count rather than a flag, since a guided upgrade can start while another celebration is
    // running.
    ++m_Celebrations;
    // The star was raised before this call, so this is already the new picture.
    co_await m_Detail->Celebrate(row.id, UpgradeLook::Icon(m_PopSprites.Get(), row.id, m_Upgrades->Star(row)));
    --m_Celebrations;
    if (!Alive()) co_return;
    // Selecting again refills the panel with the new star, values and price. It takes the current
    // selection, which may have moved on meanwhile.
    if (m_CurrentSelectUpgradeItem) m_CurrentSelectUpgradeItem->OnSelect();
    // An item without a node at the moment gets no halo.
    if (Node* node = item->LinkedObject()) {
        Node* halo = Copy(*m_UpgradeItemParticle, node->Parent());
        halo->SetPosition(node->Position());
        halo->SetActive(true);
        halo->Destroy(1);
    }
    co_await Milliseconds(100); // the row changes under its halo
    if (Alive()) UpdateRecommend();
}
