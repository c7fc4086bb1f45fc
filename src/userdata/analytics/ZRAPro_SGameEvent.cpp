#include "userdata/analytics/ZRAPro_SGameEvent.h"

#include "engine/core/Service.h"
#include "engine/files/Json.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "userdata/analytics/SGameLevelStats.h"
#include "userdata/player/GUserData.h"
#include "userdata/player/Progress.h"

#include <nlohmann/json.hpp>

ZRAParam& ZRAPro_SGameEvent::AddEnergy(ZRAParam& param) {
    auto& save = GUserData::Instance();
    return param.AddParam("current_energy", save.GetPurchaseuUlimitedThewStatus() ? 999 : save.GetIthewTimeSeconds() / 60);
}

// ---------------------------------------------------------------- levels

void ZRAPro_SGameEvent::SendEvent_LevelEnter() {
    ZRAParam param;
    if (param.ParseParamFight() && param.ParseParamFightLevelEnter()) Send("levelenter", AddEnergy(param));
}

void ZRAPro_SGameEvent::SendEvent_LevelResult(int status) {
    auto* level = Service<LevelReporter>::Get();
    auto facts = level ? level->Facts() : std::nullopt;
    if (!facts) return;
    std::string result = status == 2 ? "quit" : status == 1 ? "failed" : "success";
    ZRAParam param;
    if (param.ParseParamFight() && param.ParseParamFightLevelResult((facts->retries >= 1 ? "revive_" : "") + result))
        Send("levelresult", AddEnergy(param));
}

void ZRAPro_SGameEvent::SendEvent_LevelEnterWinningstreak(bool isWin) {
    using Stat = SGameLevelStats::Stat;
    auto& stats = SGameLevelStats::Instance();
    int next = stats.Get(Stat::连胜蛋糕活动连胜统计次数) + 1;
    int stage = std::clamp(stats.Get(Stat::连胜蛋糕活动连胜阶段数), 1, 2);
    stats.Add(Stat::当前连胜蛋糕活动阶段数A_次数B, stage, 1);

    ZRAParam param;
    param.ParseParamFight();
    param.AddParam("stage", stage);
    param.AddParam("level_event_count", std::to_string(stats.Get(Stat::当前连胜蛋糕活动阶段数A_次数B, false, stage)));
    param.AddParam("stage_level", next);
    auto* awards = isWin ? Service<WinStreakAwards>::Get() : nullptr;
    auto award = awards ? awards->GetAvailableAward(101) : std::nullopt;
    if (award && award->phase == stage && award->level == next) param.AddParam("stage_reward", award->description);
    Send("enter_winningstreak", param, ZRAParam::DefaultValues | ZRAParam::DebugMode);
}

// ---------------------------------------------------------------- others

void ZRAPro_SGameEvent::SendEvent_AdVideo(const std::string&) {
    Send("video_ad", ZRAParam().AddParam("event_page", "vadtask").AddParam("ads_status", "show_button"));
}
void ZRAPro_SGameEvent::SendEvent_InterstitialAd(const std::string& adPlatform) {
    Send("screcreen", ZRAParam().AddParam("ads_platform", adPlatform), ZRAParam::DefaultValues | ZRAParam::DebugMode);
}
void ZRAPro_SGameEvent::SendEvent_LifeErrorInfo(const std::string& message) {
    Send("life_error_info", ZRAParam().AddParam("error", message), ZRAParam::DefaultValues | ZRAParam::DebugMode);
}
void ZRAPro_SGameEvent::SendUserLogoutEvent() {
    ZRAParam param;
    Send("loginout", param, ZRAParam::DefaultValues);
}
void ZRAPro_SGameEvent::SendUserDeleteDataEvent() {
    ZRAParam param;
    Send("del_data", param, ZRAParam::DefaultValues);
}
void ZRAPro_SGameEvent::SendEvent_ATT(const std::string& page, const std::string& eventName) {
    Send("ios_att", ZRAParam().AddParam(page, eventName), ZRAParam::Nothing);
}

void ZRAPro_SGameEvent::SendUserEvent(ZRA_USER_EVENT kind, ZRAParam param) {
    std::string json = param.ToJsonString(ZRAParam::Nothing);
    auto& phone = YmBaseSDKManager::Instance();
    switch (kind) {
    case ZRA_USER_EVENT::USER_ADD: return phone.trackZRAUserAddEvent(json);
    case ZRA_USER_EVENT::USER_SET: return phone.trackZRAUserSetEvent(json);
    case ZRA_USER_EVENT::USER_SETONCE: return phone.trackZRAUserSetOnceEvent(json);
    }
}
void ZRAPro_SGameEvent::SendUserLoginEvent(const std::string& userId, const std::string& platform) {
    YmBaseSDKManager::Instance().SendUserLoginEvent(userId, platform);
}
void ZRAPro_SGameEvent::SendMessage(const std::string& event, const std::string& json) {
    YmBaseSDKManager::Instance().trackZRAEvent(event, json);
}

// ---------------------------------------------------------------- errors

void ZRAPro_SGameEvent::InitErrorMessageEvent() {
    YmDebug::SetOnOutputLog([](LogType type, const std::string& log) { Instance().ZRA_Report(type, log); });
}

void ZRAPro_SGameEvent::ZRA_Report(LogType type, const std::string& log) {
    if (log.empty() || !SendError.insert(log).second || (type != LogType::Error && type != LogType::Exception)) return;
    std::string param = ZRAParam().ToJsonString(ZRAParam::DefaultValues | ZRAParam::DebugMode);
    Json error = {{"et", NameOf(type)}, {"msg", log}, {"st", ""}, {"param", param}};
    SendMessage("error_info", JsonText(Json{{"error", error}}));
}
