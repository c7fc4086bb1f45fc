/*
 * Times the two halves of giving a large reward: booking it, and opening the dialog that shows it.
 * Both use the same reward and a new player's game.
 */
#include "Bench.h"
#include "economy/rewards/CommonRewardDialog.h"

namespace {

Reward TenKinds() {
    Reward reward{.diamonds = 5, .coins = 500};
    // Eight items, which with the diamonds and the coins make ten kinds.
    for (int item : {109140, 109101, 109102, 109111, 109121, 109123, 109201, 109150}) reward.items.emplace_back(Reward::Item(item), 1);
    return reward;
}

void BookTenKinds(benchmark::State& state) {
    StartGame();
    Reward reward = TenKinds();
    for (auto _ : state) Booking::Give("bench", reward);
    ResetEngine();
}
BENCHMARK(BookTenKinds)->Unit(benchmark::kMicrosecond);

// The call and all frames up to the one that shows it.
void OpenTenCells(benchmark::State& state) {
    StartGame();
    // Booked once before the loop; each iteration shows the same receipt again.
    Receipt receipt = *Booking::Give("bench", TenKinds());
    for (auto _ : state) {
        CommonRewardDialog::ShowReward(receipt).Forget();
        while (!YmUIDialogManager::IsAnyDialogShow()) Frame::Step();
        // Closed again within the iteration, since a dialog still open would end the next wait at
        // once. The closing is therefore part of the time.
        YmUIDialogManager::OnCloseAllDialog();
        Frame::Step();
    }
    ResetEngine();
}
BENCHMARK(OpenTenCells)->Unit(benchmark::kMillisecond);

} // namespace
