#pragma once
#include "economy/icons/FloatItem.h"

// The icon of an event whose content is a pack of its own. Tapped after the event's end, it says so and leaves.
class RemotePackFloatItem : public FloatItem {
    COMPONENT(RemotePackFloatItem)
public:
    void Awake() override;
    void UpdateItem(PopupDataConfig& config) override;
    void OnButtonClicked() override;

    virtual void UpdateDownloadProgress(const std::string& packName, int percentage);
    virtual void OnShowDownloadTimeOut();
    void OnShowPackDownloading();
    void OnShowNetWorkNotReachable();

protected:
    Child<Node> _downloadNode{this, "bg/download", MayMiss};
    Child<Text> _progressText{this, "bg/progress", MayMiss};

    virtual void OnItemClicked() { FloatItem::OnButtonClicked(); } // while it runs
    virtual void CheckRemoteResource() { OnCheckResourceSucceed(); }
    virtual void OnCheckResourceSucceed();
};
