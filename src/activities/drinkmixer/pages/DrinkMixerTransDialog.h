#pragma once
#include "engine/motion/Animator.h"
#include "ui/dialogs/BareDialog.h"
#include "ui/widgets/PropsItem.h"

// The end of a run: the bottles that are left turn into unlimited lives, which are saved already.
class DrinkMixerTransDialog final : public BareDialog {
    DIALOG(DrinkMixerTransDialog, "Assets/Kitchen/Act_DrinkMixer/map/Prefab/complete.prefab")
public:
    static Task<> Show(int bottles); // ends when it is closed

    void OnConfig() override;
    void OnShow() override;
    void OnShowed() override;

private:
    int m_Bottles = 0;
    Child<Animator> _animator{this, "Bg/exchange"};
    Child<Text> _countText{this, "Bg/exchange/bottles/count"};
    Child<PropsItem> m_Lives{this, "Bg/exchange/lives"};
    Tap m_OnGet{this, "Bg/btn_get", &DrinkMixerTransDialog::OnCloseBtnClicked};

    void ShowCount(float bottles) { _countText->SetText(fmt::format("×{}", std::lround(bottles))); }
};
