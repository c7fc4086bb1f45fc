#include "engine/files/Settings.h"

#include "engine/files/Files.h"
#include "engine/files/Json.h"

#include <nlohmann/json.hpp>

namespace {
Files::Path File() { return Files::DataFolder() / "settings.json"; }

// Read again when the data folder is another one.
Json& Values() {
    static Files::Path file;
    static Json values;
    if (file != File()) {
        file = File();
        values = Json::object();
        if (auto text = Files::Read(file)) {
            auto json = ParseJson(*text, file.string());
            if (json && json->is_object()) values = *json;
            else Files::SetAside(file);
        }
    }
    return values;
}

template <class T>
T Read(std::string_view key, T fallback, bool (Json::*fits)() const noexcept) {
    auto found = Values().find(key);
    return found != Values().end() && ((*found).*fits)() ? found->get<T>() : fallback;
}

template <class T>
void Write(std::string_view key, const T& value) {
    Json& entry = Values()[std::string(key)];
    if (entry == value) return;
    entry = value;
    Files::Replace(File(), JsonText(Values(), true));
}
} // namespace

int Settings::Get(std::string_view key, int fallback) { return Read(key, fallback, &Json::is_number_integer); }
double Settings::Get(std::string_view key, double fallback) { return Read(key, fallback, &Json::is_number); }
std::string Settings::Get(std::string_view key, const char* fallback) { return Read(key, std::string(fallback), &Json::is_string); }
bool Settings::Has(std::string_view key) { return Values().contains(key); }

void Settings::Set(std::string_view key, int value) { Write(key, value); }
void Settings::Set(std::string_view key, double value) { Write(key, value); }
void Settings::Set(std::string_view key, std::string_view value) { Write(key, value); }
void Settings::Delete(std::string_view key) {
    if (Values().erase(std::string(key))) Files::Replace(File(), JsonText(Values(), true));
}

void Settings::DeleteAllBut(std::string_view start) {
    Json kept = Json::object();
    for (auto& [key, value] : Values().items())
        if (key.starts_with(start)) kept[key] = value;
    Values() = kept;
    Files::Replace(File(), JsonText(kept, true));
}
