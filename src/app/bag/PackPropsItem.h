#pragma once
#include "config/game/CD0_GConfig.h"
#include "engine/layout/Image.h"
#include "ui/dialogs/Bound.h"
#include "ui/words/YmUILangText.h"

// A cell of the bag: an item's icon, count and name.
class PackPropsItem final : public Component, public Bound {
    COMPONENT(PackPropsItem)
public:
    CD0_Item PropsData;
    std::function<void(PackPropsItem&)> OnClickDelegate;

    void UpdateItem(CD0_Item item);

private:
    Child<Image> _propsIcon{this, "icon"};
    Child<YmUILangText> _propsCountText{this, "bg/num"}, _contentText{this, "content_text"};
    Tap m_OnTap{this, "", &PackPropsItem::OnButtonClicked};

    void OnButtonClicked();
};
