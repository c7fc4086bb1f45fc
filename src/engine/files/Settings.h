#pragma once
#include <string>
#include <string_view>

// A few values that belong to this device and not to a player's save: settings.json in the data folder.
class Settings {
public:
    static int Get(std::string_view key, int fallback);
    static double Get(std::string_view key, double fallback);
    static std::string Get(std::string_view key, const char* fallback);
    static bool Has(std::string_view key);

    static void Set(std::string_view key, int value); // in the file when the call returns
    static void Set(std::string_view key, double value);
    static void Set(std::string_view key, std::string_view value);
    static void Delete(std::string_view key);
    static void DeleteAllBut(std::string_view start); // keys that begin so stay
};
