/*
 * Fills the banner with the level's mode, target and lose condition, then hands its icons to the
 * top bar. Init loads pictures and texts; after that the clips' events drive it: the end of the in
 * clip calls Out, Out plays the out clip, and its end sends the icons flying. The landing of the
 * last icon starts the level.
 */
#include "level/display/Ym_FightTargetBar.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Template.h"
#include "level/control/LevelActivities.h"
#include "level/control/Ym_FightManager.h"
#include "level/display/GoalIcons.h"
#include "level/display/Ym_FightTopTargetBar.h"
#include "ui/dialogs/YmGameResManager.h"

void Ym_FightTargetBar::Describe(Fields& f) {
    f.Call("OnEnableCloseButtonEvent", &Ym_FightTargetBar::OnEnableCloseButtonEvent);
    f.Call("OnAnimationInCompleted", &Ym_FightTargetBar::OnAnimationInCompleted);
    f.Call("OnAnimationOutCompleted", &Ym_FightTargetBar::OnAnimationOutCompleted);
}

Task<> Ym_FightTargetBar::Init(Ym_FightDataManager& level, Ym_FightTopTargetBar& topBar) {
    m_Level = &level;
    m_TopBar = &topBar;
    Bind(*GetNode());
    const CF2_1& row = *level.LevelCfg;
    bool coins = row.t_enum == Enum_CF2_1_t::获得一定金币;
    m_ModeIcon->m_Picture = co_await LoadGoalIcon(GetModeIconName(row.m_enum));
    m_TargetIcon->m_Picture = coins ? co_await LoadFightCoinIcon(level.Type) : co_await LoadGoalIcon(GetTargetIconName(row.t_enum));
    m_ConditionIcon->m_Picture = co_await LoadGoalIcon(GetConditionIconName(row.lc_enum_Real));
    // A missing picture counts as no lose condition; OnAnimationOutCompleted makes the same test
    // to decide which icon starts the level.
    m_ConditionObject->SetActive(bool(m_ConditionIcon->m_Picture));
    m_ModetText->SetText(
        std::to_string(row.m_enum == Enum_CF2_1_m::时间模式 ? int(level.m_CurrentModeValueFloat) : level.m_CurrentModeValueInt));
    m_TargetText->SetText(std::to_string(level.m_CurrentTargetValueMax));
    const std::string ownCook = LevelKind::Of(level.Type).value_or(LevelKind()).cook;
    if (ownCook.empty()) co_return;
    Ref<Template> cook = co_await YmGameResManager::LoadPrefab(ownCook);
    if (!cook) co_return;
    cook->Instantiate(m_Avatar->GetNode())->SetPosition(glm::vec2(65, 62));
    // Only the image is switched off. Its node stays active because the cook was just placed under
    // it.
    m_Avatar->SetEnabled(false);
}

// A banner that can't play would never let the level begin.
void Ym_FightTargetBar::Start() {
    if (!m_Animator->HasState("TargetBar_in") || !m_Animator->HasState("TargetBar_out")) OnAnimationOutCompleted();
}

void Ym_FightTargetBar::Out() {
    // The flag is set only once m_EnableBtn is true, so a tap that comes too early doesn't use up
    // the single run of the out clip.
    if (m_EnableBtn && !std::exchange(m_AniOut, true)) m_Animator->Play("TargetBar_out");
}

void Ym_FightTargetBar::StartWithOutAnimation() {
    m_TopBar->ShowMode();
    m_TopBar->ShowTarget();
    m_TopBar->ShowCondition();
    Ym_FightManager::Instance().OnStart();
}

void Ym_FightTargetBar::OnAnimationOutCompleted() {
    Ym_FightTopTargetBar& bar = *m_TopBar;
    bool condition = bool(m_ConditionIcon->m_Picture);
    bar.TakeIcon(*m_ModeIcon, *bar.m_ModeIcon, 0, [&bar] { bar.ShowMode(); });
    // Without a condition this icon is the last to land, so it has to start the level itself.
    bar.TakeIcon(*m_TargetIcon, *bar.m_TargetIcon, condition ? 0.16f : 0.08f, [&bar, condition] {
        bar.ShowTarget();
        if (!condition) Ym_FightManager::Instance().OnStart();
    });
    if (condition)
        bar.TakeIcon(*m_ConditionIcon, *bar.m_ConditionIcon, 0.3f, [&bar] {
            bar.ShowCondition();
            Ym_FightManager::Instance().OnStart();
        });
    GetNode()->SetActive(false);
}
