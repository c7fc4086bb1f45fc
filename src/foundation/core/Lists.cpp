/*
 * Reads numbers, pairs, names and item counts from table text. The list readers cut the text at
 * their separator, and those that need numbers hand each part to ReadNumber, whose empty result
 * marks a part as unusable.
 */
#include "foundation/core/Lists.h"

#include "engine/core/Log.h"
#include "engine/core/Words.h"

#include <algorithm>
#include <charconv>

std::optional<int> ReadNumber(std::string_view text) {
    while (!text.empty() && text.front() == ' ') text.remove_prefix(1);
    while (!text.empty() && text.back() == ' ') text.remove_suffix(1);
    // from_chars takes a minus but no plus, so the plus is removed here. "+-5" keeps it and is
    // refused.
    if (!text.empty() && text.front() == '+' && text.substr(1, 1) != "-") text.remove_prefix(1);
    int number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The end must be reached, so "12a" is refused, as are empty text and numbers too large for an
    // int.
    return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

std::vector<int> ReadIds(std::string_view text) {
    std::vector<int> ids;
    for (std::string_view part : Pieces(text, ';'))
        if (auto id = ReadNumber(part)) ids.push_back(*id);
    return ids;
}

std::vector<std::pair<int, int>> ReadPairs(std::string_view text) {
    std::vector<std::pair<int, int>> pairs;
    for (std::string_view part : Pieces(text, ';')) {
        size_t middle = part.find('_');
        if (middle == part.npos) continue;
        // Cut at the first underscore only: "30_1_2" leaves "1_2" as the second number, which
        // fails, and the pair is dropped.
        auto first = ReadNumber(part.substr(0, middle)), second = ReadNumber(part.substr(middle + 1));
        if (first && second) pairs.emplace_back(*first, *second);
    }
    return pairs;
}

// Names keep any blanks around them; only empty parts are dropped.
std::vector<std::string> ReadNames(std::string_view text) {
    std::vector<std::string> names;
    for (std::string_view part : Pieces(text, ','))
        if (!part.empty()) names.emplace_back(part);
    return names;
}

int ItemList::Count(Enum_CD0_GConfig_data item) const {
    auto found = std::ranges::find(*this, item, &value_type::first);
    return found == end() ? 0 : found->second;
}

ItemList ItemList::Read(std::string_view text, std::string_view where) {
    ItemList items;
    if (text.empty()) return items;
    for (std::string_view part : Pieces(text, ',')) {
        auto bad = [&](std::string_view why) { Log::Error("{}: \"{}\" in \"{}\" {}", where, part, text, why); };
        size_t middle = part.find('_');
        // "109123" has no underscore, so its count is "1", and the substr up to npos below takes
        // the whole part as the item.
        std::string_view count = middle == part.npos ? "1" : part.substr(middle + 1);
        if (count.find('_') != count.npos) {
            bad("has more than an item and a count");
            // For "1_2,3_4_5,6" the count of the second part is "4_5"; item 1 is kept, and 6 is
            // never reached.
            break;
        }
        auto item = ReadNumber(part.substr(0, middle)), number = ReadNumber(count);
        // Both numbers are checked before they are used. Of an item named twice the first count
        // stands: "5_1,5_3" gives 5 once.
        if (!item || !number) bad("is no item with its count");
        else if (std::ranges::find(items, Enum_CD0_GConfig_data(*item), &value_type::first) != items.end()) bad("names an item again");
        else items.emplace_back(Enum_CD0_GConfig_data(*item), *number);
    }
    return items;
}
