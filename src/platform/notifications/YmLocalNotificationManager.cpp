#include "platform/notifications/YmLocalNotificationManager.h"

#include "config/game/AddressableAssetManager.h"
#include "engine/frame/Time.h"
#include "foundation/core/YmDebug.h"
#include "platform/phone/SDKMessageHandler.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "ui/words/YmLanguageManager.h"

#include <charconv>

namespace {
using Kind = Enum_NotificationConfig_NoticeType;
constexpr int DailyDays = 7, Recalls = 10;

struct Candidate {
    DateTime target;
    std::optional<int> index; // within a series
};

std::vector<Candidate> CandidatesOf(const NotificationConfig& row, DateTime now) {
    DateTime today = now.Date().AddHours(row.hourOfDay);
    std::vector<Candidate> all;
    switch (row.NoticeType_enum) {
    case Kind::日常通知:
        for (int i = 0; i < DailyDays; ++i)
            if (today.AddDays(i).Date() != now.Date()) all.push_back({today.AddDays(i), i}); // who plays today needs no reminder
        break;
    case Kind::活动通知1:
    case Kind::活动通知2: all.push_back({today.AddDays((row.weekday - now.DayOfWeek() + 7) % 7), std::nullopt}); break;
    case Kind::召回通知:
        for (int i = 0; i < Recalls; ++i) all.push_back({today.AddHours(row.startTime + i * row.interval), i});
        break;
    }
    return all;
}

std::string_view LogNameOf(Kind kind) { return kind == Kind::活动通知1 || kind == Kind::活动通知2 ? "活动餐厅" : NameOf(kind); }
std::string SpanText(TimeSpan span) {
    return fmt::format("{}.{:02}:{:02}:{:02}", span.Days(), span.Hours(), span.Minutes(), span.Seconds());
}
} // namespace

void YmLocalNotificationManager::Init() {
    SDKMessageHandler::Instance().On("HandleNotificationTriggered", [this](const std::string&) { OnNotificationTriggered(); });
}

std::span<const NotificationConfig> YmLocalNotificationManager::NotificationConfigs() {
    auto* table = AddressableAssetManager::Instance().GetAssets<NotificationConfig>("NotificationConfig");
    return table ? table->data : std::span<const NotificationConfig>();
}

Task<> YmLocalNotificationManager::ScheduleNotifications(bool isDebugMode) {
    auto& phone = YmBaseSDKManager::Instance();
    const bool allowed = (co_await phone.RequestNotificationAuthorization()).success;
    YmDebug::Log("PomeluneNotification----->Authorization complete  [{}]", allowed ? "True" : "False");
    if (!allowed || !ParseAvailableNotificationData(isDebugMode)) co_return;
    phone.RemoveAllPendingNotifications();
    for (auto& data : _nativeNotificationDatas) {
        YmDebug::Log("PomeluneNotification--->添加通知：identifier{}", data.identifier);
        phone.AddNotification(data.identifier, data.title, data.body, data.gropName, data.interval, data.repeats);
    }
}

void YmLocalNotificationManager::OnNotificationTriggered() {
    YmDebug::Log("PomeluneNotification--->重新创建通知------->");
    _nativeNotificationDatas.clear();
    ScheduleNotifications(false).Forget();
}

bool YmLocalNotificationManager::ParseAvailableNotificationData(bool isDebugMode) {
    YmDebug::Log("PomeluneNotification----->being ParseAvailableNotificationData");
    _nativeNotificationDatas.clear();
    DateTime now = Time::Clock();
    for (auto& row : NotificationConfigs()) {
        YmDebug::Log("PomeluneNotification----->NotificationConfigs--->{}", row.id);
        std::string record = YmBaseSDKManager::Instance().GetTimeToLaunchViaNotification(std::string(NameOf(row.NoticeType_enum)));
        std::int64_t lastLaunch = 0;
        auto [end, error] = std::from_chars(record.data(), record.data() + record.size(), lastLaunch);
        if (error != std::errc() || end != record.data() + record.size()) {
            YmDebug::LogError("PomeluneNotification: the time of the last launch is no number: \"{}\"", record);
            return false;
        }
        constexpr double farthest = 1e11; // seconds that a span can hold with ease
        AddRemindersOf(row, now, TimeSpan::Seconds(std::clamp(double(lastLaunch), -farthest, farthest)), isDebugMode);
    }
    YmDebug::Log("PomeluneNotification----->end ParseAvailableNotificationData");
    return true;
}

void YmLocalNotificationManager::AddRemindersOf(const NotificationConfig& row, DateTime now, TimeSpan lastLaunch, bool isDebugMode) {
    auto& words = YmLanguageManager::Instance();
    for (auto& [target, index] : CandidatesOf(row, now)) {
        TimeSpan since1970 = target - DateTime(1970, 1, 1);
        YmDebug::Log("PomeluneNotification {} targetDateSpan--->{}", LogNameOf(row.NoticeType_enum), SpanText(since1970));
        YmDebug::Log("PomeluneNotification {} groupTriggerDate--->{}", LogNameOf(row.NoticeType_enum), SpanText(lastLaunch));
        if (target <= now) {
            YmDebug::Log("PomeluneNotification--->当前时间在目标时间之后,跳过通知{}", row.id);
        } else if ((since1970 - lastLaunch).TotalHours() <= row.interval) {
            YmDebug::Log("PomeluneNotification--->CD时间未到,跳过通知{}", row.id);
        } else {
            bool hurried = isDebugMode && row.NoticeType_enum == Kind::日常通知;
            YmDebug::Log("PomeluneNotification--->添加本地通知数据------->{}", row.id);
            _nativeNotificationDatas.push_back({
                .identifier = index ? fmt::format("Pomelune_{}_{}", row.id, *index) : fmt::format("Pomelune_{}", row.id),
                .title = words.GetLanString(row.title),
                .gropName = std::string(NameOf(row.NoticeType_enum)),
                .body = words.GetLanString(row.body),
                .interval = hurried ? (*index + 1) * 60
                                    : std::int64_t((target.ToUtc() - now.ToUtc()).TotalSeconds()), // summer time may begin before
            });
        }
    }
}
