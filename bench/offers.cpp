/*
 * Measures the look-up of the running offer for a player with a long list of purchases.
 */
#include "Bench.h"
#include "economy/offers/strategy/YmGiftManagerSDK.h"

namespace {

void RunningOfferAfterAThousandPurchases(benchmark::State& state) {
    StartGame();
    auto& strategy = YmGiftManagerSDK::Instance();
    DateTime now = Time::Clock();
    // One purchase for each hour back from now: the last, at 999 hours, is 41 days and 15 hours
    // old.
    for (int hours = 0; hours < 1000; ++hours) strategy.GetRecordHelper(now).pdata.emplace_back().SetDate(now.AddHours(-hours));
    for (auto _ : state) benchmark::DoNotOptimize(strategy.GetActiveGiftConfigList(1, 3, 1, now, Enum_YmGiftConfig_t::限时特惠).at(0));
    ResetEngine();
}
BENCHMARK(RunningOfferAfterAThousandPurchases)->Unit(benchmark::kMicrosecond);

} // namespace
