// Competitions: their boards, their gifts and their popup rows fit each other.
#include "activities/leaderboard/board/CDRank.h"
#include "activities/leaderboard/RankingRewardConfig.h"
#include "activities/season/SeasonTheme.h"
#include "check/Templates.h"
#include "config/game/CDRN.h"
#include "economy/calendar/PopupDataConfig.h"
#include "engine/files/Asset.h"
#include "engine/text/Text.h"

namespace {

const std::string boards = "Assets/Kitchen/CD/Assets/CDRank.asset", curves = "Assets/Kitchen/CD/Assets/CDRankC.asset";
const std::string gifts = "Assets/Kitchen/CD/Assets/RankingRewardConfig.asset", popups = "Assets/Kitchen/CD/Assets/PopupDataConfig.asset";
const std::string names = "Assets/Kitchen/CD/CDRN.json";

using Refresh = Enum_PopupDataConfig_DisplayRefreshType;
using enum Enum_PopupDataConfig_PopupType;
using enum Enum_RankingRewardConfig_RewardType;

// What pages and entries count on. Only these refresh types wait for what is owed.
struct Needs {
    int board, participants;
    std::string_view row = "";
    Enum_PopupDataConfig_PopupType type{};
    Refresh refresh{};
    int hours = 0;        // 0: those of its row
    int phases = 0;       // boxes that fit on its bar
    int mostRowHours = 0; // of a race to a target, which pays by itself
};
constexpr Needs needs[] = {
    {.board = 1001, .participants = 5, .row = "MiniLeaderBoard", .mostRowHours = 72},
    {.board = 1002, .participants = 5, .row = "MiniLeaderBoard", .mostRowHours = 72},
    {.board = 1003, .participants = 5, .row = "MiniLeaderBoard", .mostRowHours = 72},
    {.board = 3001, .participants = 50, .row = "CookingCompetition", .type = FlagLevelActivity, .refresh = Refresh(1015), .phases = 5},
    {.board = 4001, .participants = 5, .row = "LightningSprint", .type = BlueLevelActivity, .refresh = Refresh(1001), .hours = 1},
    {.board = 5001, .participants = 50},
    {.board = 6001, .participants = 50, .row = "TennisMatch", .type = BlueLevelActivity, .refresh = Refresh(1001), .phases = 5},
};

void CheckRivals(Check& check, const CDRank& board) {
    auto say = [&](std::string_view column, std::string text) { check.Say(boards, board.id, column, std::move(text)); };
    std::vector<CDRankC> curve = check.Rows<CDRankC>(curves);
    std::erase_if(curve, [&](const CDRankC& point) { return point.id != board.ct; });
    std::ranges::stable_sort(curve, {}, &CDRankC::pt);
    if (curve.size() < 2) return say("ct", "a curve needs two points");
    if (!std::ranges::is_sorted(curve, {}, &CDRankC::pv)) say("ct", "its curve falls");

    for (bool chinese : {false, true}) {
        auto usable = [&](const CDRN& name) { return name.t_enum == Enum_CDRN_t::玩家 && (name.l_enum == Enum_CDRN_l::中文) == chinese; };
        if (std::ranges::count_if(check.Rows<CDRN>(names), usable) < board.Rivals()) say("c", "there are fewer names than rivals");
    }
    try {
        for (int rank = 1; rank <= board.Rivals(); ++rank) {
            const CDRankScore* band = board.GetTargetScore(rank);
            if (!band) return say("t1", fmt::format("rank {} has no band", rank));
            if (band->SStart > band->SEnd) return say("t1", fmt::format("the scores of rank {} are the wrong way round", rank));
            if (band->SStart * curve[curve.size() - 2].pv / 100 * curve.back().pv / 100 < 1)
                return say("t1", fmt::format("rank {} can end with 0, behind a player who did nothing", rank));
        }
    } catch (const YmLocRankException& fault) { say("t1", fault.what()); }
}

void CheckGifts(Check& check, const CDRank& board, const Needs& needed) {
    struct Reached {
        int place = 0, target = 0, phases = 0;
    };
    std::map<std::string, Reached> byName;
    for (const RankingRewardConfig& gift : check.Rows<RankingRewardConfig>(gifts)) {
        if (gift.rankID != board.id) continue;
        auto say = [&](std::string_view column, std::string text) { check.Say(gifts, gift.id, column, std::move(text)); };
        Reached& before = byName[gift.rankName];
        if (!needed.row.empty() && gift.rankName != needed.row) say("rankName", fmt::format("this board is {}'s", needed.row));
        if (gift.RewardType_enum == 阶段奖励) {
            if (gift.target <= std::exchange(before.target, gift.target)) say("target", "it would be reached with the box before");
            if (++before.phases > needed.phases) say("RewardType", "its page has no box for it");
            continue;
        }
        if (gift.RankHigh != before.place + 1 || gift.RankLow < gift.RankHigh)
            say("rankScope", fmt::format("it must begin at place {}", before.place + 1));
        if (gift.RankLow >= board.c) say("rankScope", "the last place would be paid for doing nothing");
        before.place = gift.RankLow;
    }
    if (needed.phases && !byName[std::string(needed.row)].phases) check.Say(gifts, fmt::format("{} has a bar, but no phases", needed.row));
}

void CheckRow(Check& check, const CDRank& board, const Needs& needed) {
    auto& rows = check.Rows<PopupColumns>(popups);
    auto row = std::ranges::find(rows, needed.row, &PopupColumns::resourceName);
    if (row == rows.end()) return;
    if (needed.mostRowHours) {
        if (row->count_down > needed.mostRowHours) check.Say(popups, row->id, "count_down", "its page would reset it before its end");
        return;
    }
    if (int hours = needed.hours ? needed.hours : row->count_down; board.h != hours)
        check.Say(boards, board.id, "h", fmt::format("its event runs for {} hours", hours));
    if (row->PopupType_enum != needed.type || row->DisplayRefreshType_enum != needed.refresh)
        check.Say(popups, row->id, "", fmt::format("it needs kind {} and refresh {}", int(needed.type), int(needed.refresh)));
}

const CheckRule rule("Competitions have rivals to beat and gifts without gaps, and can be settled", [](Check& check) {
    auto& rows = check.Rows<CDRank>(boards);
    for (const Needs& needed : needs) {
        auto board = std::ranges::find(rows, needed.board, &CDRank::id);
        if (board == rows.end()) {
            check.Say(boards, fmt::format("there is no board {}", needed.board));
            continue;
        }
        auto say = [&](std::string_view column, std::string text) { check.Say(boards, board->id, column, std::move(text)); };
        if (board->Rivals() + 1 != needed.participants) say("c", fmt::format("its page is made for {}", needed.participants));
        if (needed.mostRowHours && (board->t < 1 || board->ta < 1)) say("t", "this race needs both targets");
        if (!needed.mostRowHours && (board->t || board->ta)) say("t", "a board that ends early would never be settled");
        CheckRivals(check, *board);
        CheckGifts(check, *board, needed);
        CheckRow(check, *board, needed);
    }
    for (const PopupColumns& row : check.Rows<PopupColumns>(popups))
        if (SeasonTheme::Named(row.resourceName) &&
            !std::ranges::count(check.Rows<RankingRewardConfig>(gifts), row.resourceName, &RankingRewardConfig::rankName))
            check.Say(gifts, fmt::format("the ranking of {} has no gifts", row.resourceName));
});

// All lists have the same rows, and the Delivery Race has lanes.
const struct {
    std::string page, name;
} nameplates[] = {{"Assets/Kitchen/Act_CookingCompetition/map/Prefab/MainPopup.prefab", "Bg/list/UserItem/name/Text"},
                  {"Assets/Kitchen/Act_MiniLeaderBoard/map/Prefab/MainPage.prefab", "Bg/content/5/name/Text"}};

const CheckRule fit("Each rival has a row, and its name fits it unshrunk", CheckRule::Slow, [](Check& check) {
    Ref<Node> aside(Node::New("check"));
    aside->SetActive(false);
    for (auto& [page, name] : nameplates) {
        Ref<Template> made = Assets::Exists(page) ? LoadTemplate(check, page) : nullptr;
        Node* plate = made ? made->Instantiate(aside.Get())->Find(name) : nullptr;
        if (made && !plate) check.Say(page, fmt::format("it misses \"{}\"", name));
        if (!plate) continue;
        Text& text = *plate->Get<Text>();
        text.m_Shrink = 1;
        for (const CDRN& rival : check.Rows<CDRN>(names)) {
            text.SetText(rival.n);
            if (!text.Fits()) check.Say(names, rival.id, "n", fmt::format("\"{}\" doesn't fit into {}", rival.n, plate->Path()));
        }
    }
    aside->Destroy();
});

} // namespace
