/*
 * Keeps the bar at the top current: the mode's value, progress towards the target, the combo and
 * the icons that fly to it. Init loads the pictures and hides most parts; ShowMode, ShowTarget and
 * ShowCondition reveal them, as landing callbacks or called directly. OnUpdateUI writes values
 * that changed, while Update redraws the combo and lets enlarged icons shrink back.
 */
#include "level/display/Ym_FightTopTargetBar.h"

#include "engine/frame/Time.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Template.h"
#include "level/control/Ym_FightManager.h"
#include "level/control/Ym_FightMono.h"
#include "level/display/GoalIcons.h"
#include "level/display/Ym_FightFlyAni.h"
#include "ui/sound/YmKitchenSoundsManager.h"

namespace {
constexpr float PopScale = 1.25f;
void Pop(Node& node) { node.SetScale({PopScale, PopScale, 1}); }
void Settle(Node& node) {
    // Shrinks by 2 per second, so a pop from 1.25 is over in an eighth of a second. The lower
    // limit stops a long frame from going below 1.
    if (float scale = node.Scale().x; scale > 1) node.SetScale({glm::vec2(std::max(1.f, scale - 2 * Time::Delta())), 1});
}
} // namespace

void Ym_FightTopTargetBar::Describe(Fields& f) { f("widthMin", &m_TargetBar_WidthMin), f("widthMax", &m_TargetBar_WidthMax); }

Task<> Ym_FightTopTargetBar::Init(Ym_FightDataManager& level, Node* flights) {
    m_Level = &level;
    m_FlyAniContainer = flights;
    Bind(*GetNode());
    const CF2_1& row = *level.LevelCfg;
    bool coins = row.t_enum == Enum_CF2_1_t::获得一定金币;
    // Loaded for any goal, because the price tag uses it too.
    Ref<Picture> coin = co_await LoadFightCoinIcon(level.Type);
    m_ModeIcon->m_Picture = co_await LoadGoalIcon(GetModeIconName(row.m_enum));
    m_TargetIcon->m_Picture = coins ? coin : co_await LoadGoalIcon(GetTargetIconName(row.t_enum));
    m_ConditionIcon->m_Picture = co_await LoadGoalIcon(GetConditionIconName(row.lc_enum_Real));
    m_TargetPriceIcon->m_Picture = coin;
    m_price_text->SetText(fmt::format("+{}", row.t_enum == Enum_CF2_1_t::获得一定点赞 ? level.CookPriceGood : level.CookPriceFood));
    for (Node* later : {m_price.Get(), m_price_2.Get(), m_ModeIcon->GetNode(), m_ModeText->GetNode(), m_TargetIcon->GetNode(),
                        m_TargetText->GetNode(), m_TargetBarRect.Get(), m_ConditionIcon->GetNode()})
        later->SetActive(false);
    if (!m_ConditionIcon->m_Picture) CloseGap();
    // The shown values start at -1 and ModeValue never goes below 0, so this first call is sure to
    // write the mode's text.
    OnUpdateUI();
    ShowCombo();
    co_await m_TopActBar->Init(level);
}

// Without a lose condition the bar is shorter on its left.
void Ym_FightTopTargetBar::CloseGap() {
    static constexpr float gap = 68;
    m_Ground->SetSize(m_Ground->Size() - glm::vec2(gap, 0));
    // Moving by half the lost width keeps the right edge in place if the pivot is central: a width
    // of 400 around 0 becomes 332 around 34, and both end at 200.
    m_Ground->SetPosition(glm::vec2(m_Ground->Position()) + glm::vec2(gap / 2, 0));
    m_Mode->SetPosition(glm::vec2(m_Mode->Position()) + glm::vec2(gap, 0));
}

// ---------------------------------------------------------------- its icons come in

Task<> Ym_FightTopTargetBar::FlyIn(const Image& icon, Image& place, float delay, std::function<void()> landed) {
    // Copied before the wait, so the source icon isn't needed afterwards, whereas place must last
    // until the flight is set up. The copy belongs to the bar and not to the banner, which is
    // switched off meanwhile.
    Node* copy = Copy(*icon.GetNode(), place.GetNode()->Parent());
    copy->SetWorldPosition(icon.GetNode()->WorldPosition());
    copy->SetWorldScale(icon.GetNode()->WorldScale());
    if (delay > 0) co_await Seconds(delay);
    auto* flight = copy->Add<Ym_FightInIconAni>();
    flight->SetTarget(*place.GetNode());
    flight->SetCompletedTrigger(std::move(landed));
}

void Ym_FightTopTargetBar::ShowMode() {
    m_ModeIcon->GetNode()->SetActive(true);
    m_ModeText->GetNode()->SetActive(true);
    Pop(*m_ModeIcon->GetNode());
}

void Ym_FightTopTargetBar::ShowTarget() {
    m_TargetIcon->GetNode()->SetActive(true);
    m_TargetText->GetNode()->SetActive(true);
    m_TargetBarRect->SetActive(true);
    // The price of a dish is shown only where the goal isn't coins and the level's type has a coin
    // icon.
    m_price->SetActive(m_Level->LevelCfg->t_enum != Enum_CF2_1_t::获得一定金币 && ShowFightCoinIcon(m_Level->Type));
    Pop(*m_TargetIcon->GetNode());
}

void Ym_FightTopTargetBar::ShowCondition() {
    // StartWithOutAnimation calls this for every level it starts, so a level without a condition
    // has to pass through here unharmed.
    if (!m_ConditionIcon->m_Picture) return;
    m_ConditionIcon->GetNode()->SetActive(true);
    Pop(*m_ConditionIcon->GetNode());
}

void Ym_FightTopTargetBar::OnUpdateIcon() {
    bool twice = m_Level->LevelCfg->t_enum == Enum_CF2_1_t::获得一定金币 && m_Level->Items.IsUsingItem(Enum_CD0_GConfig_data::双倍收入);
    if (twice) m_price_2->SetActive(true);
}

// ---------------------------------------------------------------- while one cooks

int Ym_FightTopTargetBar::ModeValue() const {
    // Time is cut to whole numbers, so 9.7 shows as 9, and a value below zero shows as 0.
    return std::max(0,
                    m_Level->LevelCfg->m_enum == Enum_CF2_1_m::时间模式 ? int(m_Level->m_CurrentModeValueFloat) : m_Level->m_RealModeValue);
}

void Ym_FightTopTargetBar::OnUpdateUI() {
    if (int value = ModeValue(); value != m_ModeValue) m_ModeText->SetText(std::to_string(m_ModeValue = value));
    // Stands before the early return below, so the sign follows the mode even while the target's
    // value stays the same. In time mode it appears as soon as less than 1 is left.
    if (m_CloseTarget) m_CloseTarget->SetActive(m_ModeValue < 1);
    if (m_TargetValue == m_Level->m_CurrentTargetValue) return;
    m_TargetValue = m_Level->m_CurrentTargetValue;
    int goal = m_Level->m_CurrentTargetValueMax;
    m_TargetText->SetText(fmt::format("{}/{}", m_TargetValue, goal));
    // A goal of 0 is divided as 1, and going past the goal doesn't overfill the bar. With widths 5
    // and 340, 5 of 20 gives 5 + 0.25 * 335 = 88.75.
    float part = std::clamp(float(m_TargetValue) / float(std::max(1, goal)), 0.f, 1.f);
    m_TargetBarRect->SetSize({m_TargetBar_WidthMin + part * (m_TargetBar_WidthMax - m_TargetBar_WidthMin), m_TargetBarRect->Size().y});
}

void Ym_FightTopTargetBar::ShowCombo() {
    const Ym_FightManager& controller = Ym_FightManager::Instance();
    // The cast avoids whole-number division, which would leave the gauge empty until the combo is
    // full.
    m_ComboBar->m_FillAmount = float(controller.ComboCount()) / Ym_FightManager::ComboMax;
    m_ComboIcon->m_FillAmount = std::clamp(controller.ComboSeconds() / (Ym_FightManager::ComboWindow + m_Level->ComboSecondsAdd), 0.f, 1.f);
}

void Ym_FightTopTargetBar::AddFlyTarget(const Node& from, int value) {
    Node* copy = Copy(*m_TargetIcon->GetNode(), m_FlyAniContainer.Get());
    // A single unit flies without a number; the label is switched on only from 2 upwards.
    if (Node* earned = value > 1 ? copy->Find("earned") : nullptr) {
        earned->SetActive(true);
        earned->Get<Text>()->SetText(fmt::format("+{}", value));
    }
    copy->SetScale(1); // the icon above may just be popping
    copy->SetWorldPosition(from.WorldPosition());
    auto* flight = copy->Add<Ym_FightTargetIconAni>();
    flight->SetTarget(*m_TargetIcon->GetNode(), 1 / Ym_FightDataManager::CreditSeconds);
    // The bar may be gone before the icon lands, so the callback holds a Ref and tests it instead
    // of using this.
    flight->SetCompletedTrigger([self = Ref<Ym_FightTopTargetBar>(this)] {
        if (!self) return;
        Pop(*self->m_TargetIcon->GetNode());
        if (Ym_FightMono* scene = self->m_Level->Scene()) scene->PlayEffectOnce("eff_bling", *self->m_TargetIcon->GetNode()->Parent(), 2);
        YmKitchenSoundsManager::Play(Sound::GoalLands);
    });
}

void Ym_FightTopTargetBar::Update() {
    ShowCombo();
    for (Node* popped : {m_TargetIcon->GetNode(), m_ModeIcon->GetNode(), m_ConditionIcon->GetNode()}) Settle(*popped);
}
