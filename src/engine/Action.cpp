#include "engine/Action.h"

#include "engine/Node.h"

bool Action::Find(Node& from, std::string_view call) {
    std::size_t bracket = call.find('(');
    std::string_view name = call.substr(0, bracket);
    for (Node* node = &from; node; node = node->Parent())
        for (auto& component : node->Components())
            if (component->Class().Described().FindHandler(name)) {
                m_Target = component;
                m_Handler = name;
                if (bracket != call.npos) m_Text = call.substr(bracket + 1, call.rfind(')') - bracket - 1);
                return true;
            }
    return false;
}

void Action::operator()() const {
    if (!m_Target) return;
    Ref<Component> target = m_Target;
    if (auto* handler = target->Class().Described().FindHandler(m_Handler)) Safely(*target, [&] { handler->call(*target, m_Text); });
}

void Action::Call(Node& node, std::string_view name, const std::string& text) {
    for (auto components = node.Components(); auto& component : components)
        if (auto* handler = component ? component->Class().Described().FindHandler(name) : nullptr)
            Safely(*component, [&] { handler->call(*component, text); });
}
