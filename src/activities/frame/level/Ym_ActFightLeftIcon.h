#pragma once
#include "engine/scene/Component.h"
#include "level/control/LevelStart.h"

// The column of icons on the popup before a level: three at most, by the rows' `pt`.
class Ym_ActFightLeftIcon final : public Component {
    COMPONENT(Ym_ActFightLeftIcon)
public:
    Task<> Init(YmUIDialog& popup, LevelStart start); // in place of those it has

private:
    int m_Filling = 0; // a later call takes over
};
