#pragma once
#include <optional>
#include <string>
#include <string_view>

class Component;
class Node;

// A handler that a template names: tap="OnClose", or tap="OnChoose(2)" for one that takes a text. It belongs to the
// nearest component that has such a handler, on the same node or above it.
class Action {
public:
    static std::optional<Action> Parse(std::string_view text);
    std::string Text() const { return m_Text.empty() ? m_Handler : m_Handler + "(" + m_Text + ")"; }

    bool Fits(const Node& from) const; // somebody has it
    void Call(const Node& from) const;

    static void CallAll(const Node& node, std::string_view handler, const std::string& text); // of the node's components that have it

private:
    std::string m_Handler, m_Text;

    Component* Find(const Node& from) const;
};
