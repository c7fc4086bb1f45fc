#include "economy/calendar/LateGifts.h"
#include "economy/sevenday/SevenDayPackPopup.h"
#include "economy/shop/ProductFamily.h"
#include "platform/clock/YmTimeSystem.h"
#include "ui/messages/FloatTips.h"
#include "ui/words/TextId.h"
#include "userdata/saves/AllOrNothing.h"

namespace {

const TextId Restored{9100030};
const AssetKey icon("Assets/Kitchen/UI_Float/Sprites/btn_seven_day_pack.png");

// It is on offer on its row's days. Once bought, its time ends with its seventh day instead.
class SevenDayPackEntry final : public LateGifts, public ProductFamily {
    static SevenDayPackDataManager& Pack() { return SevenDayPackDataManager::Instance(); }
    static Stamp Deadline() { return Stamps::Of(Pack().GetRewardDeadline()); }

    bool Serves(std::string_view name) const override { return name == "SevenDayPack"; }
    Task<> Open(PopupDataConfig& row, bool automatic) override { return PopupBase::Show<SevenDayPackPopup>(row, automatic); }
    std::string PopupKey(const PopupDataConfig& row) const override { return PeripheryKey(row); }
    bool EndsWhenBought(const PopupDataConfig&) const override { return false; }
    IconDot RedDot(const PopupDataConfig&) const override { return {Pack().TodaysReward() != nullptr}; }

    int CountDown(const PopupDataConfig& row) const override {
        if (!Pack().IsPackPurchased() || !row.DatesBegin()) return PopupEntry::CountDown(row);
        return int(std::max<Stamp>(0, Deadline() - *row.DatesBegin()) / Stamps::Hour);
    }

    bool InDateWindow(const PopupDataConfig& row) const override {
        return Pack().IsPackPurchased() ? YmTimeSystem::GetTimeStamp() <= Deadline()
                                        : PopupEntry::InDateWindow(row); // also into the next run
    }

    // A purchase of an earlier run goes with its last day; that of this one ends the row.
    void TurnRound(PopupDataConfig& row) override {
        if (YmTimeSystem::IsNetworkTimeValid() && Stamps::Of(Pack().GetPackPurchaseTime()) > YmTimeSystem::GetTimeStamp() + Stamps::Day)
            Pack().UpdatePackPurchaseTime(); // it was bought by a clock that was ahead
        PayDueGifts();
        const bool over = Pack().IsPackPurchased() && !InDateWindow(row);
        if (over && Stamps::Of(Pack().GetPackPurchaseTime()) < row.DatesBegin().value_or(0))
            AllOrNothing::Write([&] {
                Pack().ResetPackPurchaseStatus();
                row.ResetActivityFinishStatus();
                row.ClearCountDownStartTime();
            });
        PopupEntry::TurnRound(row);
    }

    void PayDueGifts() override { // they were paid for
        if (!Pack().IsPackPurchased() || YmTimeSystem::GetTimeStamp() <= Deadline()) return;
        for (const SevenDayPackRewardData& day : Pack().GetOverdueRewardDatas())
            if (auto paid = Booking::Give("seven-day pack", {.diamonds = day.diamond, .bought = true}, [&] { day.SetAwardObtained(); }))
                PaidLate(*paid);
    }

    bool Sells(const ShopDataConfig& product) const override { return product.product_id_internal == Pack().ProductId; }
    void OnPurchased(const ShopDataConfig&) override { Pack().UpdatePackPurchaseTime(); }
    void ShowRestored(const ShopDataConfig&) override {
        FloatTips::ShowIconTips(Restored(), icon, false);
        if (auto* popup = YmUIDialogManager::GetDialog<SevenDayPackPopup>()) popup->OnDataAssigned();
    }
};
const PopupEntry::Register<SevenDayPackEntry> sevenDayPack;

} // namespace
