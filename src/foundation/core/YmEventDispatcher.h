#pragma once
#include "foundation/core/YmSingleton.h"

#include <cstring>
#include <map>
#include <typeindex>
#include <variant>

// The global events, through which rooms meet that must not know each other. A listener is a method of its owner,
// takes the event's key first, and ends with its owner. The youngest listener is called first.
class YmEventDispatcher : public YmSingleton<YmEventDispatcher> {
public:
    using Key = std::variant<int, std::string>;

    // With `removeAll`, nobody else listens to this key with as many arguments any more.
    template <class Owner, class K, class... Args>
    void AddEventAction(std::type_identity_t<K> key, Owner* owner, void (Owner::*method)(K, Args...), bool removeAll = false) {
        auto listener = std::make_shared<Listener>(
            Listener{Identity(owner, method), typeid(void(std::decay_t<Args>...)), [owner, method](const Key& key, void* arguments) {
                         auto& list = *static_cast<std::tuple<const Args&...>*>(arguments);
                         std::apply([&](const Args&... args) { (owner->*method)(std::get<std::decay_t<K>>(key), args...); }, list);
                     }});
        if (!Add({Key(std::decay_t<K>(key)), sizeof...(Args)}, listener, removeAll)) return;
        if constexpr (std::is_base_of_v<Object, Owner>)
            owner->Own(Subscription([weak = std::weak_ptr(listener)] {
                if (auto ended = weak.lock()) ended->call = nullptr;
            }));
    }
    template <class Owner, class K, class... Args>
    void RemoveEventAction(std::type_identity_t<K> key, Owner* owner, void (Owner::*method)(K, Args...)) {
        Remove({Key(std::decay_t<K>(key)), sizeof...(Args)}, Identity(owner, method));
    }
    template <class... Args>
    void DoEventAction(const Key& key, const Args&... args) {
        std::tuple<const Args&...> arguments(args...);
        Raise({key, sizeof...(Args)}, typeid(void(Args...)), &arguments);
    }
    void RemoveAllEventAction(const Key& key); // with any number of arguments

private:
    struct Listener {
        std::string identity; // owner and method
        std::type_index arguments;
        std::function<void(const Key&, void*)> call; // none once removed
    };
    using Table = std::pair<Key, std::size_t>; // a key, and how many arguments follow it
    std::map<Table, std::vector<std::shared_ptr<Listener>>> m_Listeners;

    template <class Owner, class Method>
    static std::string Identity(Owner* owner, Method method) {
        std::string identity(sizeof owner + sizeof method, '\0');
        std::memcpy(identity.data(), &owner, sizeof owner);
        std::memcpy(identity.data() + sizeof owner, &method, sizeof method);
        return identity;
    }
    bool Add(const Table& table, std::shared_ptr<Listener> listener, bool removeAll);
    void Remove(const Table& table, const std::string& identity);
    void Raise(const Table& table, std::type_index arguments, void* list);
};
