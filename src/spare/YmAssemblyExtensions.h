#pragma once
#include "engine/scene/Component.h"

// The component classes that derive from Base, by whatever way. It makes one of each to see, so abstract ones aren't found.
template <class Base>
std::vector<const ComponentClass*> GetAllSubClasses() {
    std::vector<const ComponentClass*> found;
    for (auto all = ComponentClass::All(); const ComponentClass* one : all) {
        Ref<Component> probe(one->create ? one->create() : nullptr);
        if (Base* derived = dynamic_cast<Base*>(probe.Raw()); derived && typeid(*derived) != typeid(Base)) found.push_back(one);
    }
    return found;
}
