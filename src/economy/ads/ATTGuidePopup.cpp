/*
 * Asks players on iOS to allow tracking and leads them to the system settings. NeedShowATTGuide
 * guards both ways in: Show opens the popup directly, while ShowAfterVideo first waits for a
 * suitable moment. Once shown, the popup stamps the time, which starts its rest. A tap on continue
 * saves the page it came from, and CheckLocalAttFlag later uses that to report a yes.
 */
#include "economy/ads/ATTGuidePopup.h"

#include "economy/calendar/PopupBase.h"
#include "economy/services/PlayNext.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "platform/clock/YmTimeSystem.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "ui/dialogs/Turn.h"
#include "ui/words/TextId.h"
#include "userdata/analytics/ZRAPro_SGameEvent.h"
#include "userdata/player/MainSave.h"
#include "userdata/saves/SavedStamp.h"

namespace {
constexpr const char* KEY_LAST_OPEN_SETTING_PAGE_SOURCE = "KEY_LAST_OPEN_SETTING_PAGE_SOURCE";
const SavedStamp LastShown("KEY_LAST_SHOW_ATTGUIDE_TIMESTAMP");
const TextId AfterVideoText{9100135}, NoVideoText{9100136};
constexpr std::int64_t Rest = 2 * YmTimeSystem::SecondsPerDay;

// Shared by all calls of ShowAfterVideo, so that several videos in a row leave one waiting call
// and not one popup each.
struct Waiting {
    bool afterVideo = false;
};

} // namespace

Task<> ATTGuidePopup::Show(std::string page) {
    auto configure = [&](ATTGuidePopup& popup) {
        popup._guidePage = page;
        popup.UpdateView();
    };
    if (NeedShowATTGuide()) co_await PopupBase::Through(co_await YmUIDialogManager::ShowDialog<ATTGuidePopup>(configure));
}

Task<> ATTGuidePopup::ShowAfterVideo() {
    // The flag is taken only when the guide is due; the other way round, a call that returns early
    // would leave it set and block later ones.
    if (!NeedShowATTGuide() || std::exchange(Instances::Of<Waiting>().afterVideo, true)) co_return;
    for (bool comes = false; !comes;) {
        co_await NextFrame(); // the reward is first
        // On a map that isn't there yet this holds the loop until a PlayNext service is
        // registered.
        co_await Until([] { return bool(Service<PlayNext>::Get()); });
        Turn turn;
        // If the turn doesn't come, the loop starts again with the next frame. If it does, turn
        // stays in scope until the popup is done, and Show checks once more whether the guide is
        // still due after the wait.
        if ((comes = co_await turn.Comes())) co_await Show(AfterVideo);
    }
    Instances::Of<Waiting>().afterVideo = false;
}

bool ATTGuidePopup::NeedShowATTGuide() {
    if (!YmGameConfigManager::Instance().IsIOS() || YmBaseSDKManager::Instance().IsIDFAAuthorized()) return false;
    return !LastShown.IsWithin(Rest);
}

void ATTGuidePopup::UpdateATTGuideTimeStamp() { LastShown.Set(); }

void ATTGuidePopup::CheckLocalAttFlag() {
    std::string page = MainSave().ReadString(KEY_LAST_OPEN_SETTING_PAGE_SOURCE);
    if (page.empty()) return;
    if (YmBaseSDKManager::Instance().IsIDFAAuthorized()) ZRAPro_SGameEvent::Instance().SendEvent_ATT(page, "get_idfa");
    // Cleared after a no as well, so one trip to the settings is reported at most once.
    MainSave().WriteString(KEY_LAST_OPEN_SETTING_PAGE_SOURCE, "");
}

void ATTGuidePopup::UpdateView() {
    bool watched = _guidePage == AfterVideo;
    _contentText->OnSetLanCfgId(watched ? AfterVideoText : NoVideoText);
    _guide1Role->SetActive(watched);
    _guide2Role->SetActive(!watched);
}

void ATTGuidePopup::OnShowed() {
    YmUIDialog::OnShowed();
    ZRAPro_SGameEvent::Instance().SendEvent_ATT(_guidePage, "show");
    // Counted from the moment the popup is seen, so closing it without a tap on continue starts
    // the two days too.
    UpdateATTGuideTimeStamp();
}

void ATTGuidePopup::OnContinueBtnClicked() {
    ZRAPro_SGameEvent::Instance().SendEvent_ATT(_guidePage, "click");
    YmBaseSDKManager::Instance().RequestATT();
    // Saved before the settings open, because the app may be ended while the player is there and a
    // member wouldn't outlast that.
    MainSave().WriteString(KEY_LAST_OPEN_SETTING_PAGE_SOURCE, _guidePage);
    YmBaseSDKManager::Instance().OpenIOSAppSettingPage();
    OnClose();
}
