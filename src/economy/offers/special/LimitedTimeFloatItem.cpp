#include "economy/icons/FloatItem.h"
#include "economy/offers/special/SpecialOffer.h"

namespace {

// The special offer's icon counts down by the offer, not by its row.
class LimitedTimeFloatItem final : public FloatItem {
    COMPONENT(LimitedTimeFloatItem)
    Child<Node> _txtImage_CN{this, "txt_cn"}, _txtImage_EN{this, "txt_en"};

    void UpdateItem(PopupDataConfig& config) override {
        auto offer = PopupEntry::Get<SpecialOffer>().Current();
        if (!offer) return GetNode()->Destroy();
        FloatItem::UpdateItem(config);
        OpenCountdown(offer->SecondsLeft());
        _txtImage_CN->SetActive(YmGameConfigManager::Instance().IsChannelCN());
        _txtImage_EN->SetActive(!_txtImage_CN->ActiveSelf());
    }
};

} // namespace
