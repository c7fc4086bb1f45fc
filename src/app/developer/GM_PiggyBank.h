/*
 * Declares three buttons with fixed amounts that share one static Add.
 */
#pragma once
#include "ui/dialogs/Bound.h"

// Drops diamonds into the piggy bank.
class GM_PiggyBank final : public Component, public Bound {
    COMPONENT(GM_PiggyBank)
public:
    void Add10Diamond() { Add(10); }
    void Add100Diamond() { Add(100); }
    void Add500Diamond() { Add(500); }

    void Awake() override;

private:
    // Each Tap joins a child's name to a method without parameters, hence one method per amount.
    Tap m_On10{this, "add_10", &GM_PiggyBank::Add10Diamond};
    Tap m_On100{this, "add_100", &GM_PiggyBank::Add100Diamond};
    Tap m_On500{this, "add_500", &GM_PiggyBank::Add500Diamond};

    static void Add(int diamonds);
};
