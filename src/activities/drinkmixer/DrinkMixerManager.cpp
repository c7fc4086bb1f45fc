#include "activities/drinkmixer/DrinkMixerManager.h"

#include "activities/frame/ActivityReport.h"
#include "config/game/AddressableAssetManager.h"
#include "economy/booking/Booking.h"
#include "economy/calendar/PopupManager.h"
#include "economy/rewards/RewardReport.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"

namespace {

constexpr auto Activity = "guess_the_color";
constexpr int BottlesAfterFailure = 1, BottlesForAWin = 3, BottlesForAHardWin = 5;

void ProcessZraEvent(const DrinkMixerConfig& row) {
    ReportReward(Enum_ZraProConfig_ResSourceGet::猜颜色活动获得, row.Gift());
    ReportActivity(Activity, "get_resource", row.level);
}

std::optional<Receipt> Pay(const DrinkMixerConfig& row) {
    auto receipt = Booking::Give("drink mixer", row.Gift());
    AllOrNothing::Afterwards([&row] { ProcessZraEvent(row); });
    return receipt;
}

} // namespace

PopupDataConfig* DrinkMixerManager::Row() { return PopupManager::Instance().GetPopupDataConfigByResourceName("DrinkMixer"); }
bool DrinkMixerManager::IsActAvailable() const { return Row() && Row()->IsAvailable(); }
bool DrinkMixerManager::IsActivityFinished() const { return !Row() || Row()->IsActivityFinished(); }

void DrinkMixerManager::ReportShown() { ReportActivity(Activity, "expo", std::to_string(GetCurrentUserLevel() - 1)); }

// ---------------------------------------------------------------- levels

const std::vector<DrinkMixerConfig>& DrinkMixerManager::RewardConfigs() const {
    return AddressableAssetManager::Instance().GetAssets<DrinkMixerConfig>("DrinkMixerConfig")->data;
}

const DrinkMixerConfig* DrinkMixerManager::GetCurrentMixConfig() const {
    auto row = std::ranges::find(RewardConfigs(), GetCurrentUserLevel(), &DrinkMixerConfig::level);
    return row == RewardConfigs().end() ? nullptr : &*row;
}

const DrinkMixerConfig* DrinkMixerManager::GetFinalMixConfig() const {
    auto row = std::ranges::find(RewardConfigs(), "", &DrinkMixerConfig::colors);
    return row == RewardConfigs().end() ? nullptr : &*row;
}

void DrinkMixerManager::IncreaseUserLevel() {
    m_Run.level = GetCurrentUserLevel() + 1;
    ClearUserRoundRecord();
}

// ---------------------------------------------------------------- bottles

int DrinkMixerManager::GetCurrentLevelScore(bool isDifficultLevel) const {
    return m_Run.failed ? BottlesAfterFailure : isDifficultLevel ? BottlesForAHardWin : BottlesForAWin;
}

// ---------------------------------------------------------------- rounds

std::vector<int> DrinkMixerManager::GetCurrentColorTarget() const { return SplitToIntList(m_Run.target.Get()); }

void DrinkMixerManager::SaveUserRoundRecord(const MixerRound& round) { m_Run.round[m_Run.rounds.Get()] = round.Record(); }

void DrinkMixerManager::AddUserRoundRecord(const MixerRound& round) {
    m_Run.rounds += 1;
    SaveUserRoundRecord(round);
}

void DrinkMixerManager::ClearUserRoundRecord() {
    m_Run.rounds.Reset();
    m_Run.round.Reset();
    m_Run.target.Reset();
}

std::vector<MixerRound> DrinkMixerManager::StoredRounds() const {
    const DrinkMixerConfig* level = GetCurrentMixConfig();
    std::vector<MixerRound> rounds;
    for (int round = 1; round <= m_Run.rounds; ++round)
        if (rounds.emplace_back(MixerRound::Read(m_Run.round[round].Get())).entries.empty()) break;
    return level && !rounds.empty() && MakeSense(rounds, level->BottleColors) ? rounds : std::vector<MixerRound>();
}

std::vector<MixerRound> DrinkMixerManager::GetUserRoundRecord() const {
    std::vector<MixerRound> rounds = StoredRounds();
    const DrinkMixerConfig* level = GetCurrentMixConfig();
    if (rounds.empty()) rounds.push_back({std::vector(level ? level->BottleColors.size() : 0, MixerRound::Empty)});
    return rounds;
}

void DrinkMixerManager::BeginLevel() {
    const DrinkMixerConfig* level = GetCurrentMixConfig();
    if (!level || !StoredRounds().empty()) return;
    if (m_Run.rounds > 0) Log::Warning("the Drink Mixer's rounds make no sense: level {} begins again", level->level);

    std::vector<int> target = level->BottleColors;
    Random::Shared().Shuffle(target);
    AllOrNothing::Write([&] {
        ClearUserRoundRecord();
        AddUserRoundRecord(GetLatestRoundRecord()); // an empty one
        m_Run.target = MixerRound{target}.Record();
    });
}

bool DrinkMixerManager::MakeSense(const std::vector<MixerRound>& rounds, const std::vector<int>& colors) const {
    const std::vector<int> target = GetCurrentColorTarget();
    if (!std::ranges::is_permutation(target, colors)) return false;
    for (const MixerRound& round : rounds) {
        if (round.entries.size() != colors.size()) return false;
        const int otherMark = &round == &rounds.back() ? MixerRound::Placed : MixerRound::Wrong;
        for (size_t stage = 0; stage < colors.size(); ++stage) {
            const int entry = round.entries[stage], color = MixerRound::ColorOf(entry);
            if (entry == MixerRound::Empty) continue;
            const bool once = std::ranges::count(colors, color) && std::ranges::count(round.entries, color, MixerRound::ColorOf) == 1;
            if (!once || (entry != target[stage] && entry != color + otherMark)) return false;
        }
    }
    return true;
}

std::optional<int> DrinkMixerManager::Place(int color) {
    MixerRound round = GetLatestRoundRecord();
    if (GetCurrentUserScore() < 1 || round.IsFull() || round.Holds(color)) return std::nullopt;
    if (!std::ranges::count(GetCurrentColorTarget(), color)) return std::nullopt; // the lesson's red, when it comes again later
    auto stage = std::ranges::find(round.entries, MixerRound::Empty);
    *stage = color + MixerRound::Placed;
    if (!SaveMove(round, -1)) return std::nullopt;
    return int(stage - round.entries.begin());
}

bool DrinkMixerManager::TakeBack(int color) {
    MixerRound round = GetLatestRoundRecord();
    auto stage = std::ranges::find(round.entries, color + MixerRound::Placed);
    if (stage == round.entries.end()) return false;
    *stage = MixerRound::Empty;
    return SaveMove(round, 1);
}

bool DrinkMixerManager::SaveMove(const MixerRound& round, int bottles) {
    Log::Info("currentRecordString:{}", round.Record());
    return AllOrNothing::Write([&] {
        IncreaseUserScore(bottles);
        SaveUserRoundRecord(round);
    });
}

std::optional<DrinkMixerManager::Verdict> DrinkMixerManager::Check() {
    const bool runs = IsActAvailable();
    const MixerRound round = GetLatestRoundRecord();
    if (round.entries.empty() || !round.IsFull()) return std::nullopt;
    Verdict verdict{.judged = round.Judged(GetCurrentColorTarget())};
    const bool saved = AllOrNothing::Write([&] {
        if (verdict.judged.Next().IsFull()) return PassLevel(verdict, runs);
        SaveUserRoundRecord(verdict.judged);
        AddUserRoundRecord(verdict.judged.Next());
    });
    return saved ? std::optional(verdict) : std::nullopt;
}

void DrinkMixerManager::PassLevel(Verdict& verdict, bool runs) {
    verdict.level = Pay(*GetCurrentMixConfig());
    if (GetCurrentUserLevel() < LastLevel) {
        IncreaseUserLevel();
        return BeginLevel();
    }

    verdict.finalBox = Pay(*GetFinalMixConfig());
    verdict.leftovers = GetCurrentUserScore();
    verdict.lives = Booking::Give("drink mixer's end", {.items = {{Reward::UnlimitedLives, MinutesForLeftovers}}});
    if (runs) Row()->SetActivityFinished(); // a later mark would hide the next run
    ResetAllData();
}
