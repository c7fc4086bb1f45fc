#include "activities/chefspass/GoldenTicketManager.h"

#include "config/game/TableRows.h"
#include "config/rewards/GoldenTicketActivityConfig.h"
#include "economy/booking/Booking.h"
#include "economy/calendar/PopupEntry.h"
#include "economy/calendar/PopupManager.h"
#include "economy/lives/Lives.h"
#include "economy/rewards/RewardReport.h"
#include "economy/shop/ShopDataManager.h"
#include "engine/core/Log.h"
#include "foundation/core/WeightedRandom.h"
#include "platform/clock/YmTimeSystem.h"
#include "userdata/analytics/ZRAPro_SGameEvent.h"
#include "userdata/player/GUserData.h"
#include "userdata/player/MainSave.h"
#include "userdata/saves/AllOrNothing.h"

namespace {

using Card = GoldenTicketRewardConfig;

constexpr int FirstActivity = 1001, PhaseTiers = 5;

constexpr std::pair<int, int> Decay[] = {{30, 15}, {15, 7}, {10, 5}, {7, 3}, {5, 3}}; // all else becomes 1

auto GoldenTicketActivityConfigs() { return TableRows<GoldenTicketActivityConfig>("GoldenTicketActivityConfig"); }
auto GoldenTicketRewardConfigs() { return TableRows<Card>("GoldenTicketRewardConfig"); }
auto FinalRewardConfigs() { return TableRows<GoldenTicketFinalRewardConfig>("GoldenTicketFinalRewardConfig"); }

// From the month in which the pass began.
int MonthsUntil(Stamps::Stamp then) {
    const Stamps::Stamp start = GoldenTicketManager::Row() ? GoldenTicketManager::Row()->GetCountDownStartTime() : 0;
    auto months = [](DateTime date) { return 12 * date.Year() + date.Month(); };
    return start ? months(Stamps::DateOf(then)) - months(Stamps::DateOf(start)) : 0;
}

ZRAParam Activity(const char* action, int tier) {
    return ZRAParam().AddParam("activity_name", "savora_gold").AddParam("action_name", action).AddParam("stage", std::to_string(tier));
}

} // namespace

// ---------------------------------------------------------------- the month

PopupDataConfig* GoldenTicketManager::Row() { return PopupManager::Instance().GetPopupDataConfigByResourceName("GoldenTicket"); }
bool GoldenTicketManager::IsActAvailable() const { return Row() && Row()->IsAvailable(); }

int GoldenTicketManager::CurrentActivityId() const {
    auto months = GoldenTicketActivityConfigs();
    if (months.empty()) return FirstActivity; // the tables aren't loaded yet
    const int stored = m_Month.activity;
    if (std::ranges::count(months, stored, &GoldenTicketActivityConfig::acitivtyId)) return stored;
    auto month = std::ranges::find(months, YmTimeSystem::GetCurrentDateTime().Month(), &GoldenTicketActivityConfig::month);
    if (month == months.end()) Log::Error("活动配置错误!");
    return month == months.end() ? FirstActivity : month->acitivtyId;
}
void GoldenTicketManager::KeepActivity() {
    if (const int id = CurrentActivityId(); Row()->GetCountDownStartTime() && id != m_Month.activity) m_Month.activity = id;
}

std::string GoldenTicketManager::Key(std::string_view page) const {
    return fmt::format("Assets/Kitchen/Act_GoldenTicket/map/Prefab/{}/{}.prefab", CurrentActivityId(), page);
}

int GoldenTicketManager::MonthsPast() const { return YmTimeSystem::IsNetworkTimeValid() ? MonthsUntil(YmTimeSystem::GetTimeStamp()) : 0; }

bool GoldenTicketManager::OwesCards() const {
    const int months = MonthsPast();
    return (months == 1 || (months > 1 && IsGoldenTicketPackPurchased() && !IsBoughtAhead())) && ExsitNotObtainedAward(true);
}

void GoldenTicketManager::Changed() {
    AllOrNothing::Afterwards([this] { OnChanged.Call(); });
}

// ---------------------------------------------------------------- the golden track

ShopDataConfig* GoldenTicketManager::Product() { return ShopDataManager::Instance().GetProductByProductID(ProductId); }
bool GoldenTicketManager::IsGoldenTicketPackPurchased() const {
    const ShopDataConfig* product = Product();
    return product && product->IsMarkedPurchased();
}

Reward GoldenTicketManager::Welcome() const {
    const Card* first = GetRewardCfgByLevel(PassTrack::付费, 0);
    return first && !first->IsAwardObtained() ? first->Gift() : Reward();
}

void GoldenTicketManager::OpenGoldenTrack() {
    if (const Card* first = GetRewardCfgByLevel(PassTrack::付费, 0); first && !first->IsAwardObtained()) MarkClaimed(*first, first->Gift());
    SetMainPopupDisplayed(true); // levels pay from now on
    Lives::Change(Lives::Most());
}

// In the month after, an order still opens the golden cards that were reached.
bool GoldenTicketManager::IsBoughtAhead() const {
    const int late = IsGoldenTicketPackPurchased() ? MonthsUntil(Product()->GetPurchaseTimestamp()) : 0;
    return late > 1 || (late == 1 && GetCurrentActLevel() == 0);
}

// ---------------------------------------------------------------- tickets and tiers

int GoldenTicketManager::MaxScore() const { return GetTotalScoreByLevel(Card::LastTier) + MAX_GIFT_BOX_COUNT * GIFT_BOX_COST; }

void GoldenTicketManager::IncreaseScore(int score, bool isDifficultLevel) {
    AllOrNothing::Write([&] {
        m_Tiers.score = std::min(GetCurrentUserScore() + score, MaxScore());
        ResetLevelScore(isDifficultLevel);
        AllOrNothing::Afterwards([this, score] { ActivityCollectCount += score; });
        Changed();
    });
}

int GoldenTicketManager::GetTotalScoreByLevel(int tier) const {
    const int activity = CurrentActivityId();
    int total = 0;
    for (const Card& card : GoldenTicketRewardConfigs())
        if (card.acitivtyId == activity && !card.IsGolden() && card.level <= tier) total += card.score;
    return total;
}

int GoldenTicketManager::GetCurrentActLevel() const {
    const int score = GetCurrentUserScore();
    int tier = 0;
    while (tier < Card::LastTier && GetTotalScoreByLevel(tier + 1) <= score) ++tier;
    return tier;
}

int GoldenTicketManager::ScoreInTier() const {
    return GetCurrentUserScore() - GetTotalScoreByLevel(GetCurrentActLevel()) - GetFinalRewardObtainedCount() * GIFT_BOX_COST;
}

// ---------------------------------------------------------------- what a level is worth

int GoldenTicketManager::GetReduceCurrentLevelScore(bool isDifficultLevel) const {
    auto step = std::ranges::find(Decay, GetCurrentLevelScore(isDifficultLevel), &std::pair<int, int>::first);
    return step == std::end(Decay) ? 1 : step->second;
}

void GoldenTicketManager::ReduceCurrentLevelScore(bool isDifficultLevel) {
    (isDifficultLevel ? m_Tiers.hardLevel : m_Tiers.normalLevel) = GetReduceCurrentLevelScore(isDifficultLevel);
}
void GoldenTicketManager::ResetLevelScore(bool isDifficultLevel) {
    (isDifficultLevel ? m_Tiers.hardLevel : m_Tiers.normalLevel) = isDifficultLevel ? HardLevelPays : NormalLevelPays;
}

// ---------------------------------------------------------------- cards

std::vector<const Card*> GoldenTicketManager::GetCurrentActivityRewardConfigs() const {
    const int activity = CurrentActivityId();
    std::vector<const Card*> cards;
    for (const Card& card : GoldenTicketRewardConfigs())
        if (card.acitivtyId == activity) cards.push_back(&card);
    std::ranges::sort(cards, {}, &Card::id);
    return cards;
}

const Card* GoldenTicketManager::GetRewardCfgByLevel(PassTrack track, int tier) const {
    for (const Card* card : GetCurrentActivityRewardConfigs())
        if (card->RewardType_enum == track && card->level == tier) return card;
    return nullptr;
}

std::vector<const Card*> GoldenTicketManager::Unclaimed(bool goldenToo) const {
    auto cards = GetCurrentActivityRewardConfigs();
    const int tier = GetCurrentActLevel();
    std::erase_if(cards,
                  [&](const Card* card) { return card->level > tier || (card->IsGolden() && !goldenToo) || card->IsAwardObtained(); });
    return cards;
}

bool GoldenTicketManager::IsAllAwardObtained() const {
    return std::ranges::all_of(GetCurrentActivityRewardConfigs(), &Card::IsAwardObtained);
}

std::optional<Receipt> GoldenTicketManager::Claim(const Card& card) {
    if (!std::ranges::count(GetAllUnObtainedAwards(), &card)) return std::nullopt;
    const Reward gift = card.Gift();
    return Booking::Give("pass card", gift, [&] { MarkClaimed(card, gift); });
}

void GoldenTicketManager::MarkClaimed(const Card& card, const Reward& gift) {
    card.SetAwardObtained(true);
    AllOrNothing::Afterwards([this, &card, gift] {
        ReportReward(card.IsGolden() ? "get_goldpaid" : "get_goldfree", gift, ZRAParam().AddParam("stage", card.level));
        ProcessGoldResourceGetEvent(card.RewardType_enum, gift);
    });
    Changed();
}

// ---------------------------------------------------------------- boxes

bool GoldenTicketManager::HasFullBox() const {
    return IsGoldenTicketPackPurchased() && GetFinalRewardObtainedCount() < MAX_GIFT_BOX_COUNT && GetCurrentActLevel() == Card::LastTier &&
           ScoreInTier() >= GIFT_BOX_COST;
}

const GoldenTicketFinalRewardConfig* GoldenTicketManager::GetRandomFinalReward() {
    auto rows = FinalRewardConfigs();
    std::vector<int> weights;
    for (const auto& row : rows) weights.push_back(row.count);
    return rows.empty() ? nullptr : &rows[WeightedRandom::GetRandomWeightedIndex(weights, "GoldenTicketRandom", MainSave())];
}

std::optional<Receipt> GoldenTicketManager::OpenBox() {
    std::optional<Receipt> receipt;
    auto drawAndPay = [&] {
        if (auto* row = GetRandomFinalReward()) receipt = Booking::Give("pass box", row->Gift(), [this] { m_Tiers.boxes += 1; });
    };
    if (!HasFullBox() || !AllOrNothing::Write(drawAndPay) || !receipt) return std::nullopt;
    ProcessGoldResourceGetEvent(PassTrack::付费, receipt->given);
    return receipt;
}

// ---------------------------------------------------------------- what the player has been shown

int GoldenTicketManager::LastReachedCard(int fromTier) const {
    const int tier = GetCurrentActLevel();
    int last = 0;
    for (const Card* card : GetCurrentActivityRewardConfigs())
        if (card->level >= fromTier && card->level <= tier) last = card->id;
    return last;
}

bool GoldenTicketManager::ExsitNotDisplayAward() const { return m_Tiers.lastSeenCard < LastReachedCard(1); }
void GoldenTicketManager::UpdateLastDisplayAward() { m_Tiers.lastSeenCard = LastReachedCard(0); }

int GoldenTicketManager::GetLastLevel() const { return std::clamp<int>(m_Tiers.counter, 0, GetCurrentActLevel()); }
int GoldenTicketManager::GetMainProgressLastLevel() const { return std::clamp<int>(m_Tiers.track, 0, GetCurrentActLevel()); }

bool GoldenTicketManager::TakePhasePackTurn() {
    if (!IsActAvailable() || IsGoldenTicketPackPurchased()) return false;
    const int tier = GetCurrentActLevel();
    if (tier == 0 || tier % PhaseTiers || tier == m_Tiers.packOffered) return false;
    m_Tiers.packOffered = tier;
    return true;
}

// ---------------------------------------------------------------- its end

void GoldenTicketManager::SetActivityFinished() {
    if (Row()) Row()->SetActivityFinished();
    PopupEntry::RebuildIcons();
}

std::optional<Receipt> GoldenTicketManager::Settle() {
    Reward free, golden;
    for (const Card* card : GetAllUnObtainedAwards()) (card->IsGolden() ? golden : free) += card->Leftover();
    return Booking::Give("pass leftovers", Reward(free) += golden, [&] {
        ProcessGoldResourceGetEvent(PassTrack::免费, free);
        ProcessGoldResourceGetEvent(PassTrack::付费, golden);
        ResetAllGoldenTicketData(true);
    });
}

void GoldenTicketManager::ResetAwardStatusAndClearScore() {
    AllOrNothing::Write([this] {
        for (const Card& card : GoldenTicketRewardConfigs()) card.SetAwardObtained(false);
        m_Tiers.Reset();
    });
}

void GoldenTicketManager::ResetAllGoldenTicketData(bool resetCountDown) {
    AllOrNothing::Write([&] {
        const bool boughtAhead = IsBoughtAhead();
        if (resetCountDown && Row()) Row()->ClearCountDownStartTime();
        if (Product() && !boughtAhead) Product()->UnPurchase();
        auto& player = GUserData::Instance();
        player.SetCurrentThewValue(std::min(player.GetConfigValueIntP1(GUserData::Key::S_体力), Lives::Most()));
        ResetAwardStatusAndClearScore();
        m_Month.Reset();
        if (const Card* welcome = boughtAhead ? GetRewardCfgByLevel(PassTrack::付费, 0) : nullptr) welcome->SetAwardObtained(true);
        if (boughtAhead) SetMainPopupDisplayed(true);
        AllOrNothing::Afterwards([this, resetCountDown] {
            CompleteCollectAnimation();
            if (!resetCountDown) return;
            PopupManager::Instance().TurnRounds(); // the new month begins
            PopupEntry::RebuildIcons();
        });
    });
}

// ---------------------------------------------------------------- analytics

void GoldenTicketManager::ProcessGoldResourceGetEvent(PassTrack track, const Reward& given) const {
    using enum Enum_ZraProConfig_ResSourceGet;
    AllOrNothing::Afterwards([track, given, tier = GetCurrentActLevel()] {
        ReportReward(track == PassTrack::免费 ? Savora金券免费获得 : Savora金券付费获得, given);
        ZRAPro_SGameEvent::Instance().SendEvent_Activity(Activity("get_resource", tier));
    });
}

void GoldenTicketManager::ProcessGoldPayZraEvent(const std::string& page) const {
    ZRAPro_SGameEvent::Instance().SendEvent_Activity(
        Activity("purchase", GetCurrentActLevel()).AddParam("purchase_source", page).PurchaseID(std::string(ProductId)));
}
