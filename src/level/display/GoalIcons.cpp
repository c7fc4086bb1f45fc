#include "level/display/GoalIcons.h"

#include "engine/core/Log.h"
#include "engine/core/Service.h"
#include "level/control/LevelActivities.h"
#include "ui/widgets/BalanceBar.h"

static const AssetKey goalIcon(
    "Assets/Kitchen/KitchenFight/UI/Sprite/icon/{0}.png",
    "customers_icon,time_icon,coin_icon,fabulous_icon,plate_icon,condition_guest,condition_cook,condition_dustbin,"
    "condition_guest_cook,condition_guest_dustbin,condition_dustbin_cook,condition_guest_dustbin_cook,109131,109132,109133,109134,109135");

std::string_view GetModeIconName(Enum_CF2_1_m mode) {
    return mode == Enum_CF2_1_m::顾客模式 ? "customers_icon" : mode == Enum_CF2_1_m::时间模式 ? "time_icon" : "";
}

std::string_view GetTargetIconName(Enum_CF2_1_t target) {
    switch (target) {
    case Enum_CF2_1_t::获得一定金币: return "coin_icon";
    case Enum_CF2_1_t::获得一定点赞: return "fabulous_icon";
    case Enum_CF2_1_t::上一定的菜品: return "plate_icon";
    }
    return {};
}

std::string_view GetConditionIconName(Enum_CF2_1_lc loseCondition) {
    static constexpr std::string_view names[] = {"",
                                                 "condition_guest",
                                                 "condition_cook",
                                                 "condition_dustbin",
                                                 "condition_guest_cook",
                                                 "condition_guest_dustbin",
                                                 "condition_dustbin_cook",
                                                 "condition_guest_dustbin_cook"};
    return std::size_t(loseCondition) < std::size(names) ? names[int(loseCondition)] : "";
}

std::string GetGoalIconAddress(std::string_view name) {
    return name.empty() ? std::string() : fmt::format(fmt::runtime(goalIcon.Text()), name);
}

namespace {
Task<Ref<Picture>> LoadIcon(std::string key) {
    try {
        co_return co_await Assets::Load<Picture>(std::move(key));
    } catch (const std::exception& error) { // only these: a level that is left stops here
        Log::Error("level icon: {}", error.what());
    }
    co_return nullptr;
}
} // namespace

Task<Ref<Picture>> LoadGoalIcon(std::string_view name) {
    if (name.empty()) co_return nullptr;
    co_return co_await LoadIcon(GetGoalIconAddress(name));
}

bool ShowFightCoinIcon(LevelType type) { return type == LevelType::MainLine || type == LevelType::Pink; }

Task<Ref<Picture>> LoadFightCoinIcon(LevelType type) {
    auto* bar = ShowFightCoinIcon(type) ? Service<BalanceBar>::Get() : nullptr;
    if (Picture* coin = bar ? bar->GetCurrentWorldCoinIcon() : nullptr) co_return coin;
    const std::string own = LevelKind::Of(type).value_or(LevelKind()).coin;
    co_return co_await (own.empty() ? LoadGoalIcon("coin_icon") : LoadIcon(own));
}
