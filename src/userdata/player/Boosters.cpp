#include "userdata/player/Boosters.h"

#include "userdata/player/Progress.h"

namespace {
using Item = Booster::Item;
using Counts = Booster::Task;
using Res = Enum_ZraProConfig_ResType;

constexpr Item none{};
constexpr Booster boosters[] = {
    {Item::超级炊具, Item::超级炊具无限, Item::超级炊具限时, 1, 12, Res::超级炊具道具数量, "ultracooker", 50001, Counts::使用超级炊具次数},
    {Item::双倍收入, Item::双倍收入无限, none, 2, 12, Res::双倍收入道具数量, "doubleprofit", 50002, Counts{}},
    {Item::立即烹饪, Item::立即烹饪无限, Item::立即烹饪限时, 2, 5, Res::立即烹饪道具数量, "instantcook", 50003, Counts::使用立即烹饪次数},
    {Item::自动上菜, Item::自动上菜无限, Item::自动上菜限时, 2, 22, Res::自动上菜道具数量, "autoserving", 50004, Counts::使用自动上菜次数},
    {Item::小蛋糕, none, none, 2, 8, Res::小蛋糕道具数量, "cake", 50005, Counts{}},
    {Item::魔法棒, none, none, 2, 18, Res::魔法棒道具数量, "magicwand", 50006, Counts{}},
    {Item::糖果, none, none, 2, 3, Res::糖果道具数量, "candy", 50007, Counts::使用糖果道具次数},
    {Item::重试机会, none, none, 0, 0, Res::重试机会道具数量, "secondchance", 50008, Counts{}},
    {Item::获得3个新顾客, none, none, 0, 0, Res::加3顾客道具数量, "customers3", 50009, Counts{}},
    {Item::获得额外30秒, none, none, 0, 0, Res::加30秒道具数量, "seconds30", 50010, Counts{}},
};
} // namespace

std::span<const Booster> Booster::All() { return boosters; }

const Booster* Booster::Find(Item item) {
    if (item == none) return nullptr;
    for (const Booster& booster : boosters)
        if (item == booster.item || item == booster.unlimited || item == booster.timed) return &booster;
    return nullptr;
}

bool Booster::IsOpen() const {
    auto place = MapPlace::Latest();
    if (!place || kitchen == 0) return false;
    return place->world > 1 || place->kitchen > kitchen || (place->kitchen == kitchen && place->level > level);
}
