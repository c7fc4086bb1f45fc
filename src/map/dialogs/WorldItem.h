#pragma once
#include "engine/layout/Image.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "foundation/scene/YmAnimatorExt.h"
#include "ui/dialogs/Bound.h"
#include "ui/messages/FloatTips.h"
#include "ui/messages/MessageTips.h"
#include "ui/words/TextId.h"
#include "ui/words/YmUILangText.h"
#include "userdata/map/GUserMapData.h"
#include "userdata/map/MapDataManager.h"

// A floating island of the world page: a world with its stars or its lock, or the promise of more.
class WorldItem final : public Component, public Bound {
    COMPONENT(WorldItem)
public:
    const MapWorld* Config = nullptr; // none: worlds to come

    void SetData(int worldId, std::function<void(WorldItem&)> clickCallback) {
        Config = MapDataManager::Instance().GetWorld(worldId);
        _clickCallback = std::move(clickCallback);
        UpdateView();
    }

    void UpdateView() {
        if (!Config) return;
        Bind(*GetNode()); // it is filled before it is first seen
        bool unlocked = Config->IsWorldUnlocked();
        _title->OnSetLanCfgId(Config->name);
        worldIcon->m_Colour = unlocked ? Colour() : LockedTint;
        _lockAnimator->GetNode()->SetActive(!unlocked);
        _downloadNode->SetActive(false);
        _keyIcon->SetActive(!unlocked);
        starIcon->SetActive(unlocked);
        const int keysToIt = SavedMap().GetWorldCurrentKeyCount(Config->world_id - 1); // the world before it holds them
        _keyCountText->SetText(unlocked ? fmt::format("{}/{}", Config->GetCurrentStarCount(), StarsOfAWorld)
                                        : fmt::format("<color=red>{}</color>/{}", keysToIt, KeysOfAWorld));
    }

    void ShowInAnimation() { _animator->Play("world_in"); }
    Task<> ShowUnlockAnimation() { // the lock opens, and then it shows what is saved
        co_await YmAnimatorExt::PlayAsync(*_lockAnimator, "lock_open");
        if (Alive()) UpdateView();
    }
    Node* GetNameNode() const { return _title->GetNode(); }
    void SimulatedTouch() { OnItemClicked(); }

    // ---- for a world that has to be downloaded
    void UpdateRemotePackDownloadProgress(int percentage) {
        _downloadNode->SetActive(Config && Config->IsWorldUnlocked() && percentage != 100);
        _downloadProgressText->SetText(Percent(percentage));
    }
    static void OnShowPackDownloading() { OverlayMessageTips::ShowMessage(DownloadTitle, Downloading, Ok, 0); }
    static void OnShowDownloadTimeOut() { OverlayMessageTips::ShowMessage(TimeOutTitle, TimeOut, Ok, 0); }
    static void OnShowNetWorkNotReachable() { OverlayMessageTips::ShowMessage(OfflineTitle, Offline, Ok, 0); }

    void Awake() override { Bind(*GetNode()); }

private:
    static constexpr int StarsOfAWorld = 360, KeysOfAWorld = 120;
    static constexpr Colour LockedTint{0.7019608f, 0.7019608f, 0.7019608f, 1};
    static inline const TextId MoreToCome{9100071}, Ok{9100004}, Percent{9600006};
    static inline const TextId DownloadTitle{9100098}, Downloading{9100086}, TimeOutTitle{9100096}, TimeOut{9100097}, OfflineTitle{9100094},
        Offline{9100095};

    std::function<void(WorldItem&)> _clickCallback;

    Child<Animator> _animator{this, ""}, _lockAnimator{this, "world_icon/lock"};
    Child<Image> worldIcon{this, "world_icon"};
    Child<YmUILangText> _title{this, "world_icon/world_title/txt_name"};
    Child<Node> _keyIcon{this, "world_icon/key_bg/key"}, starIcon{this, "world_icon/key_bg/star"};
    Child<Node> _downloadNode{this, "world_icon/download"};
    Child<Text> _keyCountText{this, "world_icon/key_bg/txt"}, _downloadProgressText{this, "world_icon/download/Text"};
    Tap m_OnTap{this, "world_icon", &WorldItem::OnItemClicked};

    void OnItemClicked() {
        if (!Config) FloatTips::ShowTips(MoreToCome());
        else if (_clickCallback) _clickCallback(*this);
    }
};
