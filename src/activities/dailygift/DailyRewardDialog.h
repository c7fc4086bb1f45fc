#pragma once
#include "activities/frame/rewards/RewardCells.h"
#include "economy/bar/CurrencyBar.h"
#include "economy/booking/Reward.h"
#include "economy/calendar/PopupBase.h"
#include "engine/draw/Afterimage.h"
#include "engine/motion/Tween.h"
#include "ui/dialogs/YmUIDialog.h"
#include "ui/sound/YmKitchenSoundsManager.h"

// The day's gifts pop up where their card lay, and fly to the bar.
class DailyRewardDialog final : public YmUIDialog {
    DIALOG(DailyRewardDialog, "Assets/Kitchen/Act_DailyBonus/map/Prefab/popup_daily_award.prefab")
public:
    static Task<> ShowReward(Receipt receipt, glm::vec3 startPosition) { // ends when they have landed
        if (receipt.Empty()) co_return;
        Subscription oldNumbers = BarHolds::Freeze(receipt), noTaps = BarHolds::HoldTouch();
        co_await PopupBase::Through(co_await YmUIDialogManager::ShowDialog<DailyRewardDialog>([&](DailyRewardDialog& dialog) {
            dialog.m_Gifts = receipt.given;
            dialog._startPosition = startPosition;
        }));
    }

    void OnConfig() override {
        YmUIDialog::OnConfig();
        OptionsShowAni = YmUIDialogOptionsAni::无动画;
    }
    void OnShowed() override {
        YmUIDialog::OnShowed();
        if (auto gifts = std::exchange(m_Gifts, std::nullopt)) ShowRewards(*gifts).Forget();
    }
    bool OnEscapePressed() override { return true; }

private:
    static constexpr float Looks = 0.5f; // seconds before they fly

    std::optional<Reward> m_Gifts; // until they are laid out
    glm::vec3 _startPosition{0};
    Child<Node> _content{this, "place/content"}, m_Place{this, "place"}, m_Rays{this, "place/rays"}, m_CellPattern{this, "cell"};

    Task<> ShowRewards(Reward gifts) {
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
};
