// The treasure hunts: every run can be played, and no ticket comes when a reset would take it unused.
#include "activities/treasurehunt/HuntDraw.h"
#include "activities/treasurehunt/HuntTheme.h"
#include "check/Check.h"
#include "config/game/AddressableAssetManager.h"
#include "economy/calendar/PopupDataConfig.h"
#include "economy/rewards/RewardObject.h"
#include "engine/files/Asset.h"

#include <nlohmann/json.hpp>

namespace {

using namespace Stamps;

std::string KeyOf(std::string_view table) { return fmt::format("Assets/Kitchen/CD/Assets/{}.asset", table); }
const std::string cards = KeyOf("TreasureHuntTypeConfig"), prizes = KeyOf("TreasureHuntRewardConfig"), popups = KeyOf("PopupDataConfig"),
                  windows = KeyOf("PopupWindows");

void CheckJokers(Check& check, const TreasureHuntTypeConfig& card) {
    int weight = 0;
    for (auto [count, probability] : card.JokerProbabilityDictionary) {
        weight += HuntDraw::Weight(probability);
        if (count >= card.rounds - 1) check.Say(cards, card.id, "joker_probability", fmt::format("{} jokers are too many", count));
        if (std::max(count, 1) > int(card.ContinueCostDictionary.size()))
            check.Say(cards, card.id, "continue_cost", fmt::format("joker {} has no price", std::max(count, 1)));
    }
    if (weight < 1) check.Say(cards, card.id, "joker_probability", "no count can be drawn");
}

void CheckRounds(Check& check, const TreasureHuntTypeConfig& card) {
    for (int index = 1; index <= card.rounds; ++index) {
        int rows = 0, weight = 0;
        for (auto& row : check.Rows<TreasureHuntRewardConfig>(prizes))
            if (row.card_id == card.id && row.index == index) ++rows, weight += HuntDraw::Weight(row.probability);
        if (rows < HuntDraw::Boxes - 1 || weight < 1)
            check.Say(prizes, fmt::format("round {} of card {} needs {} rows, and a weight", index, card.id, HuntDraw::Boxes - 1));
    }
}

const CheckRule runs("Every run of a hunt can be played", [](Check& check) {
    auto& rows = check.Rows<TreasureHuntTypeConfig>(cards);
    for (int id = 1001; const HuntCard& kind : HuntCards) {
        auto card = std::ranges::find(rows, id++, &TreasureHuntTypeConfig::id);
        if (card == rows.end() || card->CardType_enum != kind.type || card->rounds < HuntDraw::FewestRounds)
            return check.Say(cards,
                             fmt::format("row {} must be the {} card, with {} rounds or more", id - 1, kind.metal, HuntDraw::FewestRounds));
        CheckJokers(check, *card);
        CheckRounds(check, *card);
    }
    if (rows.size() != std::size(HuntCards)) check.Say(cards, "there are three cards");
});

const CheckRule cells("A hunt shows all that a prize holds", [](Check& check) {
    using enum RewardObject::Kind;
    for (auto& row : check.Rows<TreasureHuntRewardConfig>(prizes)) {
        if (!row.IsGiftBag() && RewardObject::Of(row.Gift(), {Coins, Diamonds, Items, Avatars}).size() != 1)
            check.Say(prizes, row.id, "", "a plain prize is one thing");
        if (row.IsGiftBag() && (row.coin || row.diamond))
            check.Say(prizes, row.id, "box_id", "a gift bag holds neither coins nor diamonds");
        if (row.IsGiftBag() && !Assets::Exists(row.BagPicture(row.box_id)))
            check.Say(prizes, row.id, "box_id", "there is no " + row.BagPicture(row.box_id));
    }
});

// Whether it runs on each day of ten years: by its days of the month, or by its cycle.
std::vector<bool> DaysOf(Check& check, std::string_view name) {
    auto& rows = check.Rows<PopupColumns>(popups);
    auto row = std::ranges::find(rows, name, &PopupColumns::resourceName);
    if (row == rows.end()) return {};
    auto& all = check.Rows<PopupWindow>(windows);
    auto window = std::ranges::find(all, row->id, &PopupWindow::id);
    const RefreshCycle* cycle = RefreshCycle::Of(row->DisplayRefreshType_enum);
    std::vector<bool> days;
    for (Stamp day = Of(DateTime(2026, 1, 1)); days.size() < 3653; day += Day) {
        const auto dates = window == all.end() ? std::nullopt : window->LatestBegun(day);
        const Stamp start = cycle ? cycle->AlignedStart(day) : 0;
        days.push_back(dates ? day <= Of(dates->last) : !cycle || (start <= day && day < start + row->count_down * Hour));
    }
    return days;
}

const CheckRule calendar("Hunts never meet, and each pack has its hunt's days", [](Check& check) {
    std::set<size_t> taken;
    for (const HuntTheme& theme : HuntTheme::All()) {
        const std::vector<bool> days = DaysOf(check, theme.name);
        if (days != DaysOf(check, theme.PackName())) check.Say(popups, fmt::format("{} hasn't the days of its hunt", theme.PackName()));
        for (size_t day = 0; day < days.size(); ++day)
            if (days[day] && !taken.insert(day).second) return check.Say(popups, fmt::format("{} meets another hunt", theme.name));
    }
});

const CheckRule tickets("Hunt tickets come only while a hunt runs", [](Check& check) {
    for (std::string_view table : AddressableAssetManager::Names()) {
        const std::string* text = check.Text(KeyOf(table));
        if (!text || text->find("10916") == std::string::npos) continue;
        const auto file = nlohmann::json::parse(*text, nullptr, false);
        if (!file.is_object()) continue;
        for (const auto& row : file.value("data", nlohmann::json::array()))
            for (auto& [column, value] : row.items()) {
                auto holds = [cell = value.dump()](const HuntCard& card) {
                    return cell.find(std::to_string(int(card.ticket))) != cell.npos;
                };
                if ((column.ends_with("_normal") || table.starts_with("GoldenTicket")) && std::ranges::any_of(HuntCards, holds))
                    check.Say(KeyOf(table), row.value("id", 0), column, "the next reset would take its hunt ticket unused");
            }
    }
});

} // namespace
