#pragma once
#include "economy/calendar/PopupBase.h"
#include "economy/offers/PackView.h"
#include "economy/rewards/CommonRewardDialog.h"

// The popup of any pack. It fills each <offer-card> of its template, counts down in "Bg/time" where that is there, sells,
// shows the goods, and goes once nothing is left to sell. A pack's own class says only what differs, which may be nothing:
//     class CakePackPopup final : public OfferPopup { DIALOG(CakePackPopup, "Assets/…/CakePack.prefab") };
class OfferPopup : public PopupBase {
public:
    void OnStart() override;
    void OnVisiable() override { UpdateView(); }

protected:
    virtual const ShopDataConfig* ProductOf(PackView& card); // the one that the card names, else the row's
    virtual std::optional<std::int64_t> SecondsLeft();       // of its row; none: it doesn't count down
    virtual std::string Page() const { return "PopupBase"; } // for analytics
    virtual bool SellsMore();                                // after a purchase: another card's product isn't bought
    virtual Task<> ShowBought(Receipt receipt) { return CommonRewardDialog::ShowReward(receipt, {.autoCollection = true}); }

    void OnDataAssigned() override;
    void OnPayResult(int product, const std::optional<Receipt>& receipt) override;
    void UpdateView();

private:
    int timerId = 0, m_Bought = 0;
    Child<Node> m_Time{this, "Bg/time", MayMiss};
    Child<Text> timeLabel{this, "Bg/time/time_text", MayMiss};

    std::vector<PackView*> Cards() const;
    void UpdateTime();
    void OnLateDelivery(int product);
};
