#include "activities/winstreak/StreakKind.h"

using enum Enum_CD0_GEnum_stats;

static constexpr StreakKind kinds[] = {
    {.type = StreakType::叠蛋糕,
     .name = "WinStreakCake",
     .phase = 连胜蛋糕活动连胜阶段数,
     .wins = 连胜蛋糕活动连胜统计次数,
     .entriesByStage = 当前连胜蛋糕活动阶段数A_次数B,
     .source = ActivityRewardRow::Source::连胜活动获得,
     .rules = "map/Prefab/popup_cake_tips.prefab",
     .rulesKey = "KEY_SHOW_WinStreakCakeTips",
     .order = 10,
     .warning = "fight/Prefab/popup_Quit_progress_Cake.prefab",
     .panel = "fight/Prefab/ConfirmProgress_Cake.prefab"},
    {.type = StreakType::冰激凌挑战,
     .name = "WinStreakIceCream",
     .phase = 连胜冰淇淋活动连胜阶段数,
     .wins = 连胜冰淇淋活动连胜统计次数,
     .entriesByStage = 当前连胜冰淇淋活动阶段数A_次数B,
     .rules = "map/Prefab/popup_icecream_tips.prefab",
     .rulesKey = "KEY_SHOW_WinStreakIceCreamTips",
     .order = 100,
     .stake = "fight/Sprites/ice_cream_icon.png"},
    {.type = StreakType::音乐节,
     .name = "WinStreakMusicFestival",
     .phase = 连胜音乐节活动连胜阶段数,
     .wins = 连胜音乐节活动连胜统计次数,
     .entriesByStage = 当前连胜音乐节活动阶段数A_次数B,
     .source = ActivityRewardRow::Source::连胜谱写乐章活动获得,
     .rules = "map/Prefab/popup_musicFestival_tips.prefab",
     .rulesKey = "KEY_SHOW_WinStreakMusicFestivalTips",
     .order = 20,
     .warning = "fight/Prefab/popup_Quit_progress_Music.prefab",
     .panel = "fight/Prefab/ConfirmProgress_Music.prefab"},
};

std::span<const StreakKind> StreakKind::All() { return kinds; }
const StreakKind& StreakKind::Of(StreakType type) { return All()[int(type) - int(kinds[0].type)]; }
std::string StreakKind::Key(std::string_view path) const { return path.empty() ? "" : fmt::format("Assets/Kitchen/Act_{}/{}", name, path); }
