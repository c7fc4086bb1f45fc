#pragma once
#include "engine/input/Events.h"

#include <map>

// What every input module shares: the records of touches and mouse buttons, hovering, dragging and the selection's end.
class PointerModule : public Object {
public:
    virtual bool ShouldActivate() { return true; }
    virtual void Activate() {}
    virtual void Deactivate();
    virtual void PreProcess() {} // each frame, also without the window's focus
    virtual void Process() = 0;
    virtual void CancelAll(); // every press ends, without a click

    bool OverInterface() const; // one of them lies on something of a canvas

protected:
    PointerEvent& GetPointer(int id, glm::vec2 position, bool pressed); // brings position, delta and hit up to date
    void RemovePointer(int id) { m_Pointers.erase(id); }
    void Enter(PointerEvent& pointer, Node* now); // exits what is left, enters what is new, each with all above it
    void ProcessMove(PointerEvent& pointer);
    void ProcessDrag(PointerEvent& pointer);
    void DeselectIfChanged(PointerEvent& pointer);
    virtual void Cancel(PointerEvent& pointer) = 0;

    std::map<int, PointerEvent> m_Pointers;
};
