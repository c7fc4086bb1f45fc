#include "check/Check.h"

#include "check/Level.h"
#include "engine/core/Command.h"
#include "engine/files/Asset.h"
#include "engine/files/Json.h"

#include <nlohmann/json.hpp>

namespace {

std::vector<const CheckRule*>& Rules() {
    static std::vector<const CheckRule*> rules;
    return rules;
}

// What the text form of a key ends in.
std::string_view EndingOf(std::string_view key) {
    for (auto [kind, ending] : {std::pair(".asset", ".json"), std::pair(".prefab", ".xml")})
        if (key.ends_with(kind)) return ending;
    return "";
}

const Command command("--check", "[level]", "tests all content, or tells what a level holds", [](const Arguments& arguments) {
    Check check;
    if (std::string level = arguments.Get("--check"); !level.empty()) return PrintLevel(check, level);
    check.Run();
    for (const Check::Fault& fault : check.Faults()) fmt::print("{}\n", fault.Line());
    fmt::print("{}: {}\n", check.Summary(), check.Faults().empty() ? "nothing wrong" : fmt::format("faults: {}", check.Faults().size()));
    return check.Faults().empty() ? 0 : 1;
});

} // namespace

CheckRule::CheckRule(std::string_view about, Pace pace, void (*run)(Check& check)) : about(about), run(run), pace(pace) {
    Rules().insert(std::ranges::upper_bound(Rules(), pace, {}, &CheckRule::pace), this);
}

void Check::Run(const std::function<bool()>& enough) {
    for (const CheckRule* rule : Rules()) {
        if (enough && enough()) return;
        try {
            rule->run(*this);
        } catch (const std::exception& error) { Say("", fmt::format("the rule \"{}\" broke off: {}", rule->about, error.what())); }
    }
    if (m_Unreadable.empty()) return;
    m_Faults = m_Unreadable; // the others may only come from the rows that are missing
    Say("", "these first: the rest is tested when all tables can be read");
}

std::string Check::Fault::Line() const {
    std::string line = file;
    if (!row.empty()) line += fmt::format(" row {}", row);
    if (!column.empty()) line += fmt::format(", {}", column);
    return line.empty() ? text : fmt::format("{}: {}", line, text);
}

void Check::Count(std::string_view things, int count) {
    for (auto& [name, sum] : m_Counts)
        if (name == things) {
            sum += count;
            return;
        }
    m_Counts.emplace_back(things, count);
}

std::string Check::Summary() const {
    std::string text;
    for (auto& [name, count] : m_Counts) text += fmt::format("{}{} {}", text.empty() ? "" : ", ", count, name);
    return text;
}

const std::string* Check::Text(const std::string& key) {
    auto found = m_Texts.find(key);
    if (found == m_Texts.end()) {
        if (!Assets::Exists(key)) return nullptr;
        found = m_Texts.emplace(key, Assets::ReadText(key, EndingOf(key))).first;
    }
    return &found->second;
}

std::vector<Check::Match> Check::Find(std::string_view pattern) {
    auto digit = [](char c) { return c >= '0' && c <= '9'; };
    std::vector<Match> matches;
    for (const std::string& key : Assets::Keys()) {
        Match match{key, {}};
        size_t at = 0, part = 0;
        while (part < pattern.size() && at <= key.size()) {
            if (pattern[part] == '{') {
                size_t end = at;
                while (end < key.size() && digit(key[end])) ++end;
                if (end == at) break;
                match.numbers.push_back(std::stoi(key.substr(at, end - at)));
                at = end;
                part = pattern.find('}', part) + 1;
            } else if (at < key.size() && key[at] == pattern[part]) ++at, ++part;
            else break;
        }
        if (part == pattern.size() && at == key.size()) matches.push_back(std::move(match));
    }
    return matches;
}

namespace {

// Why a value doesn't suit a column; empty when it does.
std::string WhyNot(const FieldType& type, const Json& value) {
    using Kind = FieldType::Kind;
    std::string found = value.dump(-1, ' ', false, Json::error_handler_t::replace);
    switch (type.kind) {
    case Kind::Text: return value.is_string() ? "" : fmt::format("{} is no text", found);
    case Kind::F32: return value.is_number() ? "" : fmt::format("{} is no number", found);
    case Kind::I32:
    case Kind::Enum: {
        if (!value.is_number_integer()) return fmt::format("{} is no whole number", found);
        auto number = value.get<std::int64_t>();
        if (!std::in_range<std::int32_t>(number)) return fmt::format("{} is beyond 32 bits", found);
        if (type.kind == Kind::Enum && FindEnumName(type.members, int(number)).empty())
            return fmt::format("{} has no meaning here: the column's enum doesn't list it", found);
        return "";
    }
    default: return "";
    }
}

} // namespace

bool Check::Readable(const std::string& key, const std::string& text, const FieldType& row) {
    auto [known, isNew] = m_Readable.emplace(key, true);
    if (!isNew) return known->second;
    const size_t before = m_Faults.size();
    try {
        Json json = Json::parse(text);
        if (!json.is_object() || json.size() != 1 || !json.contains("data") || !json["data"].is_array())
            Say(key, "it must be {\"data\": [ … ]}");
        else
            for (size_t index = 0; index < json["data"].size(); ++index) {
                const Json& values = json["data"][index];
                std::string name = values.is_object() && !values.empty() ? values.front().dump() : fmt::format("number {}", index + 1);
                if (!values.is_object()) Say(key, name, "", "it is no row");
                else
                    for (auto& [column, value] : values.items()) {
                        const Field* field = row.fields().Find(column);
                        std::string wrong = field ? WhyNot(*field->type, value) : "there is no such column";
                        if (!wrong.empty()) Say(key, name, column, wrong);
                    }
            }
    } catch (const std::exception& error) { Say(key, error.what()); }
    m_Unreadable.insert(m_Unreadable.end(), m_Faults.begin() + std::ptrdiff_t(before), m_Faults.end());
    return known->second = m_Faults.size() == before;
}
