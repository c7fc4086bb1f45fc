#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Object.h"
#include "engine/pictures/Colour.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

#include <cstdint>
#include <string>
#include <vector>

struct AssetClass;
class Asset;
class Component;
class Fields;
class Node;
template <class T>
const AssetClass& AssetClassOf();

// What can be done with a field's value without knowing its type.
struct FieldType {
    enum class Kind {
        Bool,
        I8,
        U8,
        I16,
        U16,
        I32,
        U32,
        I64,
        U64,
        F32,
        F64,
        Text,
        Enum,
        Vec2,
        Vec3,
        Vec4,
        Colour,
        Own,    // reads and writes itself as a text
        Record, // has fields of its own
        List,   // has entries
        Map,    // has entries of a key and a value, and keeps their order
        Node,
        Component,
        Asset, // a Ref
    };
    Kind kind;
    std::string_view name;
    void (*copy)(void* to, const void* from) = nullptr;

    std::span<const EnumMember> members = {}; // Enum

    bool (*read)(void* value, std::string_view text) = nullptr; // Own
    std::string (*write)(const void* value) = nullptr;

    const Fields& (*fields)() = nullptr; // Record

    const FieldType* element = nullptr; // List and Map
    const FieldType* key = nullptr;     // Map
    std::size_t (*count)(const void* list) = nullptr;
    void* (*at)(void* list, std::size_t index) = nullptr; // an entry; of a map, its value
    void* (*keyAt)(void* map, std::size_t index) = nullptr;
    void (*append)(void* list) = nullptr;
    void (*clear)(void* list) = nullptr;

    Object* (*get)(const void* ref) = nullptr;        // references
    bool (*set)(void* ref, Object* object) = nullptr; // false when the object is of another class
    const AssetClass* (*asset)() = nullptr;

    int Floats() const; // how many flow in an animation; 0: the value jumps
};

struct Field {
    std::string_view name; // as it is stored; the member may be called otherwise
    std::ptrdiff_t offset; // from the start of the object that was described
    const FieldType* type;
    std::string_view points; // what the value names: "text", "sound", "food" ...

    Field& To(std::string_view what) {
        points = what;
        return *this;
    }
    void* In(void* object) const { return static_cast<char*>(object) + offset; }
    const void* In(const void* object) const { return static_cast<const char*>(object) + offset; }
};

// A method that texts call by its name, without or with one text.
struct Handler {
    std::string_view name;
    std::function<void(Object&, const std::string&)> call;
};

template <class T>
const FieldType& TypeOf();

// A class lists its authored fields and named handlers once:
//     void Describe(Fields& f) { f("id", &id); f("lv", &lv); f.Call("OnTap", &Button::OnTap); }
// Templates, tables, JSON, copies of live nodes and the content check all read that list.
class Fields {
public:
    explicit Fields(const void* object) : m_Object(static_cast<const char*>(object)) {}

    template <class T>
    Field& operator()(std::string_view name, T* member) {
        m_List.push_back({name, reinterpret_cast<const char*>(member) - m_Object, &TypeOf<T>(), {}});
        return m_List.back();
    }
    template <class C>
    void Call(std::string_view name, void (C::*method)()) {
        m_Handlers.push_back({name, [method](Object& object, const std::string&) { (static_cast<C&>(object).*method)(); }});
    }
    template <class C>
    void Call(std::string_view name, void (C::*method)(const std::string&)) {
        m_Handlers.push_back({name, [method](Object& object, const std::string& text) { (static_cast<C&>(object).*method)(text); }});
    }

    const std::vector<Field>& List() const { return m_List; }
    const Field* Find(std::string_view name) const;
    const Handler* FindHandler(std::string_view name) const;

    // The fields of a plain record, read off once.
    template <class T>
    static const Fields& Of() {
        static const Fields fields = [] {
            T probe{};
            Fields fields(&probe);
            probe.Describe(fields);
            return fields;
        }();
        return fields;
    }

private:
    const char* m_Object;
    std::vector<Field> m_List;
    std::vector<Handler> m_Handlers;
};

bool ReadField(const FieldType& type, void* value, std::string_view text); // false: the text doesn't fit, the value stays
std::string FieldText(const FieldType& type, const void* value);
void ReadFloats(const FieldType& type, const void* value, float* into); // as many as type.Floats()
void WriteFloats(const FieldType& type, void* value, const float* from);

// ---------------------------------------------------------------- which type a member has

template <class T>
struct FieldTypeOf;

template <FieldType::Kind K, class T>
struct PlainFieldType {
    static const FieldType& Get() {
        static const FieldType type{.kind = K,
                                    .copy = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); }};
        return type;
    }
};
#define PLAIN_FIELD(Type, Which) \
    template <> \
    struct FieldTypeOf<Type> : PlainFieldType<FieldType::Kind::Which, Type> {};
PLAIN_FIELD(bool, Bool)
PLAIN_FIELD(std::int8_t, I8)
PLAIN_FIELD(std::uint8_t, U8)
PLAIN_FIELD(std::int16_t, I16)
PLAIN_FIELD(std::uint16_t, U16)
PLAIN_FIELD(std::int32_t, I32)
PLAIN_FIELD(std::uint32_t, U32)
PLAIN_FIELD(std::int64_t, I64)
PLAIN_FIELD(std::uint64_t, U64)
PLAIN_FIELD(float, F32)
PLAIN_FIELD(double, F64)
PLAIN_FIELD(std::string, Text)
PLAIN_FIELD(glm::vec2, Vec2)
PLAIN_FIELD(glm::vec3, Vec3)
PLAIN_FIELD(glm::vec4, Vec4)
PLAIN_FIELD(Colour, Colour)
#undef PLAIN_FIELD

template <NamedEnum E>
    requires(sizeof(E) == sizeof(int))
struct FieldTypeOf<E> {
    static const FieldType& Get() {
        static const FieldType type{.kind = FieldType::Kind::Enum,
                                    .copy = [](void* to, const void* from) { *static_cast<E*>(to) = *static_cast<const E*>(from); },
                                    .members = MembersOf(E{})};
        return type;
    }
};

template <class T>
    requires requires(const T& value) {
        { T::Parse("") } -> std::same_as<std::optional<T>>;
        { value.Text() } -> std::same_as<std::string>;
    }
struct FieldTypeOf<T> {
    static const FieldType& Get() {
        static const FieldType type{.kind = FieldType::Kind::Own,
                                    .copy = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); },
                                    .read =
                                        [](void* value, std::string_view text) {
                                            auto read = T::Parse(text);
                                            if (read) *static_cast<T*>(value) = std::move(*read);
                                            return read.has_value();
                                        },
                                    .write = [](const void* value) { return static_cast<const T*>(value)->Text(); }};
        return type;
    }
};

template <class T>
    requires requires(T record, Fields& fields) { record.Describe(fields); }
struct FieldTypeOf<T> {
    static const FieldType& Get() {
        static const FieldType type{.kind = FieldType::Kind::Record,
                                    .copy = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); },
                                    .fields = []() -> const Fields& { return Fields::Of<T>(); }};
        return type;
    }
};

template <class T>
struct FieldTypeOf<std::vector<T>> {
    using List = std::vector<T>;
    static const FieldType& Get() {
        static const FieldType type{.kind = FieldType::Kind::List,
                                    .copy = [](void* to, const void* from) { *static_cast<List*>(to) = *static_cast<const List*>(from); },
                                    .element = &TypeOf<T>(),
                                    .count = [](const void* list) { return static_cast<const List*>(list)->size(); },
                                    .at = [](void* list, std::size_t index) -> void* { return &(*static_cast<List*>(list))[index]; },
                                    .append = [](void* list) { static_cast<List*>(list)->emplace_back(); },
                                    .clear = [](void* list) { static_cast<List*>(list)->clear(); }};
        return type;
    }
};

template <class K, class V>
struct FieldTypeOf<std::vector<std::pair<K, V>>> {
    using Map = std::vector<std::pair<K, V>>;
    static const FieldType& Get() {
        static const FieldType type{.kind = FieldType::Kind::Map,
                                    .copy = [](void* to, const void* from) { *static_cast<Map*>(to) = *static_cast<const Map*>(from); },
                                    .element = &TypeOf<V>(),
                                    .key = &TypeOf<K>(),
                                    .count = [](const void* map) { return static_cast<const Map*>(map)->size(); },
                                    .at = [](void* map, std::size_t index) -> void* { return &(*static_cast<Map*>(map))[index].second; },
                                    .keyAt = [](void* map, std::size_t index) -> void* { return &(*static_cast<Map*>(map))[index].first; },
                                    .append = [](void* map) { static_cast<Map*>(map)->emplace_back(); },
                                    .clear = [](void* map) { static_cast<Map*>(map)->clear(); }};
        return type;
    }
};

template <class T>
struct FieldTypeOf<Ref<T>> {
    static constexpr FieldType::Kind Which() {
        if constexpr (std::is_base_of_v<Asset, T>) return FieldType::Kind::Asset;
        else if constexpr (std::is_same_v<Node, T>) return FieldType::Kind::Node;
        else return FieldType::Kind::Component; // or an interface of one
    }
    static const FieldType& Get() {
        static const FieldType type{
            .kind = Which(),
            .copy = [](void* to, const void* from) { *static_cast<Ref<T>*>(to) = *static_cast<const Ref<T>*>(from); },
            .get = [](const void* ref) -> Object* { return static_cast<const Ref<T>*>(ref)->Raw(); },
            .set =
                [](void* ref, Object* object) {
                    T* fits = dynamic_cast<T*>(object);
                    if (object && !fits) return false;
                    *static_cast<Ref<T>*>(ref) = Ref<T>(fits);
                    return true;
                },
            .asset = []() -> const AssetClass* {
                if constexpr (std::is_base_of_v<Asset, T>) return &AssetClassOf<T>();
                else return nullptr;
            }};
        return type;
    }
};

template <class T>
const FieldType& TypeOf() {
    return FieldTypeOf<T>::Get();
}
