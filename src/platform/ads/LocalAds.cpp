#include "platform/ads/LocalAds.h"

#include "engine/core/Service.h"
#include "engine/files/Json.h"
#include "engine/frame/Time.h"
#include "platform/ads/StandInAd.h"
#include "ui/messages/FloatTips.h"
#include "ui/words/TextId.h"

#include <nlohmann/json.hpp>

namespace {
const AssetKey screen("Assets/Phone/StandInAd.prefab");
const TextId NoVideoNow{9100025};
constexpr const char* Message = "HandleAdsResult";
constexpr double QuietSeconds = 5 * 60;
constexpr int InterstitialsADay = 3;

LocalPhone& Phone() { return LocalPhone::Instance(); }
Files::Path TodayFile() { return Files::DataFolder() / "ads.json"; }
// No script means the screen; a script with any other text, even an empty one, goes without it.
bool WantsScreen(const LocalPhone::Scripted& script) { return !script.given || script.text == "screen"; }
} // namespace

void LocalAds::Today::Describe(Fields& f) { f("day", &day), f("interstitials", &interstitials); }

void LocalAds::AddTo(LocalPhone& phone) {
    LocalAds* ads = &Instances::Of<LocalAds>();
    // The quiet time also runs from here, so an unscripted interstitial has to wait 300 seconds
    // after registration.
    ads->m_QuietSince = Time::RealSeconds();
    for (auto method : {"showBanner", "hideBanner", "setLevel", "hideInterstitial"})
        phone.Add(Class, method, [](auto&) { return PhoneValue(); });
    phone.Add(Class, "hasVideoAds", [ads](auto&) { return ads->HasVideo(); });
    phone.Add(Class, "hasInterstitial", [ads](auto&) { return ads->HasInterstitial(); });
    phone.Add(Class, "showVideoAds", [ads](auto&) { return ads->Show(Video, ads->HasVideo()), PhoneValue(); });
    phone.Add(Class, "showInterstitial", [ads](auto&) { return ads->Show(Interstitial, ads->HasInterstitial()), PhoneValue(); });
    phone.Add(Class, "onPrivacyAccepted", [ads](auto& loads) {
        // The order matters: the first value is for interstitials, the second for videos.
        ads->m_LoadsInterstitials = std::get<bool>(loads.at(0));
        ads->m_LoadsVideos = std::get<bool>(loads.at(1));
        if (ads->HasVideo()) Report(Video, "AdsLoaded");
        return PhoneValue();
    });
}

bool LocalAds::HasVideo() const { return m_LoadsVideos && Phone().IsNetworkReachable(); }

bool LocalAds::HasInterstitial() const {
    LocalPhone::Scripted script = Phone().ScriptOf(Interstitial.name);
    if (!m_LoadsInterstitials || !Phone().IsNetworkReachable() || (Time::Stepped() && !script.given)) return false;
    // Other scripts skip both limits. On the screen, 2 shown today and 299 seconds of quiet give
    // false, and one second later true; a third one shown ends it for the day.
    return !WantsScreen(script) || (Time::RealSeconds() - m_QuietSince >= QuietSeconds && ReadToday().interstitials < InterstitialsADay);
}

void LocalAds::Show(const Kind& kind, bool ready) {
    if (m_Showing) return; // its messages answer this request too
    LocalPhone::Scripted script = Phone().ScriptOf(kind.name);
    // Comes before the readiness check, so a silent script sends nothing even when no ad is ready.
    if (script.outcome == LocalPhone::Outcome::Silent) return;
    if (!ready || script.outcome == LocalPhone::Outcome::Failed) {
        if (kind.rewards) FloatTips::ShowTips(NoVideoNow()); // somebody has tapped for it
        return Report(kind, "AdsFailed", script.seconds);
    }
    if (WantsScreen(script)) return ShowScreen(kind).Forget();

    // For a video, "twice" sends expanded, rewarded, rewarded, collapsed, collapsed, while
    // "cancel" sends just expanded and collapsed. Any other text gives 0 as well and is sent
    // unchanged as the message.
    int watched = script.text.empty() ? 1 : script.text == "twice" ? 2 : 0;
    if (!watched && script.text != "cancel") return Phone().Send(Message, script.text, script.seconds);
    Report(kind, "AdsExpanded", script.seconds);
    for (int i = 0; kind.rewards && i < watched; ++i) Report(kind, "AdsRewarded", script.seconds);
    for (int i = 0; i < std::max(watched, 1); ++i) Report(kind, "AdsCollapsed", script.seconds);
}

Task<> LocalAds::ShowScreen(Kind kind) {
    // Set before the first wait, so that a second request made while the screen opens is dropped
    // by Show.
    m_Showing = true;
    Ref<StandInAd> ad = co_await PhoneScreen::Open<StandInAd>(screen);
    m_Showing = bool(ad);
    Report(kind, ad ? "AdsExpanded" : "AdsFailed");
    if (!ad) co_return;
    // Counted as soon as it has opened, so one closed early uses up the day's allowance too.
    if (!kind.rewards) {
        Today today = ReadToday();
        ++today.interstitials;
        Files::Replace(TodayFile(), WriteJsonText(today));
    }
    const bool watched = co_await ad->Play(kind.seconds, kind.rewards);
    // Cleared before the closing messages, so that a request following them isn't dropped. The
    // quiet time restarts after videos as well.
    m_Showing = false;
    m_QuietSince = Time::RealSeconds();
    if (watched && kind.rewards) Report(kind, "AdsRewarded");
    Report(kind, "AdsCollapsed");
}

void LocalAds::Report(const Kind& kind, const char* event, double seconds) {
    Json data{{"adType", kind.name}, {"adEvent", event}, {"adPlatform", "stand-in"}, {"adRevenue", 0.0}};
    Phone().Send(Message, JsonText(Json{{"data", data}}), seconds);
}

LocalAds::Today LocalAds::ReadToday() {
    Today stored, fresh{Time::Clock().Text("yyyyMMdd")};
    if (auto text = Files::Read(TodayFile()); text && IsJson(*text)) ReadJsonText(stored, *text, "ads.json");
    // A missing or unreadable file leaves the stored day empty, which never equals today, so the
    // count starts from 0 just as on a new day.
    return stored.day == fresh.day ? stored : fresh;
}
