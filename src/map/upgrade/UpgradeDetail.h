#pragma once
#include "engine/layout/Image.h"
#include "engine/text/Text.h"
#include "foundation/scene/YmAnimatorExt.h"
#include "map/upgrade/KitchenUpgrades.h"
#include "ui/dialogs/Bound.h"
#include "ui/words/YmUILangText.h"

class Ym_PopSprites;

// The chosen upgrade, large: its stars, its values before and after the next one, and the price. Or the level that opens it.
class UpgradeDetail final : public Component, public Bound {
    COMPONENT(UpgradeDetail)
public:
    void Show(const KitchenUpgrades& upgrades, const CF6& row, const Ym_PopSprites* sprites);
    Task<> Celebrate(int upgrade, Ref<Picture> newLook); // the picture changes with a sparkle; all else stays

private:
    int m_Shown = 0; // the upgrade's id

    Child<YmUILangText> m_UpgradeItemNameText{this, "txt"}, m_LockTxt{this, "lock/txt"};
    Child<Node> m_DetailContent{this, "content"}, m_Lock{this, "lock"};
    Child<Image> m_UpgradeIcon{this, "content/icon"}, m_UpgradeIconHide{this, "content/icon_hide"};
    Child<Animator> m_UpgradeIconAnimator{this, "content/icon"};
    Child<YmAnimatorEventTrigger> m_UpgradeIconAnimatorEventTrigger{this, "content/icon"};
    Child<Node> m_UpgradeIconParticle{this, "content/icon_particle"};
    Child<Node> m_UpgradeProp1{this, "content/upgrade/prop_1"}, m_UpgradeProp2{this, "content/upgrade/prop_2"};
    Child<Node> m_UpgradeProp3{this, "content/upgrade/prop_3"};
    Child<Node> m_UpgradeMax{this, "content/max"}, m_UpgradeBtn{this, "content/btn"};
    Child<Text> m_UpgradeBtnText{this, "content/btn/btn_cost/Text"};
    Child<Image> m_BtnCost_Icon{this, "content/btn/btn_cost/Icon"};
};
