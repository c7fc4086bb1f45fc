/*
 * Refreshes a tag's remaining time while it is shown and opens the row's popup on a tap.
 * SetActConfig has to come first, since the other methods read the row it stores.
 */
#include "activities/frame/level/Ym_ActFightDrop.h"

#include "economy/calendar/PopupEntry.h"
#include "engine/frame/Time.h"
#include "platform/clock/YmTimeSystem.h"

void Ym_ActFightDrop::SetActConfig(PopupDataConfig& act, Ym_ActFightDropEntryType entryType) {
    m_ActConfig = &act;
    m_EntryType = entryType;
    Bind(*GetNode());
}

void Ym_ActFightDrop::Update() {
    constexpr float Often = 0.1f;
    // Time adds up only once OnShow has run; the exchange passes on the whole sum and starts again
    // from 0.
    if (m_Show && (m_UpdateTick += Time::Delta()) > Often) OnUpdate(std::exchange(m_UpdateTick, 0));
}

void Ym_ActFightDrop::OnUpdate(float) {
    m_time_text->SetText(YmTimeSystem::TimeSpanFormat(std::max<Stamps::Stamp>(0, m_ActConfig->GetLeftCountDownTime())));
}

void Ym_ActFightDrop::OnTap() {
    if (m_EntryType == Ym_ActFightDropEntryType::PopLevel && m_ActConfig->IsAvailable()) OnBtn_bg();
}

void Ym_ActFightDrop::OnBtn_bg() { m_ActConfig->Entry().Open(*m_ActConfig, false).Forget(); }
