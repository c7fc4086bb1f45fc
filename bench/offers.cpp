#include "Bench.h"
#include "economy/offers/special/LimitedTimePopup.h"
#include "economy/shop/ShopDataManager.h"

namespace {

void RunningOfferAfterAThousandPurchases(benchmark::State& state) {
    StartGame();
    auto& strategy = YmGiftManagerSDK::Instance();
    DateTime now = Time::Clock();
    for (int hours = 0; hours < 1000; ++hours) strategy.GetRecordHelper(now).pdata.emplace_back().SetDate(now.AddHours(-hours));
    for (auto _ : state) benchmark::DoNotOptimize(strategy.GetActiveGiftConfigList(1, 3, 1, now, Enum_YmGiftConfig_t::限时特惠).at(0));
    ResetEngine();
}
BENCHMARK(RunningOfferAfterAThousandPurchases)->Unit(benchmark::kMicrosecond);

// The call and all frames up to the one that shows it.
void OpenAnOffer(benchmark::State& state) {
    StartGame();
    for (auto _ : state) {
        LimitedTimePopup::ShowPopup(ShopDataManager::Instance().GetProductByID(1200054)).Forget();
        while (!YmUIDialogManager::IsAnyDialogShow()) Frame::Step();
        YmUIDialogManager::OnCloseAllDialog();
        Frame::Step();
    }
    ResetEngine();
}
BENCHMARK(OpenAnOffer)->Unit(benchmark::kMillisecond);

} // namespace
