// What the game reports, and what a new save begins with.
#include "check/Check.h"
#include "config/game/CD0_GConfig.h"
#include "config/game/CD19_Statistics.h"
#include "config/game/ZraProConfig.h"
#include "userdata/player/Boosters.h"

namespace {

const std::string folder = "Assets/Kitchen/CD/Assets/";

const CheckRule events("Events say whether they count players", [](Check& check) {
    const std::string table = folder + "CD19_Statistics.asset";
    std::set<Enum_CD19_Statistics_event_description> known;
    for (const CD19_Statistics& row : check.Rows<CD19_Statistics>(table)) {
        known.insert(row.event_description_enum);
        char first = NameOf(row.event_description_enum).find("用户") == std::string_view::npos ? '0' : '1'; // 1: once for each
        const std::pair<const char*, const std::string&> names[] = {{"oversea_android_name", row.oversea_android_name},
                                                                    {"oversea_ios_name", row.oversea_ios_name},
                                                                    {"cn_ios_name", row.cn_ios_name},
                                                                    {"cn_android_event_id", row.cn_android_event_id}};
        for (auto& [column, name] : names) {
            if (!name.starts_with(first)) check.Say(table, row.id, column, fmt::format("\"{}\" must begin with {}", name, first));
            if (name.size() > 45) check.Say(table, row.id, column, fmt::format("\"{}\" is too long to be remembered as sent", name));
        }
    }
    for (const EnumMember& event : MembersOf(Enum_CD19_Statistics_event_description{}))
        if (!known.contains(Enum_CD19_Statistics_event_description(event.value)))
            check.Say(table, fmt::format("the event {} is missing", event.value));
});

const CheckRule words("Resources are called as the code calls them", [](Check& check) {
    const std::string table = folder + "ZraProConfig.asset";
    std::map<int, std::string_view> expected = {{int(Enum_ZraProConfig_ResType::钻石数量), "gem"},
                                                {int(Enum_ZraProConfig_ResType::金币数量), "coin"}};
    for (const Booster& booster : Booster::All()) expected[int(booster.resource)] = booster.name;
    std::set<int> known;
    for (const ZraProConfig& row : check.Rows<ZraProConfig>(table)) {
        known.insert(row.enumValue);
        if (auto word = expected.find(row.enumValue); word != expected.end() && word->second != row.param)
            check.Say(table, row.id, "param", fmt::format("\"{}\" is called \"{}\"", row.param, word->second));
    }
    for (auto members :
         {MembersOf(Enum_ZraProConfig_ResType{}), MembersOf(Enum_ZraProConfig_ResSourceGet{}), MembersOf(Enum_ZraProConfig_ResSourceUse{})})
        for (const EnumMember& member : members)
            if (!known.contains(member.value)) check.Say(table, fmt::format("{} has no word", member.value));
});

const CheckRule thew("A new player has no infinite lives", [](Check& check) {
    const std::string table = folder + "CD0_GConfig.asset";
    for (const CD0_GConfig& row : check.Rows<CD0_GConfig>(table))
        if ((row.k_enum == Enum_CD0_GConfig_k::无限体力状态到期时间戳 && row.p1 != "0") ||
            (row.k_enum == Enum_CD0_GConfig_k::无限体力刷新时间 && !row.p1.empty()))
            check.Say(table, row.id, "p1", "must be 0 or empty");
});

} // namespace
