/*
 * Fills one panel for three moments and turns its buttons into calls on the fight manager.
 * m_Moment must be set before OnStart, which picks texts, sound and visible parts by it. The
 * button handlers read it again to choose what follows, and each passes its action to OnClose.
 */
#include "levelflow/LevelPanel.h"

#include "engine/frame/Frame.h"
#include "level/control/Ym_FightManager.h"
#include "ui/sound/YmKitchenSoundsManager.h"

namespace {
constexpr int won = 9600100, lost = 9600101, paused = 9600102, retry = 9600103, goOn = 9600105, goalReached = 9600108,
              levelNumber = 9600115;

// A target not named here falls through to the last text, so a new kind needs its own case if that
// text doesn't fit.
int Missing(Enum_CF2_1_t target) {
    return target == Enum_CF2_1_t::获得一定金币 ? 9600109 : target == Enum_CF2_1_t::获得一定点赞 ? 9600110 : 9600111;
}
int Broken(Enum_CF2_1_lc condition) {
    return condition == Enum_CF2_1_lc::生气 ? 9600112 : condition == Enum_CF2_1_lc::烤糊 ? 9600113 : 9600114;
}

// While there is no map to choose from: the next level of this kitchen.
std::optional<LevelId> NextLevel() {
    // Level 4 at star 3 leads to level 5 at star 1, if the config has that; otherwise there is no
    // next level.
    Ym_FightManager& controller = Ym_FightManager::Instance();
    LevelId next = controller.FightData()->Id;
    ++next.level;
    next.star = 1;
    if (controller.FightConfig()->GetLevelConfigByLevelStar(next.level, next.star)) return next;
    return std::nullopt;
}
} // namespace

void LevelPanel::OnStart() {
    if (m_Moment != Moment::Paused) {
        YmKitchenSoundsManager::StopMusic();
        YmKitchenSoundsManager::Play(m_Moment == Moment::Won ? Sound::WinPopup : Sound::LevelLost);
    }
    m_Title->OnSetLanCfgId(m_Moment == Moment::Won ? won : m_Moment == Moment::Lost ? lost : paused);
    // OnMain asks NextLevel again, so the button's words and its action follow the same rule.
    bool next = m_Moment == Moment::Won && NextLevel();
    m_MainText->OnSetLanCfgId(m_Moment == Moment::Paused || next ? goOn : retry);
    m_RetryButton->SetActive(next); // else the main button says it
    m_Coins->SetActive(m_Moment == Moment::Won);
    if (m_Moment != Moment::Won) m_Goal->GetNode()->SetPosition({0, 0}); // alone in its well
    const Ym_FightTestData& figures = Ym_FightManager::Instance().FightData()->Figures;
    m_Dishes->SetText(std::to_string(figures.Coin));
    m_Combos->SetText(std::to_string(figures.ComboCoin));
    ShowGoal();
}

void LevelPanel::ShowGoal() {
    Ym_FightManager& controller = Ym_FightManager::Instance();
    const Ym_FightDataManager& level = *controller.FightData();
    if (m_Moment == Moment::Won) return m_Goal->OnSetLanCfgId(goalReached);
    // A broken condition goes before a missed target; the default value means that none was
    // broken.
    if (m_Moment == Moment::Lost && controller.LoseConditionType != Enum_CF2_1_lc{})
        return m_Goal->OnSetLanCfgId(Broken(controller.LoseConditionType));
    m_Goal->OnSetLanCfgId(m_Moment == Moment::Lost ? Missing(level.LevelCfg->t_enum) : levelNumber);
    // After a loss this is what was still missing: a target of 20 with 14 reached shows 6.
    m_Goal->OnSetText(m_Moment == Moment::Lost ? level.m_CurrentTargetValueMax - level.m_CurrentTargetValue : level.Id.level);
}

void LevelPanel::OnMain() {
    if (m_Moment == Moment::Paused) return OnClose([] { Ym_FightManager::Instance().OnTriggerContinue({}); });
    std::optional<LevelId> next = m_Moment == Moment::Won ? NextLevel() : std::nullopt;
    // A loss comes here too, as does a win after the last level.
    if (!next) return OnRetry();
    OnClose([start = LevelStart{.id = *next}] {
        Go([start]() -> Task<> { co_await Ym_FightManager::Instance().StartFight(start); }).Forget();
    });
}

void LevelPanel::OnRetry() {
    OnClose([] { Ym_FightManager::Instance().OnRetry({}); });
}

void LevelPanel::OnQuit() {
    // The result is worked out now and captured by value, so the action doesn't read the panel
    // once it closes.
    OnClose([result = m_Moment == Moment::Paused ? Ym_FightResultState::Pause
                      : m_Moment == Moment::Won  ? Ym_FightResultState::Win
                                                 : Ym_FightResultState::Fail] { Ym_FightManager::Instance().OnQuitFight(result); });
}

bool LevelPanel::OnEscapePressed() {
    if (m_Moment == Moment::Paused) OnMain();
    return true;
}
