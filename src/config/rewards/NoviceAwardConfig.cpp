/*
 * Turns a milestone's two level texts into numbers and reads its items. Both texts go through
 * ReadParts, which accepts a text with or without the star count at its end.
 */
#include "config/rewards/NoviceAwardConfig.h"

#include "engine/core/Log.h"
#include "engine/core/Words.h"

// Fills the places in turn; the last one may be left out.
static bool ReadParts(const std::string& text, std::initializer_list<int*> places) {
    std::vector<int> numbers;
    for (std::string_view part : Pieces(text, '-')) numbers.push_back(ReadNumber(part).value_or(0));
    // Unreadable parts have become 0, so this refuses them along with a written 0, before any
    // place is changed. "1-2-20" has three numbers for four places, which is enough, and starNum
    // keeps its 1; "1-2" is refused.
    if (numbers.size() + 1 < places.size() || numbers.size() > places.size() || std::ranges::count(numbers, 0)) return false;
    for (size_t i = 0; i < numbers.size(); ++i) *places.begin()[i] = numbers[i];
    return true;
}

void NoviceAwardConfig::Derive() {
    // When lv is refused, globalLv isn't read and its fields keep their defaults. The items are
    // read in either case.
    if (!ReadParts(lv, {&worldID, &kitchenID, &levelId, &starNum}) || !ReadParts(globalLv, {&globalLeveId, &globalStarNum}))
        Log::Error("未正确配置关卡信息! NoviceAwardConfig row {}", id);
    PropsDictionary = ItemList::Read(props, fmt::format("商品道具列表数据配置错误: product id is {}", id));
}
