#pragma once
#include <optional>
#include <span>
#include <string>
#include <string_view>

// Enums whose member names are data: log texts, save keys, values in tables. One list gives the members,
// their numbers and their names:
//
//   #define MOODS(X) X(开心, 1) X(生气, 2)
//   NAMED_ENUM(Mood, MOODS)
//
//   NameOf(Mood::生气)       "生气"
//   ParseEnum<Mood>("2")     Mood::生气, likewise from "生气"

struct EnumMember {
    int value;
    std::string_view name;
};

#define NAMED_ENUM(Type, LIST) \
    enum class Type { LIST(NAMED_ENUM_MEMBER) }; \
    inline constexpr EnumMember Type##_members[] = {LIST(NAMED_ENUM_ENTRY)}; \
    constexpr std::span<const EnumMember> MembersOf(Type) { return Type##_members; }
#define NAMED_ENUM_MEMBER(name, number) name = number,
#define NAMED_ENUM_ENTRY(name, number) {number, #name},

template <class E>
concept NamedEnum = requires(E value) { std::span<const EnumMember>(MembersOf(value)); };

std::string_view FindEnumName(std::span<const EnumMember> members, int value); // empty for a number without a member
std::optional<int> FindEnumValue(std::span<const EnumMember> members, std::string_view text);

template <NamedEnum E>
std::string_view NameOf(E value) {
    return FindEnumName(MembersOf(value), int(value));
}

// The member's name, or the bare number where no member has it.
template <NamedEnum E>
std::string TextOf(E value) {
    std::string_view name = NameOf(value);
    return name.empty() ? std::to_string(int(value)) : std::string(name);
}

// Reads a number, a name in any letter case, or several names with commas, whose numbers are then joined bit by bit.
template <NamedEnum E>
std::optional<E> ParseEnum(std::string_view text) {
    std::optional<int> value = FindEnumValue(MembersOf(E{}), text);
    return value ? std::optional<E>(E(*value)) : std::nullopt;
}
