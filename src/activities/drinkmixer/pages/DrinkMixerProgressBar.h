#pragma once
#include "engine/scene/Node.h"

// A light for each level that is passed, in the order of its children.
class DrinkMixerProgressBar final : public Component {
    COMPONENT(DrinkMixerProgressBar)
public:
    void UpdateProgress(int currentLevel) {
        int level = 0;
        for (auto& light : GetNode()->Children()) light->SetActive(++level < currentLevel);
    }
};
