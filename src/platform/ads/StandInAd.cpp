/*
 * Runs an ad's count-down: Play starts it and waits, Update ends it with true at zero, and Cancel
 * ends it with false.
 */
#include "platform/ads/StandInAd.h"

#include "engine/frame/Time.h"

#include <cmath>

Task<bool> StandInAd::Play(float seconds, bool rewards) {
    m_Seconds = m_Left = seconds;
    m_RewardHint->SetActive(rewards);
    UpdateView();
    const bool watched = co_await m_Watched;
    Close();
    co_return watched;
}

void StandInAd::Update() {
    // Zero until Play has set it; UpdateView divides by it.
    if (!m_Seconds) return;
    m_Left -= Time::UnscaledDelta();
    if (m_Left > 0) UpdateView();
    else m_Watched.Set(true);
}

void StandInAd::UpdateView() {
    m_Ring->m_FillAmount = 1 - m_Left / m_Seconds;
    // Rounded up: of 5 seconds, 4.2 left still shows 5.
    m_Count->SetText(std::to_string(int(std::ceil(m_Left))));
}
