/*
 * Presents a single upgrade and animates the moment its star rises. Show can be called repeatedly:
 * it rebinds, sets the visibility of each section again and leaves early once the remaining parts
 * don't apply. Celebrate is awaited by the caller and swaps the icon in the middle of the
 * animation, at the trigger event. The two share m_Shown, which tells a running celebration
 * whether its upgrade is still the one on display.
 */
#pragma once
#include "engine/layout/Image.h"
#include "engine/particles/Particles.h"
#include "engine/text/Text.h"
#include "foundation/scene/YmAnimatorExt.h"
#include "map/upgrade/KitchenUpgrades.h"
#include "map/upgrade/UpgradeLook.h"
#include "ui/dialogs/Bound.h"
#include "ui/words/YmUILangText.h"

// The chosen upgrade, large: its stars, its values before and after the next one, and the price. Or the level that opens it.
class UpgradeDetail final : public Component, public Bound {
    COMPONENT(UpgradeDetail)
public:
    void Show(const KitchenUpgrades& upgrades, const CF6& row, const Ym_PopSprites* sprites) {
        Bind(*GetNode()); // it is filled before it is first seen
        // Set before the early returns, so that a locked or complete upgrade also counts as the
        // one on display.
        m_Shown = row.id;
        int star = upgrades.Star(row);
        m_UpgradeItemNameText->OnSetLanCfgId(row.lid);
        m_DetailContent->SetActive(star > 0);
        m_Lock->SetActive(star == 0);
        // The property rows index their values by star - 1, so they must not be reached at star 0.
        if (star == 0) return m_LockTxt->OnSetText(upgrades.UnlockLevel(row), 1);

        UpgradeLook::ShowStars(*m_DetailContent, star);
        ShowProperty(*m_UpgradeProp1, {row.p11, row.p12, row.p13}, star);
        // The second row takes the p3 values and the third the p2 values; the order on screen
        // doesn't follow the field numbers.
        ShowProperty(*m_UpgradeProp2, {row.p31, row.p32, row.p33}, star);
        ShowProperty(*m_UpgradeProp3, {row.p21, row.p22, row.p23}, star);
        m_UpgradeIcon->SetPicture(UpgradeLook::Icon(sprites, row.id, star));

        std::optional<int> cost = upgrades.Cost(row);
        // Locked upgrades have left already, so a missing cost here means that the last star is
        // reached.
        m_UpgradeMax->SetActive(!cost);
        m_UpgradeBtn->SetActive(bool(cost));
        if (!cost) return;
        // Prepares the picture of the next star; star + 1 can't exceed 3, since a cost exists at 1
        // and 2 only.
        m_UpgradeIconHide->SetPicture(UpgradeLook::Icon(sprites, row.id, star + 1));
        m_UpgradeBtnText->SetText(std::to_string(*cost));
        UpgradeLook::ShowCoin(*m_BtnCost_Icon, upgrades.KitchenData.WorldId);
    }

    Task<> Celebrate(int upgrade, Ref<Picture> newLook) { // the picture changes with a sparkle; all else stays
        bool seen = co_await YmAnimatorExt::PlayAsync(*m_UpgradeIconAnimator, "Upgrade", *m_UpgradeIconAnimatorEventTrigger,
                                                      YmAnimatorEventTriggerEnum::Trigger_1);
        if (!seen) co_return;
        // The animation goes on either way; a mismatch skips just the picture and the sparkle.
        if (m_Shown == upgrade) { // another one may have been chosen meanwhile
            m_UpgradeIcon->SetPicture(newLook.Get());
            m_UpgradeIconParticle->Play();
        }
        co_await YmAnimatorExt::ThenAsyncCompleted(*m_UpgradeIconAnimator, "Upgrade");
    }

private:
    // "12 → 15", or the last value alone. A property that the upgrade doesn't have or change is hidden.
    static void ShowProperty(Node& row, std::array<int, KitchenUpgrades::MostStars> values, int star) {
        bool last = star == KitchenUpgrades::MostStars;
        // At the last star there is no next value, and reading values[star] would run past the
        // array, so the present one is used twice.
        int now = values[star - 1], next = last ? now : values[star];
        // A drop from 15 to 12 is shown as well, since any difference counts; a value of 0 hides
        // the row.
        row.SetActive(now > 0 && next > 0 && (last || next != now));
        row.Find("arr")->SetActive(!last);
        row.Find("value1")->SetActive(!last);
        row.Find("value1")->Get<Text>()->SetText(std::to_string(now));
        row.Find("value2")->Get<Text>()->SetText(std::to_string(next));
    }

    // Starts at 0, before the first Show.
    int m_Shown = 0; // the upgrade's id

    Child<YmUILangText> m_UpgradeItemNameText{this, "txt"}, m_LockTxt{this, "lock/txt"};
    Child<Node> m_DetailContent{this, "content"}, m_Lock{this, "lock"};
    Child<Image> m_UpgradeIcon{this, "content/icon"}, m_UpgradeIconHide{this, "content/icon_hide"};
    // The animator, its event trigger and the icon's image share one node, so that node has to
    // carry all three.
    Child<Animator> m_UpgradeIconAnimator{this, "content/icon"};
    Child<YmAnimatorEventTrigger> m_UpgradeIconAnimatorEventTrigger{this, "content/icon"};
    Child<Particles> m_UpgradeIconParticle{this, "content/icon_particle"};
    Child<Node> m_UpgradeProp1{this, "content/upgrade/prop_1"}, m_UpgradeProp2{this, "content/upgrade/prop_2"};
    Child<Node> m_UpgradeProp3{this, "content/upgrade/prop_3"};
    Child<Node> m_UpgradeMax{this, "content/max"}, m_UpgradeBtn{this, "content/btn"};
    Child<Text> m_UpgradeBtnText{this, "content/btn/btn_cost/Text"};
    Child<Image> m_BtnCost_Icon{this, "content/btn/btn_cost/Icon"};
};
