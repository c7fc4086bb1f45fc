#pragma once
#include "engine/scene/Node.h"
#include "engine/scene/Template.h"

// Keeps nodes that are out of use for whoever needs the next one.
class YmObjectPool : public Object {
public:
    void Init(Node* prefab) { m_Prefab = Ref<Node>(prefab); }

    Node* Get() { // a free one, still inactive, or a new copy; none without a template
        DropDestroyed();
        if (m_GameObjectList.empty()) return m_Prefab ? Copy(*m_Prefab, m_Prefab->Parent()) : nullptr;
        Ref<Node> node = m_GameObjectList.back();
        m_GameObjectList.pop_back();
        return node.Raw();
    }

    void Put(Node* node) {
        if (!node || !node->Alive()) return;
        node->SetActive(false);
        m_GameObjectList.emplace_back(node);
    }

    int Size() const { // free ones
        DropDestroyed();
        return int(m_GameObjectList.size());
    }
    void OnDestory() { // the free ones end; those lent out stay
        for (auto free = std::exchange(m_GameObjectList, {}); auto& node : free) node->Destroy();
    }
    void Destroy() override {
        OnDestory();
        Object::Destroy();
    }

private:
    Ref<Node> m_Prefab;
    mutable std::vector<Ref<Node>> m_GameObjectList;
    void DropDestroyed() const { // a pool may outlive the popup that its nodes lay in
        std::erase_if(m_GameObjectList, [](auto& node) { return !node; });
    }
};
