#include "economy/shop/ShopDataManager.h"
#include "engine/scene/Node.h"
#include "userdata/player/GUserData.h"

// Its node is there only until the ads between levels are gone.
class RemoveAdsNode final : public Component {
    COMPONENT(RemoveAdsNode)

    void Awake() override {
        Own(ShopDataManager::Instance().Delegate.Add([this](auto&&...) { Follow(); }));
        Follow();
    }
    void Follow() { GetNode()->SetActive(!GUserData::Instance().IsInterstitialRemoved()); }
};
