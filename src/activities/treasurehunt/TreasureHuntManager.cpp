#include "activities/treasurehunt/TreasureHuntManager.h"

#include "config/game/TableRows.h"
#include "userdata/player/GUserData.h"
#include "userdata/player/GUserLocalData.h"
#include "userdata/player/MainSave.h"
#include "userdata/saves/AllOrNothing.h"

namespace {

constexpr auto KEY_OPENED = "KEY_OPENED";

YmKVDataBase& DeviceSave() { return *GUserLocalData::Instance().GetDataBase(); }
auto TypeConfigs() { return TableRows<TreasureHuntTypeConfig>("TreasureHuntTypeConfig"); }
std::string KeptKey(const HuntCard& card) { return fmt::format("HuntTicketsKept{}", int(card.ticket)); }
int Kept(const HuntCard& card) { return std::min(Hunts().GetTicketCount(card), MainSave().ReadInt(KeptKey(card))); } // bought, not used
std::string OpenedKey(const HuntTheme& theme) { return std::string(theme.name) + KEY_OPENED; }

} // namespace

const TreasureHuntTypeConfig* TreasureHuntManager::TypeConfig(const HuntCard& card) const {
    auto rows = TypeConfigs();
    auto row = std::ranges::find(rows, card.type, &TreasureHuntTypeConfig::CardType_enum);
    return row == rows.end() ? nullptr : &*row;
}

HuntPrizes TreasureHuntManager::RewardConfigs(const HuntCard& card) const {
    HuntPrizes rows;
    if (const TreasureHuntTypeConfig* type = TypeConfig(card))
        for (auto& row : TableRows<TreasureHuntRewardConfig>("TreasureHuntRewardConfig"))
            if (row.card_id == type->id) rows.push_back(&row);
    return rows;
}

int TreasureHuntManager::GetTicketCount(const HuntCard& card) const { return GUserData::Instance().GetItemCount(card.ticket); }

bool TreasureHuntManager::HasTickets() const {
    return std::ranges::any_of(HuntCards, [&](const HuntCard& card) { return GetTicketCount(card) > 0; });
}

void TreasureHuntManager::AddTicket(const HuntCard& card, int count) {
    Booking::Give(fmt::format("free {} hunt ticket", card.metal), {.items = {{card.ticket, count}}});
}

bool TreasureHuntManager::CostTicket(const HuntCard& card, int count, const Booking::Marks& marks) {
    auto use = [&] {
        MainSave().WriteInt(KeptKey(card), Kept(card)); // bought ones go last
        if (marks) marks();
    };
    return Booking::Pay("hunt run", {.items = {{card.ticket, count}}}, use).has_value();
}

bool TreasureHuntManager::IsTreasureHuntOpened(const HuntTheme& theme) const { return DeviceSave().ReadBool(OpenedKey(theme)); }
void TreasureHuntManager::SetTreasureHuntOpened(const HuntTheme& theme, bool opened) { DeviceSave().WriteBool(OpenedKey(theme), opened); }

void TreasureHuntManager::GiveFreeTickets(const HuntTheme& theme) {
    if (IsTreasureHuntOpened(theme)) return;
    AllOrNothing::Write([&] {
        for (const HuntCard& card : HuntCards) AddTicket(card, 1);
        SetTreasureHuntOpened(theme, true);
    });
}

void TreasureHuntManager::ResetAllData(const HuntTheme& theme) {
    Price tickets;
    for (const HuntCard& card : HuntCards) tickets.items.emplace_back(card.ticket, GetTicketCount(card) - Kept(card));
    Booking::Pay("expired hunt tickets", tickets, [&] { DeviceSave().DeleteAll(theme.name); });
}

void TreasureHuntManager::Keep(const ItemList& goods) {
    for (const HuntCard& card : HuntCards)
        if (int count = goods.Count(card.ticket)) MainSave().WriteInt(KeptKey(card), Kept(card) + count);
}
