#include "foundation/core/YmEventDispatcher.h"

#include <algorithm>

bool YmEventDispatcher::Add(const Table& table, std::shared_ptr<Listener> listener, bool removeAll) {
    auto& listeners = m_Listeners[table];
    if (removeAll)
        for (auto& removed : std::exchange(listeners, {})) removed->call = nullptr;
    std::erase_if(listeners, [](auto& one) { return !one->call; }); // their owners are gone
    if (std::ranges::any_of(listeners, [&](auto& one) { return one->identity == listener->identity; })) return false;
    listeners.push_back(std::move(listener));
    return true;
}

void YmEventDispatcher::Remove(const Table& table, const std::string& identity) {
    auto found = m_Listeners.find(table);
    if (found == m_Listeners.end()) return;
    std::erase_if(found->second, [&](auto& one) {
        if (one->identity == identity) one->call = nullptr;
        return !one->call;
    });
    if (found->second.empty()) m_Listeners.erase(found);
}

void YmEventDispatcher::RemoveAllEventAction(const Key& key) {
    std::erase_if(m_Listeners, [&](auto& entry) {
        if (entry.first.first != key) return false;
        for (auto& removed : entry.second) removed->call = nullptr;
        return true;
    });
}

void YmEventDispatcher::Raise(const Table& table, std::type_index arguments, void* list) {
    auto found = m_Listeners.find(table);
    if (found == m_Listeners.end()) return;
    auto listeners = found->second; // newcomers hear the next one
    for (auto one = listeners.rbegin(); one != listeners.rend(); ++one)
        if (auto call = (*one)->arguments == arguments ? (*one)->call : nullptr) Safely("event", [&] { call(table.first, list); });
}
