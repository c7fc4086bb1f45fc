#include "economy/icons/RemotePackFloatItem.h"

#include "ui/messages/FloatTips.h"
#include "ui/messages/MessageTips.h"
#include "ui/words/TextId.h"

static const TextId EventIsOver{9303161}, Ok{9100004}, Percent{9600006};
static const TextId TimeOutTitle{9100096}, TimeOut{9100097}, DownloadingTitle{9100098}, Downloading{9100086};
static const TextId NoNetworkTitle{9100094}, NoNetwork{9100095};

void RemotePackFloatItem::Awake() {
    FloatItem::Awake();
    if (_progressText) _progressText->GetNode()->SetActive(false);
}

void RemotePackFloatItem::UpdateItem(PopupDataConfig& config) {
    FloatItem::UpdateItem(config);
    CheckRemoteResource();
}

void RemotePackFloatItem::OnButtonClicked() {
    if (_config && _config->IsAvailable()) return OnItemClicked();
    FloatTips::ShowTips(EventIsOver());
    PopupEntry::RebuildIcons();
}

void RemotePackFloatItem::OnCheckResourceSucceed() {
    if (_downloadNode) _downloadNode->SetActive(false);
}

void RemotePackFloatItem::UpdateDownloadProgress(const std::string&, int percentage) {
    if (!_progressText) return;
    _progressText->GetNode()->SetActive(true);
    _progressText->SetText(Percent(percentage));
}

void RemotePackFloatItem::OnShowDownloadTimeOut() { MessageTips::ShowMessage(TimeOutTitle, TimeOut, Ok, 0); }
void RemotePackFloatItem::OnShowPackDownloading() { MessageTips::ShowMessage(DownloadingTitle, Downloading, Ok, 0); }
void RemotePackFloatItem::OnShowNetWorkNotReachable() { MessageTips::ShowMessage(NoNetworkTitle, NoNetwork, Ok, 0); }
