#pragma once
#include "activities/frame/EventTimer.h"
#include "economy/calendar/PopupBase.h"

// Sells the golden track. As the phase pack its template has a strip, for the golden cards that are reached already.
class GoldenTicketPackPopup final : public PopupBase {
    DIALOG(GoldenTicketPackPopup, "Assets/Kitchen/Act_GoldenTicket/map/Prefab/1001/GoldenTicketPack.prefab",
           "Assets/Kitchen/Act_GoldenTicket/map/Prefab/1001/GoldenTicketPhasePack.prefab")
public:
    // Both end when the player is through, also with the thanks for a purchase.
    static Task<> ShowMainPack(std::string page, bool automatic = false); // page: where it was offered, for analytics
    static Task<> ShowPhasePack();

private:
    std::string _fromPage;

    Child<EventTimer> m_Timer{this, "Bg/timeLimited"};
    Child<Text> _priceText{this, "Bg/btn_price/price/num"};
    Child<Node> m_Avatar{this, "Bg/hero/avatar"}, m_Gift{this, "Bg/hero/gift"}; // as the last golden card
    Child<Node> _awardContent{this, "Bg/ScrollView/Viewport/Content", MayMiss}, _awardItemPrefab{this, "RewardItem", MayMiss};
    Tap m_OnBuy{this, "Bg/btn_price", &GoldenTicketPackPopup::OnBuyBtnClicked};

    static Task<> Offer(std::string_view rowName, std::string page, bool automatic);
    void OnDataAssigned() override;
    Task<> OnBuyBtnClicked() { return Buy({.id = RefShopDataConfig ? RefShopDataConfig->id : 0, .page = _fromPage}); }
    void OnPayResult(int product, const std::optional<Receipt>& receipt) override;
};
