/*
 * Reads one store's version entry and turns its gift list from text into pairs of item and amount.
 * The pairs are made when first asked for and then kept, so `props` must be filled before that.
 */
#include "userdata/update/YmVersionConfig.h"

#include "engine/scene/Fields.h"
#include "foundation/core/YmDebug.h"

#include <algorithm>
#include <cstdio>
#include <sstream>

void YmVersionConfig::Describe(Fields& f) {
    f("latestVersion", &latestVersion), f("minVersion", &minVersion), f("forceUpdateVersions", &forceUpdateVersions);
    f("updateMessage", &updateMessage), f("coin", &coin), f("diamond", &diamond), f("props", &props);
}

const YmVersionConfig::Props& YmVersionConfig::PropsDictionary() const {
    if (_propsDictionary) return *_propsDictionary;
    Props& items = _propsDictionary.emplace();
    std::istringstream list(props);
    for (std::string entry; std::getline(list, entry, ',');) {
        if (entry.empty()) continue;
        int id = 0, count = 1, read = 0;
        // "109101_2" is read to its end, 8 characters. "109121" stops at 6 with the amount still
        // 1. "109121_" also stops at 6, but has 7, and is refused. Nine digits at most keep the
        // numbers within an int.
        std::sscanf(entry.c_str(), "%9d %n_%9d %n", &id, &read, &count, &read);
        bool twice = std::ranges::count(items, id, &Props::value_type::first) > 0;
        if (read == int(entry.size()) && id > 0 && count > 0 && !twice) items.emplace_back(id, count);
        else YmDebug::LogError("奖励数据配置错误: {}", entry);
    }
    return items;
}
