#include "activities/drinkmixer/pages/DrinkMixerTransDialog.h"

#include "activities/drinkmixer/board/MixerSounds.h"
#include "activities/drinkmixer/DrinkMixerManager.h"
#include "economy/calendar/PopupBase.h"
#include "engine/motion/Tween.h"

Task<> DrinkMixerTransDialog::Show(int bottles) {
    auto fill = [&](DrinkMixerTransDialog& dialog) { dialog.m_Bottles = bottles; };
    co_await PopupBase::Through(co_await YmUIDialogManager::ShowDialog<DrinkMixerTransDialog>(fill));
}

void DrinkMixerTransDialog::OnConfig() {
    YmUIDialog::OnConfig();
    OptionsShow = YmUIDialogOptionsShow::默认显示;
}

void DrinkMixerTransDialog::OnShow() {
    BareDialog::OnShow();
    ShowCount(float(m_Bottles));
    m_Lives->UpdateItem(int(Reward::UnlimitedLives), DrinkMixerManager::MinutesForLeftovers).Forget();
    _animator->Play(m_Bottles > 0 ? "complete_trans_in" : "complete_in");
}

void DrinkMixerTransDialog::OnShowed() {
    YmUIDialog::OnShowed();
    if (m_Bottles < 1) return;
    auto count = [this](float bottles) { ShowCount(bottles); };
    Tween::Value(*this, float(std::exchange(m_Bottles, 0)), 0.f, 0.7f, count, Ease::InOutQuart).Then([this] {
        YmKitchenSoundsManager::Play(MixerSounds::Exchanged);
        _animator->Play("complete_trans");
    });
}
