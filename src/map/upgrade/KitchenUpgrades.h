#pragma once
#include "config/kitchen/Ym_FightConfig.h"

// The upgrades of one kitchen, as far as the player has come: their stars, prices and the one that is advised.
class KitchenUpgrades {
public:
    static constexpr int MostStars = 3;
    static constexpr int AllLevels = 999; // of a kitchen that the player has left behind

    Ym_FightConfig& KitchenData;
    const int Level; // the player's, in this kitchen

    explicit KitchenUpgrades(Ym_FightConfig& kitchen);

    std::vector<const CF6*> Rows() const;          // the unlocked ones first
    int StoredStar(int upgrade) const;             // 0 until it is first raised
    int Star(const CF6& row) const;                // 0: locked
    std::optional<int> Cost(const CF6& row) const; // of its next star; none when it is locked or has them all
    int GetRecommendId() const;                    // 0: none
    int UnlockLevel(const CF6& row) const;         // as the map numbers it

    void SetStar(const CF6& row, int star) const; // with its devices and foods, which sparkle in the next level
    void CheckKitchenUpgrade() const;             // saves whether all have all their stars
};
