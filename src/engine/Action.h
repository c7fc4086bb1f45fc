#pragma once
#include "engine/Fields.h"

// A handler that a template names: tap="OnClose", or tap="OnChoose(2)" for one that takes a text. It is looked for
// among the components of the same node, then of those above it.
class Action {
public:
    void Describe(Fields& f) {
        f("target", &m_Target);
        f("handler", &m_Handler);
        f("text", &m_Text);
    }
    bool Find(Node& from, std::string_view call); // false when nobody has such a handler
    void operator()() const;                      // nothing when the target is gone
    explicit operator bool() const { return bool(m_Target); }

    static void Call(Node& node, std::string_view handler, const std::string& text); // of all its components that have it

private:
    Ref<Component> m_Target;
    std::string m_Handler, m_Text;
};
