#pragma once
#include "foundation/core/Lists.h"
#include "foundation/tables/Table.h"

// What the player gets for opening the game on a day, seven days in a row.
struct DailyAwardConfig {
    int dayIndex = 0;
    std::string props;
    int diamond = 0;
    void Describe(Fields& f) { f("dayIndex", &dayIndex), f("props", &props).To("items"), f("diamond", &diamond); }

    ItemList PropsDictionary; // props
    void Derive() { PropsDictionary = ItemList::Read(props, fmt::format("奖励道具列表数据配置错误: award index is {}", dayIndex)); }
};
