#include "app/account/UIPopup_Connect.h"

#include "app/account/Patiently.h"
#include "app/account/UIPopup_AccountSync.h"
#include "ui/messages/MessageTips.h"
#include "ui/words/TextId.h"

static const TextId Connecting{9200025}, Notice{9100053}, Close{9100004}, FacebookFailed{9200031}, AppleFailed{9200030}, NoCloud{9609514};

void UIPopup_Connect::Show(Done connected, Done synced) {
    YmUIDialogManager::ShowDialog<UIPopup_Connect>([=](UIPopup_Connect& popup) {
        popup.m_ConnectSuccessCallback = connected;
        popup.m_SyncSuccessCallback = synced;
    }).Forget();
}

Task<> UIPopup_Connect::SignIn(YmAccount::Network network) {
    const YmAccount::Sync sync = co_await Patiently(Connecting, Connect(network));
    if (!m_Bound) {
        MessageTips::ShowMessage(Notice, network == YmAccount::Network::Apple ? AppleFailed : FacebookFailed, Close, 0);
        co_return;
    }

    if (Alive()) OnClose(std::exchange(m_ConnectSuccessCallback, nullptr));
    UIPopup_AccountSync::Settle(sync, m_SyncSuccessCallback);
    if (sync.state == YmAccount::Sync::Failed) MessageTips::ShowMessage(Notice, NoCloud, Close, 0);
}

Task<YmAccount::Sync> UIPopup_Connect::Connect(YmAccount::Network network) {
    m_Bound = co_await YmAccount::Instance().Login(network);
    co_return m_Bound ? co_await YmAccount::Instance().CheckStorageSync() : YmAccount::Sync();
}
