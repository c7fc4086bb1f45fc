/*
 * Books the gift of the version configuration when an update was recorded and is really installed,
 * then shows it in a dialog. If nothing is due, nothing is booked and the dialog gets an empty
 * receipt.
 */
#include "economy/comeback/YmNewVersionRewardDialog.h"

#include "economy/booking/Booking.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "userdata/update/YmUpdateCheck.h"

Task<> YmNewVersionRewardDialog::Show() {
    auto& check = YmUpdateCheck::Instance();
    const YmVersionConfig* config = check.CurrentVersionConfig();
    std::string record = check.getRecordedUpdatedVersion();
    // An update that was recorded but not installed pays nothing.
    bool updated = config && !record.empty() && record == config->latestVersion && record == YmBaseSDKManager::Instance().GetVersionName();

    Reward gift;
    if (updated) {
        gift = {.diamonds = config->diamond, .coins = config->coin};
        for (auto [item, count] : config->PropsDictionary()) gift.items.emplace_back(Reward::Item(item), count);
    }
    auto receipt = gift.Empty() ? std::nullopt : Booking::Give("new version", gift, [&] { check.SetUpdatedVersion(""); });
    return RewardDialog::Show<YmNewVersionRewardDialog>(receipt.value_or(Receipt()));
}
