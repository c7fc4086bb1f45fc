/*
 * Fills the key button with the owned and needed counts, and on a tap closes before the map seeks
 * a level.
 */
#include "map/dialogs/KeysDialog.h"

#include "map/world/GameMapScene.h"

bool KeysDialog::ShowKeys(int owned, int needed) {
    _btnCollect->SetActive(owned < needed);
    _keyNumberText->SetText(fmt::format("<color=red>{}</color>/{}", owned, needed));
    return owned >= needed;
}

void KeysDialog::OnCollectBtnClicked() {
    OnClose();
    if (auto* map = GameMapScene::Instance()) map->LocateToBlueLevel(true, true);
}
