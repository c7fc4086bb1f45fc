#pragma once
#include "economy/calendar/PopupBase.h"
#include "economy/icons/DiscountLabel.h"
#include "engine/text/Text.h"
#include "ui/messages/CommonIntroduceTips.h"
#include "ui/widgets/YmProgressBarImage.h"
#include "ui/words/YmUILangText.h"

// The jar, how far it has come, and its price once it can be bought.
class PiggyBankDialog final : public PopupBase {
    DIALOG(PiggyBankDialog, "Assets/Kitchen/Act_PiggyBank/map/Prefab/PiggyBank.prefab")
public:
    void UpdateView();

private:
    Child<Animator> _animator{this, ""};
    Child<Node> _btnBuy{this, "Bg/btn_buy"}, _btnPlay{this, "Bg/btn_play"}, _discountNode{this, "Bg/discount"};
    Child<Node> _diamondNumTips{this, "Bg/jar/saved"}, _fullTips{this, "Bg/jar/full"};
    Child<Node> _diamondDecoFront{this, "Bg/pig/front"}, _diamondDecoBehind{this, "Bg/pig/behind"};
    Child<Text> _timeLabel{this, "Bg/time/time_text"}, _diamondCount{this, "Bg/jar/stored/num"}, _priceText{this, "Bg/btn_buy/price/num"};
    Child<Text> aim_min{this, "Bg/jar/bar/aim_min/Text"}, aim_max{this, "Bg/jar/bar/aim_max/Text"};
    Child<YmUILangText> _targetTipsText{this, "Bg/target"};
    Child<DiscountLabel> _discountText{this, "Bg/discount/txt"};
    Child<YmProgressBarImage> _progressBar{this, "Bg/jar/bar/fill"};
    Tap m_OnBuy{this, "Bg/btn_buy", &PiggyBankDialog::OnBuyBtnClicked};
    Tap m_OnPlay{this, "Bg/btn_play", &PiggyBankDialog::OpenActivityLevelPopup};
    Tap m_OnTips{this, "Bg/btn_tips", &PiggyBankDialog::OnTipsBtnClicked};

    void OnConfig() override;
    void OnDataAssigned() override;
    void OnAnimationIn() override { ComeIn().Forget(); }
    Task<> ComeIn();
    void UpdateProgress(int stored);
    void OnBuyBtnClicked();
    void OnTipsBtnClicked();
};

// Explains the jar, by itself only once. It collects from then on.
class PiggyBankTips final : public CommonIntroduceTips {
    DIALOG(PiggyBankTips, "Assets/Kitchen/Act_PiggyBank/map/Prefab/popup_pig_tips.prefab")
public:
    static bool NeedShowTips();
    static void ShowTips(bool isAutoAction);
};
