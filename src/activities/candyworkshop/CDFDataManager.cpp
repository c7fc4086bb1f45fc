#include "activities/candyworkshop/CDFDataManager.h"

#include "activities/frame/ActivityReport.h"
#include "config/game/TableRows.h"
#include "economy/calendar/PopupManager.h"
#include "userdata/player/MainSave.h"
#include "userdata/saves/AllOrNothing.h"

static constexpr auto KEY_USER_CANDY_COUNT = "KEY_USER_CANDY_COUNT", KEY_CDF_COLLECT_COUNT = "KEY_CDF_COLLECT_COUNT";
static constexpr auto KEY_CDF_LAST_ANIMATED_COUNT = "KEY_CDF_LAST_ANIMATED_COUNT", KEY_CDF_Popup_Displayed = "KEY_CDF_Popup_Displayed";

PopupDataConfig* CDFDataManager::Row() { return PopupManager::Instance().GetPopupDataConfigByResourceName("CDF"); }
bool CDFDataManager::IsActAvailable() { return Row() && Row()->IsAvailable() && IsCDFPopupDisplayed(); }
bool CDFDataManager::IsCDFPopupDisplayed() { return MainSave().ReadBool(KEY_CDF_Popup_Displayed); }
void CDFDataManager::SetCDFPopupDisplayed(bool displayed) { MainSave().WriteBool(KEY_CDF_Popup_Displayed, displayed); }

void CDFDataManager::Finish() {
    AllOrNothing::Write([this] {
        if (Row()) Row()->SetActivityFinished();
        ResetData();
    });
}

void CDFDataManager::ResetData() {
    for (auto key : {KEY_USER_CANDY_COUNT, KEY_CDF_LAST_ANIMATED_COUNT, KEY_CDF_COLLECT_COUNT, KEY_CDF_Popup_Displayed})
        MainSave().Delete(key);
    for (const Step* step : RewardConfigs()) step->ResetAwardStatus();
}

void CDFDataManager::Report(const char* action, int stage) { ReportActivity("candy_event", action, std::to_string(stage)); }

// ---------------------------------------------------------------- candies

void CDFDataManager::IncreaseCandy(int count) {
    if (count < 1) return;
    AllOrNothing::Write([&] {
        IncreaseActivityCollectCount(count);
        MainSave().WriteInt(KEY_USER_CANDY_COUNT, GetUserCurrentCandy() + count);
    });
}

int CDFDataManager::GetUserCurrentCandy() { return MainSave().ReadInt(KEY_USER_CANDY_COUNT); }
int CDFDataManager::GetActivityCollectCount() { return MainSave().ReadInt(KEY_CDF_COLLECT_COUNT); }
void CDFDataManager::IncreaseActivityCollectCount(int count) {
    MainSave().WriteInt(KEY_CDF_COLLECT_COUNT, GetActivityCollectCount() + count);
}
void CDFDataManager::ClearActivityCollectCount() { MainSave().WriteInt(KEY_CDF_COLLECT_COUNT, 0); }
int CDFDataManager::GetLastAnimatedCandyCount() { return MainSave().ReadInt(KEY_CDF_LAST_ANIMATED_COUNT); }
void CDFDataManager::UpdateLastAnimatedCandyCount(int count) { MainSave().WriteInt(KEY_CDF_LAST_ANIMATED_COUNT, count); }

// ---------------------------------------------------------------- steps

std::vector<const CDFRewardConfig*> CDFDataManager::RewardConfigs() { return TableRowsById<Step>("CDFRewardConfig"); }

const CDFRewardConfig* CDFDataManager::GetCurrentTargetRewardConfig() {
    for (const Step* step : RewardConfigs())
        if (!step->IsAwardObtained()) return step;
    return nullptr;
}

int CDFDataManager::GetTotalCandyBeforeCfg(const Step& step) {
    int total = 0;
    for (const Step* before : RewardConfigs()) {
        if (before->level >= step.level) break;
        total += before->heart;
    }
    return total;
}

bool CDFDataManager::ExsitNotObtainedAward() {
    const Step* target = GetCurrentTargetRewardConfig();
    return target && isAwardAvailable(*target);
}

std::optional<Receipt> CDFDataManager::ProcessRewards(const Step& step) {
    if (!isAwardAvailable(step)) return std::nullopt;
    auto receipt = step.Claim(Step::Source::糖果活动获得, [&] { UpdateLastAnimatedCandyCount(GetTotalCandyBeforeCfg(step) + step.heart); });
    if (receipt) Report("get_resource", step.level);
    return receipt;
}
