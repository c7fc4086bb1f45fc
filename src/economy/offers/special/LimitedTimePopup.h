#pragma once
#include "economy/offers/OfferPopup.h"
#include "economy/offers/strategy/YmGiftManagerSDK.h"

// The grounds that a special offer chooses from, and what it shows instead of diamonds where it holds none.
class LimitedTimeBgImage final : public Component {
    COMPONENT(LimitedTimeBgImage)
public:
    std::vector<Ref<Picture>> Images;
    Ref<Picture> Lives;
    void Describe(Fields& f) override { f("images", &Images), f("lives", &Lives); }
};

// The special offer that ran when it opened.
class LimitedTimePopup final : public OfferPopup {
    DIALOG(LimitedTimePopup, "Assets/Kitchen/UI_Pub/Prefab/PeripheryPopup/LimitedTime.prefab")
public:
    std::optional<DGift> currentGift; // none in a preview, which has no time
    const ShopDataConfig* currentShopDataConfig = nullptr;

    static Task<> ShowPopup(const ShopDataConfig* displayData = nullptr); // the one that runs, or a preview of this product

private:
    Child<Image> bgImage{this, "Bg/ground"}, m_Hero{this, "Bg/hero/picture"};
    Child<LimitedTimeBgImage> bgImages{this, ""};

    void OnDataAssigned() override;
    const ShopDataConfig* ProductOf(PackView&) override { return currentShopDataConfig; }
    std::optional<std::int64_t> SecondsLeft() override;
};
