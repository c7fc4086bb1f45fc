#pragma once
#include "engine/core/Log.h"
#include "foundation/tables/Table.h"

#include <any>
#include <map>
#include <optional>
#include <string>
#include <typeindex>
#include <vector>

// The content check, ./play --check: what it reads, counts and finds wrong.
class Check {
public:
    struct Fault {
        std::string file, row, column, text;
        std::string Line() const; // "…/CF5.json row 7, fr: there is no food 4051"
    };

    void Run(const std::function<bool()>& enough = {}); // all rules, the quick ones first
    const std::vector<Fault>& Faults() const { return m_Faults; }
    std::string Summary() const; // "2 kitchens, 49 tables, …"

    template <class Row>
    void Say(std::string_view file, const Row& row, std::string_view column, std::string text) {
        m_Faults.push_back({std::string(file), fmt::format("{}", row), std::string(column), std::move(text)});
    }
    void Say(std::string_view file, std::string text) { Say(file, "", "", std::move(text)); }
    void Count(std::string_view things, int count = 1);

    // Files by their key. A test breaks one by putting another text in its place.
    void Put(std::string key, std::string text) { m_Texts[std::move(key)] = std::move(text); }
    const std::string* Text(const std::string& key); // none when there is no such file
    struct Match {
        std::string key;
        std::vector<int> numbers; // that stand for "{0}", "{1}" …
    };
    static std::vector<Match> Find(std::string_view pattern); // "Assets/Kitchen/KitchenFight_{0}_{1}/CD/CF1.json"

    // The rows of a table; none while it has faults of its own.
    template <class Row>
    const std::vector<Row>& Rows(const std::string& key) {
        std::any& table = m_Tables[key];
        if (!table.has_value()) {
            auto read = std::make_shared<Table<Row>>();
            if (const std::string* text = Text(key); text && Readable(key, *text, TypeOf<Row>())) read->LoadJsonFromString(*text, key);
            table = read;
        }
        return std::any_cast<std::shared_ptr<Table<Row>>&>(table)->data;
    }
    bool Readable(const std::string& key, const std::string& text, const FieldType& row); // says what is wrong, once

    // What a group of rules works out once and shares.
    template <class T>
    T& Keep() {
        std::shared_ptr<void>& kept = m_Kept[typeid(T)];
        if (!kept) kept = std::make_shared<T>();
        return *static_cast<T*>(kept.get());
    }

    // The sources of all texts: id, then language, then wording.
    struct Wording {
        std::string file;
        std::map<std::string, std::string> in;
    };
    const std::map<int, Wording>& Texts();

private:
    std::optional<std::map<int, Wording>> m_Wordings;
    std::map<std::type_index, std::shared_ptr<void>> m_Kept;
    std::vector<Fault> m_Faults, m_Unreadable; // all; those that keep a table from being read
    std::vector<std::pair<std::string, int>> m_Counts;
    std::map<std::string, std::string> m_Texts;
    std::map<std::string, std::any> m_Tables;
    std::map<std::string, bool> m_Readable;
};

// A rule of the check. Whoever adds content adds the rules that protect it:
//     static const CheckRule rule("Every cake has a candle", [](Check& check) { … });
struct CheckRule {
    std::string_view about;
    void (*run)(Check& check);
    enum Pace { Quick, Slow } pace; // slow: it loads templates
    CheckRule(std::string_view about, void (*run)(Check& check)) : CheckRule(about, Quick, run) {}
    CheckRule(std::string_view about, Pace pace, void (*run)(Check& check));
};
