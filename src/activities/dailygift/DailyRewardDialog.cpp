#include "activities/dailygift/DailyRewardDialog.h"

#include "activities/frame/rewards/RewardCells.h"
#include "economy/bar/CurrencyBar.h"
#include "economy/calendar/PopupBase.h"
#include "engine/draw/Afterimage.h"
#include "engine/motion/Tween.h"
#include "ui/sound/YmKitchenSoundsManager.h"

static constexpr float Looks = 0.5f; // seconds before they fly

Task<> DailyRewardDialog::ShowReward(Receipt receipt, glm::vec3 startPosition) {
    if (receipt.Empty()) co_return;
    Subscription oldNumbers = BarHolds::Freeze(receipt), noTaps = BarHolds::HoldTouch();
    co_await PopupBase::Through(co_await YmUIDialogManager::ShowDialog<DailyRewardDialog>([&](DailyRewardDialog& dialog) {
        dialog.m_Gifts = receipt.given;
        dialog._startPosition = startPosition;
    }));
}

void DailyRewardDialog::OnConfig() {
    YmUIDialog::OnConfig();
    OptionsShowAni = YmUIDialogOptionsAni::无动画;
}

void DailyRewardDialog::OnShowed() {
    YmUIDialog::OnShowed();
    if (auto gifts = std::exchange(m_Gifts, std::nullopt)) ShowRewards(*gifts).Forget();
}

Task<> DailyRewardDialog::ShowRewards(Reward gifts) {
    using enum RewardObject::Kind;
    std::ranges::sort(gifts.items, {}, [](auto& item) { return item.first == Reward::UnlimitedLives ? 0 : int(item.first); });
    m_Place->SetWorldPosition(_startPosition);
    m_Place->SetActive(true);
    auto cells = RewardCells::Lay(*m_CellPattern, *_content, gifts, {Diamonds, Coins, Items});
    if (auto* bar = CurrencyBar::Instance()) bar->Show(CurrencyType::ALL);
    YmKitchenSoundsManager::Play(Sound::Reward);
    co_await Tween::Scale(*_content, 1.5f, 0.2f);
    co_await Tween::Scale(*_content, 1.4f, 0.1f);
    co_await Seconds(Looks);
    if (!Alive()) co_return;
    Afterimage::SetActive(*m_Rays, false);
    co_await RewardCells::Collect(cells, true);
    OnClose();
}
