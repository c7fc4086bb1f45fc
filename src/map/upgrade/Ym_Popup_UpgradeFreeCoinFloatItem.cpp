#include "economy/services/Adverts.h"
#include "engine/frame/Time.h"
#include "ui/dialogs/Bound.h"

namespace {

// The entry of the free coins beside the upgrade popup. It looks by itself whether a video is there.
class Ym_Popup_UpgradeFreeCoinFloatItem final : public Component, public Bound {
    COMPONENT(Ym_Popup_UpgradeFreeCoinFloatItem)
    static constexpr float SecondsBetweenLooks = 0.5f;

    float m_TimeUpdateTick = 0;
    Child<Node> m_Button{this, "Node"};
    Tap m_OnTap{this, "Node", &Ym_Popup_UpgradeFreeCoinFloatItem::Open};

public:
    void Awake() override { Bind(*GetNode()); }
    void OnEnable() override { Refresh(); }
    void Update() override {
        if ((m_TimeUpdateTick -= Time::Delta()) <= 0) Refresh();
    }

private:
    void Refresh() {
        auto* adverts = Service<Adverts>::Get();
        m_Button->SetActive(adverts && adverts->CanShowFreeCoinIcon());
        m_TimeUpdateTick = SecondsBetweenLooks;
    }

    void Open() {
        if (auto* adverts = Service<Adverts>::Get()) adverts->OpenFreeCoins().Forget();
    }
};

} // namespace
