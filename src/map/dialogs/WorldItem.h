#pragma once
#include "engine/layout/Image.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "ui/dialogs/Bound.h"
#include "ui/words/YmUILangText.h"

struct MapWorld;

// A floating island of the world page: a world with its stars or its lock, or the promise of more.
class WorldItem final : public Component, public Bound {
    COMPONENT(WorldItem)
public:
    const MapWorld* Config = nullptr; // none: worlds to come

    void SetData(int worldId, std::function<void(WorldItem&)> clickCallback);
    void UpdateView();
    void ShowInAnimation() { _animator->Play("world_in"); }
    Task<> ShowUnlockAnimation(); // the lock opens, and then it shows what is saved
    Node* GetNameNode() const { return _title->GetNode(); }
    void SimulatedTouch() { OnItemClicked(); }

    // ---- for a world that has to be downloaded
    void UpdateRemotePackDownloadProgress(int percentage);
    static void OnShowPackDownloading();
    static void OnShowDownloadTimeOut();
    static void OnShowNetWorkNotReachable();

    void Awake() override { Bind(*GetNode()); }

private:
    std::function<void(WorldItem&)> _clickCallback;

    Child<Animator> _animator{this, ""}, _lockAnimator{this, "world_icon/lock"};
    Child<Image> worldIcon{this, "world_icon"};
    Child<YmUILangText> _title{this, "world_icon/world_title/txt_name"};
    Child<Node> _keyIcon{this, "world_icon/key_bg/key"}, starIcon{this, "world_icon/key_bg/star"};
    Child<Node> _downloadNode{this, "world_icon/download"};
    Child<Text> _keyCountText{this, "world_icon/key_bg/txt"}, _downloadProgressText{this, "world_icon/download/Text"};
    Tap m_OnTap{this, "world_icon", &WorldItem::OnItemClicked};

    void OnItemClicked();
};
