#include "economy/rewards/RewardDialog.h"

#include "economy/bar/CurrencyBar.h"
#include "economy/rewards/RewardView.h"
#include "ui/dialogs/Turn.h"
#include "ui/sound/YmKitchenSoundsManager.h"

Task<> RewardDialog::ShowInTurn(Receipt receipt, RewardOptions options, Task<Ref<RewardDialog>> (*open)(Configure)) {
    if (receipt.Empty()) co_return;
    auto holds = RewardView::HoldBar(receipt);
    Turn turn(Turn::Dialogs);
    co_await RewardView::CacheResource(receipt);
    co_await turn.Comes();

    Ref<RewardDialog> shown = co_await open([&](RewardDialog& dialog) {
        if (options.keepsPrevious) dialog.OptionsShow = YmUIDialogOptionsShow::默认显示;
        dialog.m_View = dialog.GameObject()->Get<RewardView>();
        dialog.m_View->Take(receipt, options);
    });
    turn.ShownBy(shown.Get());
    co_await Until([&] { return !shown; });
    if (auto* bar = CurrencyBar::Instance(); bar && options.SpecialCurrencyType != CurrencyType::NONE)
        bar->Show(options.SpecialCurrencyType);
}

void RewardDialog::OnShowed() {
    YmUIDialog::OnShowed();
    if (!std::exchange(m_Begun, true)) HandOver().Forget();
}

Task<> RewardDialog::HandOver() {
    YmKitchenSoundsManager::Play(Sound::Reward);
    co_await m_View->Run();
    co_await Until([this] { return !Alive() || State() != YmUIDialogState::OnHide; }); // the bar is another dialog's meanwhile
    OnClose();
}

bool RewardDialog::OnEscapePressed() {
    m_View->OnGetButtonClicked();
    return true;
}
