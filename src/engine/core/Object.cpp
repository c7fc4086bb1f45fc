/*
 * Keeps the end of an object's life apart from the freeing of its memory; in between it stands in
 * Dead, which Held lists.
 */
#include "engine/core/Object.h"

#include <cxxabi.h>
#include <algorithm>
#include <set>

namespace {
std::set<const Object*>& Dead() {                    // destroyed and not yet freed
    static auto* dead = new std::set<const Object*>; // never freed: objects may go after static data
    return *dead;
}
} // namespace

Object::~Object() {
    if (!m_Alive) Dead().erase(this);
}

void Object::EndLife() {
    if (!m_Alive) return;
    // Set before the subscriptions end: a callback that destroys the object again or calls Own
    // finds it dead and returns at once.
    m_Alive = false;
    Dead().insert(this);
    for (auto owned = std::exchange(m_Owned, {}); auto& subscription : owned) subscription.End();
}

void Object::Own(Subscription subscription) {
    if (!m_Alive) return; // ends at once
    // A full list first sheds what has already ended, so finished subscriptions don't pile up in
    // an object that lives long.
    if (m_Owned.size() >= 16 && m_Owned.size() == m_Owned.capacity()) std::erase_if(m_Owned, [](auto& owned) { return !owned; });
    m_Owned.push_back(std::move(subscription));
}

std::string Object::Label() const {
    int status = 0;
    std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(typeid(*this).name(), nullptr, nullptr, &status), std::free);
    return name ? name.get() : typeid(*this).name();
}

std::vector<std::string> Object::Held() {
    std::vector<std::string> labels;
    for (auto* object : Dead()) labels.push_back(object->Label());
    std::ranges::sort(labels);
    return labels;
}
