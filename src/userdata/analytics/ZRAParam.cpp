#include "userdata/analytics/ZRAParam.h"

#include "engine/core/Service.h"
#include "engine/files/Json.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "userdata/analytics/StatisticsManager.h"
#include "userdata/player/Boosters.h"
#include "userdata/player/GUserData.h"
#include "userdata/player/Progress.h"

#include <nlohmann/json.hpp>

namespace {
using Item = Enum_CD0_GConfig_data;
using Key = Enum_CD0_GConfig_k;

std::optional<LevelFacts> RunningFacts() {
    auto* level = Service<LevelReporter>::Get();
    return level ? level->Facts() : std::nullopt;
}

struct Goal {
    int target;
    const char *name, *wanted, *got;
};
constexpr Goal goals[] = {
    {100101, "金币", "coin_target", "coin_get"},
    {100102, "点赞", "like_target", "like_get"},
    {100103, "盘子数", "plate_target", "plate_get"},
};
constexpr const char* grades[] = {"正常", "一级降难", "二级降难", "升难"};
constexpr const char* limits[] = {"", "生气", "烧焦", "扔垃圾桶", "生气_烧焦", "生气_扔垃圾桶", "烧焦_扔垃圾桶", "生气_烧焦_扔垃圾桶"};
template <size_t N>
const char* At(const char* const (&texts)[N], int index) {
    return texts[index > 0 && index < int(N) ? index : 0];
}

constexpr std::pair<const char*, Item> stocks[] = {
    {"current_ultracooker", Item::超级炊具},
    {"current_doubleprofit", Item::双倍收入},
    {"current_instantcook", Item::立即烹饪},
    {"current_autoserving", Item::自动上菜},
    {"current_cake", Item::小蛋糕},
    {"current_magicwand", Item::魔法棒},
    {"current_candy", Item::糖果},
    {"current_secondchance", Item::重试机会},
    {"current_3customers", Item::获得3个新顾客},
    {"current_30seconds", Item::获得额外30秒},
    {"current_coupon", Item::免看广告},
};

enum class When { Enter, Result };
void AddFacts(ZRAParam& param, const LevelFacts& level, When when) {
    bool over = when == When::Result;
    bool customers = level.mode == 100001, seconds = level.mode == 100002;
    param.AddParam("level_d", At(grades, level.difficulty));
    if (over && (customers || seconds)) param.AddParam("level_tag", std::to_string(std::max(0, int(level.modeLeft))));
    else if (customers || seconds) param.AddParam("level_tag", (customers ? "customer" : "time") + std::to_string(level.modeStart));
    for (const Goal& goal : goals) {
        if (goal.target != level.target) continue;
        param.AddParam("level_type", goal.name).AddParam(goal.wanted, level.targetCount);
        if (over) param.AddParam(goal.got, level.reached);
    }
    if (const char* limit = At(limits, level.loseCondition); *limit) param.AddParam("limited", limit);
}
} // namespace

// ---------------------------------------------------------------- single parameters

const ZRAParam::ZRAResourceParamData* ZRAParam::Find(std::string_view key) const {
    auto found = std::ranges::find(_paramsDictionary, key, &ZRAResourceParamData::key);
    return found == _paramsDictionary.end() ? nullptr : &*found;
}
ZRAParam& ZRAParam::Put(std::string_view key, Value value, bool addToResType) {
    if (auto* there = const_cast<ZRAResourceParamData*>(Find(key))) there->value = std::move(value);
    else _paramsDictionary.push_back({std::string(key), std::move(value), addToResType});
    return *this;
}

ZRAParam& ZRAParam::SetResSourcePosition(Enum_ZraProConfig_ResSourceGet source) {
    return SetResSourcePosition(StatisticsManager::Instance().GetZraResTypeString(source));
}
ZRAParam& ZRAParam::SetResSourcePosition(Enum_ZraProConfig_ResSourceUse source) {
    return SetResSourcePosition(StatisticsManager::Instance().GetZraResTypeString(source));
}
ZRAParam& ZRAParam::AddResouce(Enum_ZraProConfig_ResType type, int count) {
    return count > 0 ? AddParam(StatisticsManager::Instance().GetZraResTypeString(type), count, true) : *this;
}

Enum_ZraProConfig_ResType ZRAParam::PropResTypeFromPropId(Item item) {
    const Booster* booster = Booster::Find(item);
    return booster && booster->item == item ? booster->resource : Enum_ZraProConfig_ResType{};
}
bool ZRAParam::AddResouce_Item(Item item, int count) {
    const Booster* booster = Booster::Find(item);
    if (count < 1 || !booster || booster->item != item || !booster->kitchen) return false;
    AddResouce(booster->resource, count);
    return true;
}

// ---------------------------------------------------------------- the running level

bool ZRAParam::ParseParamFight() {
    auto level = RunningFacts();
    if (!level) return false;
    int type = int(level->type), activity = type >= 900 && type <= 903 ? type - 898 : 0;
    Model(activity ? activity : 1).WorldID(level->world).KitchenID(level->kitchen).Level(level->level);
    if (type == 0) Star(level->star);
    else if (type == 10) Star(5);
    else if (activity) Star(1);
    return true;
}
bool ZRAParam::ParseParamFightLevelEnter() {
    auto level = RunningFacts();
    if (level) AddFacts(*this, *level, When::Enter);
    return level.has_value();
}
bool ZRAParam::ParseParamFightLevelResult(const std::string& result) {
    auto level = RunningFacts();
    if (!level) return false;
    AddFacts(*this, *level, When::Result);
    if (level->conditionBroken) AddParam("is_limited", "是");
    AddParam("level_time_used", int(level->seconds)).AddParam("level_result", result);
    return true;
}

void ZRAParam::AddOwnedResources() {
    auto& save = GUserData::Instance();
    auto* world = Find("world_id");
    auto* id = world ? std::get_if<std::int64_t>(&world->value) : nullptr;
    int coins = id ? save.GetConfigValueIntP2(Key::S_金币, int(*id)) : 0;
    AddParam("current_gem", save.GetConfigValueIntP1(Key::S_钻石)).AddParam("current_coin", coins);
    for (auto& [name, item] : stocks) AddParam(name, save.GetItemCount(item));
}

// ---------------------------------------------------------------- the whole

void ZRAParam::AddDefaultValues(int add) {
    if (RunningFacts()) {
        ParseParamFight();
    } else {
        MapPlace place = MapPlace::Latest().value_or(MapPlace());
        auto addNew = [this](const char* key, int value) {
            if (!Has(key)) AddParam(key, value);
        };
        addNew("world_id", place.world);
        addNew("kitchen_id", place.kitchen);
        addNew("level_id", place.level);
        addNew("star", std::clamp(place.stars + 1, 1, 3)); // the one that would be played next
        addNew("model", 1);
    }
    if (add & AdsType && Has("event_page")) AddParam("ads_type", "video");
    if (add & OwnedResources) AddOwnedResources();
}

std::string ZRAParam::ToJsonString(int add) {
    AddParam("archive_id", YmBaseSDKManager::Instance().GetArchiveId());
    if (add & DebugMode) AddParam("isdebug", YmGameConfigManager::DebugMode() ? "debug" : "release");
    if (add & DefaultValues) AddDefaultValues(add);

    std::string resources;
    for (auto& param : _paramsDictionary)
        if (param.addto_res_type && param.value.index()) resources += (resources.empty() ? "" : "_") + param.key;
    if (!resources.empty()) AddParam("res_type", resources);

    std::string json;
    for (auto& param : _paramsDictionary) {
        if (!param.value.index()) continue;
        json += (json.empty() ? "{" : ",") + JsonText(Json(param.key)) + ":";
        std::visit(
            [&](const auto& value) {
                using T = std::decay_t<decltype(value)>;
                if constexpr (std::is_same_v<T, std::string>) json += JsonText(Json(value));
                else if constexpr (!std::is_same_v<T, std::monostate>) json += fmt::to_string(value);
            },
            param.value);
    }
    return json + "}";
}
