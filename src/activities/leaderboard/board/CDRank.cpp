/*
 * Finds the score band that belongs to a place. The row's text is split at the first query, and a
 * band without four numbers throws.
 */
#include "activities/leaderboard/board/CDRank.h"

#include "engine/core/Words.h"
#include "foundation/core/Lists.h"

#include <fmt/format.h>

static CDRankScore ReadBand(std::string_view text, int id) {
    const auto parts = Pieces(text, '-');
    if (parts.size() != 4) throw YmLocRankException(fmt::format("CDRank配置表t1配置错误，ID:{}", id));
    auto number = [&](size_t part) {
        if (auto read = ReadNumber(parts[part])) return *read;
        throw YmLocRankException(fmt::format("CDRank配置表t1配置错误{}，ID:{}", part + 1, id));
    };
    return {number(0), number(1), number(2), number(3)};
}

void CDRank::Describe(Fields& f) {
    f("id", &id), f("c", &c), f("p1", &p1), f("h", &h), f("t", &t), f("ta", &ta);
    f("p2", &p2), f("p3", &p3), f("p4", &p4), f("p5", &p5), f("s1", &s1), f("t1", &t1), f("ct", &ct);
}

const CDRankScore* CDRank::GetTargetScore(int rk) const {
    // The list exists before its bands are read, so after a faulty band later calls search those
    // read before it.
    if (!list) {
        list.emplace();
        for (std::string_view band : Pieces(t1, ',')) list->push_back(ReadBand(band, id));
    }
    // Both ends count: with "1-1-900-1100,2-3-700-900" place 3 gets 700 to 900, and place 4 gets
    // null.
    auto found = std::ranges::find_if(*list, [&](const CDRankScore& band) { return band.RStart <= rk && rk <= band.REnd; });
    return found == list->end() ? nullptr : &*found;
}
