#pragma once
#include "engine/scene/Component.h"

#include <glm/vec3.hpp>

class Picture;

// Marks the icon to which the score of daily tasks flies.
class DailyTaskScoreIcon final : public Component {
    COMPONENT(DailyTaskScoreIcon)
};

// Icons fly from where a reward was shown to where it is kept, and release the counter that BarHolds froze. Places are
// in the world, as the interface's camera sees it. Each ends even without template, target or bar.
class YmIconAnimationHelper {
public:
    // Ten at most. They end at the last landing but one.
    static Task<> ShowCoinFlyAnimation(Picture* coin, glm::vec3 from, int count, float scale = 1);
    static Task<> ShowDiamondFlyAnimation(glm::vec3 from, int count, float scale = 1);
    static Task<> ShowDailyTaskScoreFlyAnimation(glm::vec3 from, int count, float scale = 1);

    static Task<> ShowStarFlyAnimation(glm::vec3 from, Node* parent, float scale = 1);
    // Into the bar's bag, or to its lives.
    static Task<> ShowPropsFlyAnimation(Picture* icon, glm::vec3 from, bool isThew, float scale = 1);
    // Rises and fades where it is.
    static Task<> ShowTimePropsFlyAnimation(Picture* icon, bool isInfinite, glm::vec3 from, float scale = 1);
    // On the map, in its own world.
    static Task<> ShowKeyFlyAnimation(Ref<Node> parent, glm::vec3 from, glm::vec3 to, float targetScale);

    static glm::vec3 RandomBezierControlpoint(glm::vec3 from, glm::vec3 to);
    static glm::vec3 SeenAt(const Node& node); // a node of any camera, as a place for these flights
    static float SeenScale(const Node& node);  // its scale in that world
};
