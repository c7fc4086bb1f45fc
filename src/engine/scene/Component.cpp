#include "engine/scene/Component.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"
#include "engine/scene/Scene.h"

#include <fmt/format.h>
#include <algorithm>
#include <map>

namespace {
std::vector<const ComponentClass*>& Classes() {
    static std::vector<const ComponentClass*> classes;
    return classes;
}
} // namespace

bool ComponentClass::Register(ComponentClass& entry) {
    entry.number = int(Classes().size());
    Classes().push_back(&entry);
    return true;
}

const std::vector<const ComponentClass*>& ComponentClass::All() { return Classes(); }

const ComponentClass* ComponentClass::Find(std::string_view name) {
    static std::map<std::string_view, const ComponentClass*> byName;
    if (byName.size() != Classes().size())
        for (auto* one : Classes()) byName.emplace(one->name, one);
    auto found = byName.find(name);
    return found == byName.end() ? nullptr : found->second;
}

const Fields& ComponentClass::Described() const {
    static std::vector<std::unique_ptr<Fields>> all;
    if (std::size_t(number) >= all.size()) all.resize(number + 1);
    if (!all[number]) {
        Ref<Component> probe(create ? create() : nullptr);
        auto fields = std::make_unique<Fields>(probe.Raw());
        if (probe) probe->Describe(*fields);
        all[number] = std::move(fields);
    }
    return *all[number];
}

std::string Component::Label() const { return fmt::format("{} ({})", m_Node ? m_Node->Path() : "no node", Class().name); }

void Component::SetEnabled(bool enabled) {
    if (!Alive() || m_Enabled == enabled) return;
    m_Enabled = enabled;
    Refresh();
}

void Component::Refresh() {
    bool active = Alive() && !m_Ending && m_Node->m_ActiveInTree;
    if (active && !m_Awake) {
        m_Awake = true;
        Safely(*this, [this] { Awake(); });
        active = Alive() && !m_Ending && m_Node->m_ActiveInTree;
    }
    bool runs = active && m_Enabled;
    if (runs == m_Running) return;
    m_Running = runs;
    if (runs) {
        Scene::List(*this);
        Safely(*this, [this] { OnEnable(); });
    } else {
        if (!active) StopRoutines();
        Safely(*this, [this] { OnDisable(); });
    }
}

void Component::Destroy() {
    if (!Alive() || m_Ending) return;
    Ref<Component> self(this);
    m_Ending = true;
    Refresh();
    StopRoutines();
    if (m_Awake) Safely(*this, [this] { OnDestroy(); });
    EndLife();
    if (m_Node && !m_Node->m_Ending) std::erase(m_Node->m_Components, this);
    Scene::Bury(Ref<Object>(this));
}

Routine Component::StartRoutine(Task<> task) {
    Routine routine(std::move(task));
    std::erase_if(m_Routines, [](auto& one) { return !one.Running(); });
    if (!Alive() || m_Ending || !m_Node || !m_Node->m_ActiveInTree) routine.Stop();
    else if (routine.Running()) m_Routines.push_back(routine);
    return routine;
}

void Component::StopRoutines() {
    for (auto routines = std::exchange(m_Routines, {}); auto& routine : routines) routine.Stop();
}
