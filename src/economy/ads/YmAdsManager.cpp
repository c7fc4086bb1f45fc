#include "economy/ads/YmAdsManager.h"

#include "engine/core/Log.h"
#include "engine/files/Json.h"
#include "platform/ads/LocalAds.h"
#include "platform/phone/SDKMessageHandler.h"
#include "ui/sound/YmKitchenSoundsManager.h"

#include <nlohmann/json.hpp>

namespace {
constexpr int SettleMs = 100; // until the game has the screen back
constexpr int FullVolume = 100;

struct AdsEventData {
    std::string adType, adEvent, adPlatform;
    double adRevenue = 0;
    void Describe(Fields& f) { f("adType", &adType), f("adEvent", &adEvent), f("adPlatform", &adPlatform), f("adRevenue", &adRevenue); }
};

template <class Enum>
Enum Meaning(std::string_view word, std::initializer_list<std::pair<std::string_view, Enum>> words, Enum otherwise) {
    auto found = std::ranges::find(words, word, &std::pair<std::string_view, Enum>::first);
    return found == words.end() ? otherwise : found->second;
}
} // namespace

YmAdsManager::YmAdsManager() : JavaAdsInstance(LocalAds::Class) {
    SDKMessageHandler::Instance().On("HandleAdsResult", [this](const std::string& message) { HandleAdsResult(message); });
}

YmAdsType YmAdsManager::YmAdsTypeFromString(std::string_view typeValue) {
    using enum YmAdsType;
    Log::Info("YmAdsManager:YmAdsTypeFromString typeValue:{}", typeValue);
    return Meaning(typeValue,
                   {{"interstitial", INTERSTITIAL}, {"video", VIDEO}, {"reward", VIDEO}, {"native", NATIVE}, {"drawfeed", DRAWFEED}},
                   BANNER);
}

YmAdsEventType YmAdsManager::YmAdsEventTypeFromString(std::string_view typeValue) {
    using enum YmAdsEventType;
    Log::Info("YmAdsManager:YmAdsEventTypeFromString typeValue:{}", typeValue);
    return Meaning(typeValue,
                   {{"AdsLoaded", AD_LOAD},
                    {"AdsClicked", AD_CLICK},
                    {"AdsFailed", AD_FAILED},
                    {"AdsExpanded", AD_SHOW},
                    {"AdsCollapsed", AD_CLOSE},
                    {"AdsRewarded", AD_REWARD}},
                   AD_UNKNOW);
}

void YmAdsManager::HandleAdsResult(const std::string& message) {
    Log::Info("HandleAdsResult {}", message);
    Json json = Json::parse(message, nullptr, false);
    if (json.contains("data")) OnNativeAdsEvent(JsonText(json["data"])).Forget();
    else Log::Error("the phone's message about an ad has no data: {}", message);
}

Task<> YmAdsManager::OnNativeAdsEvent(std::string data) {
    co_await Milliseconds(SettleMs);
    AdsEventData said;
    if (!ReadJsonText(said, data, "HandleAdsResult")) co_return;
    AdsEvent event{YmAdsTypeFromString(said.adType), YmAdsEventTypeFromString(said.adEvent), said.adPlatform, said.adRevenue};
    if (event.eventType == YmAdsEventType::AD_CLOSE) YmKitchenSoundsManager::Instance().SetSoundVolume(FullVolume);
    AdsDelegate.Call(event);
}
