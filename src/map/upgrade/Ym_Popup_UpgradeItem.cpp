#include "map/upgrade/Ym_Popup_UpgradeItem.h"

#include "map/upgrade/UpgradeLook.h"

Ym_Popup_UpgradeItem::Ym_Popup_UpgradeItem(const KitchenUpgrades& upgrades, const CF6& row, Ym_PopSprites* sprites)
    : UpgradeConfig(row), m_Upgrades(upgrades), m_PopSprites(sprites) {}

void Ym_Popup_UpgradeItem::OnSelect() {
    if (m_ClearSelectAction) m_ClearSelectAction();
    ShowSelected(true);
    if (m_SelectAction) m_SelectAction(*this);
}

void Ym_Popup_UpgradeItem::ShowSelected(bool selected) {
    m_Selected = selected;
    if (LinkedObject()) m_Select->SetActive(selected);
}

void Ym_Popup_UpgradeItem::SetLinkedObject(Node* node) {
    YmScrollViewItem::SetLinkedObject(node);
    if (node) Bind(*node, true);
}

void Ym_Popup_UpgradeItem::UpdateLinkedObject() {
    if (!LinkedObject()) return;
    YmScrollViewItem::UpdateLinkedObject();
    int star = m_Upgrades.Star(UpgradeConfig);
    m_Select->SetActive(m_Selected);
    m_Lock->SetActive(star == 0);
    m_recommend->SetActive(star > 0 && Recommend);
    m_Icon->SetPicture(star > 0 ? UpgradeLook::Icon(m_PopSprites.Get(), UpgradeConfig.id, star) : nullptr);
    UpgradeLook::ShowStars(*LinkedObject(), star);
}
