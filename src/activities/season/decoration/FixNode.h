#pragma once
#include "activities/season/decoration/DecorationConfig.h"
#include "activities/season/decoration/KitchenTouchedProp.h"
#include "ui/dialogs/Bound.h"

// The sign over a spot, with the price of its next fix: green when the stars are enough, else brown. The kit's <fix-sign>.
class FixNode final : public Component, public Bound {
    COMPONENT(FixNode)
public:
    using Commit = std::function<void(const DecorationConfig&)>;

    void SetData(const DecorationConfig& cfg, int unseenStars, Commit touchedCallback); // those don't colour it yet
    void Awake() override;

private:
    const DecorationConfig* _cfg = nullptr;
    int m_UnseenStars = 0;
    Commit _itemClickCallback;
    Child<KitchenTouchedProp> _touchNode{this, ""};
    Child<Node> _bgGreen{this, "bg_green"}, _bgBrown{this, "bg_brown"}, _text{this, "number"};

    bool Affordable() const;
    void UpdateView();
    void OnStarStatusChanged() { UpdateView(); }
    void OnItemTouched();
};
