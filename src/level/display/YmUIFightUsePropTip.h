#pragma once
#include "engine/layout/Image.h"

// Shows the icon of a used item for three seconds.
class YmUIFightUsePropTip final : public Component {
    COMPONENT(YmUIFightUsePropTip)
public:
    static void ShowItemUse(int itemId); // on the scene's tip, if it has one
    void UpdateItemIcon(int itemId);     // an item without a picture leaves the last one
    void Show();

    void Describe(Fields& f) override;

private:
    int m_ItemId = 0;
    std::vector<Ref<Picture>> m_ItemIconList; // named by their items
    Ref<Image> m_ItemIcon;

    Task<> HideLater();
};
