#pragma once
#include "config/game/CD0_GConfig.h"
#include "engine/layout/Image.h"
#include "ui/dialogs/Bound.h"
#include "ui/dialogs/YmGameResManager.h"
#include "ui/widgets/PropsItem.h"
#include "ui/words/YmUILangText.h"

// A cell of the bag: an item's icon, count and name.
class PackPropsItem final : public Component, public Bound {
    COMPONENT(PackPropsItem)
public:
    CD0_Item PropsData;
    std::function<void(const CD0_Item&)> OnClickDelegate;

    void UpdateItem(CD0_Item item) {
        if (!_propsIcon) Bind(*GetNode());
        PropsData = item;
        _propsCountText->SetText(std::to_string(item.Count()));
        _contentText->OnSetLanCfgId(item.id_name);
        YmGameResManager::SetSprite(*_propsIcon, PropsItem::IconOf(int(item.id)));
    }

private:
    Child<Image> _propsIcon{this, "icon"};
    Child<YmUILangText> _propsCountText{this, "bg/num"}, _contentText{this, "content_text"};
    Tap m_OnTap{this, "", &PackPropsItem::OnButtonClicked};

    void OnButtonClicked() {
        if (OnClickDelegate) OnClickDelegate(PropsData);
    }
};
