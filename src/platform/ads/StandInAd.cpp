#include "platform/ads/StandInAd.h"

#include "engine/frame/Time.h"

#include <cmath>

void StandInAd::Play(float seconds, bool rewards, Ended ended) {
    m_Seconds = m_Left = seconds;
    m_Ended = std::move(ended);
    m_RewardHint->SetActive(rewards);
    UpdateView();
}

void StandInAd::Update() {
    if (!m_Ended) return;
    m_Left -= Time::UnscaledDelta();
    if (m_Left > 0) UpdateView();
    else End(true);
}

void StandInAd::UpdateView() {
    m_Ring->m_FillAmount = 1 - m_Left / m_Seconds;
    m_Count->SetText(std::to_string(int(std::ceil(m_Left))));
}

void StandInAd::End(bool watched) {
    Ended ended = std::exchange(m_Ended, nullptr);
    Close();
    if (ended) ended(watched);
}
