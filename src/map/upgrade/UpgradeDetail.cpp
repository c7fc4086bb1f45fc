/*
 * Fills the panel of one upgrade and plays the change to its new picture. Show picks one of three
 * states: locked, with the level that opens it; raisable, with the price and the next picture; or
 * complete. Celebrate runs across frames, so it compares the id that Show recorded with its own
 * before it touches the picture.
 */
#include "map/upgrade/UpgradeDetail.h"

#include "map/upgrade/UpgradeLook.h"

namespace {

// "12 → 15", or the last value alone. A property that the upgrade doesn't have or change is hidden.
void ShowProperty(Node& row, std::array<int, KitchenUpgrades::MostStars> values, int star) {
    bool last = star == KitchenUpgrades::MostStars;
    // The star must be 1 to 3, as it indexes the values. With {12, 15, 15}, star 1 gives 12 and
    // 15, star 2 hides the row because nothing changes, and star 3 shows 15 alone.
    int now = values[star - 1], next = last ? now : values[star];
    row.SetActive(now > 0 && next > 0 && (last || next != now));
    row.Find("arr")->SetActive(!last);
    row.Find("value1")->SetActive(!last);
    row.Find("value1")->Get<Text>()->SetText(std::to_string(now));
    row.Find("value2")->Get<Text>()->SetText(std::to_string(next));
}

} // namespace

void UpgradeDetail::Show(const KitchenUpgrades& upgrades, const CF6& row, const Ym_PopSprites* sprites) {
    Bind(*GetNode()); // it is filled before it is first seen
    m_Shown = row.id;
    int star = upgrades.Star(row);
    m_UpgradeItemNameText->OnSetLanCfgId(row.lid);
    m_DetailContent->SetActive(star > 0);
    m_Lock->SetActive(star == 0);
    // Leaves before ShowProperty, which would read in front of the array at star 0.
    if (star == 0) return m_LockTxt->OnSetText(upgrades.UnlockLevel(row), 1);

    UpgradeLook::ShowStars(*m_DetailContent, star);
    ShowProperty(*m_UpgradeProp1, {row.p11, row.p12, row.p13}, star);
    ShowProperty(*m_UpgradeProp2, {row.p31, row.p32, row.p33}, star);
    ShowProperty(*m_UpgradeProp3, {row.p21, row.p22, row.p23}, star);
    m_UpgradeIcon->SetPicture(UpgradeLook::Icon(sprites, row.id, star));

    std::optional<int> cost = upgrades.Cost(row);
    m_UpgradeMax->SetActive(!cost);
    m_UpgradeBtn->SetActive(bool(cost));
    if (!cost) return;
    // A cost exists at stars 1 and 2 only, so the next picture is at most that of star 3.
    m_UpgradeIconHide->SetPicture(UpgradeLook::Icon(sprites, row.id, star + 1));
    m_UpgradeBtnText->SetText(std::to_string(*cost));
    UpgradeLook::ShowCoin(*m_BtnCost_Icon, upgrades.KitchenData.WorldId);
}

Task<> UpgradeDetail::Celebrate(int upgrade, Ref<Picture> newLook) {
    bool seen = co_await YmAnimatorExt::PlayAsync(*m_UpgradeIconAnimator, "Upgrade", *m_UpgradeIconAnimatorEventTrigger,
                                                  YmAnimatorEventTriggerEnum::Trigger_1);
    // A false result ends the coroutine before it reads any member again.
    if (!seen) co_return;
    if (m_Shown == upgrade) { // another one may have been chosen meanwhile
        m_UpgradeIcon->SetPicture(newLook.Get());
        m_UpgradeIconParticle->SetActive(false); // from its start
        m_UpgradeIconParticle->SetActive(true);
    }
    co_await YmAnimatorExt::ThenAsyncCompleted(*m_UpgradeIconAnimator, "Upgrade");
}
