#pragma once
#include "engine/scene/Node.h"
#include "ui/touch/YmUIButton.h"

class Mark;

// A class names its child nodes and its touch handlers where it declares them, and one call finds them all:
//     class CountPage final : public Component, public Bound {
//         COMPONENT(CountPage)
//         Child<Text> m_Count{this, "Bg/num"};
//         Tap m_OnClose{this, "Bg/btn_close", &CountPage::OnClose};
//         void Awake() override { Bind(*GetNode()); }
//     };
// Works for every Object, on inactive nodes too. Paths start below the node that is bound; "" is that node itself.
class Bound {
public:
    Bound() = default;
    Bound(const Bound&) = delete;
    virtual ~Bound();

    // Base classes first. Children that are set stay, unless `overrideAll`: for rows that get another node.
    // A path that leads nowhere is logged, and the rest is bound. Gives the buttons, once for each handler.
    std::vector<Ref<YmUIButton>> Bind(Node& root, bool overrideAll = false);
    std::vector<std::string> LostPaths(const Node& root) const; // those that must lead somewhere and don't
    std::string BoundClass() const;                             // for logs

private:
    friend class Mark;
    friend class TouchMark;
    Mark *m_First = nullptr, *m_Last = nullptr;
    std::shared_ptr<bool> m_Listens; // false once this is gone: buttons may live longer
};

// One line of such a list.
class Mark {
public:
    Mark(const Mark&) = delete;

protected:
    explicit Mark(Bound* owner);
    ~Mark() = default;
    virtual void Bind(Node& root, bool overrideAll, Bound& owner, std::vector<Ref<YmUIButton>>& buttons) = 0;
    virtual void Check(const Node& root, std::vector<std::string>& lost) const = 0;

private:
    friend class Bound;
    Mark* m_Next = nullptr;
};

inline constexpr bool MayMiss = true;

class ChildMark : public Mark {
protected:
    ChildMark(Bound* owner, std::string_view path, bool mayMiss) : Mark(owner), m_Path(path), m_MayMiss(mayMiss) {}
    Node* FindNode(Node& root, const Bound& owner) const;
    void Missing(const Bound& owner, std::string_view type) const;
    void Check(const Node& root, std::vector<std::string>& lost) const override;

    std::string_view m_Path;
    bool m_MayMiss;
};

// A node below, or a component of it, which is added when it isn't there. A dialog class gets an object on that node.
//     Child<Node> m_Badge{this, "icon/badge", MayMiss};
template <class T>
class Child final : public ChildMark {
public:
    Child(Bound* owner, std::string_view path, bool mayMiss = false) : ChildMark(owner, path, mayMiss) {}
    Child& operator=(T* found) {
        m_Found = Ref<T>(found);
        return *this;
    }

    T* Get() const { return m_Found.Get(); } // none when it is missing or destroyed
    T* operator->() const { return m_Found.Raw(); }
    T& operator*() const { return *m_Found; }
    operator T*() const { return Get(); }
    explicit operator bool() const { return bool(m_Found); }

private:
    Ref<T> m_Found;

    void Bind(Node& root, bool overrideAll, Bound& owner, std::vector<Ref<YmUIButton>>&) override {
        if (m_Found && !overrideAll) return;
        m_Found = nullptr;
        Node* node = FindNode(root, owner);
        if (!node) return;
        if constexpr (std::is_same_v<T, Node>) m_Found = Ref<Node>(node);
        else if constexpr (!std::is_base_of_v<Component, T>) m_Found = MakeOn(static_cast<T*>(nullptr), *node);
        else if constexpr (std::is_abstract_v<T>) m_Found = Ref<T>(node->Get<T>());
        else m_Found = Ref<T>(node->GetOrAdd<T>());
        if (!m_Found) Missing(owner, typeid(T).name());
    }
};

// ---------------------------------------------------------------- handlers

enum class TouchKind { Tap, DoubleTap, LongPress, TouchDown, TouchUp, PressInside };

struct TouchOptions {
    bool quick = false; // no pause between taps
    bool scale = true;  // the button grows while it is pressed
    float delta = 0.5f; // seconds of a long press
    bool mayMiss = false;
};

class TouchMark : public Mark {
protected:
    TouchMark(TouchKind kind, Bound* bound, Object* owner, std::vector<std::string_view> paths, std::function<void()> call,
              TouchOptions options)
        : Mark(bound), m_Kind(kind), m_Owner(owner), m_Paths(std::move(paths)), m_Call(std::move(call)), m_Options(options) {}

private:
    TouchKind m_Kind;
    Object* m_Owner;
    std::vector<std::string_view> m_Paths;
    std::function<void()> m_Call;
    TouchOptions m_Options;

    void Bind(Node& root, bool overrideAll, Bound& owner, std::vector<Ref<YmUIButton>>& buttons) override;
    void Check(const Node& root, std::vector<std::string>& lost) const override;
    void Run(std::string_view path, const Bound& owner) const;
};

// A method for what a finger does on one or several buttons; it may be a task. A node that is no button becomes one.
//     Tap m_OnBuy{this, {"row1/buy", "row2/buy"}, &Shop::OnBuy, {.quick = true}};
template <TouchKind Kind>
class Touched final : public TouchMark {
public:
    template <class Owner, class Class, class Result>
    Touched(Owner* owner, std::string_view path, Result (Class::*handler)(), TouchOptions options = {})
        : Touched(owner, std::initializer_list<std::string_view>{path}, handler, options) {}
    template <class Owner, class Class, class Result>
    Touched(Owner* owner, std::initializer_list<std::string_view> paths, Result (Class::*handler)(), TouchOptions options = {})
        : TouchMark(
              Kind, owner, owner, paths,
              [owner, handler] {
                  if constexpr (std::is_void_v<Result>) (owner->*handler)();
                  else (owner->*handler)().Forget();
              },
              options) {}
};
using Tap = Touched<TouchKind::Tap>;
using DoubleTap = Touched<TouchKind::DoubleTap>;
using LongPress = Touched<TouchKind::LongPress>; // again and again while it is held
using TouchDown = Touched<TouchKind::TouchDown>;
using TouchUp = Touched<TouchKind::TouchUp>;         // on the button that was pressed
using PressInside = Touched<TouchKind::PressInside>; // any press on the node or below it, which goes on to whoever is hit
