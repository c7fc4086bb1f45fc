#pragma once
#include "activities/frame/level/Ym_ActFightDrop.h"

// The column of tags beside a popup of the blue level: two at most, by the rows' `pw`.
class Ym_ActFightDropContainer final : public Component {
    COMPONENT(Ym_ActFightDropContainer)
public:
    void Show(Ym_ActFightDropEntryType entryType, const LevelStart& start); // in place of those it has

private:
    int m_Filling = 0; // a later call takes over

    Task<> Fill(Ym_ActFightDropEntryType entryType, std::vector<PopupDataConfig*> rows);
    Task<Ref<Ym_ActFightDrop>> Prepare(Node& node, PopupDataConfig& row, Ym_ActFightDropEntryType entryType);
};
