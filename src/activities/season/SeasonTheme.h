#pragma once
#include <algorithm>
#include <string>
#include <string_view>

// What a season is about. One without a row of its name in the popup table doesn't exist for the player.
struct SeasonTheme {
    std::string_view name;
    int kitchen = 0;     // of world 902
    int title = 0;       // a text
    int trailerDays = 0; // its first days only announce it
    int avatar = 0;      // comes with the dear packs; 0: none

    static const SeasonTheme* Named(std::string_view name);
    static const SeasonTheme* OfRow(std::string_view name) { // a season's row, or that of its pack
        constexpr std::string_view Pack = "DoublePack";
        return Named(name.ends_with(Pack) ? name.substr(0, name.size() - Pack.size()) : name);
    }
    static std::string Key(std::string_view name, std::string_view file) { // of a template in the theme's folder: "MainPopup"
        return std::string("Assets/Kitchen/Act_Season/map/Prefab/").append(name).append("/").append(file).append(".prefab");
    }
};

inline constexpr SeasonTheme SeasonThemes[] = {
    {"Season_SavoraFair", 1, 9305003, 3, 8099},     {"Season_BlueOcean", 2, 9305012, 3, 8098},
    {"Season_MusicFestival", 3, 9305014, 3, 8097},  {"Season_Thanksgiving", 4, 9305017, 3, 8096},
    {"Season_Christmas", 5, 9305020, 3, 8095},      {"Season_Shwarma", 6, 9305031, 0, 8093},
    {"Season_SpringFestival", 7, 9305033, 0, 8091}, {"Season_ValentineDay", 8, 9305035, 0, 8089},
    {"Season_LuckySpring", 9, 9305037, 2, 8087},    {"Season_Songkran", 10, 9305040, 0, 8085},
    {"Season_VowsOfLove", 11, 9305044, 3, 0},       {"Season_AmusementPark", 12, 9305047, 3, 0},
};

inline const SeasonTheme* SeasonTheme::Named(std::string_view name) {
    const auto* found = std::ranges::find(SeasonThemes, name, &SeasonTheme::name);
    return found == std::end(SeasonThemes) ? nullptr : found;
}
