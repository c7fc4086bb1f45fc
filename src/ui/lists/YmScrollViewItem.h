#pragma once
#include "ui/lists/YmObjectPool.h"

// How the rows of one group look. Items that share one of these form a group.
class YmScrollViewItemConfig : public Object {
public:
    int CellCount = 1; // columns
    int Top = 5, Bottom = 5;
    int Width = 0, Height = 0;

    Node* GetObject() { return m_ObjectPool ? m_ObjectPool->Get() : nullptr; }
    void PutObject(Node* node) {
        if (m_ObjectPool) m_ObjectPool->Put(node);
    }
    void SetObjectPool(YmObjectPool* pool) { m_ObjectPool = Ref<YmObjectPool>(pool); }

private:
    Ref<YmObjectPool> m_ObjectPool;
};

// An entry of a long list. It has a node only while it is seen.
class YmScrollViewItem : public Object {
public:
    Ref<YmScrollViewItemConfig> Cfg;
    float x = 0, y = 0; // its centre in the content
    int width = 0, height = 0;

    Node* LinkedObject() const { return m_LinkedObject.Get(); }
    virtual void SetLinkedObject(Node* node) { m_LinkedObject = Ref<Node>(node); }
    virtual void UpdateLinkedObject();
    virtual bool IsVisiableY(float sy, float ey) const { return y - height <= sy && y + height >= ey; }
    virtual bool IsVisiableX(float sx, float ex) const { return x - width <= ex && x + width >= sx; }
    virtual Node* GetLinkedObject() { return Cfg ? Cfg->GetObject() : nullptr; } // from the pool
    virtual void PutLinkedObject();                                              // back to it

private:
    Ref<Node> m_LinkedObject;
};
