#include "activities/leaderboard/CompetitionManager.h"

#include "activities/frame/ActivityReport.h"
#include "activities/leaderboard/board/YmLocRank.h"
#include "config/game/TableRows.h"
#include "economy/calendar/PopupManager.h"
#include "economy/rewards/RewardReport.h"
#include "engine/core/Log.h"
#include "platform/clock/YmTimeSystem.h"
#include "userdata/profile/AvatarDataManager.h"
#include "userdata/profile/YmRandomName.h"
#include "userdata/saves/YmSaveManager.h"

namespace {

struct Managers : std::vector<CompetitionManager*> {};

DateTime Now() { return YmTimeSystem::GetCurrentDateTime(true); }

Task<> AdvanceBoards() {
    for (;;) {
        co_await Seconds(5);
        for (CompetitionManager* manager : Instances::Of<Managers>())
            Safely(manager->Kind.name, [&] { manager->Advance(), manager->MendBoard(); });
    }
}
const AtGameStart boards([] { AdvanceBoards().Forget(); });

const YmRandomName::Names& AiNameList() {
    if (YmRandomName::Instance().Users().empty()) YmRandomName::Instance().Init();
    return YmRandomName::Instance().Users();
}

} // namespace

CompetitionManager::CompetitionManager(const CompetitionKind& kind) : Kind(kind) { Instances::Of<Managers>().push_back(this); }

CompetitionManager* CompetitionManager::Of(std::string_view name) {
    for (CompetitionManager* manager : Instances::Of<Managers>())
        if (manager->Name() == name) return manager;
    return nullptr;
}

// ---------------------------------------------------------------- time

PopupDataConfig* CompetitionManager::Row() const { return PopupManager::Instance().GetPopupDataConfigByResourceName(Name()); }
bool CompetitionManager::KnowsTime() const { return YmTimeSystem::IsSettled(); }
bool CompetitionManager::IsActAvailable() const { return KnowsTime() && Row() && Row()->IsAvailable(); }
bool CompetitionManager::IsRoundOver() const { return KnowsTime() && (!Row() || Row()->IsOver()); }
bool CompetitionManager::IsOver() const { return IsRoundOver() || (KnowsTime() && GetCurrentRankState() == YmLocRankState::超时结束); }

std::optional<DateTime> CompetitionManager::GetOpenTime() const { return ReadDate(m_OpenTime, TimePattern); }

std::optional<DateTime> CompetitionManager::ReadDate(const std::string& text, std::string_view pattern) const {
    if (text.empty()) return std::nullopt;
    const auto time = DateTime::Parse(text, pattern);
    if (!time && m_NoDates.insert(text).second) Log::Warning("{} holds no date: {}", Name(), text);
    return time;
}

// Until the clock is settled the board stands still. One with hours of its own has them all, wherever the player flies.
DateTime CompetitionManager::BoardTime() const {
    const auto opened = GetOpenTime();
    if (opened && !KnowsTime()) return *opened;
    return opened && Kind.clock == CompetitionKind::Clock::FromItsStart ? opened->AddSeconds(double(m_OpenedAt.Age())) : Now();
}

// ---------------------------------------------------------------- the board

bool CompetitionManager::Opened() const { return m_Opened; }

void CompetitionManager::StartLocalRank() {
    PopupDataConfig* round = Kind.clock == CompetitionKind::Clock::OfItsRow ? Row() : nullptr;
    if (round && !round->GetCountDownStartTime()) return; // the clock isn't settled yet; MendBoard comes again
    auto& avatars = AvatarDataManager::Instance();
    YmLocRank::Looks looks{.aiicons = avatars.GetAIAvatarIds(),
                           .aivipicons = avatars.GetAIAvatarIds(),
                           .iconbs = avatars.GetAIAvatarFrameIds(),
                           .username = avatars.GetUserName()};
    for (const CDRN& name : AiNameList()) looks.ainames.push_back(name.n);

    AllOrNothing::Write([&] {
        DateTime start = Now();
        if (round) { // its days of the week may end the round before its hours are up
            const Stamps::Stamp end = round->GetLeftCountDownTime() + YmTimeSystem::GetTimeStamp();
            const Stamps::Stamp begin = round->GetCountDownStartTime();
            m_Hours = int((end - begin + Stamps::Hour / 2) / Stamps::Hour);
            start = Stamps::DateOf(begin);
        }
        SetOpened(true);
        ClearProgressRecord();
        m_LastRank.Reset();
        m_OpenedAt.Set();
        YmLocRank::Instance().StartRank(GetCurrentRankId(), looks, !round, Now(), start);
        Advance();
    });
}

bool CompetitionManager::MendBoard() {
    if (!IsActAvailable() || !Opened() || GetCurrentRankState() != YmLocRankState::无效) return false;
    StartLocalRank();
    return true;
}

YmLocRankState CompetitionManager::GetCurrentRankState() const {
    return GetCurrentRankId() ? YmLocRank::Instance().LastState(GetCurrentRankId(), BoardTime(), m_Hours) : YmLocRankState::无效;
}

const YmLocRankData* CompetitionManager::Board() const {
    return GetCurrentRankId() ? YmLocRank::Instance().LastRank(GetCurrentRankId(), YmLocRankSort::按照名次排序).get() : nullptr;
}

void CompetitionManager::Advance() {
    if (!GetCurrentRankId()) return;
    YmLocRank::Instance().State(GetCurrentRankId(), BoardTime(), m_Hours);
    YmLocRank::Instance().GetRank(GetCurrentRankId(), BoardTime(), YmLocRankSort::按照名次排序, m_Hours);
}

std::vector<YmLocRankDataAI> CompetitionManager::GetRankData() const {
    const YmLocRankData* board = Board();
    std::vector<YmLocRankDataAI> entries = board ? board->RankList : std::vector<YmLocRankDataAI>();
    std::ranges::sort(entries, {}, &YmLocRankDataAI::Rank);
    return entries;
}

std::optional<YmLocRankDataAI> CompetitionManager::GetPlayerRankData() const {
    const YmLocRankData* board = Board();
    return board ? std::optional(*std::ranges::find_if(board->RankList, &YmLocRankDataAI::IsPlayer)) : std::nullopt;
}

bool CompetitionManager::AddScore(int points) {
    m_OpenedAt.Mend();
    if (GetCurrentRankState() != YmLocRankState::正常) return false;
    if (points < 0) points = std::max(points, -GetUserScore());
    return AllOrNothing::Write([&] {
        SetActivityCollectCount(points);
        YmLocRank::Instance().AddScore(GetCurrentRankId(), points);
        Advance();
    });
}

std::string CompetitionManager::NameOf(const YmLocRankDataAI& entry) {
    if (entry.IsPlayer) return AvatarDataManager::Instance().GetUserName();
    const YmRandomName::Names& names = AiNameList();
    if (entry.Name >= 0 && entry.Name < std::ssize(names)) return names[size_t(entry.Name)].n;
    Log::Warning("a rival has the name {}, of {}", entry.Name, names.size());
    return names.empty() ? "" : names[0].n;
}

// ---------------------------------------------------------------- rewards

CompetitionManager::Rewards CompetitionManager::RowsOf(Enum_RankingRewardConfig_RewardType type) const {
    auto fits = [&, name = Name()](auto& row) { return row.rankID == Kind.board && row.rankName == name && row.RewardType_enum == type; };
    return TableRowsWhere<RankingRewardConfig>("RankingRewardConfig", fits);
}

const RankingRewardConfig* CompetitionManager::RewardOfPlace(int place) const {
    for (const RankingRewardConfig* band : RankingRewardConfigs())
        if (band->Holds(place)) return band;
    return nullptr;
}

int CompetitionManager::RankingRewardThreshold() const {
    int worst = 0;
    for (const RankingRewardConfig* band : RankingRewardConfigs()) worst = std::max(worst, band->RankLow);
    return worst;
}

int CompetitionManager::GetCurrentPhase() const {
    return int(
        std::ranges::count_if(PhaseRewardConfigs(), [score = GetUserScore()](auto* phase) { return phase->IsRewardAvailable(score); }));
}

bool CompetitionManager::IsOwed(const RankingRewardConfig& phase) const {
    const auto player = GetPlayerRankData();
    return player && phase.IsRewardAvailable(player->Score) && !phase.IsAwardObtained();
}

bool CompetitionManager::ExsitNotObtainedAward(bool checkRankingReward) const {
    if (std::ranges::any_of(PhaseRewardConfigs(), [this](auto* phase) { return IsOwed(*phase); })) return true;
    return checkRankingReward && RewardOfPlace(GetCurrentUserRanking());
}

std::optional<Receipt> CompetitionManager::ClaimPhase(const RankingRewardConfig& phase) {
    auto receipt = IsOwed(phase) ? phase.Claim(Kind.source) : std::nullopt;
    if (receipt) Report("get_resource", GetCurrentPhase());
    return receipt;
}

std::optional<Receipt> CompetitionManager::Settle() {
    Advance();
    const auto player = GetPlayerRankData();
    if (!player || !IsOver()) return std::nullopt; // the next round may have begun
    const RankingRewardConfig* band = RewardOfPlace(player->Rank);
    const int stage = Kind.rankStage ? Kind.rankStage : GetCurrentPhase();
    auto receipt = Booking::Give(fmt::format("{} place {}", Name(), player->Rank), band ? band->Gift() : Reward{}, [&] {
        for (const RankingRewardConfig* phase : PhaseRewardConfigs()) ClaimPhase(*phase);
        OnSettled();
        ResetData();
    });
    if (receipt && band && Kind.activity) {
        ReportReward(Kind.source, receipt->given);
        Report(Kind.rankAction, stage);
    }
    return receipt;
}

void CompetitionManager::OnSettled() {
    if (Row()) Row()->ClearCountDownStartTime();
}

void CompetitionManager::ResetData() {
    AllOrNothing::Write([this] {
        if (GetCurrentRankId()) YmLocRank::Instance().CloseRank(GetCurrentRankId());
        for (const RankingRewardConfig* phase : PhaseRewardConfigs())
            if (phase->IsAwardObtained()) phase->ResetAwardStatus();
        m_Record.Reset();
        AllOrNothing::Afterwards([] { PopupManager::Instance().TurnRounds(); }); // the next round may have waited for this
    });
}

void CompetitionManager::Report(const char* action, int stage) const {
    if (Kind.activity) ReportActivity(Kind.activity, action, std::to_string(stage));
}
