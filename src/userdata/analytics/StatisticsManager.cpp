/*
 * Reports game events to the analytics services and keeps the event counts that trigger some of
 * them. SendEvent finds the event's row in the configuration table, drops repeats of
 * once-per-player events, and then picks the services by platform and by the ids the row fills in.
 * Marks and counts lie in the player's save database, so they outlast the run.
 */
#include "userdata/analytics/StatisticsManager.h"

#include "config/game/AddressableAssetManager.h"
#include "engine/core/Log.h"
#include "engine/files/Json.h"
#include "foundation/core/YmDebug.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "userdata/player/GUserData.h"

#include <nlohmann/json.hpp>

void StatisticsManager::SendEvent(Event event, const Parameters* parameters) {
    auto* table = AddressableAssetManager::Instance().GetAssets<CD19_Statistics>("CD19_Statistics");
    const CD19_Statistics* row = nullptr;
    if (table)
        for (auto& other : table->data)
            if (!row && other.event_description_enum == event) row = &other;
    if (!row) return Log::Info("找不到对应的事件配置!");

    const std::string& name = row->GetEventName();
    if (name.empty()) return;
    if (name[0] < '0' || name[0] > '9') return YmDebug::LogError("the event {} doesn't say whether it counts players", name);
    // The name's first character sets the rule: "1" sends once per save, any other digit sends
    // each time.
    if (name[0] == '1') { // it counts players: once for each
        YmKVDataBase& db = *GUserData::Instance().GetDataBase();
        std::string sent = "StatisticsPrefix_" + name;
        if (db.ReadBool(sent)) return;
        // Marked before sending, so a further call finds the mark and stops.
        db.WriteBool(sent, true);
    }

    auto& phone = YmBaseSDKManager::Instance();
    auto& config = YmGameConfigManager::Instance();
    // This build sends the event's id alone, without parameters, and none of the services below.
    if (config.IsAndroidCN()) return phone.sendEvent(row->GetEventID());
    Json json = Json::object();
    if (parameters)
        for (auto& [key, value] : *parameters) json[key] = value;
    // Without an event id neither of these two is called, even if the row has a Firebase id.
    if (!row->GetEventID().empty()) {
        phone.adjustTrack(row->GetEventID(), parameters ? JsonText(json) : "");
        if (!row->firebaseEventId.empty() && !config.IsIOS()) phone.trackFirebaseEvent(row->firebaseEventId);
    }
    if (config.IsIOSCN() && !row->gravityEngineId.empty()) phone.trackGravityEngineEvent(row->gravityEngineId);
    phone.sendEvent(name);
}

static std::string CountKey(StatisticsCountEventType type) { return fmt::format("StatisticsCountEvent_{}", int(type)); }
int StatisticsManager::GetEventCount(StatisticsCountEventType type) { return GUserData::Instance().GetDataBase()->ReadInt(CountKey(type)); }
void StatisticsManager::IncreaseEventCount(StatisticsCountEventType type, int change) {
    GUserData::Instance().GetDataBase()->WriteInt(CountKey(type), GetEventCount(type) + change);
}

const std::string& StatisticsManager::ZraText(int value) {
    // Filled on the first call that finds the table; as long as the map is empty, each call tries
    // again. For a repeated value the first row stays.
    if (m_ZraTexts.empty())
        if (auto* table = AddressableAssetManager::Instance().GetAssets<ZraProConfig>("ZraProConfig"))
            for (auto& row : table->data) m_ZraTexts.emplace(row.enumValue, row.param);
    // Static because a reference is returned, which must outlive the call.
    static const std::string none;
    auto found = m_ZraTexts.find(value);
    return found == m_ZraTexts.end() ? none : found->second;
}

void StatisticsTrigger::TriggerItemUse(int count) {
    if (count < 1) return;
    auto& statistics = StatisticsManager::Instance();
    statistics.IncreaseEventCount(StatisticsCountEventType::累计使用道具次数, count);
    // Compares with a threshold, not with 50 exactly, since one call can jump past it: 48 and 3
    // make 51. From then on each use sends again, and only a name beginning with "1" makes
    // SendEvent drop the repeats.
    if (statistics.GetEventCount(StatisticsCountEventType::累计使用道具次数) > 49)
        StatisticsManager::Send(StatisticsManager::Event::累计使用50次道具用户);
}
