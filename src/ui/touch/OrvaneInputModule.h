#pragma once
#include "engine/input/PointerModule.h"

// The game's input: touches, or a mouse where there are none, become enter, exit, down, up, click, drag, drop and scroll;
// arrow keys move among selected nodes. Each press is first announced to the nearest YmIPointerDownHandler above it.
class OrvaneInputModule final : public PointerModule {
public:
    bool m_ForceModuleActive = false;   // stays active without input
    float m_InputActionsPerSecond = 10; // repeats of a held direction
    float m_RepeatDelay = 0.5f;         // before the first of them

    Node* GetCurrentFocusedGameObject() const { return m_CurrentFocusedGameObject.Get(); } // under the mouse

    bool ShouldActivate() override;
    void Activate() override;
    void PreProcess() override;
    void Process() override;

private:
    double m_PrevActionTime = 0;
    glm::vec2 m_LastMoveVector{0};
    int m_ConsecutiveMoveCount = 0;
    glm::vec2 m_LastMousePosition{0}, m_MousePosition{0};
    Ref<Node> m_CurrentFocusedGameObject;

    bool ProcessTouchEvents();
    void ProcessMouseEvent();
    void ProcessMousePress(PointerEvent& pointer, int button);
    void Press(PointerEvent& pointer);
    void Release(PointerEvent& pointer);
    void ReleaseMouse(PointerEvent& pointer);
    void Cancel(PointerEvent& pointer) override;
    bool SendUpdateEventToSelectedObject();
    bool SendMoveEventToSelectedObject();
    bool SendSubmitEventToSelectedObject();
};
