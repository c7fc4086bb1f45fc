#include "activities/scenes/popups/StepStrip.h"

#include "engine/frame/Time.h"
#include "engine/scene/Fields.h"

using enum Ym_Popup_ActProgressAni;

constexpr float StepWidth = 100, FirstStepX = -250;
constexpr float Speed = 1.5f * StepWidth;       // a second
constexpr float Pause = 0.3f, LongPause = 0.8f; // at each step; before and after a way back

static float WidthAt(int startLv, int lv) { return float(std::min(lv - startLv, StepStrip::Steps - 1)) * StepWidth; }

int StepStrip::GetStartLv(int lv) const { return std::clamp((lv - 1) / Steps, 0, std::max(0, int(m_Gifts.size()) - 1)) * Steps + 1; }

Ym_Popup_ActProgressItem* StepStrip::GetItemBuyLv(int startLv, int lv) const {
    Node* step = GetNode()->Find(fmt::format("PIcon_{}", lv - startLv + 1));
    return step ? step->Get<Ym_Popup_ActProgressItem>() : nullptr;
}

void StepStrip::OnUpdateUI(int level, Ym_Popup_ActProgressEnum itemEnum) {
    Bind(*GetNode());
    m_ProgressEnum = itemEnum;
    m_AniStatus = None;
    UpdateItemUI(level);
    m_Indicator->SetActive(itemEnum == Ym_Popup_ActProgressEnum::Confirm);
}

void StepStrip::UpdateItemUI(int level) {
    const int start = GetStartLv(level), shown = std::max(1, maxLevel ? std::min(level, maxLevel) : level);
    if (!m_Gifts.empty()) m_Icon->SetPicture(m_Gifts[start / Steps].Get());
    for (int lv = start; lv < start + Steps; ++lv) GetItemBuyLv(start, lv)->OnUpdateUI(lv, shown);
    SetBar(WidthAt(start, shown));
    m_Indicator->SetPosition(glm::vec2(FirstStepX + m_AniCurrentProgress, m_Indicator->Position().y));
}

void StepStrip::PlayAniIncrease(int currentLv, int nextLv) {
    if (currentLv >= nextLv) return;
    m_AniLoop = false;
    Begin(AniIncrease, currentLv, nextLv, Pause);
    if (GetStartLv(nextLv) == m_AniStartLv) return;
    m_AniStatus = None; // the stage is done
    OnItemPlayAniTo(currentLv, Look::Green);
}

void StepStrip::PlayAniDecrease(int currentLv, int nextLv, bool loop) {
    if (nextLv < 0 || nextLv >= currentLv || GetStartLv(nextLv) != GetStartLv(currentLv)) return;
    m_AniLoop = loop;
    Begin(AniDecrease, currentLv, nextLv, LongPause);
}

void StepStrip::Begin(Ym_Popup_ActProgressAni status, int currentLv, int nextLv, float wait) {
    m_AniStatus = status;
    m_AniInitLv = m_AniCurrentLv = currentLv;
    m_AniTargetLv = nextLv;
    m_AniStartLv = GetStartLv(currentLv);
    m_AniCurrentProgress = WidthAt(m_AniStartLv, currentLv);
    m_AniWaitSeconds = wait;
}

void StepStrip::Update() {
    if (m_AniStatus == None) return;
    if (m_AniWaitSeconds > 0) m_AniWaitSeconds -= Time::Delta();
    else if (m_AniStatus == AniIncrease) StepOn();
    else StepBack();
}

void StepStrip::StepOn() {
    const float step = WidthAt(m_AniStartLv, m_AniCurrentLv);
    SetBar(std::min(step, m_AniCurrentProgress + Speed * Time::Delta()));
    if (m_AniCurrentProgress < step) return;
    m_AniWaitSeconds = Pause;
    OnItemPlayAniTo(m_AniCurrentLv, m_AniCurrentLv == m_AniTargetLv ? Look::Yellow : Look::Green);
    if (++m_AniCurrentLv > m_AniTargetLv || (maxLevel && m_AniCurrentLv > maxLevel)) m_AniStatus = None;
}

void StepStrip::StepBack() {
    if (m_AniCurrentLv < m_AniTargetLv) {
        m_AniStatus = None;
        if (!m_AniLoop) return;
        OnUpdateUI(m_AniInitLv, m_ProgressEnum);
        return PlayAniDecrease(m_AniInitLv, m_AniTargetLv, true);
    }
    const float step = WidthAt(m_AniStartLv, m_AniCurrentLv);
    SetBar(std::max(step, m_AniCurrentProgress - Speed * Time::Delta()));
    if (m_AniCurrentProgress > step) return;
    const bool there = m_AniCurrentLv == m_AniTargetLv;
    m_AniWaitSeconds = there ? LongPause : Pause;
    OnItemPlayAniTo(m_AniCurrentLv--, there ? Look::Yellow : Look::Gray);
}

void StepStrip::OnItemPlayAniTo(int lv, Look look) {
    if (auto* step = GetItemBuyLv(m_AniStartLv, lv)) step->PlayAniTo(look);
}

void StepStrip::SetBar(float width) {
    m_AniCurrentProgress = width;
    m_Pro->SetSize({width, m_Pro->Size().y});
}
