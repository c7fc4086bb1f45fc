// An offer to copy from, which no player meets: entry and popup.
#include "economy/calendar/PopupBase.h"
#include "economy/calendar/PopupManager.h"
#include "economy/icons/DiscountLabel.h"

namespace {

class SampleOfferPopup final : public PopupBase {
    DIALOG(SampleOfferPopup, "Assets/Kitchen/UI_Pub/Prefab/PeripheryPopup/SampleOffer.prefab")

    Child<Text> m_Price{this, "Bg/btn_buy/Text"}, m_Diamonds{this, "Bg/diamonds/Text"};
    Child<DiscountLabel> m_Discount{this, "Bg/discount/txt"};
    Tap m_OnBuy{this, "Bg/btn_buy", &SampleOfferPopup::OnBuy};

    void OnDataAssigned() override {
        if (!RefShopDataConfig) return Destroy(); // nothing to sell: it doesn't open
        m_Price->SetText(RefShopDataConfig->priceText);
        m_Diamonds->SetText(std::to_string(RefShopDataConfig->goods.diamonds));
        m_Discount->SetDiscount(RefShopDataConfig->discount);
    }
    Task<> OnBuy() {
        return Buy({.id = RefShopDataConfig->id, .marks = [row = Config] { row->SetActivityFinished(); }});
    }
    void OnPayResult(int product, const std::optional<Receipt>& receipt) override;
};

// Serves a family: "SampleOffer_2" wears the templates of "SampleOffer". "SampleOffer_Picnic" lives by the picnic's time.
class SampleOffer final : public PopupEntry {
public:
    PopupDataConfig* m_Cancelled = nullptr; // is offered once more, at the end of the next queue

private:
    static PopupDataConfig* Picnic(const PopupDataConfig& row) {
        return row.resourceName.ends_with("_Picnic") ? PopupManager::Instance().GetPopupDataConfigByResourceName("Sample") : nullptr;
    }
    static std::string Shared(std::string key) { return key.replace(key.rfind('/') + 1, key.npos, "SampleOffer.prefab"); }

    bool Serves(std::string_view name) const override { return name.starts_with("SampleOffer"); }
    Task<> Open(PopupDataConfig& row, bool automatic) override {
        m_Cancelled = nullptr;
        return PopupBase::Show<SampleOfferPopup>(row, automatic);
    }
    std::string PopupKey(const PopupDataConfig& row) const override {
        return row.resourceName == "SampleOfferLost" ? PeripheryKey(row) : Shared(PeripheryKey(row));
    }
    std::string IconKey(const PopupDataConfig& row) const override { return Shared(PopupEntry::IconKey(row)); }

    int CountDown(const PopupDataConfig& row) const override { return Picnic(row) ? Picnic(row)->CountDown() : PopupEntry::CountDown(row); }
    Stamp CountDownStart(const PopupDataConfig& row) const override {
        return Picnic(row) ? Picnic(row)->GetCountDownStartTime() : PopupEntry::CountDownStart(row);
    }
    Stamp LeftTime(const PopupDataConfig& row) const override {
        return Picnic(row) ? Picnic(row)->GetLeftCountDownTime() : PopupEntry::LeftTime(row);
    }
    bool InDateWindow(const PopupDataConfig& row) const override {
        return Picnic(row) ? Picnic(row)->IsActivityInAvailableDate() : PopupEntry::InDateWindow(row);
    }
    bool IsAvailable(const PopupDataConfig& row, bool countsLevels) const override {
        return (!Picnic(row) || Picnic(row)->IsAvailable()) && PopupEntry::IsAvailable(row, countsLevels);
    }

    // Its product is sold elsewhere too, so only a purchase from its own popup ends it, and that for good.
    bool EndsWhenBought(const PopupDataConfig&) const override { return false; }
    bool StaysFinished(const PopupDataConfig&) const override { return true; }
    bool IsListed(const PopupDataConfig& row) const override {
        return Service<Store>::Get() && Service<Store>::Get()->FindByProductId(row.ref_product_id);
    }
    bool PopsUpLast(const PopupDataConfig& row) const override { return m_Cancelled == &row; }
    void Forget() override { m_Cancelled = nullptr; }
};
const PopupEntry::Register<SampleOffer> sampleOffer;

void SampleOfferPopup::OnPayResult(int product, const std::optional<Receipt>& receipt) {
    PopupBase::OnPayResult(product, receipt);
    if (receipt) PopupEntry::RebuildIcons();
    else PopupEntry::Get<SampleOffer>().m_Cancelled = Config;
}

} // namespace
