#pragma once
#include "ui/dialogs/Bound.h"
#include "ui/widgets/BalanceBar.h"

// Flies what a win has paid into the bar, whose held numbers count up with each landing.
class WinFlights final : public Component, public Bound {
    COMPONENT(WinFlights)
public:
    // From that picture; `shown` is the bar's number before. Over at once without a bar.
    Task<> Fly(CurrencyType type, Node& icon, int amount, int shown);

private:
    Child<Node> m_Flier{this, "flier"}, m_eff_coin{this, "eff_coin"};

    void Launch(Node& icon, Node& target, float speed, bool trailed, std::function<void()> landed);
};
