#pragma once
#include "economy/calendar/PopupBase.h"
#include "economy/icons/DiscountLabel.h"
#include "economy/sevenday/SevenDayPackDataManager.h"
#include "engine/text/Text.h"
#include "ui/dialogs/Entrance.h"
#include "ui/words/YmUILangText.h"

// Diamond Week's seven days. It sells the pack, pays today's share, and a missed one after a video.
class SevenDayPackPopup final : public PopupBase {
    DIALOG(SevenDayPackPopup, "Assets/Kitchen/UI_Pub/Prefab/PeripheryPopup/SevenDayPack.prefab")
public:
    void OnDataAssigned() override;

private:
    int _timerId = 0;
    bool _bTrackZraEvent = true; // analytics haven't heard of the video button yet

    Child<Animator> _animator{this, ""};
    Child<Node> _dayContainer{this, "Bg/days"}, m_Seal{this, "Bg/discount"};
    Child<Node> _btnPurchase{this, "Bg/buttons/btn_purchase"}, _btnGet{this, "Bg/buttons/btn_get"}, _btnAd{this, "Bg/buttons/btn_ad"};
    Child<Text> _priceText{this, "Bg/buttons/btn_purchase/price/num"}, _timeLabel{this, "Bg/time/time_text"};
    Child<YmUILangText> _descriptionText{this, "Bg/description"};
    Child<DiscountLabel> _discountText{this, "Bg/discount/txt"};
    Tap m_OnPurchase{this, "Bg/buttons/btn_purchase", &SevenDayPackPopup::OnPurchaseBtnClicked};
    Tap m_OnGet{this, "Bg/buttons/btn_get", &SevenDayPackPopup::OnGetBtnClicked};
    Tap m_OnAd{this, "Bg/buttons/btn_ad", &SevenDayPackPopup::OnBtnAdClicked};

    void OnConfig() override;
    void OnAnimationIn() override { PlayEntrance(this, *_animator, "SevenDayPack_in").Forget(); }
    Node& Day(const SevenDayPackRewardData& reward) const;
    void UpdateView();
    void UpdateTime();

    void OnPurchaseBtnClicked();
    void OnPayResult(int, const std::optional<Receipt>& receipt) override;
    void OnGetBtnClicked();
    void OnBtnAdClicked();
    Task<> ShowCollectionAnimation(SevenDayPackRewardData reward, Receipt receipt);
};
