#include "map/dialogs/WorldItem.h"

#include "foundation/scene/YmAnimatorExt.h"
#include "ui/messages/FloatTips.h"
#include "ui/messages/MessageTips.h"
#include "ui/words/TextId.h"
#include "userdata/map/MapDataManager.h"

namespace {
constexpr int StarsOfAWorld = 360, KeysOfAWorld = 120;
constexpr Colour LockedTint{0.7019608f, 0.7019608f, 0.7019608f, 1};
const TextId MoreToCome{9100071}, Ok{9100004}, Percent{9600006};
const TextId DownloadTitle{9100098}, Downloading{9100086}, TimeOutTitle{9100096}, TimeOut{9100097}, OfflineTitle{9100094}, Offline{9100095};
} // namespace

void WorldItem::SetData(int worldId, std::function<void(WorldItem&)> clickCallback) {
    Config = MapDataManager::Instance().GetWorld(worldId);
    _clickCallback = std::move(clickCallback);
    UpdateView();
}

void WorldItem::UpdateView() {
    if (!Config) return;
    Bind(*GetNode()); // it is filled before it is first seen
    bool unlocked = Config->IsWorldUnlocked();
    _title->OnSetLanCfgId(Config->name);
    worldIcon->m_Colour = unlocked ? Colour() : LockedTint;
    _lockAnimator->GetNode()->SetActive(!unlocked);
    _downloadNode->SetActive(false);
    _keyIcon->SetActive(!unlocked);
    starIcon->SetActive(unlocked);
    _keyCountText->SetText(unlocked ? fmt::format("{}/{}", Config->GetCurrentStarCount(), StarsOfAWorld)
                                    : fmt::format("<color=red>{}</color>/{}", Config->GetCurrentKeyCount(), KeysOfAWorld));
}

Task<> WorldItem::ShowUnlockAnimation() {
    co_await YmAnimatorExt::PlayAsync(*_lockAnimator, "lock_open");
    if (Alive()) UpdateView();
}

void WorldItem::OnItemClicked() {
    if (!Config) FloatTips::ShowTips(MoreToCome());
    else if (_clickCallback) _clickCallback(*this);
}

void WorldItem::UpdateRemotePackDownloadProgress(int percentage) {
    _downloadNode->SetActive(Config && Config->IsWorldUnlocked() && percentage != 100);
    _downloadProgressText->SetText(Percent(percentage));
}

void WorldItem::OnShowPackDownloading() { OverlayMessageTips::ShowMessage(DownloadTitle, Downloading, Ok, 0); }
void WorldItem::OnShowDownloadTimeOut() { OverlayMessageTips::ShowMessage(TimeOutTitle, TimeOut, Ok, 0); }
void WorldItem::OnShowNetWorkNotReachable() { OverlayMessageTips::ShowMessage(OfflineTitle, Offline, Ok, 0); }
