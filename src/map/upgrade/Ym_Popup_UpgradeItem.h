#pragma once
#include "engine/layout/Image.h"
#include "map/upgrade/KitchenUpgrades.h"
#include "map/upgrade/UpgradeLook.h"
#include "ui/dialogs/Bound.h"
#include "ui/lists/YmScrollViewItem.h"

// One upgrade in the popup's list.
class Ym_Popup_UpgradeItem final : public YmScrollViewItem, public Bound {
public:
    const CF6& UpgradeConfig;
    bool Recommend = false;

    Ym_Popup_UpgradeItem(const KitchenUpgrades& upgrades, const CF6& row, Ym_PopSprites* sprites)
        : UpgradeConfig(row), m_Upgrades(upgrades), m_PopSprites(sprites) {}

    int GetItemStar() const { return m_Upgrades.StoredStar(UpgradeConfig.id); }
    void SetSelect(std::function<void(Ym_Popup_UpgradeItem&)> selected) { m_SelectAction = std::move(selected); }
    void SetClearSelect(std::function<void()> clearSelect) { m_ClearSelectAction = std::move(clearSelect); }

    void OnSelect() {
        if (m_ClearSelectAction) m_ClearSelectAction();
        ShowSelected(true);
        if (m_SelectAction) m_SelectAction(*this);
    }

    void ClearSelect() { ShowSelected(false); }

    void SetLinkedObject(Node* node) override {
        YmScrollViewItem::SetLinkedObject(node);
        if (node) Bind(*node, true);
    }

    void UpdateLinkedObject() override {
        if (!LinkedObject()) return;
        YmScrollViewItem::UpdateLinkedObject();
        int star = m_Upgrades.Star(UpgradeConfig);
        m_Select->SetActive(m_Selected);
        m_Lock->SetActive(star == 0);
        m_recommend->SetActive(star > 0 && Recommend);
        m_Icon->SetPicture(star > 0 ? UpgradeLook::Icon(m_PopSprites.Get(), UpgradeConfig.id, star) : nullptr);
        UpgradeLook::ShowStars(*LinkedObject(), star);
    }

private:
    KitchenUpgrades m_Upgrades;
    Ref<Ym_PopSprites> m_PopSprites;
    std::function<void(Ym_Popup_UpgradeItem&)> m_SelectAction;
    std::function<void()> m_ClearSelectAction;
    bool m_Selected = false;

    Child<Node> m_recommend{this, "recommend"}, m_Lock{this, "lock"}, m_Select{this, "select"};
    Child<Image> m_Icon{this, "icon"};
    Tap m_OnSelect{this, "", &Ym_Popup_UpgradeItem::OnSelect, {.quick = true, .scale = false}};

    void ShowSelected(bool selected) {
        m_Selected = selected;
        if (LinkedObject()) m_Select->SetActive(selected);
    }
};
