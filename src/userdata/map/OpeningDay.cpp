#include "userdata/map/OpeningDay.h"

#include "platform/clock/YmTimeSystem.h"
#include "userdata/map/GUserMapData.h"

bool OpenIfDayHasCome(std::string_view day, int world, int kitchen) {
    if (!YmTimeSystem::IsNetworkTimeValid()) return false;
    if (!IsDay(day)) return true;
    std::optional<DateTime> midnight = DateTime::Parse(day, "yyyyMMdd");
    if (!midnight || YmTimeSystem::GetCurrentDateTime() <= *midnight) return false;
    GUserMapData::Instance().SetOpened(world, kitchen);
    return true;
}
