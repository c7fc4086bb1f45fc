/*
 * Keeps lists of callbacks under event names and hands each dispatched argument to the list of
 * that name. Registering appends, and an id may occur more than once, so removal by id takes every
 * match.
 */
#pragma once
#include "foundation/core/YmSingleton.h"

#include <any>
#include <map>
#include <vector>

// An older, simpler bus: named events with one argument, called in the order in which the listeners came.
class YmEventBus : public YmSingleton<YmEventBus> {
public:
    using Callback = std::function<void(const std::any&)>;

    void Register(const std::string& name, int id, Callback callback, bool remove = false) {
        if (remove) Remove(name, id);
        m_Events[name].push_back({id, std::move(callback)});
    }
    // All of these share the id 0, so Remove(name, 0) takes them off together.
    void RegisterCallback(const std::string& name, Callback callback) { Register(name, 0, std::move(callback)); }
    void Remove(const std::string& name, int id) {
        std::erase_if(m_Events[name], [id](auto& item) { return item.id == id; });
    }
    void RemoveEvent(const std::string& name) { m_Events.erase(name); }
    void RemoveAll() { m_Events.clear(); }
    void Dispatch(const std::string& name, const std::any& argument) {
        auto found = m_Events.find(name);
        // Goes by index and finds the name anew after each call, because a callback may register,
        // remove or clear and so invalidate an iterator. The callback is copied out first, so it
        // survives its own removal.
        for (std::size_t i = 0; found != m_Events.end() && i < found->second.size(); found = m_Events.find(name))
            if (auto callback = found->second[i++].callback) Safely("event", [&] { callback(argument); });
    }

private:
    struct YmEventItem {
        int id;
        Callback callback;
    };
    std::map<std::string, std::vector<YmEventItem>> m_Events;
};
