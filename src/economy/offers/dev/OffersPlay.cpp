#include "economy/calendar/PopupConstructor.h"
#include "economy/calendar/PopupManager.h"
#include "economy/calendar/UserGameCountManager.h"
#include "economy/offers/special/LimitedTimePopup.h"
#include "economy/offers/special/SpecialOffer.h"
#include "economy/shop/ShopDataManager.h"
#include "engine/dev/Play.h"

namespace {

const PlayCommand paid("paid", "CENTS DAYS_AGO", "the offers know of such a purchase", [](Play&, const PlayWords& words) {
    YmGiftManagerSDK::Instance().PaySuccess(1, 2, 10, int(Play::Number(words[0])), 0, SpecialOffer::Now().AddDays(-Play::Number(words[1])));
    PopupManager::Instance().TurnRounds();
    PopupEntry::RebuildIcons();
});

const PlayCommand offer("expect offer", "ID…|none", "one of these special offers runs", [](Play&, const PlayWords& words) {
    auto running = PopupEntry::Get<SpecialOffer>().Current();
    std::string id = running ? std::to_string(running->gift.id) : "none";
    if (!std::ranges::count(words, id)) Play::Fail("it is " + id);
});

const PlayCommand tier("expect tier", "N", "of the special offer", [](Play&, const PlayWords& words) {
    PopupEntry::Get<SpecialOffer>().Current();
    std::string tier = std::to_string(YmGiftManagerSDK::Instance().GetRecordHelper(SpecialOffer::Now()).gift20lv);
    if (tier != words[0]) Play::Fail("it is " + tier);
});

const PlayCommand show("offer", "ROW|PRODUCT", "opens its popup, or previews a special offer", [](Play&, const PlayWords& words) {
    auto* product = ShopDataManager::Instance().GetProductByID(ReadNumber(words[0]).value_or(0));
    auto* row = PopupManager::Instance().GetPopupDataConfigByResourceName(words[0]);
    if (!product && !row) Play::Fail("there is no such row or product");
    (product ? LimitedTimePopup::ShowPopup(product) : PopupConstructor::ShowPackPopup(*row, false)).Forget();
});

const PlayCommand played("played", "WON LOST", "the queue's rules count so many more levels", [](Play&, const PlayWords& words) {
    auto& counts = UserGameCountManager::Instance();
    for (int i = 0; i < Play::Number(words[0]); ++i) {
        counts.UpdateUserEnterFightCount();
        counts.UpdateUserFightSucceedCount();
    }
    for (int i = 0; i < Play::Number(words[1]); ++i) {
        counts.UpdateUserEnterFightCount();
        counts.UpdateUserFightFailedCount();
    }
});

} // namespace
