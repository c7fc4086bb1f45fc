#pragma once
#include "level/rules/Ym_FightActData.h"

#include <string_view>
#include <vector>

class Node;
class Ym_Customer;
class Ym_FightOrder;
class Ym_MonoCustomer;
class Ym_MonoFood;

// All that the rules ask of the level's scene. What it shows decides nothing, and nobody waits for it.
class LevelStage {
public:
    virtual Ym_MonoCustomer* MakeCustomer(Ym_Customer& customer) = 0;
    virtual Ym_MonoFood* MakeFood(int foodId, Node& storage, std::vector<int>& sides) = 0; // `sides`: the parts to show; none for all
    virtual Ym_FightOrder* GetOrderByPositionId(int position) const = 0;

    virtual void ShowCredit(const Node& from, int value) = 0;                            // flies to the goal
    virtual void ShowCount(YmEnum_ActCollectType type, int count, const Node* icon) = 0; // of an activity; the icon flies there
    virtual void ShowGift(const Node& item, Ym_FightOrder& order, float seconds) = 0;    // flies to the bubble's heart
    virtual void ShowContinue(int item) = 0;                                             // by which the level goes on
    // In front of what is there; none when there is no such effect.
    virtual Node* PlayEffectOnce(std::string_view name, Node& parent, float seconds) = 0;

protected:
    ~LevelStage() = default;
};
