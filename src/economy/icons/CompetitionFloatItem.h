#pragma once
#include "economy/icons/Competition.h"
#include "economy/icons/RemotePackFloatItem.h"

// The icon of a race: the player's rank, and time, "Start" or "Finished". It opens also after the end. Its entry is a Competition.
class CompetitionFloatItem : public RemotePackFloatItem {
    COMPONENT(CompetitionFloatItem)
public:
    int cursor = 0; // seconds after which it looks at the standing again; 0: only when it is told

    void UpdateItem(PopupDataConfig& config) override;
    void UpdateItemView() override;
    void OnButtonClicked() override;
    void Describe(Fields& f) override { RemotePackFloatItem::Describe(f), f("refresh", &cursor); }

protected:
    Competition* m_Competition = nullptr;

    void OnTimerUpdate() override;

private:
    int dt = 0;
    Child<Node> _phaseNode{this, "bg/phase"};
    Child<Text> _phaseText{this, "bg/phase/Text"};
};
