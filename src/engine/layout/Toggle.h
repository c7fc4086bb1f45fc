#pragma once
#include "engine/input/Events.h"

// A switch. Its mark is seen while it is on.
class Toggle final : public Component, public PointerClickHandler, public SubmitHandler {
    COMPONENT(Toggle)
public:
    Ref<Node> m_Mark, m_OffMark; // what shows while it is on, and while it is off
    bool m_Touch = true;         // false: only code switches it
    Listeners<bool> m_OnChanged;

    bool On() const { return m_On; }
    void SetOn(bool on); // tells the listeners when it changes
    void SetOnSilently(bool on);

    void Describe(Fields& f) override;
    void Awake() override { Show(); }
    void OnPointerClick(PointerEvent&) override { Press(); }
    void OnSubmit(Event&) override { Press(); }

private:
    bool m_On = false;
    void Press();
    void Show();
};
