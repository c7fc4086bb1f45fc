#include "activities/seasonranking/SeasonRankingManager.h"

#include "activities/leaderboard/pages/RankingPage.h"
#include "activities/season/SeasonTheme.h"
#include "engine/core/Service.h"
#include "engine/files/Asset.h"
#include "userdata/saves/YmSaveManager.h"

namespace {

constexpr CompetitionKind Ranking{.name = "", .board = 5001, .clock = CompetitionKind::Clock::OfItsRow, .keys = "KEY_RANKING_"};
const AssetKey rules("Assets/Kitchen/Act_Season/map/Prefab/ranking_tips.prefab");

const AtGameStart ranking([] { Service<SeasonRanking>::Set(&SeasonRankingManager::Instance()); });

} // namespace

SeasonRankingManager::SeasonRankingManager() : CompetitionManager(Ranking) {}

void SeasonRankingManager::Start(const std::string& season) {
    AllOrNothing::Write([&] {
        m_OpenedName = season;
        StartLocalRank();
    });
}

void SeasonRankingManager::IncreaseUserCoins(int coinCount) {
    MendBoard();
    AddScore(coinCount);
}

Task<> SeasonRankingManager::ShowPage(std::string season) {
    const std::string page = SeasonTheme::Key(season, "ranking_popup");
    if (season != Name() || !Assets::Exists(page)) co_return;
    MendBoard();
    // The Season asks for the last page when it can't wait for the server any more; the phone's clock must do then.
    const auto last = Row() && !Row()->IsAvailable() ? std::make_shared<bool>() : nullptr;
    m_LastPage = last;
    co_await RankingPage::Show(*this, {.key = page, .rules = rules});
}

std::optional<Receipt> SeasonRankingManager::PayPlace() {
    const auto last = std::make_shared<bool>();
    m_LastPage = last;
    return Settle();
}
