#pragma once
#include "engine/layout/Image.h"
#include "map/upgrade/KitchenUpgrades.h"
#include "ui/dialogs/Bound.h"
#include "ui/lists/YmScrollViewItem.h"

class Ym_PopSprites;

// One upgrade in the popup's list.
class Ym_Popup_UpgradeItem final : public YmScrollViewItem, public Bound {
public:
    const CF6& UpgradeConfig;
    bool Recommend = false;

    Ym_Popup_UpgradeItem(const KitchenUpgrades& upgrades, const CF6& row, Ym_PopSprites* sprites);

    int GetItemStar() const { return m_Upgrades.StoredStar(UpgradeConfig.id); }
    void SetSelect(std::function<void(Ym_Popup_UpgradeItem&)> selected) { m_SelectAction = std::move(selected); }
    void SetClearSelect(std::function<void()> clearSelect) { m_ClearSelectAction = std::move(clearSelect); }
    void OnSelect();
    void ClearSelect() { ShowSelected(false); }

    void SetLinkedObject(Node* node) override;
    void UpdateLinkedObject() override;

private:
    KitchenUpgrades m_Upgrades;
    Ref<Ym_PopSprites> m_PopSprites;
    std::function<void(Ym_Popup_UpgradeItem&)> m_SelectAction;
    std::function<void()> m_ClearSelectAction;
    bool m_Selected = false;

    Child<Node> m_recommend{this, "recommend"}, m_Lock{this, "lock"}, m_Select{this, "select"};
    Child<Image> m_Icon{this, "icon"};
    Tap m_OnSelect{this, "", &Ym_Popup_UpgradeItem::OnSelect, {.quick = true, .scale = false}};

    void ShowSelected(bool selected);
};
