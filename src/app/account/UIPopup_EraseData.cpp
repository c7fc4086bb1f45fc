#include "app/account/UIPopup_EraseData.h"

#include "app/account/Patiently.h"
#include "app/realname/YmAgeSDK.h"
#include "engine/files/Settings.h"
#include "engine/frame/Frame.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "ui/messages/FloatTips.h"
#include "ui/messages/MessageTips.h"
#include "ui/words/TextId.h"
#include "userdata/analytics/ZRAPro_SGameEvent.h"
#include "userdata/cloud/YmRemoteStorage.h"

namespace {
const TextId WrongWord{9200068}, Erasing{9100092}, NotErased{9200070}, Title{9200067}, Erased{9200069}, Quit{9100004};

const std::string& Word() { return YmGameConfigManager::Instance().m_YmCGameCFG.eraseWord; }
} // namespace

void UIPopup_EraseData::OnShow() {
    YmUIDialog::OnShow();
    BalanceBar::ShowNothing();
    m_Ask->OnSetText(Word());
}

Task<> UIPopup_EraseData::OnConfirmClicked() {
    if (Word().empty() || _inputField->GetText() != Word()) {
        FloatTips::ShowTips(WrongWord());
        co_return;
    }
    const bool deleted = co_await Patiently(Erasing, YmRemoteStorage::Instance().DeleteRemoteData());
    if (deleted && EraseThisPhone()) MessageTips::ShowMessage(Title, Erased, Quit, 0, [](bool) { Frame::Quit(); });
    else FloatTips::ShowTips(NotErased());
}

bool UIPopup_EraseData::EraseThisPhone() {
    ZRAPro_SGameEvent::Instance().SendUserDeleteDataEvent();
    if (!YmRemoteStorage::Instance().ClearAllData()) return false;
    Settings::DeleteAllBut("host."); // where the servers are is none of the player's data
    if (YmGameConfigManager::Instance().IsIOSCN()) YmAgeSDK::Instance().ClearData();
    return true;
}
