#include "economy/offers/special/SpecialOffer.h"

#include "economy/calendar/UserGameCountManager.h"
#include "economy/offers/special/LimitedTimePopup.h"
#include "economy/services/PlayNext.h"
#include "economy/shop/ShopDataManager.h"
#include "engine/files/Settings.h"
#include "foundation/core/YmStringExtensions.h"
#include "foundation/tables/TextAsset.h"
#include "platform/clock/YmTimeSystem.h"
#include "userdata/player/MainSave.h"
#include "userdata/start/BootMoment.h"

namespace {

const AssetKey table(YmGiftConfig::Key);
constexpr MapPlace PlaceOfPurchases{1, 2, 10}; // the offer after a bought one is drawn from the rows that are open here
constexpr int LossesBetweenPopups = 3, SecondsBetweenLooks = 5;

// The store's sheet often takes so long that the time must be asked anew. Until then a purchase waits in the save.
constexpr std::string_view UnreportedKey = "KEY_UNREPORTED_PAYMENTS"; // "cents,product,cents,product,"
struct Payment {
    int cents, product;
};

std::vector<Payment> Unreported() {
    const std::vector<int> numbers = SplitToIntList(MainSave().ReadString(UnreportedKey));
    std::vector<Payment> payments;
    for (std::size_t i = 0; i + 1 < numbers.size(); i += 2) payments.push_back({numbers[i], numbers[i + 1]});
    return payments;
}

constexpr std::string_view ZoneKey = "offers.zone"; // of the strategy's clock, in seconds east of Greenwich
int ZoneHere() { return int((YmTimeSystem::GetCurrentUtc().ToLocal() - YmTimeSystem::GetCurrentUtc()).TotalSeconds()); }

YmGiftManagerSDK& Strategy() { return YmGiftManagerSDK::Instance(); }

const PopupEntry::Register<SpecialOffer> specialOffer;
const BootMoment start(BootMoment::TimeValid, [] { PopupEntry::Get<SpecialOffer>().InitLimitedPack().Forget(); });

} // namespace

DateTime SpecialOffer::Now() { return YmTimeSystem::GetCurrentUtc().AddSeconds(Settings::Get(ZoneKey, ZoneHere())); }

Task<> SpecialOffer::InitLimitedPack() {
    Ref<TextAsset> text = co_await TextAsset::Load(table);
    if (!Alive()) co_return;
    if (!Settings::Has(ZoneKey)) Settings::Set(ZoneKey, ZoneHere());
    Strategy().Init(text ? text->Text() : "", Now(), YmGameConfigManager::DebugMode());
    m_HasTable = true;
    if (Ready()) Draw();
    if (Row()) RebuildIcons();
}

bool SpecialOffer::Ready() const { return m_HasTable && YmTimeSystem::IsNetworkTimeValid(); }

void SpecialOffer::Forget() {
    Strategy().ForgetRecord();
    m_Drawn.reset();
}

// ---------------------------------------------------------------- what runs

std::int64_t SpecialOffer::Running::SecondsLeft() const { return std::int64_t((gift.exp - Now()).TotalSeconds()); }

std::optional<SpecialOffer::Running> SpecialOffer::Current() const {
    return m_Drawn && m_Drawn->SecondsLeft() > 0 ? m_Drawn : std::nullopt;
}

void SpecialOffer::Draw() {
    m_Drawn.reset();
    if (!Ready()) return;
    Report();
    auto at = MapPlace::Latest();
    if (!at || !Row() || !Row()->IsAvailable()) return;
    auto offers = Strategy().GetActiveGiftConfigList(at->world, at->kitchen, at->level, Now(), Enum_YmGiftConfig_t::限时特惠);
    const ShopDataConfig* product = offers.empty() ? nullptr : ShopDataManager::Instance().GetProductByID(offers[0].id);
    if (product) m_Drawn = {offers[0], product};
}

void SpecialOffer::TurnRound(PopupDataConfig& row) {
    PopupEntry::TurnRound(row);
    Draw();
    if (!m_Lookout) LookOut();
}

bool SpecialOffer::IsListed(const PopupDataConfig&) const { return Current().has_value(); }
float SpecialOffer::Discount(const PopupDataConfig&) const { return Current() ? Current()->product->discount : 0; }

// No icon counts the pause down, so somebody must bring the next one to a map that is open.
void SpecialOffer::LookOut() {
    auto look = [this](std::int64_t left) {
        if (left % SecondsBetweenLooks || !Service<PlayNext>::Get() || Current()) return;
        Draw();
        if (Current()) RebuildIcons();
    };
    m_Lookout = YmTimeSystem::Instance().OpenCountdown(std::numeric_limits<int>::max(), nullptr, look, this);
}

// After the first lost level, and then after every third.
bool SpecialOffer::PopsUp(const PopupDataConfig& row) const {
    if (!Current()) return false;
    int lost = UserGameCountManager::Instance().GetUserFightFailedCount(row.availableLevel);
    return lost == 1 ? LastDisplayFailedCount < 1 : lost - LastDisplayFailedCount >= LossesBetweenPopups;
}

Task<> SpecialOffer::Open(PopupDataConfig& row, bool automatic) {
    auto offer = Current();
    if (!offer) co_return RebuildIcons();
    LastDisplayFailedCount = UserGameCountManager::Instance().GetUserFightFailedCount(row.availableLevel);
    co_await PopupBase::Show<LimitedTimePopup>(row, automatic, [&](LimitedTimePopup& popup) {
        popup.currentGift = offer->gift;
        popup.currentShopDataConfig = offer->product;
    });
}

// ---------------------------------------------------------------- what was paid

void SpecialOffer::PaySuccess(int cents, int product) {
    MainSave().WriteString(UnreportedKey, fmt::format("{}{},{},", MainSave().ReadString(UnreportedKey), cents, product));
    if (Ready()) Draw();
    else ReportWhenReady().Forget();
}

Task<> SpecialOffer::ReportWhenReady() {
    co_await Until([this] { return !Alive() || Ready(); });
    if (!Alive()) co_return;
    Draw();
    RebuildIcons();
}

void SpecialOffer::Report() {
    const std::vector<Payment> payments = Unreported();
    if (payments.empty()) return;
    MainSave().Delete(UnreportedKey); // first: none may count twice
    for (auto [cents, product] : payments)
        Strategy().PaySuccess(PlaceOfPurchases.world, PlaceOfPurchases.kitchen, PlaceOfPurchases.level, cents, product, Now());
}

int SpecialOffer::PaidInLastWeek() {
    int cents = Strategy().GetRecordHelper(Now()).GetLast7DayPayAmount(Now());
    for (const Payment& payment : Unreported()) cents += payment.cents;
    return cents;
}
