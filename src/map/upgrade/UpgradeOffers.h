#pragma once
#include "engine/text/Text.h"
#include "ui/dialogs/Bound.h"

// The pack for a new restaurant, which registers itself as Service<NewRestaurantOffer>. Without it its entry is hidden.
class NewRestaurantOffer {
public:
    virtual ~NewRestaurantOffer() = default;
    virtual std::optional<std::int64_t> SecondsLeft() = 0; // none while it isn't offered, and once it is bought
    virtual void Open() = 0;
};

// A small entry beside the upgrade popup that looks by itself, now and then, whether it has something to offer.
class UpgradeOffer : public Component, public Bound {
public:
    void Awake() override { Bind(*GetNode()); }
    void OnEnable() override { m_TimeUpdateTick = Refresh(); }
    void Update() override;

protected:
    virtual float Refresh() = 0; // gives the seconds until the next time

private:
    float m_TimeUpdateTick = 0;
};

class Ym_Popup_UpgradeFloatNewRestaurant final : public UpgradeOffer {
    COMPONENT(Ym_Popup_UpgradeFloatNewRestaurant)
    Child<Node> m_Button{this, "Btn"};
    Child<Text> m_CountDown{this, "Btn/time"};
    Tap m_OnTap{this, "Btn", &Ym_Popup_UpgradeFloatNewRestaurant::Open};

    float Refresh() override;
    void Open();
};

class Ym_Popup_UpgradeFreeCoinFloatItem final : public UpgradeOffer {
    COMPONENT(Ym_Popup_UpgradeFreeCoinFloatItem)
    Child<Node> m_Button{this, "Node"};
    Tap m_OnTap{this, "Node", &Ym_Popup_UpgradeFreeCoinFloatItem::Open};

    float Refresh() override;
    void Open();
};
