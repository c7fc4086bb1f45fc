#include "engine/draw/Window.h"
#include "engine/frame/Time.h"
#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/input/PointerModule.h"
#include "ui/touch/YmExecuteEvents.h"
#include "ui/touch/YmSpriteTouch.h" // templates name these two
#include "ui/touch/YmUIButton.h"
#include "ui/touch/YmUITouchMask.h"

#include <cmath>
#include <glm/geometric.hpp>

namespace {

glm::vec2 RawMoveVector() {
    auto axis = [](Key low, Key high) { return float(Input::KeyHeld(high)) - float(Input::KeyHeld(low)); };
    return {axis(Key::Left, Key::Right), axis(Key::Down, Key::Up)};
}

bool InvitesAClick(Node* hit) {
    Node* target = Events::GetEventHandler<PointerClickHandler>(hit);
    auto* button = target ? target->Get<YmUIButton>() : nullptr;
    return button ? button->Enable() : target && !target->Get<YmUITouchMask>();
}

// The game's input: touches, or a mouse where there are none, become enter, exit, down, up, click, drag, drop and scroll;
// arrow keys move among selected nodes. Each press is first announced to the nearest YmIPointerDownHandler above it.
class OrvaneInputModule final : public PointerModule {
public:
    bool m_ForceModuleActive = false;   // stays active without input
    float m_InputActionsPerSecond = 10; // repeats of a held direction
    float m_RepeatDelay = 0.5f;         // before the first of them

    Node* GetCurrentFocusedGameObject() const { return m_CurrentFocusedGameObject.Get(); } // under the mouse

    bool ShouldActivate() override {
        return m_ForceModuleActive || Input::KeyDown(Key::Enter) || Input::KeyDown(Key::Delete) || RawMoveVector() != glm::vec2(0) ||
               m_MousePosition != m_LastMousePosition || Input::MouseDown() || !Input::Touches().empty();
    }

    void Activate() override {
        m_LastMousePosition = m_MousePosition = Input::MousePosition();
        auto& system = EventSystem::Get();
        if (!system.Selected()) system.Select(system.m_FirstSelected.Get());
    }

    void PreProcess() override {
        if (!EventSystem::Get().Focused()) return CancelAll();
        m_LastMousePosition = std::exchange(m_MousePosition, Input::MousePosition());
    }

    void Process() override {
        bool used = SendUpdateEventToSelectedObject();
        if (!ProcessTouchEvents()) ProcessMouseEvent();
        if (!EventSystem::Get().m_SendNavigation) return;
        if (!used) used = SendMoveEventToSelectedObject();
        if (!used) SendSubmitEventToSelectedObject();
    }

private:
    double m_PrevActionTime = 0;
    glm::vec2 m_LastMoveVector{0};
    int m_ConsecutiveMoveCount = 0;
    glm::vec2 m_LastMousePosition{0}, m_MousePosition{0};
    Ref<Node> m_CurrentFocusedGameObject;

    bool ProcessTouchEvents() {
        auto touches = Input::Touches();
        for (int button : {-1, -2, -3}) { // fingers take over: the mouse counts again when it moves
            if (touches.empty() || !m_Pointers.contains(button)) continue;
            Cancel(m_Pointers[button]);
            RemovePointer(button);
        }
        for (auto& touch : touches) {
            bool pressed = touch.phase == Touch::Phase::Began;
            PointerEvent& pointer = GetPointer(touch.finger, touch.position, pressed);
            if (pressed) {
                Enter(pointer, pointer.hit.node.Get());
                Press(pointer);
            }
            if (touch.phase == Touch::Phase::Cancelled) {
                Cancel(pointer);
            } else if (touch.phase == Touch::Phase::Ended) {
                Release(pointer);
                Enter(pointer, nullptr);
            } else {
                ProcessMove(pointer);
                ProcessDrag(pointer);
                continue;
            }
            RemovePointer(touch.finger);
        }
        return !touches.empty();
    }

    void ProcessMouseEvent() {
        if (!m_Pointers.contains(-1) && m_MousePosition == m_LastMousePosition && !Input::MouseDown() && Input::Wheel() == 0) return;
        PointerEvent& left = GetPointer(-1, m_MousePosition, false);
        m_CurrentFocusedGameObject = left.hit.node;
        Window::ShowHand(InvitesAClick(left.hit.node.Get()));
        ProcessMousePress(left, 0);
        ProcessMove(left);
        ProcessDrag(left);
        for (int button : {1, 2}) {
            if (!Input::MouseDown(button) && !Input::MouseHeld(button) && !Input::MouseUp(button)) continue;
            PointerEvent& other = GetPointer(-1 - button, m_MousePosition, false);
            ProcessMousePress(other, button);
            ProcessDrag(other);
        }
        left.scroll = {0, Input::Wheel()};
        if (left.scroll.y == 0) return;
        constexpr double BetweenSwipes = 0.15; // seconds at least
        const double now = Time::RealSeconds();
        left.scrollsOn = now - std::exchange(left.scrollTime, now) < BetweenSwipes;
        Events::ExecuteHierarchy(left.hit.node.Get(), left, &ScrollHandler::OnScroll);
    }

    void ProcessMousePress(PointerEvent& pointer, int button) {
        if (Input::MouseDown(button)) Press(pointer);
        if (Input::MouseUp(button)) ReleaseMouse(pointer);
    }

    void Press(PointerEvent& pointer) {
        Node* hit = pointer.hit.node.Get();
        pointer.eligibleForClick = true;
        pointer.dragging = false;
        pointer.useDragThreshold = true;
        pointer.delta = glm::vec2(0);
        pointer.pressPosition = pointer.position;
        pointer.pressHit = pointer.hit;
        DeselectIfChanged(pointer);

        YmExecuteEvents::ExecuteHierarchy(hit, pointer, YmExecuteEvents::ymPointerDownHandler);

        Node* click = Events::GetEventHandler<PointerClickHandler>(hit);
        Node* target = Events::ExecuteHierarchy(hit, pointer, &PointerDownHandler::OnPointerDown);
        if (!target) target = click;
        double now = Time::RealSeconds();
        pointer.clickCount = target && pointer.lastPress == target && now - pointer.clickTime < 0.3 ? pointer.clickCount + 1 : 1;
        pointer.clickTime = now;
        pointer.SetPress(target, hit);
        pointer.clickTarget = Ref<Node>(click);

        pointer.dragTarget = Ref<Node>(Events::GetEventHandler<DragHandler>(hit));
        Events::Execute(pointer.dragTarget.Get(), pointer, &PotentialDragHandler::OnPotentialDrag);
    }

    void Release(PointerEvent& pointer) {
        Node* hit = pointer.hit.node.Get();
        Events::Execute(pointer.pressTarget.Get(), pointer, &PointerUpHandler::OnPointerUp);
        Node* click = pointer.clickTarget.Get();
        if (click && pointer.eligibleForClick && click == Events::GetEventHandler<PointerClickHandler>(hit))
            Events::Execute(click, pointer, &PointerClickHandler::OnPointerClick);
        bool dragged = pointer.dragTarget && pointer.dragging;
        if (dragged) Events::ExecuteHierarchy(hit, pointer, &DropHandler::OnDrop);
        pointer.eligibleForClick = false;
        pointer.SetPress(nullptr, nullptr);
        pointer.clickTarget = nullptr;
        if (dragged) Events::Execute(pointer.dragTarget.Get(), pointer, &EndDragHandler::OnEndDrag);
        pointer.dragging = false;
        pointer.dragTarget = nullptr;
    }

    void ReleaseMouse(PointerEvent& pointer) {
        Release(pointer);
        if (pointer.hit.node == pointer.entered) return;
        Enter(pointer, nullptr);
        Enter(pointer, pointer.hit.node.Get());
    }

    void Cancel(PointerEvent& pointer) override {
        pointer.eligibleForClick = false;
        Enter(pointer, nullptr);
        Release(pointer);
    }

    bool SendUpdateEventToSelectedObject() {
        Event event;
        Events::Execute(EventSystem::Get().Selected(), event, &UpdateSelectedHandler::OnUpdateSelected);
        return event.used;
    }

    bool SendMoveEventToSelectedObject() {
        double now = Time::RealSeconds();
        glm::vec2 move = RawMoveVector();
        if (move == glm::vec2(0)) {
            m_ConsecutiveMoveCount = 0;
            return false;
        }
        bool similar = glm::dot(move, m_LastMoveVector) > 0;
        double pause = similar && m_ConsecutiveMoveCount == 1 ? m_RepeatDelay : 1 / m_InputActionsPerSecond;
        if (now <= m_PrevActionTime + pause) return false;
        AxisEvent event;
        event.move = move;
        if (std::abs(move.x) > std::abs(move.y)) event.direction = move.x > 0 ? MoveDirection::Right : MoveDirection::Left;
        else event.direction = move.y > 0 ? MoveDirection::Up : MoveDirection::Down;
        Events::Execute(EventSystem::Get().Selected(), event, &MoveHandler::OnMove);
        m_ConsecutiveMoveCount = similar ? m_ConsecutiveMoveCount + 1 : 1;
        m_LastMoveVector = move;
        m_PrevActionTime = now;
        return event.used;
    }

    bool SendSubmitEventToSelectedObject() {
        Event event;
        Node* selected = EventSystem::Get().Selected();
        if (Input::KeyDown(Key::Enter)) Events::Execute(selected, event, &SubmitHandler::OnSubmit);
        if (Input::KeyDown(Key::Delete)) Events::Execute(selected, event, &CancelHandler::OnCancel);
        return event.used;
    }
};

const bool used = EventSystem::UseModule<OrvaneInputModule>();

} // namespace
