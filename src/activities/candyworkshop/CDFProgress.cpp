#include "activities/candyworkshop/CDFProgress.h"

#include "activities/candyworkshop/CDFDataManager.h"
#include "activities/frame/rewards/FirstReward.h"
#include "activities/frame/rewards/RewardCells.h"
#include "economy/bar/BarHolds.h"
#include "economy/calendar/PopupEntry.h"
#include "engine/motion/Tween.h"

static constexpr float Fills = 0.5f, PrizeChanges = 0.2f; // seconds

void CDFProgress::UpdateView() {
    if (!_text) Bind(*GetNode());
    const CDFRewardConfig* target = Candy().GetCurrentTargetRewardConfig();
    if (!target) return;
    FirstReward::Show(*_propsItem, target->Gift()).Forget();
    ShowCount(*target, float(Candy().GetLastAnimatedCandyCount()));
}

void CDFProgress::ShowCount(const CDFRewardConfig& step, float candies) {
    const float own = candies - float(Candy().GetTotalCandyBeforeCfg(step));
    _text->SetText(fmt::format("{}/{}", std::lround(own), step.heart));
    _progressBar->SetPercent(std::clamp(100 * own / float(std::max(1, step.heart)), 0.f, 100.f));
}

Task<> CDFProgress::UpdateProgress() {
    Candy().ClearActivityCollectCount();
    std::vector<Task<>> flights;
    while (const CDFRewardConfig* step = Candy().GetCurrentTargetRewardConfig()) {
        const int to = std::min(Candy().GetUserCurrentCandy(), Candy().GetTotalCandyBeforeCfg(*step) + step->heart);
        auto show = [this, step](float candies) { ShowCount(*step, candies); };
        if (!co_await Tween::Value(*this, float(Candy().GetLastAnimatedCandyCount()), float(to), Fills, show)) break;
        const std::optional<Receipt> receipt = Candy().ProcessRewards(*step);
        if (!receipt) {
            Candy().UpdateLastAnimatedCandyCount(std::min(to, Candy().GetUserCurrentCandy())); // a new run may have begun meanwhile
            break;
        }
        flights.push_back(Fly(*receipt));
        _particle->SetActive(true);
        if (!co_await UpdateTargetReward()) break;
    }
    for (Task<>& flight : flights) co_await flight;
    _particle->SetActive(false);
    if (!Alive() || !Candy().IsAllAwardObtained()) co_return;
    Candy().Finish();
    PopupEntry::RebuildIcons();
}

Task<bool> CDFProgress::UpdateTargetReward() {
    if (!co_await Tween::Scale(*_propsItem->GetNode(), 0.f, PrizeChanges, Ease::InQuad)) co_return false;
    UpdateView();
    if (!Candy().IsAllAwardObtained()) Tween::Scale(*_propsItem->GetNode(), 1.f, PrizeChanges, Ease::OutBack);
    co_return true;
}

Task<> CDFProgress::Fly(Receipt receipt) {
    const Subscription oldNumbers = BarHolds::Freeze(receipt);
    co_await RewardCells::Collect({_propsItem.Get()}, false);
}
