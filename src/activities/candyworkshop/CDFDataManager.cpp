/*
 * Keeps the player's candies and pays the steps that they reach. Candies only add up and are never
 * spent: a step is reached when the total covers its own need and that of all steps before it.
 * Which steps are paid is kept with the steps, the rest in m_Run, so a reset has to clear both.
 */
#include "activities/candyworkshop/CDFDataManager.h"

#include "activities/frame/ActivityReport.h"
#include "config/game/TableRows.h"
#include "economy/calendar/PopupManager.h"

PopupDataConfig* CDFDataManager::Row() { return PopupManager::Instance().GetPopupDataConfigByResourceName("CDF"); }
bool CDFDataManager::IsActAvailable() const { return Row() && Row()->IsAvailable() && IsCDFPopupDisplayed(); }

void CDFDataManager::Finish() {
    // The finished mark and the reset go into the saves together, so neither can be there without
    // the other.
    AllOrNothing::Write([this] {
        if (Row()) Row()->SetActivityFinished();
        ResetData();
    });
}

void CDFDataManager::ResetData() {
    // This also forgets that the popup was seen, so IsActAvailable is false until it has been
    // shown again.
    m_Run.Reset();
    for (const Step* step : RewardConfigs()) step->ResetAwardStatus();
}

void CDFDataManager::Report(const char* action, int stage) { ReportActivity("candy_event", action, std::to_string(stage)); }

// ---------------------------------------------------------------- candies

void CDFDataManager::IncreaseCandy(int count) {
    if (count < 1) return;
    AllOrNothing::Write([&] {
        // The icon clears this count once it has shown it; the total below stays until the reset.
        m_Run.justCollected += count;
        m_Run.candies += count;
    });
}

// ---------------------------------------------------------------- steps

std::vector<const CDFRewardConfig*> CDFDataManager::RewardConfigs() { return TableRowsById<Step>("CDFRewardConfig"); }

// The first unpaid step in the order of ids, whether reached or not, and null once all are paid.
const CDFRewardConfig* CDFDataManager::GetCurrentTargetRewardConfig() const {
    for (const Step* step : RewardConfigs())
        if (!step->IsAwardObtained()) return step;
    return nullptr;
}

int CDFDataManager::GetTotalCandyBeforeCfg(const Step& step) {
    int total = 0;
    for (const Step* before : RewardConfigs()) {
        // Stopping here needs the rows to come in rising level. With needs of 10, 15 and 20, step
        // 3 has 25 before it and is reached at 45.
        if (before->level >= step.level) break;
        total += before->heart;
    }
    return total;
}

bool CDFDataManager::ExsitNotObtainedAward() const {
    const Step* target = GetCurrentTargetRewardConfig();
    return target && isAwardAvailable(*target);
}

std::optional<Receipt> CDFDataManager::ProcessRewards(const Step& step) {
    if (!isAwardAvailable(step)) return std::nullopt;
    // With the payment the bar's last shown count moves to the end of this step, 45 in that
    // example. Only a payment that went through is reported.
    auto receipt = step.Claim(Step::Source::糖果活动获得, [&] { UpdateLastAnimatedCandyCount(GetTotalCandyBeforeCfg(step) + step.heart); });
    if (receipt) Report("get_resource", step.level);
    return receipt;
}
