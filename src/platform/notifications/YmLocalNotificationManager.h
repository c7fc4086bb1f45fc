#pragma once
#include "config/game/NotificationConfig.h"
#include "engine/frame/DateTime.h"
#include "engine/frame/Task.h"
#include "foundation/core/YmSingleton.h"

#include <span>

// Turns the table "NotificationConfig" into reminders that the phone shows while the game is closed.
// Each pass replaces all that are pending. Times are the phone's own, as it is the phone that rings.
class YmLocalNotificationManager final : public SingleTon<YmLocalNotificationManager> {
public:
    struct NativeNotificationData {
        std::string identifier, title, gropName, body;
        std::int64_t interval = 0; // seconds from now
        bool repeats = false;
    };

    static std::span<const NotificationConfig> NotificationConfigs();
    Task<> ScheduleNotifications(bool isDebugMode); // once the player allows it; in debug mode the daily ones come within minutes
    void OnNotificationTriggered();

private:
    std::vector<NativeNotificationData> _nativeNotificationDatas;

    void Init() override;
    bool ParseAvailableNotificationData(bool isDebugMode); // false when the phone's record of launches makes no sense
    void AddRemindersOf(const NotificationConfig& row, DateTime now, TimeSpan lastLaunch, bool isDebugMode);
};
