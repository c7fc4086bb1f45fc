#include "economy/sevenday/SevenDayPackDataManager.h"

#include "economy/calendar/PopupDataConfig.h"
#include "economy/shop/ShopDataManager.h"
#include "platform/clock/YmTimeSystem.h"
#include "userdata/player/MainSave.h"

namespace {

constexpr std::string_view KEY_PACK_PURCHASE_TIME = "KEY_PACK_PURCHASE_TIME", DayPattern = "yyyyMMdd";
constexpr std::string_view SevenDayPackRewardObtainPrefix = "SevenDayPackRewardObtainPrefix_";
constexpr SevenDayPackRewardData Rewards[] = {{1, 180}, {2, 150}, {3, 150}, {4, 180}, {5, 150}, {6, 150}, {7, 240}};

std::string ObtainKey(int day) { return fmt::format("{}{}", SevenDayPackRewardObtainPrefix, day); }

} // namespace

bool SevenDayPackRewardData::IsAwardObtained() const { return MainSave().ReadBool(ObtainKey(dayIndex)); }
void SevenDayPackRewardData::SetAwardObtained() const { MainSave().WriteBool(ObtainKey(dayIndex), true); }
void SevenDayPackRewardData::ResetAwardStatus() const { MainSave().WriteBool(ObtainKey(dayIndex), false); }

ShopDataConfig* SevenDayPackDataManager::PackShopDataConfig() { return ShopDataManager::Instance().GetProductByProductID(ProductId); }
std::span<const SevenDayPackRewardData> SevenDayPackDataManager::GetRewardDatas() { return Rewards; }

bool SevenDayPackDataManager::IsPackPurchased() const {
    ShopDataConfig* pack = PackShopDataConfig();
    return pack && pack->IsPurchased();
}

DateTime SevenDayPackDataManager::GetPackPurchaseTime() const {
    return DateTime::Parse(MainSave().ReadString(KEY_PACK_PURCHASE_TIME), DayPattern).value_or(DateTime());
}

DateTime SevenDayPackDataManager::GetRewardDeadline() const {
    return GetPackPurchaseTime().AddSeconds(double(std::size(Rewards) * Stamps::Day));
}

int SevenDayPackDataManager::GetCurrentRewardDayIndex() const {
    DateTime bought = GetPackPurchaseTime();
    if (!bought.ticks) return 0;
    return 1 + int(std::max<std::int64_t>(0, Stamps::DayNumber(YmTimeSystem::GetTimeStamp()) - Stamps::DayNumber(Stamps::Of(bought))));
}

const SevenDayPackRewardData* SevenDayPackDataManager::TodaysReward() const {
    auto today = std::ranges::find(Rewards, GetCurrentRewardDayIndex(), &SevenDayPackRewardData::dayIndex);
    return today == std::end(Rewards) || today->IsAwardObtained() ? nullptr : today;
}

std::vector<SevenDayPackRewardData> SevenDayPackDataManager::GetOverdueRewardDatas() const {
    std::vector<SevenDayPackRewardData> missed;
    for (int today = GetCurrentRewardDayIndex(); auto& reward : Rewards)
        if (reward.dayIndex < today && !reward.IsAwardObtained()) missed.push_back(reward);
    return missed;
}

bool SevenDayPackDataManager::IsAllRewardObtained() const { return std::ranges::all_of(Rewards, &SevenDayPackRewardData::IsAwardObtained); }

void SevenDayPackDataManager::UpdatePackPurchaseTime() {
    if (PopupDataConfig* row = PackShopDataConfig()->RefPopupDataConfig()) row->ResetActivityFinishStatus();
    MainSave().WriteString(KEY_PACK_PURCHASE_TIME, YmTimeSystem::GetCurrentDateTime().Text(DayPattern));
}

void SevenDayPackDataManager::ResetPackPurchaseStatus() {
    PackShopDataConfig()->UnPurchase();
    for (auto& reward : Rewards) reward.ResetAwardStatus();
    MainSave().Delete(KEY_PACK_PURCHASE_TIME);
}
