#include "activities/scenes/SceneEvent.h"

#include "activities/scenes/popups/SceneEntryPopup.h"
#include "activities/scenes/popups/SceneLosePopup.h"
#include "activities/scenes/popups/SceneWinPopup.h"
#include "app/scenes/SceneLoader.h"
#include "config/kitchen/Ym_FightConfig.h"
#include "economy/rewards/RewardReport.h"
#include "level/control/Ym_FightManager.h"
#include "ui/words/TextId.h"
#include "userdata/saves/AllOrNothing.h"
#include "userdata/start/BootMoment.h"

static const TextId LevelName{9301022};

static const BootMoment killedLevels(BootMoment::SaveSettled, [] {
    for (SceneEvent* event : PopupEntry::All<SceneEvent>()) event->SettleKilledLevel();
});

SceneEvent::SceneEvent(Traits traits) : Is(std::move(traits)) {
    Own(Ym_FightManager::Instance().OnStarted.Add([this](const LevelStart& start) {
        if (BelongsToRun(start)) SetInLevel(true);
    }));
}

SceneEvent* SceneEvent::Of(LevelType type) {
    for (SceneEvent* event : All<SceneEvent>())
        if (event->Is.type == type) return event;
    return nullptr;
}

bool SceneEvent::Runs() const { return Row() && Row()->IsAvailable(); }
void SceneEvent::Enter() const { SceneLoader::Instance().Enter(Is.type); }

Task<> SceneEvent::Open(PopupDataConfig& row, bool automatic) {
    if (automatic || !*Is.introduced) co_await PopupBase::Show<SceneEntryPopup>(row, automatic);
    else Enter();
}

void SceneEvent::ProcessZraEvent(const Receipt& gift) const {
    ReportReward(Enum_ZraProConfig_ResSourceGet::活动餐厅获得, gift.given, ZRAParam().Model(Is.model));
}

void SceneEvent::PayLate(const Reward& gift, const Booking::Marks& marks) {
    auto receipt = Booking::Give(fmt::format("{} gift", Is.name), gift, marks);
    if (!receipt) return;
    AllOrNothing::Afterwards([this, paid = *receipt] { ProcessZraEvent(paid); });
    PaidLate(*receipt);
}

void SceneEvent::BeginRun(bool nextRound) {
    PayDueGifts();
    ResetRun(nextRound);
    m_OnNewRun.Call();
}

// ---------------------------------------------------------------- its levels

std::optional<LevelKind> SceneEvent::KindOf(LevelType type) const { return type == Is.type ? std::optional(Is.kind) : std::nullopt; }
std::optional<SceneEvent::Title> SceneEvent::PauseTitle(const LevelStart& start) const { return Title{LevelName, start.id.level}; }
const CF2_1* SceneEvent::LevelRow(Ym_FightConfig& tables, LevelId& id) { return tables.GetLevelConfigByLevelStar(id.level, id.star); }

std::vector<Ym_ActFightConfirmCheck> SceneEvent::ConfirmChecks(const LevelStart& start) const {
    if (!BelongsToRun(start) || !Runs() || !HasProgressAtStake()) return {};
    return {{.Order = Is.warningOrder, .warning = Is.warning, .panel = Is.panel}};
}

// ---------------------------------------------------------------- their results

std::vector<LevelAward> SceneEvent::OnWin(const LevelStart& start) {
    if (start.params.type != Is.type) return {};
    m_Result = {.m_CurrentLv = start.id.level, .m_NextLv = start.id.level};
    if (!BelongsToRun(start)) return {};
    SetInLevel(false);
    m_Result.m_CurrentLv = GetUserLevel(); // of a new run, if one has begun meanwhile
    std::vector<LevelAward> awards = OnSaveWin();
    m_Result.m_NextLv = GetUserLevel();
    m_Result.jar = PiggyDeposit::Make();
    return awards;
}

bool SceneEvent::AddScore(PopupDataConfig& row, int wins) {
    if (!row.IsAvailable()) return false;
    for (int i = 0; i < wins; ++i) OnSaveWin();
    return true;
}

void SceneEvent::OnLose(const LevelStart& start) {
    if (BelongsToRun(start)) Lose();
    else if (start.params.type == Is.type) m_Result = {.m_CurrentLv = start.id.level, .m_NextLv = start.id.level};
}

// Once its time is up, nobody has warned of the loss.
void SceneEvent::OnClearAllActData(const LevelStart& start) {
    if (!BelongsToRun(start)) return;
    if (Runs()) Lose();
    else SetInLevel(false);
}

void SceneEvent::SettleKilledLevel() {
    if (WasInLevel()) AllOrNothing::Write([this] { Lose(); });
}

void SceneEvent::Lose() {
    SetInLevel(false);
    m_Result = {.m_CurrentLv = GetUserLevel()};
    OnSaveLoss();
    m_Result.m_NextLv = GetUserLevel();
}

Task<bool> SceneEvent::ShowResult(bool won, std::vector<LevelAward> awards) {
    if (won) co_return bool(co_await SceneWinPopup::Show(*this, std::move(awards)));
    co_return bool(co_await SceneLosePopup::Show(*this));
}
