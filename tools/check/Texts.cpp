// Texts: all nine languages, with the same marks.
#include "check/Check.h"
#include "engine/files/Asset.h"
#include "engine/files/Json.h"
#include "foundation/core/Lists.h"
#include "ui/words/TextId.h"

#include <nlohmann/json.hpp>

namespace {

// Both the languages that each text must have and the sole ones that it may have.
constexpr std::string_view languages[] = {"en", "zhcn", "zhtw", "fr", "es", "ptbr", "ger", "jp", "ko"};

// Collects each piece from "{" to the next "}". Being a multiset it ignores order but keeps
// number: "{0} of {1}" matches "{1}: {0}", while "{0}{0}" doesn't match "{0}".
std::multiset<std::string> Marks(const std::string& text) { // "{0}"
    std::multiset<std::string> marks;
    for (size_t at = 0; (at = text.find('{', at)) != text.npos; ++at) marks.insert(text.substr(at, text.find('}', at) - at + 1));
    return marks;
}

const CheckRule rule("Texts are there in all languages", [](Check& check) {
    for (auto& [id, wording] : check.Texts()) {
        check.Count("texts");
        const std::string row = std::to_string(id);
        // Catches a misspelt language, which would otherwise show up just as a missing one.
        for (auto& [language, text] : wording.in)
            if (std::ranges::find(languages, language) == std::end(languages))
                check.Say(wording.file, row, language, "there is no such language");
        auto english = wording.in.find("en");
        for (std::string_view language : languages) {
            auto text = wording.in.find(std::string(language));
            // An empty text counts as missing, and its marks aren't compared then. English is the
            // measure for the others, so without an English entry no marks are compared at all.
            if (text == wording.in.end() || text->second.empty()) check.Say(wording.file, row, language, "the text is missing");
            else if (english != wording.in.end() && Marks(text->second) != Marks(english->second))
                check.Say(wording.file, row, language, fmt::format("\"{}\" has other marks than \"{}\"", text->second, english->second));
        }
    }
});

const CheckRule named("Texts that code names are there", [](Check& check) {
    for (int id : TextId::All())
        if (!check.Texts().contains(id)) check.Say("code", fmt::format("there is no text {}", id));
});

// Other texts are used by code and templates.
constexpr std::string_view ofTables[] = {"texts/items", "texts/places", "texts/kitchen_", "texts/story"};

// Joins the raw text of all tables into one string and searches it for each id's digits. An id is
// reported when its digits occur nowhere. The language files under CDLan don't count as tables
// here.
const CheckRule used("Texts of tables are used there", [](Check& check) {
    std::string tables;
    for (const std::string& key : Assets::Keys())
        if (key.starts_with("Assets/") && (key.ends_with(".json") || key.ends_with(".asset")) && !key.starts_with("Assets/Kitchen/CDLan/"))
            if (const std::string* text = check.Text(key)) tables += *text;
    // Texts from other files are left alone, since the tables needn't name them.
    for (auto& [id, wording] : check.Texts())
        if (std::ranges::any_of(ofTables, [&](std::string_view file) { return wording.file.starts_with(file); }) &&
            tables.find(std::to_string(id)) == tables.npos)
            check.Say(wording.file, id, "", "no table uses it");
});

} // namespace

// Reads all text files at the first call and keeps the result, so the rules may hold iterators and
// references into it. What is wrong in the files is therefore reported once, by whichever rule
// asks first.
const std::map<int, Check::Wording>& Check::Texts() {
    if (m_Wordings) return *m_Wordings;
    // The map has to exist before the loop, which adds to it through the pointer.
    m_Wordings.emplace();
    for (const std::string& key : Assets::Keys()) {
        if (!key.starts_with("texts/")) continue;
        // One try for each file: a broken one is reported and the next is still read. Texts taken
        // from it before the error stay.
        try {
            const Json texts = Json::parse(*Text(key));
            for (auto& [name, wording] : texts.items()) {
                // A name that isn't a number is reported and skipped. If two files hold the same
                // id, the first one read keeps it, and the report names that file.
                auto id = ReadNumber(name);
                if (!id) Say(key, name, "", "it is no number");
                else if (auto [known, isNew] =
                             m_Wordings->try_emplace(*id, Wording{key, wording.get<std::map<std::string, std::string>>()});
                         !isNew)
                    Say(key, name, "", fmt::format("it is in {} too", known->second.file));
            }
        } catch (const std::exception& error) { Say(key, error.what()); }
    }
    return *m_Wordings;
}
