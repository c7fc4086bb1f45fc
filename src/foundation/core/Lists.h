#pragma once
#include "foundation/tables/Enum_CD0_GConfig.h"

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

std::optional<int> ReadNumber(std::string_view text); // a whole number and nothing else but blanks around it

// Lists in text columns of tables. Parts that are no numbers are left out.

std::vector<int> ReadIds(std::string_view text);                   // "3010;3020"
std::vector<std::pair<int, int>> ReadPairs(std::string_view text); // "30_1;40_2"
std::vector<std::string> ReadNames(std::string_view text);         // "look_around,tap_foot"

// Items and their counts, in the order of the text: rewards are shown in it.
class ItemList : public std::vector<std::pair<Enum_CD0_GConfig_data, int>> {
public:
    using vector::vector;
    int Count(Enum_CD0_GConfig_data item) const; // 0 when it isn't there

    // "109101_2,109123": an item alone counts once. Anything else is logged with `where` and left out, and so is an item
    // that comes again. After an entry of more than two numbers the rest isn't read.
    static ItemList Read(std::string_view text, std::string_view where);
};
