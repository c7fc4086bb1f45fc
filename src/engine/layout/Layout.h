#pragma once

class Component;
class Node;

// Places children, or takes the size of what it shows. Whatever touches that marks it. Marked ones are done once a frame
// after LateUpdate, inner ones first. Groups and texts derive from it beside Component.
class Layout {
public:
    virtual ~Layout() = default;
    virtual void LayOut() = 0;
    void MarkLayout(Component& self);

    static void Now(Node& below); // right sizes inside this call

private:
    friend struct LayoutRounds;
    bool m_Marked = false, m_Working = false;
};
