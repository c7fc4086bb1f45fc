#pragma once
#include "engine/core/Subscription.h"

#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

// Memory stays while anyone holds a Ref; life ends when the object is destroyed.
// A Ref to a destroyed object tests false, yet its plain fields can still be read.
class Object {
public:
    Object() = default;
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object();

    bool Alive() const { return m_Alive; }
    virtual void Destroy() { EndLife(); }
    virtual std::string Label() const; // how logs and the list of held objects call it

    // Ends with this object's life, not only with its memory.
    void Own(Subscription subscription);

    static std::vector<std::string> Held(); // destroyed, but still in memory

protected:
    void EndLife();

private:
    template <class>
    friend class Ref;
    int m_Refs = 0;
    bool m_Alive = true;
    std::vector<Subscription> m_Owned;
};

// A callback of somebody's, to hand to others. Once its owner is gone it does nothing:
//     phone.saveToAlbum(path, WhileAlive(*this, [this](bool saved) { ... }));
template <class F>
auto WhileAlive(Object& owner, F call) {
    auto alive = std::make_shared<bool>(true);
    owner.Own(Subscription([alive] { *alive = false; }));
    return [alive, call = std::move(call)](auto&&... args) mutable {
        if (*alive) call(std::forward<decltype(args)>(args)...);
    };
}

template <class F>
bool Safely(const Object& who, F&& call) {
    try {
        call();
        return true;
    } catch (...) {
        LogCurrentException(who.Label());
        return false;
    }
}

// Keeps an object's memory. Works in headers that only know the class by name.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : m_Object(object), m_Base(const_cast<Object*>(static_cast<const Object*>(object))) { Take(); }
    template <class U>
        requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>)
    Ref(const Ref<U>& other) : Ref(static_cast<T*>(other.Raw())) {}
    Ref(const Ref& other) : m_Object(other.m_Object), m_Base(other.m_Base) { Take(); }
    Ref(Ref&& other) noexcept : m_Object(std::exchange(other.m_Object, nullptr)), m_Base(std::exchange(other.m_Base, nullptr)) {}
    Ref& operator=(Ref other) noexcept {
        std::swap(m_Object, other.m_Object);
        std::swap(m_Base, other.m_Base);
        return *this;
    }
    ~Ref() {
        if (m_Base && --m_Base->m_Refs == 0) delete m_Base;
    }

    explicit operator bool() const { return m_Base && m_Base->Alive(); }
    T* operator->() const { return m_Object; }
    T& operator*() const { return *m_Object; }
    T* Get() const { return m_Base && m_Base->Alive() ? m_Object : nullptr; } // none when destroyed
    T* Raw() const { return m_Object; }
    bool operator==(const Ref& other) const { return m_Object == other.m_Object; }
    bool operator==(const T* other) const { return m_Object == other; }

private:
    void Take() {
        if (m_Base) ++m_Base->m_Refs;
    }
    T* m_Object = nullptr;
    Object* m_Base = nullptr;
};
