/*
 * Switches between on and off: the marks are updated before the listeners hear of it, and setting
 * the same value again tells nobody.
 */
#include "engine/layout/Toggle.h"

#include "engine/scene/Fields.h"

void Toggle::Describe(Fields& f) {
    f("on", &m_On);
    f("mark", &m_Mark);
    f("offMark", &m_OffMark);
    f("touch", &m_Touch);
}

void Toggle::SetOn(bool on) {
    if (m_On == on) return;
    SetOnSilently(on);
    m_OnChanged.Call(on);
}

void Toggle::SetOnSilently(bool on) {
    m_On = on;
    Show();
}

void Toggle::Press() {
    if (m_Touch) SetOn(!m_On);
}

void Toggle::Show() {
    if (m_Mark) m_Mark->SetActive(m_On);
    if (m_OffMark) m_OffMark->SetActive(!m_On);
}
