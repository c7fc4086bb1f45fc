#include "activities/season/SeasonActivityDataManager.h"

#include "activities/scenes/SceneEvent.h"
#include "activities/season/decoration/DecorationManager.h"
#include "activities/season/SeasonRanking.h"
#include "config/game/TableRows.h"
#include "economy/calendar/PopupManager.h"
#include "economy/rewards/CommonRewardDialog.h"
#include "economy/shop/ShopDataManager.h"
#include "engine/files/Asset.h"
#include "platform/clock/YmTimeSystem.h"
#include "ui/words/YmLanguageManager.h"
#include "userdata/player/GUserData.h"
#include "userdata/player/MainSave.h"
#include "userdata/saves/AllOrNothing.h"
#include "userdata/saves/CloudSave.h"
#include "userdata/saves/YmSaveManager.h"

namespace {

using Manager = SeasonActivityDataManager;
using namespace Stamps;

constexpr std::string_view KEY_SEASON_ACTIVITY_NAME = "KEY_SEASON_ACTIVITY_NAME";

constexpr Stamp RankingWaits = 30 * Day, RecentPurchase = 7 * Day;

Stamp Now() { return YmTimeSystem::GetTimeStamp(); }

bool HasPaidLately() { return Now() - Of(GUserData::Instance().GetLastPurchaseDateTime()) < RecentPurchase; }

Task<> Show(std::optional<Receipt> paid) {
    if (!paid || paid->Empty()) co_return;
    const std::string title = YmLanguageManager::Instance().GetLanString(Manager::Instance().Theme().title);
    co_await CommonRewardDialog::ShowReward(*paid, {.title = title});
}

const AtGameStart stars([] { Service<SeasonStars>::Set(&Manager::Instance()); });

} // namespace

// ---------------------------------------------------------------- whose data these are

std::string Manager::CurrentSeasonActivityName() const { return std::string(Theme().name); }

const SeasonTheme& Manager::Theme() const {
    const SeasonTheme* theme = SeasonTheme::Named(MainSave().ReadString(KEY_SEASON_ACTIVITY_NAME));
    return theme ? *theme : SeasonThemes[0];
}

bool Manager::Holds(const PopupDataConfig& row) const {
    return m_Season.firstDay && row.DatesBegin() == m_Season.firstDay.Get() && SeasonTheme::OfRow(row.resourceName) == &Theme();
}

PopupDataConfig* Manager::HeldRow() const {
    PopupDataConfig* row = PopupManager::Instance().GetPopupDataConfigByResourceName(Theme().name);
    return row && Holds(*row) ? row : nullptr;
}

PopupDataConfig* Manager::Row() const {
    PopupDataConfig* row = HeldRow();
    return row && row->IsAvailable() ? row : nullptr;
}

// A clock that stands before its first day doesn't end it.
bool Manager::IsOver() const { return YmTimeSystem::IsSettled() && m_Season.firstDay && Now() >= m_Season.firstDay && !Row(); }

bool Manager::OwesRanking() const {
    auto* ranking = Service<SeasonRanking>::Get();
    PopupDataConfig* row = HeldRow();
    if (!ranking || !row || ranking->GetOpenedRankingName() != row->resourceName) return false;
    if (!Assets::Exists(SeasonTheme::Key(row->resourceName, "ranking_popup"))) return false;
    return ranking->GetUserCoin() >= 1 && Now() - (row->DatesEnd().value_or(0) - Day) <= RankingWaits;
}

bool Manager::Begin(const PopupDataConfig& row) {
    if (Holds(row)) return true;
    const SeasonTheme* theme = SeasonTheme::OfRow(row.resourceName);
    if (!theme || !row.DatesBegin() || Owes()) return false;
    return AllOrNothing::Write([&] {
        ResetData(); // also after an earlier one: a late order may have been delivered since
        MainSave().WriteString(KEY_SEASON_ACTIVITY_NAME, theme->name);
        m_Season.firstDay = *row.DatesBegin();
        m_Season.highPacks = HasPaidLately();
    });
}

Task<> Manager::Join(const PopupDataConfig& row) {
    if ((m_Season.firstDay && !YmTimeSystem::IsSettled()) || Begin(row)) co_return; // perhaps the one that is held still runs
    auto* ranking = Service<SeasonRanking>::Get();
    auto owesPlace = [&] { return !Holds(row) && OwesRanking(); };
    co_await Show(PayDueBoxes());
    if (owesPlace()) co_await ranking->ShowPage(CurrentSeasonActivityName()); // also while the server is silent
    if (owesPlace()) co_await Show(ranking->PayPlace());                      // the page was left before its box
    Begin(row);
}

Task<> Manager::Settle() {
    const Stamp settled = m_Season.firstDay;
    co_await Show(PayDueBoxes());
    if (m_Season.firstDay != settled) co_return;
    if (OwesRanking() && YmTimeSystem::IsNetworkTimeValid()) co_await Service<SeasonRanking>::Get()->ShowPage(CurrentSeasonActivityName());
    if (m_Season.firstDay == settled && !Owes()) ResetData(); // the next one may have begun behind the page
}

void Manager::ResetData() {
    AllOrNothing::Write([this] {
        m_Season.Reset();
        for (const auto* gift : GetRewardConfigs()) gift->ResetAwardStatus();
        DecorationManager::Instance().ClearDecorationData();
        for (const ShopDataConfig* pack : ShopDataManager::Instance().GetProductByProductIDSubstring(PackProducts)) pack->UnPurchase();
        if (auto* ranking = Service<SeasonRanking>::Get()) ranking->ResetData();
        ActivityCollectAnimationScore = NewStars = 0;
        TellStarsChanged();
    });
}

bool Manager::InDates(const PopupDataConfig& row) { return Now() >= row.DatesBegin().value_or(0) && Now() < row.DatesEnd().value_or(0); }

bool Manager::IsTrailerMode(const PopupDataConfig& row) {
    return GetTrailerDays(row) && row.DatesBegin() && Now() - *row.DatesBegin() < GetTrailerDays(row) * Day;
}

int Manager::GetTrailerDays(const PopupDataConfig& row) {
    const SeasonTheme* theme = SeasonTheme::OfRow(row.resourceName);
    return theme ? theme->trailerDays : 0;
}

// ---------------------------------------------------------------- stars, score and levels

bool Manager::CanBeDecorated() const { return DecorationManager::ActivitySceneCanBeDecorated(Theme().name); }

int Manager::GetTotalNormalLevel() const {
    int total = 0;
    for (const auto* gift : GetRewardConfigs()) total = std::max(total, gift->score);
    return total;
}

int Manager::GetUserFightLevel() const {
    const int next = GetCurrentPassLevelCount() + 1, total = GetTotalNormalLevel();
    return next > total ? next - total : next;
}

void Manager::IncreaseCurrentUserStar(int starNum) {
    if (!CanBeDecorated()) return IncreaseCurrentUserScore(starNum);
    m_Season.stars += starNum;
    if (starNum < 0) IncreaseCurrentUserScore(-starNum);
    else NewStars += starNum;
    TellStarsChanged();
}

void Manager::IncreaseCurrentUserScore(int score) {
    if (!CanBeDecorated() && !IsAllAwardObtained()) ActivityCollectAnimationScore += score;
    m_Season.score += score;
}

void Manager::TellStarsChanged() {
    AllOrNothing::Afterwards([this] { OnStarValueChangedAction.Call(); });
}

bool Manager::Fix(const DecorationConfig& cfg) {
    auto& records = DecorationManager::Instance();
    if (GetCurrentUserStar() < cfg.costStar) return false;
    if (!std::ranges::count(records.GetCurrentAvailableDecorations(Theme().name), cfg.id, &DecorationConfig::id)) return false;
    const bool saved = AllOrNothing::Write([&] {
        IncreaseCurrentUserStar(-cfg.costStar);
        if (cfg.IsDefault()) records.CleanDecoration(cfg.activityName, cfg.decorateTypeID);
        else records.UpdateDecorationRecord(cfg.activityName, cfg.decorateTypeID, cfg.id);
    });
    if (saved) CloudSave::Commit();
    return saved;
}

// ---------------------------------------------------------------- gift boxes

Manager::Gifts Manager::GetRewardConfigs(std::string_view theme) {
    return TableRowsWhere<SeasonActivityRewardConfig>("SeasonActivityRewardConfig", [&](auto& row) { return row.activityName == theme; });
}

int Manager::GetNotObtainedDiamondCount(const PopupDataConfig& row) const {
    int diamonds = 0;
    for (const auto* gift : GetRewardConfigs(row.resourceName))
        if (!Holds(row) || !gift->IsAwardObtained()) diamonds += gift->Current().diamond;
    return diamonds;
}

bool Manager::IsAllAwardObtained() const { return std::ranges::all_of(GetRewardConfigs(), &ActivityRewardRow::IsAwardObtained); }

bool Manager::ExsitNotObtainedAward() const { return std::ranges::any_of(GetRewardConfigs(), &SeasonActivityRewardConfig::IsDue); }

std::optional<Receipt> Manager::PayDueBoxes() {
    std::optional<Receipt> all;
    for (const auto* gift : GetRewardConfigs()) {
        if (!gift->IsDue()) continue;
        const auto receipt = Booking::Give(fmt::format("{} gift", Theme().name), gift->Gift(), [&] { MarkObtained(*gift); });
        if (!receipt) break;
        SceneEvent::Of(LevelType::Season)->ProcessZraEvent(*receipt);
        if (all) *all += *receipt;
        else all = receipt;
    }
    return all;
}

void Manager::MarkObtained(const SeasonActivityRewardConfig& gift) {
    gift.SetAwardObtained();
    if (IsAllAwardObtained()) m_Season.phase = 2;
}

// ---------------------------------------------------------------- the double pack

bool Manager::NeedShowHighPricePack() const { return m_Season.highPacks.IsSet() ? m_Season.highPacks : HasPaidLately(); }
std::vector<int> Manager::GetHighPricePackAvatarReward() const { return Theme().avatar ? std::vector{Theme().avatar} : std::vector<int>(); }

std::vector<const ShopDataConfig*> Manager::GetDisplayedDoublePacks() const {
    std::vector<const ShopDataConfig*> packs;
    for (int id : NeedShowHighPricePack() ? HighPacks : LowPacks)
        if (const ShopDataConfig* pack = ShopDataManager::Instance().GetProductByID(id); pack && !pack->IsPurchased())
            packs.push_back(pack);
    std::ranges::stable_sort(packs, std::greater(), &ShopDataConfig::discount);
    return packs;
}
