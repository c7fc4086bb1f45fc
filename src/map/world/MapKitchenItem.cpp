#include "map/world/MapKitchenItem.h"

#include "levelflow/UpgradeEntry.h"
#include "map/dialogs/KitchenUnlockDialog.h"
#include "map/upgrade/Ym_Popup_Upgrade.h"
#include "map/world/GameMapScene.h"
#include "map/world/MapStageGiftBox.h"
#include "ui/messages/FloatTips.h"
#include "ui/words/TextId.h"
#include "ui/words/YmLanguageManager.h"
#include "userdata/map/MapDataManager.h"

namespace {

const TextId ComingSoon{9120025};

struct Keys {
    int owned, needed;
};
Keys KeysFor(const MapKitchen& kitchen) {
    MapWorld& world = *MapDataManager::Instance().GetWorld(kitchen.world);
    return {world.GetCurrentKeyCount(), world.GetTotalKeyCountBeforeKitchen(kitchen.kitchen)};
}

} // namespace

void MapKitchenItem::Awake() {
    Bind(*GetNode());
    _btnKitchen->m_TouchedCallback = [this] { OnKitchenBtnClicked(); };
    _btnUpgrade->m_TouchedCallback = [this] { OnUpgradeBtnClicked(); };
}

void MapKitchenItem::SetKitchenConfig(const MapKitchen& kitchen) {
    _kitchenConfig = &kitchen;
    UpdateView();
}

void MapKitchenItem::UpdateView() {
    if (!_kitchenConfig) return;
    GetNode()->SetActive(true);
    const bool unlocked = _kitchenConfig->IsUnlocked(), chinese = YmLanguageManager::Instance().IsChinese();
    _btnUpgrade->GetNode()->SetActive(unlocked);
    _btnKitchen->GetNode()->SetActive(!unlocked);
    for (Node* words : {titleCN.Get(), upgradeCN.Get(), fullCN.Get()}) words->SetActive(chinese);
    for (Node* words : {titleEN.Get(), upgradeEN.Get(), fullEN.Get()}) words->SetActive(!chinese);
    _upgradeContent->SetActive(UpgradeEntry::IsKnown());
    _fullContent->SetActive(false);

    auto [owned, needed] = KeysFor(*_kitchenConfig);
    _text->m_Text = fmt::format("{}/{}", owned, needed);
    for (Node* count : {_text->GetNode(), keyBg.Get()}) count->SetActive(_kitchenConfig->kitchen != 1);
}

void MapKitchenItem::OnKitchenBtnClicked() {
    if (!_kitchenConfig) return;
    if (!_kitchenConfig->IsKitchenOpened()) {
        if (_kitchenConfig->InAvailableDate()) KitchenUnlockDialog::Show(nullptr).Forget();
        else FloatTips::ShowTips(ComingSoon());
    } else if (auto [owned, needed] = KeysFor(*_kitchenConfig); owned < needed) {
        KitchenUnlockDialog::Show(_kitchenConfig).Forget();
    } else if (MapStageGiftBox* box = GetNode()->FindUp<GameMapScene>()->StageGiftBox()) {
        box->OnItemTouched(); // the last box before it opens it
    }
}

void MapKitchenItem::OnUpgradeBtnClicked() {
    if (_kitchenConfig && UpgradeEntry::IsKnown()) Ym_Popup_Upgrade::ShowFromMap(_kitchenConfig->world, _kitchenConfig->kitchen).Forget();
}

void MapKitchenItem_Closed::Awake() {
    GetNode()->GetOrAdd<MapTouchAbleGameObject>()->m_TouchedCallback = [this] { OnKitchenBtnClicked(); };
}

void MapKitchenItem_Closed::OnKitchenBtnClicked() { KitchenUnlockDialog::Show(nullptr).Forget(); }
