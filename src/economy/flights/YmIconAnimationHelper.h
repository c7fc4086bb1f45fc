#pragma once
#include "engine/scene/Component.h"

#include <glm/vec3.hpp>

class Picture;

// Marks the icon to which the score of daily tasks flies.
class DailyTaskScoreIcon final : public Component {
    COMPONENT(DailyTaskScoreIcon)
};

// Icons fly from where a reward was shown to where it is kept, and release the counter that BarHolds froze. Places are
// in the world, as the interface's camera sees it. `complete` comes once, even without template, target or bar.
class YmIconAnimationHelper {
public:
    using Done = std::function<void()>;

    // Ten at most. They complete at the last landing but one.
    static void ShowCoinFlyAnimation(Picture* coin, glm::vec3 from, int count, Done complete = {}, float scale = 1);
    static void ShowDiamondFlyAnimation(glm::vec3 from, int count, Done complete = {}, float scale = 1);
    static void ShowDailyTaskScoreFlyAnimation(glm::vec3 from, int count, Done complete = {}, float scale = 1);

    static void ShowStarFlyAnimation(glm::vec3 from, Node* parent, Done complete = {}, float scale = 1);
    // Into the bar's bag, or to its lives.
    static void ShowPropsFlyAnimation(Picture* icon, glm::vec3 from, bool isThew, Done complete = {}, float scale = 1);
    // Rises and fades where it is.
    static void ShowTimePropsFlyAnimation(Picture* icon, bool isInfinite, glm::vec3 from, Done complete = {}, float scale = 1);
    // On the map, in its own world.
    static void ShowKeyFlyAnimation(Node* parent, glm::vec3 from, glm::vec3 to, float targetScale, Done complete = {});

    static glm::vec3 RandomBezierControlpoint(glm::vec3 from, glm::vec3 to);
    static glm::vec3 SeenAt(const Node& node); // a node of any camera, as a place for these flights
    static float SeenScale(const Node& node);  // its scale in that world
};
