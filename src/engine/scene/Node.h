#pragma once
#include "engine/scene/Affine.h"
#include "engine/scene/Component.h"
#include "engine/scene/Rect.h"

#include <memory>

// Which nodes a search enters.
enum class Search {
    Active,     // those active in the tree
    All,        // inactive ones too
    BelowStart, // leaves out only what is switched off below the node where the search starts
};

enum class Layer : std::uint8_t { Default, UI, Map, DebugTest }; // cameras choose among them

// A thing in the world: a name, a place, children and components. Kitchens, maps and interface share one world.
class Node final : public Object {
public:
    static Node* New(std::string name, Node* parent = nullptr); // without a parent: a root of the scene
    void Destroy() override;                                    // with all below it, at once for every test and search
    void Destroy(float seconds);                                // of game time from now
    std::string Label() const override { return Path(); }

    const std::string& Name() const { return m_Name; }
    void SetName(std::string name) { m_Name = std::move(name); }
    std::string Path() const; // names from the root down

    // ---- tree
    Node* Parent() const { return m_Parent; }
    void SetParent(Node* parent, bool keepWorldPlace = true);             // last among its new siblings
    const std::vector<Ref<Node>>& Children() const { return m_Children; } // copy it when the loop adds or destroys
    int ChildCount() const { return int(m_Children.size()); }
    Node* Child(int index) const { return index >= 0 && index < ChildCount() ? m_Children[index].Get() : nullptr; }
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    Node* Find(std::string_view path) const; // "Bg/btn_play" below this node, inactive ones too; "" is the node itself
    bool IsBelow(const Node* other) const;   // or the same

    bool ActiveSelf() const { return m_ActiveSelf; }
    bool ActiveInTree() const { return m_ActiveInTree; }
    void SetActive(bool active);
    Layer GetLayer() const { return m_Layer; }
    void SetLayer(Layer layer, bool below = true);
    void SetKept(bool kept) { m_Kept = kept; } // a root that outlives a scene load
    bool Kept() const { return m_Kept; }

    // ---- place; in the parent's space unless it says World
    glm::vec3 Position() const;
    void SetPosition(glm::vec3 position);
    void SetPosition(glm::vec2 position) { SetPosition(glm::vec3(position, Position().z)); }
    float Angle() const { return m_Angle; } // degrees, counter-clockwise
    void SetAngle(float degrees);
    glm::vec3 Scale() const { return m_Scale; }
    void SetScale(glm::vec3 scale);
    void SetScale(float scale) { SetScale(glm::vec3(scale)); }
    glm::vec3 WorldPosition() const;
    void SetWorldPosition(glm::vec3 position);
    void SetWorldPosition(glm::vec2 position) { SetWorldPosition(glm::vec3(position, WorldPosition().z)); }
    glm::vec3 WorldScale() const;
    void SetWorldScale(glm::vec3 scale);
    const Affine& World() const;
    glm::vec2 ToWorld(glm::vec2 point) const { return World() * point; }
    glm::vec2 ToLocal(glm::vec2 point) const { return World().Inverse() * point; }
    bool Moved() const { return m_Moved; } // ever, since it was made

    // ---- layout rectangle, if it has one; its size is right whenever it is read
    bool HasRect() const { return bool(m_Rect); }
    const Rect& GetRect() const; // the default one when it has none
    void SetRect(const Rect& rect);
    glm::vec2 Size() const;
    void SetSize(glm::vec2 size); // whatever its anchors are
    Box Area() const;             // in its own space: the pivot is at 0
    Box WorldArea() const;

    // ---- components
    template <class T>
    T* Add() {
        return static_cast<T*>(Join(new T));
    }
    Component* Add(std::string_view className); // none, and an error, when there is no such class
    template <class T>
    T* Get() const {
        for (auto& component : m_Components)
            if (T* found = As<T>(component.Raw()); found && component) return found;
        return nullptr;
    }
    template <class T>
    T* GetOrAdd() {
        T* found = Get<T>();
        return found ? found : Add<T>();
    }
    const std::vector<Ref<Component>>& Components() const { return m_Components; }

    // The node first, then depth first.
    template <class T>
    T* FindIn(Search search = Search::Active) const {
        T* found = nullptr;
        Walk(search, [&](Component* component) { return (found = As<T>(component)) != nullptr; });
        return found;
    }
    template <class T>
    std::vector<T*> FindAllIn(Search search = Search::Active) const {
        std::vector<T*> found;
        Walk(search, [&](Component* component) {
            if (T* one = As<T>(component)) found.push_back(one);
            return false;
        });
        return found;
    }
    template <class T>
    T* FindUp() const { // in the node or the nearest one above
        for (const Node* node = this; node; node = node->m_Parent)
            if (T* found = node->Get<T>()) return found;
        return nullptr;
    }
    // Calls `visit` for each component until it gives true.
    template <class Visit>
    bool Walk(Search search, Visit&& visit) const {
        if (search == Search::Active && !m_ActiveInTree) return false;
        for (auto& component : m_Components)
            if (component && visit(component.Raw())) return true;
        for (auto& child : m_Children)
            if ((search == Search::All || child->m_ActiveSelf) && child->Walk(search == Search::Active ? Search::Active : search, visit))
                return true;
        return false;
    }

private:
    friend class Component;
    friend class Scene;
    friend class TreeBuilder; // templates and copies
    explicit Node(std::string name) : m_Name(std::move(name)) {}

    std::string m_Name;
    Node* m_Parent = nullptr;
    std::vector<Ref<Node>> m_Children;
    std::vector<Ref<Component>> m_Components;
    bool m_ActiveSelf = true, m_ActiveInTree = true, m_Kept = false, m_Ending = false;
    bool m_Loose = false; // belongs to a template: no hook is called
    Layer m_Layer = Layer::Default;

    glm::vec3 m_Position{0}, m_Scale{1};
    float m_Angle = 0;
    std::unique_ptr<Rect> m_Rect;
    mutable Affine m_World;
    mutable glm::vec2 m_Size{0};
    mutable bool m_WorldKnown = false, m_SizeKnown = false;
    bool m_Moved = false;

    Component* Join(Component* component);
    std::vector<Ref<Node>>& Siblings() const;
    void RefreshActive();
    void Forget(bool size); // what is remembered of its place, here and below
    void Tell(void (Component::*hook)(), bool below);
    void End();
};
