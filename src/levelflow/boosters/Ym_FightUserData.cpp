#include "levelflow/boosters/Ym_FightUserData.h"

#include "engine/core/Random.h"
#include "level/control/LevelStart.h"
#include "userdata/player/Boosters.h"
#include "userdata/player/GUserData.h"

namespace {
using Item = Enum_CD0_GConfig_data;
constexpr Item timed[] = {Item::超级炊具限时, Item::立即烹饪限时, Item::自动上菜限时};

bool Holds(const std::vector<int>& items, int item) { return std::ranges::find(items, item) != items.end(); }
} // namespace

std::string Ym_FightUserData::GetKey(const LevelStart& level) {
    std::string key = fmt::format("{}_{}_{}", level.id.world, level.id.kitchen, level.id.level);
    return LevelKind::Of(level.params.type) ? fmt::format("{}_{}", key, int(level.params.type)) : key;
}

std::vector<int> Ym_FightUserData::TakeUserFightLevelBufItems(const LevelStart& level) {
    auto won = UserFightLevelItems.extract(GetKey(level));
    return won ? std::move(won.mapped()) : std::vector<int>();
}

std::vector<int> Ym_FightUserData::GetLevelBufItems(const LevelStart& level) const {
    std::vector<int> items;
    if (level.params.isBlueLevel || LevelKind::Of(level.params.type).value_or(LevelKind()).blue)
        for (Item item : GUserData::Instance().GetItemBufList()) items.push_back(int(item));
    if (auto won = UserFightLevelItems.find(GetKey(level)); won != UserFightLevelItems.end())
        for (int item : won->second)
            if (!Holds(items, item)) items.push_back(item);
    return items;
}

std::vector<int> Ym_FightUserData::Candidates(const LevelStart& level) const {
    std::vector<int> has = GetLevelBufItems(level), lacks;
    for (Item item : timed)
        if (!Holds(has, int(item)) && !GUserData::Instance().HaveItemUnlimited(GUserData::GetRealItemEnum(item), true))
            lacks.push_back(int(item));
    return lacks;
}

int Ym_FightUserData::OnRandomItem(const LevelStart& level) const {
    std::vector<int> lacks = Candidates(level);
    return lacks.empty() ? 0 : lacks[Random::Shared().Range(0, int(lacks.size()))];
}

int Ym_FightUserData::RandomItemBeforeShuffle() { return int(timed[Random::Shared().Range(0, int(std::size(timed)))]); }

int Ym_FightUserData::GetItemIconId(int item) {
    const Booster* booster = Booster::Find(Item(item));
    return booster && booster->IsBase() ? int(booster->item) : 0;
}
