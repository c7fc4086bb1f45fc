/*
 * Links the age check of YmAgeSDK to the game's dialogs: it starts the SDK, turns its events into
 * notices, and reports how a verification ended. While EventMessageIsDirty is set, events are
 * dropped; ShowValidateResultPopoup clears it, so later events get through again.
 */
#include "app/realname/AuthenticationManager.h"

#include "app/realname/AuthenticationNocticePopup.h"
#include "app/realname/AuthenticationPopup.h"
#include "engine/frame/Frame.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "ui/messages/MessagePopup.h"
#include "userdata/analytics/ZRAPro_SGameEvent.h"
#include "userdata/start/BootMoment.h"

using enum EventMessage;
using Notice = AuthenticationNocticePopup;

// On other channels this start-up step leaves the RealNameCheck service unset.
static const BootMoment start(BootMoment::ConsentChecked, [] {
    if (YmBaseSDKManager::Instance().getChannelName() == "hykb") AuthenticationManager::Instance().Init();
});

void AuthenticationManager::Init() {
    Service<RealNameCheck>::Set(this);
    YmAgeSDK::Instance().Init([this](EventMessage msg) { OnCertificationEvent(msg); },
                              {.AppId = YmGameConfigManager::Instance().m_YmCGameCFG.appId});
}

void AuthenticationManager::OnCertificationEvent(EventMessage msg) {
    if (EventMessageIsDirty) return;
    if (msg == 网络错误) MessagePopup::ShowMessage("实名认证网络连接失败，请检查您的网络是否通畅。", {}, true);
    // The network message comes before this test, so it is shown even over an open verification
    // dialog; the notices below are held back.
    if (YmUIDialogManager::GetDialog<AuthenticationPopup>()) return;
    if (msg == 显示认证窗口 && !IsValidate()) Notice::ShowNotice(Notice::MustVerify);
    if (msg == 未成年人非游戏时间) Notice::ShowNotice(Notice::Minor);
}

void AuthenticationManager::ShowCertification() {
    if (!IsValidate()) AuthenticationPopup::ShowAuthentication();
}

void AuthenticationManager::ShowValidateResultPopoup(EventMessage msg) {
    EventMessageIsDirty = false;
    if (msg == 认证成功) {
        const auto& check = YmAgeSDK::Instance();
        if (check.GetUserState() == AgeState::成年) MessagePopup::ShowMessage("认证成功!");
        else if (check.GetUserState() != AgeState::未认证)
            Notice::ShowNotice(check.CheckPlayedTime() ? Notice::MinorInTime : Notice::Minor);
        return;
    }
    MessagePopup::ShowMessage("认证失败，请检查信息是否正确");
    // The player reads the same message for every failure. The event tells a failed check from a
    // network error, and is sent for those two only, where IsIOSCN holds.
    if (!YmGameConfigManager::Instance().IsIOSCN() || (msg != 认证失败 && msg != 网络错误)) return;
    ZRAPro_SGameEvent::Instance().SendEventWithEventIdAndParam(
        "real_name_authentication",
        ZRAParam().AddParam("fcm_sdk_version", "1.0").AddParam("error", msg == 认证失败 ? "认证失败" : "认证失败_网络错误"));
}

void AuthenticationManager::QuitGame() { Frame::Quit(); }
