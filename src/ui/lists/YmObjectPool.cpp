#include "ui/lists/YmObjectPool.h"

#include "engine/scene/Template.h"

void YmObjectPool::DropDestroyed() const {
    std::erase_if(m_GameObjectList, [](auto& node) { return !node; });
}

Node* YmObjectPool::Get() {
    DropDestroyed();
    if (m_GameObjectList.empty()) return m_Prefab ? Copy(*m_Prefab, m_Prefab->Parent()) : nullptr;
    Ref<Node> node = m_GameObjectList.back();
    m_GameObjectList.pop_back();
    return node.Raw();
}

void YmObjectPool::Put(Node* node) {
    if (!node || !node->Alive()) return;
    node->SetActive(false);
    m_GameObjectList.emplace_back(node);
}

int YmObjectPool::Size() const {
    DropDestroyed();
    return int(m_GameObjectList.size());
}

void YmObjectPool::OnDestory() {
    for (auto free = std::exchange(m_GameObjectList, {}); auto& node : free) node->Destroy();
}

void YmObjectPool::Destroy() {
    OnDestory();
    Object::Destroy();
}
