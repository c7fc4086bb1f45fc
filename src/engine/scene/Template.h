#pragma once
#include "engine/files/Asset.h"
#include "engine/scene/Node.h"

// A screen, a figure or a spark, written as text: content/….xml. docs/templates.md says how.
//     Ref<Template> cup = co_await Assets::Load<Template>("Assets/Kitchen/…/cup.prefab");
//     Node* one = cup->Instantiate(tray);
class Template final : public Asset {
public:
    static constexpr std::string_view ClassName = "Template", Ending = ".xml";
    static Ref<Template> Read(const std::string& key);
    static Ref<Template> Parse(std::string_view text, const std::string& key);
    ~Template() override;
    Task<> Prepare() override; // builds it and loads all that it names

    // A copy, called "NAME(Clone)". It comes last below its parent, or is a root of the scene.
    Node* Instantiate(Node* parent = nullptr) const;
    const Node& Root() const { return *m_Root; } // what copies are made of; it never runs

private:
    struct Text;
    std::unique_ptr<Text> m_Text; // until it is built
    Ref<Node> m_Root;

    Template();
};

// Copies any node, a living one too, with its present state and children. References within the copied tree lead into
// the copy, others stay; tweens, tasks and listeners aren't copied. The copy is called "NAME(Clone)", comes last below
// its parent and is as active as its source. When the call returns, the `Awake` of an active copy has run; `Start`
// waits for its first frame.
Node* Copy(const Node& source, Node* parent);
