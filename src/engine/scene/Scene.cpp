/*
 * Keeps the scene's roots and runs the steps of a frame over their components. List puts a
 * component among those to start and among the newcomers of its phases; each phase sorts its
 * newcomers in before it calls anyone. Buried objects stay in memory until FreeMemory, which first
 * takes the dead out of the lists, as these hold raw pointers.
 */
#include "engine/scene/Scene.h"

#include <algorithm>

namespace {

// The components that one phase calls, lower order first, then as they joined. Newcomers wait for the next frame.
struct Walk {
    std::vector<Component*> list, newcomers;
};

struct State {
    std::vector<Ref<Node>> roots;
    std::vector<Component*> starts;
    Walk update, lateUpdate;
    std::vector<Ref<Object>> dead;
};
State& The() {
    static State state;
    return state;
}

} // namespace

std::vector<Ref<Node>>& Scene::RootList() { return The().roots; }
const std::vector<Ref<Node>>& Scene::Roots() { return The().roots; }

Node* Scene::Find(std::string_view path) {
    std::size_t slash = path.find('/');
    for (auto& root : The().roots) {
        if (root->Name() != path.substr(0, slash)) continue;
        // Without a slash the whole path is the root's name. With one, a root that lacks the rest
        // is passed over for the next of the same name.
        if (slash == path.npos) return root.Raw();
        if (Node* found = root->Find(path.substr(slash + 1))) return found;
    }
    return nullptr;
}

void Scene::Clear(bool keptToo) {
    // Walks a copy of the list, so that Destroy may change the real one meanwhile.
    for (auto roots = The().roots; auto& root : roots)
        if (root && (keptToo || !root->Kept())) root->Destroy();
}

int Scene::NodeCount() {
    int count = 0;
    auto add = [&](auto& self, const Node& node) -> void {
        ++count;
        for (auto& child : node.Children()) self(self, *child);
    };
    for (auto& root : The().roots) add(add, *root);
    return count;
}

void Scene::List(Component& component) {
    // May enter a component twice before it starts; StartNew passes over the second entry. The
    // phase lists have m_Listed against that.
    if (!component.m_Started) The().starts.push_back(&component);
    if (component.m_Listed) return;
    component.m_Listed = true;
    if (component.Class().updates) The().update.newcomers.push_back(&component);
    if (component.Class().lateUpdates) The().lateUpdate.newcomers.push_back(&component);
}

void Scene::Bury(Ref<Object> object) { The().dead.push_back(std::move(object)); }

void Scene::StartNew() {
    // The list is taken out first, so what a Start lists here waits for the next call.
    for (auto starts = std::exchange(The().starts, {}); auto* component : starts) {
        if (component->m_Started || !component->Alive()) continue;
        if (!component->Running()) continue; // listed again when it runs
        // Set before the call, so that a Start that throws or lists the component again isn't
        // repeated.
        component->m_Started = true;
        Safely(*component, [&] { component->Start(); });
    }
}

namespace {
void Admit(Walk& walk, auto&& before) {
    if (walk.newcomers.empty()) return;
    std::ranges::stable_sort(walk.newcomers, before);
    // An index, since the insert may move the list. Both parts must be sorted by the same rule for
    // the merge: orders 0 5 and newcomers 0 3 become 0 0 3 5.
    std::size_t old = walk.list.size();
    walk.list.insert(walk.list.end(), walk.newcomers.begin(), walk.newcomers.end());
    std::inplace_merge(walk.list.begin(), walk.list.begin() + old, walk.list.end(), before);
    walk.newcomers.clear();
}

void CallEach(Walk& walk, void (Component::*hook)(), auto&& before) {
    Admit(walk, before);
    for (Component* component : walk.list) { // nothing is added or freed while it is walked
        // Asked right before the call, as an earlier hook may have switched this one off.
        if (!component->Running()) continue;
        try {
            (component->*hook)();
        } catch (...) { LogCurrentException(component->Label()); }
    }
}
} // namespace

bool Scene::RunsBefore(const Component* a, const Component* b) {
    int first = a->Class().order, second = b->Class().order;
    return first != second ? first < second : a->m_Joined < b->m_Joined;
}
void Scene::Update() { CallEach(The().update, &Component::Update, RunsBefore); }
void Scene::LateUpdate() { CallEach(The().lateUpdate, &Component::LateUpdate, RunsBefore); }

void Scene::FreeMemory() {
    while (!The().dead.empty()) { // what goes may take templates with it
        auto dead = [](Component* component) { return !component->Alive(); };
        std::erase_if(The().starts, dead);
        for (Walk* walk : {&The().update, &The().lateUpdate}) {
            std::erase_if(walk->list, dead);
            std::erase_if(walk->newcomers, dead);
        }
        // Freeing may bury more, as a template destroys its tree. That lands in the fresh list and
        // makes another round.
        for (auto freed = std::exchange(The().dead, {}); auto& object : freed) {
            if (auto* node = dynamic_cast<Node*>(object.Raw())) { // a held component keeps its node, but no relatives
                node->m_Parent = nullptr;
                node->m_Children.clear();
                node->m_Components.clear();
            }
        }
    }
}

void Scene::TellAll(const std::function<void(Component&)>& hook) {
    for (auto* component : FindAll<Component>()) {
        // Holds the component while its hook runs, even if the hook destroys it.
        Ref<Component> kept(component);
        if (component->Running()) Safely(*component, [&] { hook(*component); });
    }
}
