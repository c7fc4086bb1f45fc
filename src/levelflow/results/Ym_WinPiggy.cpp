#include "levelflow/results/Ym_WinPiggy.h"

#include "engine/scene/Template.h"
#include "foundation/scene/YmAnimatorExt.h"
#include "ui/sound/YmKitchenSoundsManager.h"

constexpr int Jewels = 7, CountingJewels = 5;

Task<> Ym_WinPiggy::CheckAndPlayPiggyBank(std::optional<PiggyDeposit> deposit) {
    GetNode()->SetActive(deposit.has_value());
    if (!deposit) co_return;
    Bind(*GetNode());
    m_Deposit = *deposit;
    m_NormalObj->SetActive(!deposit->full);
    m_FullObj->SetActive(deposit->full);
    ShowCount(deposit->before);
    m_Animator->SetBool("pig_table_jump_stop", false);
    YmKitchenSoundsManager::Play(Sound::PiggyIn);
    co_await YmAnimatorExt::PlayAsync(*m_Animator, "pig_table_in");
    if (!deposit->full) YmKitchenSoundsManager::Play(Sound::PiggyFill);
    for (int i = 0; i < Jewels && Alive(); ++i) {
        DropJewel().Forget();
        co_await Milliseconds(i + 1 < Jewels ? 80 : 300);
    }
    m_Animator->SetBool("pig_table_jump_stop", true);
}

Task<> Ym_WinPiggy::DropJewel() {
    Ref<Node> jewel(Copy(*m_DiamondAniPrefab, m_DiamondParent));
    co_await YmAnimatorExt::PlayAsync(*jewel->Get<Animator>(), m_Deposit.full ? "jewel_full" : "jewel_in");
    jewel->Destroy();
    if (!Alive() || m_Deposit.full) co_return;
    ShowCount(std::min(m_Deposit.after, m_Shown + m_Deposit.share / CountingJewels + 1));
    m_Animator->SetTrigger("pig_table_jump");
}

void Ym_WinPiggy::ShowCount(int count) {
    m_Shown = count;
    m_Text->SetText(std::to_string(count));
    m_Bar->SetPercent(100.f * float(count) / float(std::max(1, m_Deposit.capacity)));
}

void Ym_WinPiggy::OnPiggyOut() {
    if (Running()) m_Animator->Play("pig_table_out");
}
