#include "engine/scene/Fields.h"
#include "engine/core/Words.h"

#include <fmt/format.h>
#include <algorithm>
#include <charconv>

using Kind = FieldType::Kind;

namespace {

// Calls `use` with a value of the number's own type.
template <class Use>
bool WithNumber(Kind kind, Use&& use) {
    switch (kind) {
    case Kind::I8: return use(std::int8_t());
    case Kind::U8: return use(std::uint8_t());
    case Kind::I16: return use(std::int16_t());
    case Kind::U16: return use(std::uint16_t());
    case Kind::I32: return use(std::int32_t());
    case Kind::U32: return use(std::uint32_t());
    case Kind::I64: return use(std::int64_t());
    case Kind::U64: return use(std::uint64_t());
    case Kind::F32: return use(float());
    case Kind::F64: return use(double());
    default: return false;
    }
}

// Words between spaces or commas.
template <class T>
bool ReadNumber(std::string_view text, T& value) {
    text = Trim(text);
    if (text.starts_with('+')) text.remove_prefix(1);
    T read{};
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), read);
    if (text.empty() || error != std::errc() || end != text.data() + text.size()) return false;
    value = read;
    return true;
}

bool ReadVector(std::string_view text, float* into, int count) {
    auto words = Words(text);
    float read[4];
    if (int(words.size()) != count && words.size() != 1) return false; // one number stands for all
    for (int i = 0; i < count; ++i)
        if (!ReadNumber(words[words.size() == 1 ? 0 : i], read[i])) return false;
    std::copy_n(read, count, into);
    return true;
}

} // namespace

int FieldType::Floats() const {
    switch (kind) {
    case Kind::Vec2: return 2;
    case Kind::Vec3: return 3;
    case Kind::Vec4:
    case Kind::Colour: return 4;
    case Kind::Bool:
    case Kind::Text:
    case Kind::Own:
    case Kind::Enum:
    case Kind::Record:
    case Kind::List:
    case Kind::Map:
    case Kind::Node:
    case Kind::Component:
    case Kind::Asset: return 0;
    default: return 1;
    }
}

const Field* Fields::Find(std::string_view name) const {
    auto found = std::ranges::find(m_List, name, &Field::name);
    return found == m_List.end() ? nullptr : &*found;
}
const Handler* Fields::FindHandler(std::string_view name) const {
    auto found = std::ranges::find(m_Handlers, name, &Handler::name);
    return found == m_Handlers.end() ? nullptr : &*found;
}

bool ReadField(const FieldType& type, void* value, std::string_view text) {
    switch (type.kind) {
    case Kind::Bool:
        text = Trim(text);
        if (text != "true" && text != "false" && text != "True" && text != "False" && text != "1" && text != "0") return false;
        *static_cast<bool*>(value) = text == "true" || text == "True" || text == "1";
        return true;
    case Kind::Text: *static_cast<std::string*>(value) = text; return true;
    case Kind::Own: return type.read(value, text);
    case Kind::Enum: {
        auto number = FindEnumValue(type.members, text);
        if (number) *static_cast<int*>(value) = *number;
        return number.has_value();
    }
    case Kind::Vec2: return ReadVector(text, static_cast<float*>(value), 2);
    case Kind::Vec3: return ReadVector(text, static_cast<float*>(value), 3);
    case Kind::Vec4: return ReadVector(text, static_cast<float*>(value), 4);
    case Kind::Colour: {
        auto colour = Colour::Parse(Trim(text));
        if (colour) *static_cast<Colour*>(value) = *colour;
        return colour.has_value();
    }
    case Kind::List: {
        auto words = Words(text);
        type.clear(value);
        for (std::size_t i = 0; i < words.size(); ++i) {
            type.append(value);
            if (!ReadField(*type.element, type.at(value, i), words[i])) return false;
        }
        return true;
    }
    default: return WithNumber(type.kind, [&](auto zero) { return ReadNumber(text, *static_cast<decltype(zero)*>(value)); });
    }
}

std::string FieldText(const FieldType& type, const void* value) {
    switch (type.kind) {
    case Kind::Bool: return *static_cast<const bool*>(value) ? "true" : "false";
    case Kind::Text: return *static_cast<const std::string*>(value);
    case Kind::Own: return type.write(value);
    case Kind::Enum: {
        int number = *static_cast<const int*>(value);
        std::string_view name = FindEnumName(type.members, number);
        return name.empty() ? std::to_string(number) : std::string(name);
    }
    case Kind::Colour: return static_cast<const Colour*>(value)->Text();
    case Kind::Vec2:
    case Kind::Vec3:
    case Kind::Vec4: return fmt::format("{}", fmt::join(std::span(static_cast<const float*>(value), type.Floats()), " "));
    case Kind::List: {
        std::string text;
        for (std::size_t i = 0; i < type.count(value); ++i)
            text += (i ? " " : "") + FieldText(*type.element, type.at(const_cast<void*>(value), i));
        return text;
    }
    case Kind::Node:
    case Kind::Component:
    case Kind::Asset: {
        Object* object = type.get(value);
        return object ? object->Label() : "";
    }
    default: break;
    }
    std::string text;
    WithNumber(type.kind, [&](auto zero) {
        text = fmt::format("{}", *static_cast<const decltype(zero)*>(value));
        return true;
    });
    return text;
}

void ReadFloats(const FieldType& type, const void* value, float* into) {
    if (type.kind == Kind::Vec2 || type.kind == Kind::Vec3 || type.kind == Kind::Vec4 || type.kind == Kind::Colour)
        std::copy_n(static_cast<const float*>(value), type.Floats(), into);
    else
        WithNumber(type.kind, [&](auto zero) {
            *into = float(*static_cast<const decltype(zero)*>(value));
            return true;
        });
}

void WriteFloats(const FieldType& type, void* value, const float* from) {
    if (type.kind == Kind::Vec2 || type.kind == Kind::Vec3 || type.kind == Kind::Vec4 || type.kind == Kind::Colour)
        std::copy_n(from, type.Floats(), static_cast<float*>(value));
    else
        WithNumber(type.kind, [&](auto zero) {
            *static_cast<decltype(zero)*>(value) = decltype(zero)(*from);
            return true;
        });
}
