#pragma once
#include "foundation/core/YmSingleton.h"

#include <map>
#include <string>
#include <vector>

struct LevelStart;

// Boosters that were won by a video, each for the first seconds of one level's next start. They aren't saved.
class Ym_FightUserData final : public SingleTon<Ym_FightUserData> {
public:
    void AddUserFightLevelItem(const LevelStart& level, int item) { UserFightLevelItems[GetKey(level)].push_back(item); }
    std::vector<int> TakeUserFightLevelBufItems(const LevelStart& level);
    std::vector<int> GetLevelBufItems(const LevelStart& level) const; // with the player's own timed ones, where they count
    bool CanShowBufItemAdButton(const LevelStart& level) const { return !Candidates(level).empty(); }
    int OnRandomItem(const LevelStart& level) const; // one that it lacks; 0 when it has all
    static int RandomItemBeforeShuffle();
    static int GetItemIconId(int item); // 0: no booster

private:
    std::map<std::string, std::vector<int>> UserFightLevelItems;

    static std::string GetKey(const LevelStart& level);
    std::vector<int> Candidates(const LevelStart& level) const;
};
