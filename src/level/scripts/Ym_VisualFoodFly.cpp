/*
 * Moves a thrown food along an arc and keeps track of flights at both ends. Step is called by the
 * script row; the throw point and the target only hold references, which turn null when a flight
 * is destroyed.
 */
#include "level/scripts/Ym_VisualFoodFly.h"

#include "engine/core/Random.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"

#include <numbers>

namespace {
void Note(std::vector<Ref<Ym_VisualFoodFly>>& flights, Ym_VisualFoodFly& fly) {
    // Flights that are gone are dropped only here, when a new one comes, so readers must skip null
    // entries.
    std::erase_if(flights, [](auto& other) { return !other; });
    flights.push_back(&fly);
}
} // namespace

void Ym_VisualFoodFly::Init(glm::vec3 fromPos, glm::vec3 toPos, float flyHeight, float flyDuration) {
    startPoint = fromPos, endPoint = toPos;
    height = flyHeight, duration = flyDuration;
    timeElapsed = 0;
    GetNode()->SetWorldPosition(fromPos);
}

bool Ym_VisualFoodFly::Step(float dt) {
    // The tick that arrives still returns true, so the food is seen at its end point before the
    // next call reports the landing. With duration 2 and 1 second elapsed, t and eased are both
    // 0.5: halfway along, lifted by the full height.
    if (timeElapsed >= duration) return false;
    timeElapsed += dt;
    const float t = std::min(1.f, timeElapsed / duration), eased = t * t * (3 - 2 * t);
    const glm::vec2 line = startPoint + (endPoint - startPoint) * eased;
    GetNode()->SetWorldPosition(line + glm::vec2(0, height * std::sin(std::numbers::pi_v<float> * eased)));
    return true;
}

void Ym_VisualDevice_FoodThrowPoint::Init() {
    for (auto& fly : std::exchange(m_FoodFlyList, {}))
        if (fly) fly->GetNode()->Destroy();
}
void Ym_VisualDevice_FoodThrowPoint::AddFlyFood(Ym_VisualFoodFly& fly) { Note(m_FoodFlyList, fly); }

void Ym_VisualFoodFlyTarget::AddFlyFood(Ym_VisualFoodFly& fly) { Note(m_FlyList, fly); }
int Ym_VisualFoodFlyTarget::GetFlyFoodCount() const {
    return int(std::ranges::count_if(m_FlyList, [](auto& fly) { return bool(fly); }));
}

void Ym_VisualFoodItemRandomRenderer::Describe(Fields& f) { f("m_FoodList", &m_FoodList); }

void Ym_VisualFoodItemRandomRenderer::Init() {
    if (m_FoodList.empty()) return;
    const int shown = Random::Shared().Range(0, int(m_FoodList.size()));
    for (int i = 0; i < std::ssize(m_FoodList); ++i)
        if (m_FoodList[i]) m_FoodList[i]->SetActive(i == shown);
}
