#pragma once
#include "engine/scene/Component.h"
#include "level/kitchen/Ym_FightTouchGameObject.h"

class Ym_Food;
class Ym_MonoFood;

// What the player taps of a food.
class Ym_MonoFoodItemTouch final : public Ym_FightTouchGameObject {
    COMPONENT(Ym_MonoFoodItemTouch)
};

// The root of a food's look. It takes taps where it has a touch beside it.
class Ym_MonoFoodItemRenderer final : public Component {
    COMPONENT(Ym_MonoFoodItemRenderer)
public:
    struct Variant { // for the slot with this order
        int Index = 0;
        Ref<Node> gameObject;
        void Describe(Fields& f);
    };
    std::vector<Variant> RCfgList;

    void Describe(Fields& f) override;
    void Init(Ym_MonoFood& owner);

private:
    Ref<Ym_MonoFood> m_MonoFood;
    void OnTouchDown();
    void OnTriggerFoodDiscard();
};

// One part of a dish: shows the look of a food.
class Ym_MonoFoodItem final : public Component {
    COMPONENT(Ym_MonoFoodItem)
public:
    int Id = 0;
    std::string ex; // a special look
    void Describe(Fields& f) override;
    void Init(Ym_MonoFood& owner);
};

// The view of a food in a slot.
class Ym_MonoFood final : public Component {
    COMPONENT(Ym_MonoFood)
public:
    int Id = 0;
    bool Stackable = false; // more of the same food pile up on it
    int StackCount = 1;
    Ym_Food* m_Food = nullptr;

    void Describe(Fields& f) override;
    void Init(const std::vector<int>& sides); // shows only these parts; all, without a list
    void Show(int count, const std::vector<int>& sides, bool pop, bool effect);
    void PlayEffect(std::string_view name);
    void AddEffect(const std::string& name); // its own, for as long as it lies here
    std::span<const int> ShownParts() const { return m_FoodItems; }

private:
    std::vector<int> m_FoodItems; // their foods
};

// A new food drops into its place, and gives way a little.
class Ym_MonoFoodAni final : public Component {
    COMPONENT(Ym_MonoFoodAni)
public:
    void Init();
    void Update() override;

private:
    static constexpr float Lift = 0.75f, Drop = 0.1f, Speed = 3.33f; // it turns about a point below the food
    float m_Tick = 0;
    void Raise(float by);
};
