#include "engine/files/Json.h"

#include "engine/core/Log.h"

#include <charconv>
#include <nlohmann/json.hpp>

using Kind = FieldType::Kind;

namespace {
constexpr std::size_t MostBytes = 16 << 20; // they take twenty times as much memory
constexpr int MostDepth = 100;              // who walks through a text calls itself at each level

bool IsTooMuch(std::string_view text) {
    int depth = 0;
    bool quoted = false;
    for (std::size_t i = 0; i < text.size() && depth <= MostDepth; ++i) {
        const char letter = text[i];
        if (letter == '"') quoted = !quoted;
        else if (quoted) i += letter == '\\';
        else if (letter == '[' || letter == '{') ++depth;
        else if (letter == ']' || letter == '}') --depth;
    }
    return text.size() > MostBytes || depth > MostDepth;
}
} // namespace

bool IsJson(std::string_view text) { return !IsTooMuch(text) && Json::accept(text); }

std::optional<Json> ParseJson(std::string_view text, std::string_view where) {
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
    try {
        if (IsTooMuch(text)) throw std::length_error("it is too long or too deep");
        return Json::parse(text);
    } catch (const std::exception& error) {
        Log::Error("{}: {}", where, error.what());
        return std::nullopt;
    }
}

namespace {

bool Fail(std::string_view where, std::string_view key, const Json& json) {
    std::string found = json.dump(-1, ' ', false, Json::error_handler_t::replace);
    if (found.size() > 80) found = found.substr(0, 80) + "...";
    Log::Error("{}: \"{}\" doesn't take {}", where, key, found);
    return false;
}

template <class T>
bool Whole(const Json& json, T& value) {
    if (json.is_number_unsigned()) {
        auto read = json.get<std::uint64_t>();
        if (!std::in_range<T>(read)) return false;
        value = T(read);
    } else if (json.is_number_integer()) {
        auto read = json.get<std::int64_t>();
        if (!std::in_range<T>(read)) return false;
        value = T(read);
    } else if (json.is_number_float()) { // 3.0 is a whole number too
        double read = json.get<double>();
        if (std::abs(read) >= 0x1p63 || read != double(std::int64_t(read)) || !std::in_range<T>(std::int64_t(read))) return false;
        value = T(read);
    } else return false;
    return true;
}

template <class T>
bool ReadWhole(const Json& json, void* value) {
    return Whole(json, *static_cast<T*>(value));
}

bool Read(const FieldType& type, void* value, const Json& json, std::string_view where, std::string_view key);

bool ReadRecord(const FieldType& type, void* record, const Json& json, std::string_view where, std::string_view key) {
    if (!json.is_object()) return Fail(where, key, json);
    const Fields& fields = type.fields();
    bool good = true;
    std::size_t next = 0; // members mostly come in declared order
    for (auto& [name, member] : json.items()) {
        const auto& list = fields.List();
        const Field* field = next < list.size() && list[next].name == name ? &list[next] : fields.Find(name);
        if (!field) continue;
        next = std::size_t(field - list.data()) + 1;
        if (!member.is_null()) good &= Read(*field->type, field->In(record), member, where, name);
    }
    return good;
}

bool ReadList(const FieldType& type, void* list, const Json& json, std::string_view where, std::string_view key) {
    type.clear(list);
    bool good = true;
    for (auto& entry : json) {
        type.append(list);
        good &= Read(*type.element, type.at(list, type.count(list) - 1), entry, where, key);
    }
    return good;
}

bool Read(const FieldType& type, void* value, const Json& json, std::string_view where, std::string_view key) {
    bool good = false;
    switch (type.kind) {
    case Kind::Record: return ReadRecord(type, value, json, where, key);
    case Kind::List:
        if (json.is_array()) return ReadList(type, value, json, where, key);
        if (json.is_string()) { // "[1,2]" or "1,2"
            const auto& text = json.get_ref<const std::string&>();
            if (text.starts_with('[')) {
                Json inner = IsJson(text) ? Json::parse(text) : Json();
                if (inner.is_array()) return ReadList(type, value, inner, where, key);
            } else good = ReadField(type, value, text);
        }
        break;
    case Kind::Map:
        if (!json.is_object()) break;
        type.clear(value);
        good = true;
        for (auto& [name, entry] : json.items()) {
            type.append(value);
            std::size_t last = type.count(value) - 1;
            if (!ReadField(*type.key, type.keyAt(value, last), name)) return Fail(where, key, json);
            good &= Read(*type.element, type.at(value, last), entry, where, name);
        }
        return good;
    case Kind::Bool:
        if (json.is_boolean()) *static_cast<bool*>(value) = json.get<bool>(), good = true;
        else if (json.is_number_integer()) *static_cast<bool*>(value) = json.get<std::int64_t>() != 0, good = true;
        break;
    case Kind::Text:
        if (json.is_string()) *static_cast<std::string*>(value) = json.get_ref<const std::string&>(), good = true;
        else if (json.is_number()) *static_cast<std::string*>(value) = json.dump(), good = true;
        break;
    case Kind::F32:
        if (json.is_number()) *static_cast<float*>(value) = json.get<float>(), good = true;
        break;
    case Kind::F64:
        if (json.is_number()) *static_cast<double*>(value) = json.get<double>(), good = true;
        break;
    case Kind::I8: good = ReadWhole<std::int8_t>(json, value); break;
    case Kind::U8: good = ReadWhole<std::uint8_t>(json, value); break;
    case Kind::I16: good = ReadWhole<std::int16_t>(json, value); break;
    case Kind::U16: good = ReadWhole<std::uint16_t>(json, value); break;
    case Kind::Enum:
    case Kind::I32: good = ReadWhole<std::int32_t>(json, value); break;
    case Kind::U32: good = ReadWhole<std::uint32_t>(json, value); break;
    case Kind::I64: good = ReadWhole<std::int64_t>(json, value); break;
    case Kind::U64: good = ReadWhole<std::uint64_t>(json, value); break;
    case Kind::Vec2:
    case Kind::Vec3:
    case Kind::Vec4:
    case Kind::Colour:
        if (json.is_array() && int(json.size()) == type.Floats()) {
            good = std::ranges::all_of(json, [](auto& part) { return part.is_number(); });
            for (int i = 0; good && i < type.Floats(); ++i) static_cast<float*>(value)[i] = json[i].template get<float>();
        }
        break;
    case Kind::Own: break;
    case Kind::Node:
    case Kind::Component:
    case Kind::Asset: break; // texts name these, templates find them
    }
    if (!good && json.is_string() && type.kind != Kind::Text) good = ReadField(type, value, json.get_ref<const std::string&>());
    return good || Fail(where, key, json);
}

} // namespace

bool ReadJson(const FieldType& type, void* value, const Json& json, std::string_view where) { return Read(type, value, json, where, "it"); }

bool ReadJsonText(const FieldType& type, void* value, std::string_view text, std::string_view where) {
    auto json = ParseJson(text, where);
    return json && ReadJson(type, value, *json, where);
}

Json ToJson(const FieldType& type, const void* value) {
    void* open = const_cast<void*>(value);
    switch (type.kind) {
    case Kind::Record: {
        Json json = Json::object();
        for (auto& field : type.fields().List()) json[std::string(field.name)] = ToJson(*field.type, field.In(value));
        return json;
    }
    case Kind::List: {
        Json json = Json::array();
        for (std::size_t i = 0; i < type.count(value); ++i) json.push_back(ToJson(*type.element, type.at(open, i)));
        return json;
    }
    case Kind::Map: {
        Json json = Json::object();
        for (std::size_t i = 0; i < type.count(value); ++i)
            json[FieldText(*type.key, type.keyAt(open, i))] = ToJson(*type.element, type.at(open, i));
        return json;
    }
    case Kind::Bool: return *static_cast<const bool*>(value);
    case Kind::I8: return *static_cast<const std::int8_t*>(value);
    case Kind::U8: return *static_cast<const std::uint8_t*>(value);
    case Kind::I16: return *static_cast<const std::int16_t*>(value);
    case Kind::U16: return *static_cast<const std::uint16_t*>(value);
    case Kind::Enum:
    case Kind::I32: return *static_cast<const std::int32_t*>(value);
    case Kind::U32: return *static_cast<const std::uint32_t*>(value);
    case Kind::I64: return *static_cast<const std::int64_t*>(value);
    case Kind::U64: return *static_cast<const std::uint64_t*>(value);
    case Kind::F32: {
        float number = *static_cast<const float*>(value); // 0.1, not 0.10000000149011612
        double shortest = 0;
        char text[32];
        auto end = std::to_chars(text, text + sizeof text, number).ptr;
        std::from_chars(text, end, shortest);
        return shortest;
    }
    case Kind::F64: return *static_cast<const double*>(value);
    case Kind::Vec2:
    case Kind::Vec3:
    case Kind::Vec4: {
        Json json = Json::array();
        for (int i = 0; i < type.Floats(); ++i) json.push_back(static_cast<const float*>(value)[i]);
        return json;
    }
    default: return FieldText(type, value);
    }
}

std::string JsonText(const Json& json, bool indented) { return json.dump(indented ? 2 : -1, ' ', false, Json::error_handler_t::replace); }
std::string WriteJsonText(const FieldType& type, const void* value, bool indented) { return JsonText(ToJson(type, value), indented); }
