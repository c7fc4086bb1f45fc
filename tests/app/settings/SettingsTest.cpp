#include "app/services/AccountPages.h"
#include "app/settings/UIPopup_About.h"
#include "app/settings/UIPopup_Setting.h"
#include "engine/files/Settings.h"
#include "engine/text/Text.h"
#include "map/OnTheMap.h"
#include "ui/messages/MessageTips.h"

namespace {

// What no player can reach today, and what needs a host.
class SettingsTest : public OnTheMap, AccountPages {
protected:
    bool signedIn = false;
    AccountPages::Done connected, synced;

    SettingsTest() { Service<AccountPages>::Set(this); }
    template <class Dialog>
    static void Press(std::string_view path) {
        YmUIDialogManager::GetDialog<Dialog>()->Find(path)->template Get<YmUIButton>()->OnTouchedCallBack();
        Frame::For(2);
    }
    static std::string Words(std::string_view path) {
        return YmUIDialogManager::GetDialog<UIPopup_Setting>()->Find(path)->Get<Text>()->m_Text;
    }

    void ShowConnect(AccountPages::Done first, AccountPages::Done second) override { connected = first, synced = second; }
    std::string UserId() override { return signedIn ? "chef-7" : ""; }
    bool IsSignedIn() override { return signedIn; }
    Task<bool> SignOut() override {
        signedIn = false;
        co_return true;
    }
    void ShowEraseData() override {}
    void ShowChooseIcon() override {}
};

TEST_F(SettingsTest, SigningInAndOut) {
    Open();
    UIPopup_Setting::Show().Forget();
    Frame::For(1);
    Press<UIPopup_Setting>("Bg/setting/content/btn_signin");
    signedIn = true;
    connected();
    EXPECT_EQ(Words("Bg/setting/others/userid"), "chef-7");

    Press<UIPopup_Setting>("Bg/setting/content/btn_signin");
    Press<MessageTips>("Bg/buttons/btn_confirm");
    EXPECT_EQ(Words("Bg/setting/others/userid"), "");

    Ref<GameMapScene> before(&Shown());
    synced();
    Frame::For(4);
    EXPECT_FALSE(before || IsOpen<UIPopup_Setting>());
}

TEST_F(SettingsTest, LinksLeadToTheHost) {
    Settings::Set("host.site", "https://example.org");
    UIPopup_About::Show().Forget();
    Frame::For(1);
    for (std::string link : {"protocol", "kidsprivacy"}) Press<UIPopup_About>("Bg/content/links/btn_" + link);
    EXPECT_EQ(Told("showWebsite"), "https://example.org/privacy/cn/userprotocol.html\nhttps://example.org/privacy/cn/kids_privacy.html\n");
}

} // namespace
