#include "activities/gifttrail/EndlessPartyDataManager.h"

#include "config/game/TableRows.h"
#include "economy/calendar/PopupManager.h"
#include "economy/shop/ShopDataManager.h"
#include "userdata/player/MainSave.h"

using Step = EndlessPartyRewardConfig;

static constexpr auto StepsTaken = "KEY_ENDLESS_PARTY_CURRENT_USER_REWARD_LEVEL", HasPaid = "KEY_ENDLESS_PARTY_USER_PAID_FLAG";
static constexpr auto Phase = "KEY_ENDLESS_PARTY_CURRENT_USER_PHASE";

static std::span<const Step> EndlessPartyRewardConfigs() { return TableRows<Step>("EndlessPartyRewardConfig"); }

PopupDataConfig* EndlessPartyDataManager::Row() { return PopupManager::Instance().GetPopupDataConfigByResourceName("EndlessParty"); }
bool EndlessPartyDataManager::IsActAvailable() const { return Row() && Row()->IsAvailable(); }
int EndlessPartyDataManager::GetCurrentUserLevel() const { return MainSave().ReadInt(StepsTaken); }
bool EndlessPartyDataManager::GetUserPaidFlag() const { return MainSave().ReadBool(HasPaid); }
void EndlessPartyDataManager::SetUserPaidFlag(bool paid) { MainSave().WriteBool(HasPaid, paid); }

void EndlessPartyDataManager::ResetData() {
    MainSave().Delete(StepsTaken);
    MainSave().WriteInt(Phase, GetUserPaidFlag() ? 2 : 1);
    MainSave().Delete(HasPaid);
    for (auto* product : ShopDataManager::Instance().GetProductByProductIDSubstring(Products)) product->UnPurchase();
}

// ---------------------------------------------------------------- its steps

std::vector<const Step*> EndlessPartyDataManager::GetRewardCfgs() const { return GetRewardCfgsByPhase(MainSave().ReadInt(Phase, 1)); }

std::vector<const Step*> EndlessPartyDataManager::GetRewardCfgsByPhase(int phase) const {
    std::vector<const Step*> track;
    for (const Step& step : EndlessPartyRewardConfigs())
        if (step.phase == phase) track.push_back(&step);
    return track;
}

const Step* EndlessPartyDataManager::GetRewardCfgByLevel(int index) const {
    for (const Step* step : GetRewardCfgs())
        if (step->index == index) return step;
    return nullptr;
}

const Step* EndlessPartyDataManager::GetRewardCfgByProductId(std::string_view internalProductId) const {
    auto step = std::ranges::find(EndlessPartyRewardConfigs(), internalProductId, &Step::ref_product_id);
    return step == EndlessPartyRewardConfigs().end() ? nullptr : &*step;
}

Reward EndlessPartyDataManager::RewardOf(const Step& step) {
    return {.diamonds = step.diamond, .coins = step.coin, .passScore = step.goldenTicketScore, .items = step.PropsDictionary};
}

// ---------------------------------------------------------------- taking them

std::optional<Receipt> EndlessPartyDataManager::TakeFree(const Step& step) {
    if (!IsActAvailable() || &step != Next() || !step.ref_product_id.empty()) return std::nullopt;
    return Booking::Give("gift trail", RewardOf(step), [this] { UpdateCurrentUserLevel(GetCurrentUserLevel() + 1); });
}

void EndlessPartyDataManager::OnDelivered(const ShopDataConfig& product) {
    PopupManager::Instance().TurnRounds(); // a new run may be due, and then the order was for the last one
    if (!Next() || Next()->ref_product_id != product.product_id_internal) return product.UnPurchase();
    SetUserPaidFlag(true);
    UpdateCurrentUserLevel(GetCurrentUserLevel() + 1);
}

void EndlessPartyDataManager::UpdateCurrentUserLevel(int level) {
    MainSave().WriteInt(StepsTaken, level);
    if (!Next() && Row()) Row()->SetActivityFinished();
}
