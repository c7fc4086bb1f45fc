#pragma once
#include "engine/scene/Node.h"

// Keeps nodes that are out of use for whoever needs the next one.
class YmObjectPool : public Object {
public:
    void Init(Node* prefab) { m_Prefab = Ref<Node>(prefab); }
    Node* Get(); // a free one, still inactive, or a new copy; none without a template
    void Put(Node* node);
    int Size() const; // free ones
    void OnDestory(); // the free ones end; those lent out stay
    void Destroy() override;

private:
    Ref<Node> m_Prefab;
    mutable std::vector<Ref<Node>> m_GameObjectList;
    void DropDestroyed() const; // a pool may outlive the popup that its nodes lay in
};
