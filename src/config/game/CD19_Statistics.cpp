#include "config/game/CD19_Statistics.h"

#include "foundation/tables/YmGameConfigManager.h"

const std::string& CD19_Statistics::GetEventID() const {
    switch (YmGameConfigManager::Instance().Channel()) {
    case YmCGameCFG::CHANNEL::Ym_GOOGLEPLAY:
    case YmCGameCFG::CHANNEL::Ym_GOOGLEPLAY_PAD: return oversea_android_event_id;
    case YmCGameCFG::CHANNEL::Ym_IOS: return oversea_ios_event_id;
    case YmCGameCFG::CHANNEL::Ym_IOS_CN: return cn_ios_event_id;
    default: return cn_android_event_id;
    }
}

const std::string& CD19_Statistics::GetEventName() const {
    switch (YmGameConfigManager::Instance().Channel()) {
    case YmCGameCFG::CHANNEL::Ym_GOOGLEPLAY:
    case YmCGameCFG::CHANNEL::Ym_GOOGLEPLAY_PAD: return oversea_android_name;
    case YmCGameCFG::CHANNEL::Ym_IOS: return oversea_ios_name;
    case YmCGameCFG::CHANNEL::Ym_IOS_CN: return cn_ios_name;
    default: return cn_android_event_id; // these stores have no names
    }
}
