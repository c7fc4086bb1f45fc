#pragma once
#include "engine/input/PointerModule.h"

// Finds what a point of the screen touches, and runs the game's input module over it once a frame.
class EventSystem final {
public:
    static EventSystem& Get();
    EventSystem();
    ~EventSystem();

    static Hit HitTest(glm::vec2 screenPoint);          // what is drawn on top there
    static bool LiesOver(const Node& a, const Node& b); // a is drawn later

    Node* Selected() const { return m_Selected.Get(); } // gets the keys
    void Select(Node* node);

    bool Focused() const { return m_Focused; }
    PointerModule* Module() const { return m_Module.Get(); }
    static float DragThreshold(); // screen pixels from a press to a drag

    // Each release of the back key, unless a text box that is being edited takes it. The last one set gets it alone.
    void SetBackListener(std::function<void()> listener) { m_OnBack = std::move(listener); }

    // The class that the game gives to every run.
    template <class T>
    static bool UseModule() {
        s_MakeModule = []() -> PointerModule* { return new T; };
        return true;
    }

    Ref<Node> m_FirstSelected;
    bool m_SendNavigation = true;

private:
    inline static PointerModule* (*s_MakeModule)() = nullptr;
    Ref<PointerModule> m_Module;
    Ref<Node> m_Selected;
    bool m_Focused = true, m_Active = false;
    std::function<void()> m_OnBack;
    Subscription m_Step, m_OnFocus;

    void Process();
};
