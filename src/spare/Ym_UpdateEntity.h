#pragma once
#include "ui/dialogs/Bound.h"

// One of many things on a screen that its manager steps, so that none needs a frame of its own.
class Ym_UpdateEntity : public Component, public Bound {
public:
    virtual void Init() { Bind(*GetNode()); }
    virtual void OnUpdate() {}
};

// Steps the entities below it, in their order. Those that come later aren't known to it.
class Ym_UpdateEntityManager final : public Component {
    COMPONENT(Ym_UpdateEntityManager)
public:
    void Awake() override {
        for (auto* entity : GetNode()->FindAllIn<Ym_UpdateEntity>(Search::All)) {
            entity->Init();
            m_UpdateEntityList.push_back(entity);
        }
    }
    void Update() override {
        for (auto& entity : m_UpdateEntityList)
            if (entity) entity->OnUpdate();
    }

private:
    std::vector<Ref<Ym_UpdateEntity>> m_UpdateEntityList;
};
