#pragma once
#include "engine/text/TextBox.h"
#include "ui/dialogs/Bound.h"

// Adds a number of each ticked item to the player's stock, or takes it away. The tick boxes are called like their items.
class GM_PropsDebug final : public Component, public Bound {
    COMPONENT(GM_PropsDebug)
public:
    void OnButtonClicked();

    void Awake() override;

private:
    Child<Node> m_Toggles{this, "GameObject"}, _toggle_109141{this, "GameObject/109141"};
    Child<TextBox> m_Count{this, "InputField"};
    Tap m_OnAdd{this, "Button_01", &GM_PropsDebug::OnButtonClicked};
};
