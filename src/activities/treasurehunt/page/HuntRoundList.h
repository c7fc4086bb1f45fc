#pragma once
#include "engine/layout/ScrollView.h"
#include "ui/dialogs/Bound.h"

// The rounds of a run from the bottom up, below the mark of the last one. It is as high as they need, or scrolls.
class HuntRoundList final : public Component, public Bound {
    COMPONENT(HuntRoundList)
public:
    void Lay(int rounds);
    void UpdateView(int currentUserRound, bool atOnce);

private:
    int m_Rounds = 0;
    Child<ScrollView> _roundScrollRect{this, "list"};
    Child<Node> m_Content{this, "list/Content"}, m_Pattern{this, "round"}, m_Last{this, "last"};

    static void SetRoundAndUpdateView(Node& row, int round, int currentUserRound);
};
