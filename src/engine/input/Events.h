#pragma once
#include "engine/scene/Node.h"

#include <glm/vec2.hpp>

class Camera;

struct Event {
    bool used = false; // somebody took it: what would come next stays away
};

// What lies under a point of the screen.
struct Hit {
    Ref<Node> node;
    Ref<Camera> camera; // that draws it
    glm::vec2 world{0};
    explicit operator bool() const { return bool(node); }
};

// A finger or a mouse button, from the press to the release. Points are screen pixels from the lower left corner.
struct PointerEvent : Event {
    int id = 0; // a touch's number; mouse buttons are -1 (left), -2 (right) and -3 (middle)
    glm::vec2 position{0}, delta{0}, pressPosition{0}, scroll{0};
    Hit hit, pressHit;                                              // below it now, and when it was pressed
    Ref<Node> pressTarget, rawPressTarget, clickTarget, dragTarget; // who took the press, what was hit, who gets click and drag
    Ref<Node> entered, lastPress;
    std::vector<Ref<Node>> hovered; // the entered node and all above it
    int clickCount = 0;
    double clickTime = 0, scrollTime = -1; // real seconds
    bool eligibleForClick = false, dragging = false, useDragThreshold = true;
    bool scrollsOn = false; // it is still the same swipe on a touchpad, or spin of the wheel

    void SetPress(Node* target, Node* raw) {
        lastPress = std::exchange(pressTarget, Ref<Node>(target));
        rawPressTarget = Ref<Node>(raw);
    }
    glm::vec2 World() const; // its place under the camera that shows what was pressed
};

enum class MoveDirection { Left, Up, Right, Down, None };

struct AxisEvent : Event {
    glm::vec2 move{0};
    MoveDirection direction = MoveDirection::None;
};

// A component that wants one of these derives from it.
struct PointerMoveHandler {
    virtual void OnPointerMove(PointerEvent&) = 0;
};
struct PointerEnterHandler {
    virtual void OnPointerEnter(PointerEvent&) = 0;
};
struct PointerExitHandler {
    virtual void OnPointerExit(PointerEvent&) = 0;
};
struct PointerDownHandler {
    virtual void OnPointerDown(PointerEvent&) = 0;
};
struct PointerUpHandler {
    virtual void OnPointerUp(PointerEvent&) = 0;
};
struct PointerClickHandler {
    virtual void OnPointerClick(PointerEvent&) = 0;
};
struct PotentialDragHandler {
    virtual void OnPotentialDrag(PointerEvent&) = 0;
};
struct BeginDragHandler {
    virtual void OnBeginDrag(PointerEvent&) = 0;
};
struct DragHandler {
    virtual void OnDrag(PointerEvent&) = 0;
}; // without it a node is no drag target
struct EndDragHandler {
    virtual void OnEndDrag(PointerEvent&) = 0;
};
struct DropHandler {
    virtual void OnDrop(PointerEvent&) = 0;
};
struct ScrollHandler {
    virtual void OnScroll(PointerEvent&) = 0;
};
struct UpdateSelectedHandler {
    virtual void OnUpdateSelected(Event&) = 0;
};
struct SelectHandler {
    virtual void OnSelect(Event&) = 0;
};
struct DeselectHandler {
    virtual void OnDeselect(Event&) = 0;
};
struct MoveHandler {
    virtual void OnMove(AxisEvent&) = 0;
};
struct SubmitHandler {
    virtual void OnSubmit(Event&) = 0;
};
struct CancelHandler {
    virtual void OnCancel(Event&) = 0;
};
struct BackHandler {
    virtual void OnBack(Event&) = 0;
}; // on the selected node; one that uses it keeps it from the game

// Hands an event to components. `function` names the kind: Events::Execute(node, event, &PointerDownHandler::OnPointerDown).
// Disabled components and inactive nodes get nothing. A handler may throw, or destroy whatever it likes.
class Events {
public:
    template <class Handler>
    static std::vector<Ref<Component>> GetEventList(const Node* node) {
        std::vector<Ref<Component>> list;
        if (node && node->Alive() && node->ActiveInTree())
            for (auto& component : node->Components())
                if (component && component->Running() && As<Handler>(component.Raw())) list.push_back(component);
        return list;
    }
    template <class Handler>
    static bool CanHandleEvent(const Node* node) {
        if (!node || !node->Alive() || !node->ActiveInTree()) return false;
        for (auto& component : node->Components())
            if (component && component->Running() && As<Handler>(component.Raw())) return true;
        return false;
    }
    // On every handler of the node; false when it has none.
    template <class Handler, class E, class Record>
    static bool Execute(Node* node, Record& event, void (Handler::*function)(E&)) {
        auto handlers = GetEventList<Handler>(node);
        for (auto& component : handlers)
            if (component) Safely(*component, [&] { (As<Handler>(component.Raw())->*function)(event); });
        return !handlers.empty();
    }
    // On the nearest node, from this one upward, that has a handler. Gives that node.
    template <class Handler, class E, class Record>
    static Node* ExecuteHierarchy(Node* root, Record& event, void (Handler::*function)(E&)) {
        Node* node = GetEventHandler<Handler>(root);
        if (node) Execute(node, event, function);
        return node;
    }
    template <class Handler>
    static Node* GetEventHandler(Node* root) {
        for (Node* node = root; node; node = node->Parent())
            if (CanHandleEvent<Handler>(node)) return node;
        return nullptr;
    }
};
