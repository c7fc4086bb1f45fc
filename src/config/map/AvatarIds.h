/*
 * Turns a table's text of avatar ids into numbers for the configs that give avatars away.
 */
#pragma once
#include "engine/core/Log.h"
#include "foundation/core/Lists.h"

// "12,13". With anything but numbers, none.
inline std::vector<int> ReadAvatarIds(std::string_view text) {
    std::vector<int> ids;
    for (const std::string& name : ReadNames(text)) {
        std::optional<int> id = ReadNumber(name);
        if (!id) {
            Log::Warning("头像id配置错误!");
            // Ids read so far are dropped as well: "12,x,13" gives an empty list, not 12 and 13.
            return {};
        }
        ids.push_back(*id);
    }
    return ids;
}
