#include "map/dialogs/WorldChoosePage.h"

#include "economy/bar/CurrencyBar.h"
#include "economy/booking/Booking.h"
#include "map/world/GameMapScene.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "ui/messages/FloatTips.h"
#include "ui/sound/YmKitchenSoundsManager.h"
#include "ui/words/TextId.h"
#include "userdata/map/MapDataManager.h"

namespace {
const TextId KeysMissing{9120023}, NotOpenYet{9120025};

bool FollowsCompleteWorld(const MapWorld& world) {
    const MapWorld* before = MapDataManager::Instance().GetMapCachedWorldInfo(world.world_id - 1);
    return before && before->IsWorldComplete();
}
} // namespace

Task<> WorldChoosePage::Show() { co_await YmUIDialogManager::ShowDialog<WorldChoosePage>(); }

void WorldChoosePage::Init(Node* node) {
    YmUIDialog::Init(node);
    m_PreCurrency.types = CurrencyType::NONE;
    auto blocks = std::make_shared<std::optional<TouchBlock>>(std::in_place);
    m_Blocks = blocks;
    WhileOpen(Subscription([blocks] { blocks->reset(); })); // may end after this page's own fields
}

void WorldChoosePage::Unblock() {
    if (auto blocks = m_Blocks.lock()) blocks->reset();
}

void WorldChoosePage::OnConfig() {
    YmUIDialog::OnConfig();
    OptionsShowAni = YmUIDialogOptionsAni::自定义动画;
}

Task<> WorldChoosePage::OnLoadRes(bool resume) {
    if (resume) co_return;
    auto& map = MapDataManager::Instance();
    for (MapWorld& world : map.WorldConfigs()) // stars and keys are counted by their levels
        if (world.IsWorldUnlocked()) co_await map.GetMapWorldInfo(world.world_id);
    if (Alive()) UpdateView();
}

void WorldChoosePage::UpdateView() {
    int number = 0;
    for (const MapWorld& world : MapDataManager::Instance().WorldConfigs()) {
        Node* node = m_Tiles->Find(std::to_string(++number));
        if (!node) continue;
        auto& tile = _items.emplace_back(node->GetOrAdd<WorldItem>());
        tile->SetData(world.world_id, WhileAlive(*this, [this](WorldItem& tapped) { OnWorldItemClicked(tapped); }));
        bool earned = !world.IsWorldUnlocked() && FollowsCompleteWorld(world) && world.IsOpened();
        if (earned) _worldItemNeedUnlock = tile;
        if (earned || world.IsWorldUnlocked()) _adjustPositionX = node->Size().x * (number - 1);
    }
    if (Node* more = m_Tiles->Find("new")) _items.emplace_back(more->GetOrAdd<WorldItem>());
}

void WorldChoosePage::OnShow() {
    bool comesIn = State() != YmUIDialogState::OnShowed; // else a message above it has closed
    BareDialog::OnShow();
    if (comesIn) YmKitchenSoundsManager::PlayM(Sound::WorldsTune);
}

void WorldChoosePage::OnAnimationIn() {
    _animator->Play("popup_fade_in");
    OnShowed();
}

void WorldChoosePage::OnShowed() {
    YmUIDialog::OnShowed();
    for (auto& tile : _items) tile->ShowInAnimation();
    if (Ref<WorldItem> tile = std::exchange(_worldItemNeedUnlock, nullptr)) {
        m_PageView->SetPosition(PagerAt(_adjustPositionX - tile->GetNode()->Size().x));
        Unlock(tile).Forget();
    } else {
        m_PageView->SetPosition(PagerAt(_adjustPositionX));
        Unblock();
    }
}

Task<> WorldChoosePage::Unlock(Ref<WorldItem> tile) {
    co_await m_PageView->MoveToPositionWithAction(PagerAt(_adjustPositionX));
    if (!Alive()) co_return;
    const MapWorld& world = *tile->Config;
    if (Booking::Give("new world", {.coins = world.coin, .world = world.world_id}, [&] { world.Unlock(); })) {
        YmKitchenSoundsManager::Play(Sound::NewWorld);
        co_await tile->ShowUnlockAnimation();
    }
    Unblock();
}

void WorldChoosePage::OnWorldItemClicked(WorldItem& tile) {
    const MapWorld& world = *tile.Config;
    if (!world.IsWorldUnlocked()) return FloatTips::ShowTips(FollowsCompleteWorld(world) ? NotOpenYet() : KeysMissing());
    GameMapScene::GotoWorldWorld(world.world_id);
}

void WorldChoosePage::OnClosed() {
    YmUIDialog::OnClosed();
    if (auto* bar = CurrencyBar::Instance()) bar->Show(CurrencyType::ALL);
    if (auto* map = GameMapScene::Instance()) map->PlayMusic();
}
