#include "economy/comeback/RerunRewardDialog.h"

#include "economy/booking/Booking.h"
#include "platform/clock/YmTimeSystem.h"
#include "userdata/player/MainSave.h"
#include "userdata/saves/YmSaveManager.h"

namespace {

constexpr std::string_view KEY_LATEST_EXIT_TIME_KEY = "KEY_LATEST_EXIT_TIME_KEY", Pattern = "yyyyMMdd_HHmmss";

Reward Gift(int minutesOfLives, int doubleIncome = 0, int cookware = 0, int instantCooking = 0) {
    using Item = Reward::Item;
    return {.items = {{Reward::UnlimitedLives, minutesOfLives},
                      {Item::双倍收入无限, doubleIncome},
                      {Item::超级炊具无限, cookware},
                      {Item::立即烹饪无限, instantCooking}}};
}

struct ExitListener {
    Subscription listens = YmSaveManager::Instance().OnExitTime().Add(RerunRewardDialog::UpdateExitTime);
};
const AtGameStart start([] { Instances::Of<ExitListener>(); });

} // namespace

Reward RerunRewardDialog::GiftFor(double hoursAway) {
    const double days = hoursAway / 24;
    if (days > 14) return Gift(60, 600, 2700, 1800);
    if (days > 6) return Gift(30, 300, 600, 600);
    return days >= 3 ? Gift(30) : Reward();
}

void RerunRewardDialog::UpdateExitTime() {
    if (!YmTimeSystem::IsNetworkTimeValid()) return;
    MainSave().WriteString(KEY_LATEST_EXIT_TIME_KEY, YmTimeSystem::GetCurrentDateTime(true).Text(Pattern));
}

Task<> RerunRewardDialog::Show() {
    auto left = DateTime::Parse(MainSave().ReadString(KEY_LATEST_EXIT_TIME_KEY), Pattern);
    Reward gift =
        left && YmTimeSystem::IsNetworkTimeValid() ? GiftFor((YmTimeSystem::GetCurrentDateTime(true) - *left).TotalHours()) : Reward();
    auto receipt = gift.Empty() ? std::nullopt : Booking::Give("comeback", gift, UpdateExitTime);
    return RewardDialog::Show<RerunRewardDialog>(receipt.value_or(Receipt()));
}
