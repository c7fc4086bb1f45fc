#include "ui/lists/YmScrollView.h"

#include <fmt/format.h>
#include <algorithm>

void YmScrollView::Init() {
    if (!m_ViewportRectTransform) m_ViewportRectTransform = Ref<Node>(GetNode()->Find("Viewport"));
    if (!m_ContentRectTransform) m_ContentRectTransform = Ref<Node>(GetNode()->Find("Viewport/Content"));
    for (auto& item : m_ItemList) item->PutLinkedObject();
    m_ItemList.clear();
}

void YmScrollView::OnCountItems() {
    if (!m_ContentRectTransform) return;
    const int width = int(m_ContentRectTransform->Size().x), left = -(width / 2);
    int top = 0, inGroup = 0, cellLeft = left;
    for (std::size_t i = 0; i < m_ItemList.size(); ++i) {
        auto& item = *m_ItemList[i];
        if (!item.Cfg) continue;
        auto& cfg = *item.Cfg;
        if (inGroup == 0) {
            cfg.CellCount = std::max(cfg.CellCount, 1);
            top -= cfg.Top;
            cellLeft = left;
        }
        const int cell = width / cfg.CellCount;
        item.x = float(cellLeft + cell / 2), item.y = float(top - cfg.Height / 2);
        item.width = cfg.Width, item.height = cfg.Height;
        ++inGroup;

        if (i + 1 == m_ItemList.size()) {
            top -= cfg.Height + cfg.Bottom;
        } else if (auto& next = m_ItemList[i + 1]->Cfg; next && next == item.Cfg) {
            if (inGroup % cfg.CellCount) cellLeft += cell;
            else top -= cfg.Height, cellLeft = left;
        } else if (next) {
            top -= cfg.Height + cfg.Bottom;
            inGroup = 0;
        }
    }
    m_ContentRectTransform->SetSize({m_ContentRectTransform->Size().x, float(-top)});
}

void YmScrollView::OnUpdateItems(bool updateLinkedNode) {
    if (!m_ContentRectTransform || !m_ViewportRectTransform) return;
    Node* content = m_ContentRectTransform.Get();
    Box view = m_ViewportRectTransform->Area();
    const float scrolled = content->Position().y - view.max.y, from = 16 - scrolled, to = -scrolled - view.Size().y;
    for (std::size_t i = 0; i < m_ItemList.size(); ++i) {
        Ref<YmScrollViewItem> item = m_ItemList[i]; // a row's own code may rebuild the list
        if (item->IsVisiableY(from, to)) {
            if (item->LinkedObject()) {
                if (updateLinkedNode) item->UpdateLinkedObject();
            } else if (Node* node = item->GetLinkedObject()) {
                node->SetName(fmt::format("_{}", i));
                item->SetLinkedObject(node);
                node->SetParent(content);
                node->SetPosition(glm::vec3(item->x, item->y, 0));
                node->SetScale(1);
                item->UpdateLinkedObject();
                node->SetActive(true);
            }
        } else if (Node* node = item->LinkedObject()) {
            node->SetName("__");
            item->PutLinkedObject();
            item->SetLinkedObject(nullptr);
        }
    }
}

void YmScrollView::Update() {
    if (++m_UpdateFrame < 3) return;
    m_UpdateFrame = 0;
    OnUpdateItems(false);
}
