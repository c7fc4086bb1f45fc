#pragma once
#include "foundation/core/YmSingleton.h"

struct CF2_1;
class Ym_FightConfig;

// Which kitchen and which level row the season plays next.
class Ym_SeasonFightManager final : public YmSingleton<Ym_SeasonFightManager> {
public:
    static constexpr int FightWorld = 902;

    int FightKitchen() const;         // the theme's, or the next that is listed
    void SetUserKitchen(int kitchen); // for developers: this one from now on, if it is listed

    // A normal level has the row of its number. Each endless one is drawn anew, among the rows whose ids lie beyond those.
    static const CF2_1* GetLevelConfig(Ym_FightConfig& tables);

private:
    int FightKitchenDebug = 0; // none

    static const CF2_1* RandomLevelConfig(Ym_FightConfig& tables);
};
