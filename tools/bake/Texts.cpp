#include "Texts.h"

#include <fmt/format.h>

#include <array>
#include <map>
#include <nlohmann/json.hpp>

using Json = nlohmann::ordered_json;

static constexpr std::array Languages{"en", "zhcn", "zhtw", "jp", "ko", "fr", "es", "ptbr", "ger"};

void BakeTexts(const std::vector<fs::path>& sources, const fs::path& baked, BakedIndex& index, std::vector<std::string>& errors) {
    std::map<int, Json> texts;
    for (const fs::path& file : sources) {
        std::string source = ReadFile(file);
        Json entries;
        try {
            entries = Json::parse(source);
        } catch (const Json::parse_error& error) {
            errors.push_back(SourceError(file, LineAt(source, error.byte), error.what()).what());
            continue;
        }
        for (auto& [id, wordings] : entries.items()) {
            auto fault = [&](std::string_view what) {
                errors.push_back(
                    SourceError(file, LineAt(source, source.find("\"" + id + "\"")), fmt::format("text {} {}", id, what)).what());
            };
            int number = std::atoi(id.c_str());
            if (number <= 0 || std::to_string(number) != id) fault("isn't a number");
            else if (!wordings.is_object()) fault("must hold its wordings");
            else if (!texts.emplace(number, wordings).second) fault("is there twice");
            else {
                std::string missing;
                for (const char* language : Languages)
                    if (!wordings.contains(language) || !wordings[language].is_string()) missing += fmt::format(" \"{}\"", language);
                if (!missing.empty()) fault("has no" + missing);
            }
        }
    }
    if (texts.empty() || !errors.empty()) return;
    for (const char* language : Languages) {
        std::string table = "{\"data\": [\n"; // a row a line, so that changes can be read
        for (auto& [id, wordings] : texts)
            table += (id == texts.begin()->first ? "" : ",\n") + Json{{"id", id}, {"lan", wordings[language]}}.dump();
        std::string key = fmt::format("Assets/Kitchen/CDLan/CD9_Lan_{}.json", language);
        WriteIfChanged(baked / key, table + "\n]}\n");
        index.tables.push_back(key);
    }
}
