#pragma once
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "levelflow/results/Ym_FightHelper.h"
#include "ui/dialogs/Bound.h"
#include "ui/widgets/YmTweenProgressBar.h"

// The piggy bank beside a win: it comes in, and the diamonds that were put into it drop through its slot.
class Ym_WinPiggy final : public Component, public Bound {
    COMPONENT(Ym_WinPiggy)
public:
    Task<> CheckAndPlayPiggyBank(std::optional<PiggyDeposit> deposit); // without one it stays away
    void OnPiggyOut();

private:
    PiggyDeposit m_Deposit;
    int m_Shown = 0;
    Child<Animator> m_Animator{this, ""};
    Child<Node> m_DiamondParent{this, "pig_pot/Diamond"}, m_DiamondAniPrefab{this, "pig_pot/DiamondAniPrefab"};
    Child<Node> m_NormalObj{this, "pop/normal"}, m_FullObj{this, "pop/full"};
    Child<Text> m_Text{this, "pop/normal/Text"};
    Child<YmTweenProgressBar> m_Bar{this, "pop/bar/inside"};

    void ShowCount(int count);
    Task<> DropJewel();
};
