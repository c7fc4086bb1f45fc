#include "activities/seasonranking/SeasonRankingManager.h"

#include "activities/leaderboard/pages/RankingPage.h"
#include "activities/season/SeasonTheme.h"
#include "engine/core/Service.h"
#include "engine/files/Asset.h"
#include "userdata/player/MainSave.h"
#include "userdata/saves/AllOrNothing.h"
#include "userdata/saves/YmSaveManager.h"

namespace {

constexpr CompetitionKind Ranking{.name = "", .board = 5001, .clock = CompetitionKind::Clock::OfItsRow, .keys = "KEY_RANKING_"};
constexpr auto NameKey = "KEY_OPENED_RANKING_NAME", OpensByItselfKey = "KEY_AUTO_POP_ACTIVITY_POPUP";
const AssetKey rules("Assets/Kitchen/Act_Season/map/Prefab/ranking_tips.prefab");

const AtGameStart ranking([] { Service<SeasonRanking>::Set(&SeasonRankingManager::Instance()); });

} // namespace

SeasonRankingManager::SeasonRankingManager() : CompetitionManager(Ranking) {}

std::string SeasonRankingManager::GetOpenedRankingName() { return MainSave().ReadString(NameKey); }
void SeasonRankingManager::SetOpenedRankingName(const std::string& activityName) { MainSave().WriteString(NameKey, activityName); }

void SeasonRankingManager::Start(const std::string& season) {
    AllOrNothing::Write([&] {
        SetOpenedRankingName(season);
        StartLocalRank();
    });
}

void SeasonRankingManager::IncreaseUserCoins(int coinCount) {
    MendBoard();
    AddScore(coinCount);
}

int SeasonRankingManager::GetCurrentUserRanking() {
    MendBoard();
    return CompetitionManager::GetCurrentUserRanking();
}

bool SeasonRankingManager::NeedShowGRankingPopup() { return MainSave().ReadBool(OpensByItselfKey, true); }
void SeasonRankingManager::SetShowRankingPopup(bool needShow) { MainSave().WriteBool(OpensByItselfKey, needShow); }

Task<> SeasonRankingManager::ShowPage(std::string season) {
    const std::string page = SeasonTheme::Key(season, "ranking_popup");
    if (season != Name() || !Assets::Exists(page)) co_return;
    MendBoard();
    // The Season asks for the last page when it can't wait for the server any more; the phone's clock must do then.
    const auto last = Row() && !Row()->IsAvailable() && !IsActivityInValid() ? std::make_shared<bool>() : nullptr;
    m_LastPage = last;
    co_await RankingPage::Show(*this, {.key = page, .rules = rules});
}

std::optional<Receipt> SeasonRankingManager::PayPlace() {
    const auto last = std::make_shared<bool>();
    m_LastPage = last;
    return Settle();
}

void SeasonRankingManager::ResetData() {
    AllOrNothing::Write([this] {
        CompetitionManager::ResetData();
        MainSave().Delete(NameKey);
        MainSave().Delete(OpensByItselfKey);
    });
}
