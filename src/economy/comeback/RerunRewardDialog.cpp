/*
 * Remembers when the player last left and turns the time since then into a gift. `Show` books what
 * is due and passes `UpdateExitTime` along with the booking, so that the same absence isn't paid
 * twice. Leaving moves the exit time only when no gift is waiting.
 */
#include "economy/comeback/RerunRewardDialog.h"

#include "economy/booking/Booking.h"
#include "engine/core/Service.h"
#include "platform/clock/YmTimeSystem.h"
#include "userdata/saves/SavedStamp.h"
#include "userdata/saves/YmSaveManager.h"

namespace {

const SavedStamp LatestExit("KEY_LATEST_EXIT_TIME_KEY", "yyyyMMdd_HHmmss");

Reward Gift(int minutesOfLives, int doubleIncome = 0, int cookware = 0, int instantCooking = 0) {
    using Item = Reward::Item;
    return {.items = {{Reward::UnlimitedLives, minutesOfLives},
                      {Item::双倍收入无限, doubleIncome},
                      {Item::超级炊具无限, cookware},
                      {Item::立即烹饪无限, instantCooking}}};
}

struct ExitListener {
    Subscription listens = YmSaveManager::Instance().OnExitTime().Add(RerunRewardDialog::OnExit);
};
const AtGameStart start([] { Instances::Of<ExitListener>(); });

} // namespace

// The upper bounds are exclusive and the lowest is inclusive: exactly 3 days and exactly 6 days
// both bring the small gift, 145 hours the middle one.
Reward RerunRewardDialog::GiftFor(double hoursAway) {
    const double days = hoursAway / 24;
    if (days > 14) return Gift(60, 600, 2700, 1800);
    if (days > 6) return Gift(30, 300, 600, 600);
    return days >= 3 ? Gift(30) : Reward();
}

Reward RerunRewardDialog::DueGift() { return YmTimeSystem::IsNetworkTimeValid() ? GiftFor(double(LatestExit.Age()) / 3600) : Reward(); }

void RerunRewardDialog::UpdateExitTime() {
    // With no server time the older stamp stays.
    if (YmTimeSystem::IsNetworkTimeValid()) LatestExit.Set();
}

// Whoever leaves before the map has paid the gift gets it next time.
void RerunRewardDialog::OnExit() {
    if (DueGift().Empty()) UpdateExitTime();
}

Task<> RerunRewardDialog::Show() {
    const Reward gift = DueGift();
    auto receipt = gift.Empty() ? std::nullopt : Booking::Give("comeback", gift, UpdateExitTime);
    return RewardDialog::Show<RerunRewardDialog>(receipt.value_or(Receipt()));
}
