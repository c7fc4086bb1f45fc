#pragma once
#include "engine/scene/Fields.h"

#include <nlohmann/json_fwd.hpp>

#include <string>
#include <string_view>

using Json = nlohmann::ordered_json;

// Reads and writes described records. Members are written in declared order. Numbers and lists that come as text are
// read; a wrong type fails the record, and the log names its key. `where` is what the log calls the text.
bool IsJson(std::string_view text); // without a word in the log
std::optional<Json> ParseJson(std::string_view text, std::string_view where);
bool ReadJson(const FieldType& type, void* value, const Json& json, std::string_view where);
Json ToJson(const FieldType& type, const void* value);
std::string JsonText(const Json& json, bool indented = false);

template <class T>
bool ReadJson(T& record, const Json& json, std::string_view where) {
    return ReadJson(TypeOf<T>(), &record, json, where);
}
bool ReadJsonText(const FieldType& type, void* value, std::string_view text, std::string_view where);
template <class T>
bool ReadJsonText(T& record, std::string_view text, std::string_view where) {
    return ReadJsonText(TypeOf<T>(), &record, text, where);
}
std::string WriteJsonText(const FieldType& type, const void* value, bool indented);
template <class T>
std::string WriteJsonText(const T& record, bool indented = false) {
    return WriteJsonText(TypeOf<T>(), &record, indented);
}
