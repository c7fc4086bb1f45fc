#pragma once
#include "engine/frame/Task.h"

#include <type_traits>

class Component;
class Fields;
class Node;

// What the engine knows of a component's class. Its name is data: templates, caches and logs go by it.
struct ComponentClass {
    std::string_view name;
    int number = 0;       // small and dense, in order of first use
    int order = 0;        // within each phase, lower first
    bool updates = false; // has an Update of its own
    bool lateUpdates = false;
    Component* (*create)() = nullptr; // none for a class that only others derive from

    static const ComponentClass* Find(std::string_view name);
    static const std::vector<const ComponentClass*>& All();
    static bool Register(ComponentClass& entry); // numbers it

    const Fields& Described() const; // its fields, read off once from an instance
};

template <class T>
const ComponentClass& ClassOf();

// Stands first in each component class: COMPONENT(CurrencyBar)
#define COMPONENT(Name) \
public: \
    static constexpr std::string_view ClassName = #Name; \
    const ComponentClass& Class() const override { return ClassOf<Name>(); } \
\
private: \
    inline static const bool s_Known = (static_cast<void>(ClassOf<Name>()), true);

// A part of a node. The hooks run in the order in which components joined, lower `Order` first.
class Component : public Object {
public:
    static constexpr int Order = 0; // a class may hide this to run earlier (cameras: -100) or later

    Node* GetNode() const { return m_Node; } // stays readable until its memory goes
    bool Enabled() const { return m_Enabled; }
    void SetEnabled(bool enabled);
    bool Running() const { return m_Running; } // enabled, and its node is active in the tree
    void Destroy() override;
    std::string Label() const override;
    virtual const ComponentClass& Class() const = 0;

    // A task that ends with this component, when the node is deactivated, or by its handle.
    Routine StartRoutine(Task<> routine);
    void StopRoutines();

    virtual void Describe(Fields&) {} // its authored fields and named handlers

    virtual void OnAdded() {} // at once, when it joins its node
    virtual void Awake() {}   // when the node is first active, inside the call that makes it so
    virtual void OnEnable() {}
    virtual void OnDisable() {}
    virtual void Start() {} // before its first frame
    virtual void Update() {}
    virtual void LateUpdate() {}
    virtual void OnDestroy() {}
    virtual void OnPause(bool) {}
    virtual void OnFocus(bool) {}
    virtual void OnQuit() {}
    virtual void OnRectChanged() {}     // its rectangle has another size
    virtual void OnParentChanged() {}   // the node or one above it moved to another parent
    virtual void OnChildrenChanged() {} // came, went, changed their order or their size

private:
    friend class Node;
    friend class Scene;
    friend class TreeBuilder;
    Node* m_Node = nullptr;
    Ref<Object> m_NodeMemory;
    bool m_Enabled = true, m_Awake = false, m_Running = false, m_Started = false, m_Ending = false, m_Listed = false;
    std::uint64_t m_Joined = 0;
    std::vector<Routine> m_Routines;

    void Refresh(); // brings Awake, OnEnable and OnDisable in line with node and switch
};

template <class T>
const ComponentClass& ClassOf() {
    static ComponentClass& entry = []() -> ComponentClass& {
        static ComponentClass entry;
        entry.name = T::ClassName;
        entry.order = T::Order;
        entry.updates = !std::is_same_v<decltype(&T::Update), void (Component::*)()>;
        entry.lateUpdates = !std::is_same_v<decltype(&T::LateUpdate), void (Component::*)()>;
        if constexpr (!std::is_abstract_v<T> && std::is_default_constructible_v<T>) entry.create = []() -> Component* { return new T; };
        ComponentClass::Register(entry);
        return entry;
    }();
    return entry;
}

// The component as a T: its class, a base class or an interface. Remembers the way for each class.
template <class T>
T* As(Component* component) {
    if constexpr (std::is_same_v<T, Component>) return component;
    else {
        constexpr std::ptrdiff_t unknown = PTRDIFF_MIN, none = PTRDIFF_MIN + 1;
        static std::vector<std::ptrdiff_t> ways;
        unsigned number = unsigned(component->Class().number);
        if (number >= ways.size()) ways.resize(number + 1, unknown);
        if (ways[number] == unknown) {
            T* found = dynamic_cast<T*>(component);
            ways[number] = found ? reinterpret_cast<char*>(found) - reinterpret_cast<char*>(component) : none;
        }
        return ways[number] == none ? nullptr : reinterpret_cast<T*>(reinterpret_cast<char*>(component) + ways[number]);
    }
}
