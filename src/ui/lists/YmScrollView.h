#pragma once
#include "ui/lists/YmScrollViewItem.h"

// A long list that has nodes only for what is seen. Init, AddItem for each row, OnCountItems, OnUpdateItems(true).
// The scrolling itself is that of the ScrollView on the same nodes.
class YmScrollView final : public Component {
    COMPONENT(YmScrollView)
public:
    void Init(); // binds, gives all nodes back, empties the list
    void AddItem(YmScrollViewItem* item) { m_ItemList.emplace_back(item); }
    void OnCountItems();                       // places all items and sets the content's height
    void OnUpdateItems(bool updateLinkedNode); // who is seen gets a node; true refreshes those who have one

    void Update() override;

private:
    Ref<Node> m_ViewportRectTransform, m_ContentRectTransform; // "Viewport" and "Viewport/Content", its pivot at the top centre
    int m_UpdateFrame = 0;
    std::vector<Ref<YmScrollViewItem>> m_ItemList;
};
