#include "engine/scene/Action.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"

std::optional<Action> Action::Parse(std::string_view text) {
    Action action;
    std::size_t bracket = text.find('(');
    action.m_Handler = text.substr(0, bracket);
    if (bracket == text.npos) return action;
    if (!text.ends_with(')')) return std::nullopt;
    action.m_Text = text.substr(bracket + 1, text.size() - bracket - 2);
    return action;
}

Component* Action::Find(const Node& from) const {
    for (const Node* node = &from; node; node = node->Parent())
        for (auto& component : node->Components())
            if (component && component->Class().Described().FindHandler(m_Handler)) return component.Raw();
    return nullptr;
}

bool Action::Fits(const Node& from) const { return m_Handler.empty() || Find(from); }

void Action::Call(const Node& from) const {
    Ref<Component> target(m_Handler.empty() ? nullptr : Find(from));
    if (target) Safely(*target, [&] { target->Class().Described().FindHandler(m_Handler)->call(*target, m_Text); });
}

void Action::CallAll(const Node& node, std::string_view name, const std::string& text) {
    for (auto components = node.Components(); auto& component : components)
        if (auto* handler = component ? component->Class().Described().FindHandler(name) : nullptr)
            Safely(*component, [&] { handler->call(*component, text); });
}
