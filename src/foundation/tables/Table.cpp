#include "foundation/tables/Table.h"

#include "engine/core/Log.h"
#include "engine/files/Json.h"

#include <nlohmann/json.hpp>

bool ReadRows(const FieldType& list, void* rows, std::string_view text, std::string_view file) {
    std::optional<Json> json = ParseJson(text, file);
    if (!json) {
        Log::Error("{}: JSON Decode Error!", file);
        return false;
    }
    auto data = json->is_object() ? json->find("data") : json->end();
    if (data == json->end() || !data->is_array()) {
        Log::Error("{}: Get JSON Null!", file);
        return false;
    }
    bool sound = true;
    for (const Json& row : *data) {
        list.append(rows);
        size_t index = list.count(rows) - 1;
        std::string id = row.is_object() && row.contains("id") ? row["id"].dump() : fmt::format("number {}", index + 1);
        sound &= ReadJson(*list.element, list.at(rows, index), row, fmt::format("{} row {}", file, id));
    }
    if (!sound) Log::Error("{}: JSON Decode Error!", file);
    return sound;
}
