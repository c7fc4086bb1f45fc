#pragma once
#include "engine/scene/Component.h"

#include <glm/vec3.hpp>

class Ym_DeviceTool;

// A thrown food on its arc. The script row that threw it moves it, tick by tick.
class Ym_VisualFoodFly final : public Component {
    COMPONENT(Ym_VisualFoodFly)
public:
    int FoodId = 0;                // what it will be
    Ym_DeviceTool* Slot = nullptr; // and where

    void Init(glm::vec3 fromPos, glm::vec3 toPos, float flyHeight, float flyDuration);
    bool Step(float dt); // false once it has landed: a tick after it arrived

private:
    float height = 1, duration = 2, timeElapsed = 0;
    glm::vec3 startPoint{0}, endPoint{0};
};

// In a device's look: where thrown foods start.
class Ym_VisualDevice_FoodThrowPoint final : public Component {
    COMPONENT(Ym_VisualDevice_FoodThrowPoint)
public:
    void Init(); // what still flies from here is gone
    void AddFlyFood(Ym_VisualFoodFly& fly);

private:
    std::vector<Ref<Ym_VisualFoodFly>> m_FoodFlyList;
};

// In a slot's look: where they come down.
class Ym_VisualFoodFlyTarget final : public Component {
    COMPONENT(Ym_VisualFoodFlyTarget)
public:
    void AddFlyFood(Ym_VisualFoodFly& fly);
    int GetFlyFoodCount() const; // those on their way

private:
    std::vector<Ref<Ym_VisualFoodFly>> m_FlyList;
};

// In a flying food: shows one of several looks.
class Ym_VisualFoodItemRandomRenderer final : public Component {
    COMPONENT(Ym_VisualFoodItemRandomRenderer)
public:
    std::vector<Ref<Node>> m_FoodList;

    void Describe(Fields& f) override;
    void Init();
};
