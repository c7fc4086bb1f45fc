#pragma once
#include "app/account/Patiently.h"
#include "app/realname/YmAgeSDK.h"
#include "engine/files/Settings.h"
#include "engine/frame/Frame.h"
#include "engine/text/TextBox.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "ui/dialogs/BareDialog.h"
#include "ui/messages/FloatTips.h"
#include "ui/messages/MessageTips.h"
#include "ui/words/TextId.h"
#include "ui/words/YmUILangText.h"
#include "userdata/analytics/ZRAPro_SGameEvent.h"
#include "userdata/cloud/YmRemoteStorage.h"

// Erases all that the player has, in the cloud and then on this phone, and ends the game. A typed word guards it.
class UIPopup_EraseData final : public BareDialog {
    DIALOG(UIPopup_EraseData, "Assets/Kitchen/UI_Pub/Prefab/setting/popup_EraseData.prefab")
public:
    void OnShow() override {
        BareDialog::OnShow();
        m_Ask->OnSetText(Word());
    }

private:
    static inline const TextId WrongWord{9200068}, Erasing{9100092}, NotErased{9200070}, Title{9200067}, Erased{9200069}, Quit{9100004};
    static const std::string& Word() { return YmGameConfigManager::Instance().m_YmCGameCFG.eraseWord; }

    Child<TextBox> _inputField{this, "Bg/input"};
    Child<YmUILangText> m_Ask{this, "Bg/ask"};
    Tap m_OnConfirm{this, "Bg/btn_erase", &UIPopup_EraseData::OnConfirmClicked};
    Tap m_OnClose{this, "Bg/btn_close", &UIPopup_EraseData::OnCloseBtnClicked};

    Task<> OnConfirmClicked() {
        if (Word().empty() || _inputField->GetText() != Word()) {
            FloatTips::ShowTips(WrongWord());
            co_return;
        }
        const bool deleted = co_await Patiently(Erasing, YmRemoteStorage::Instance().DeleteRemoteData());
        if (deleted && EraseThisPhone()) MessageTips::ShowMessage(Title, Erased, Quit, 0, [](bool) { Frame::Quit(); });
        else FloatTips::ShowTips(NotErased());
    }

    static bool EraseThisPhone() {
        ZRAPro_SGameEvent::Instance().SendUserDeleteDataEvent();
        if (!YmRemoteStorage::Instance().ClearAllData()) return false;
        Settings::DeleteAllBut("host."); // where the servers are is none of the player's data
        if (YmGameConfigManager::Instance().IsIOSCN()) YmAgeSDK::Instance().ClearData();
        return true;
    }
};
