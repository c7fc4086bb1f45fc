#include "ui/lists/YmScrollViewItem.h"

void YmScrollViewItem::UpdateLinkedObject() {
    Node* node = LinkedObject();
    if (!node) return;
    node->SetPosition(glm::vec2(x, y));
    node->SetActive(true);
}

void YmScrollViewItem::PutLinkedObject() {
    if (!Cfg || !m_LinkedObject) return;
    Cfg->PutObject(m_LinkedObject.Get());
    m_LinkedObject = nullptr;
}
