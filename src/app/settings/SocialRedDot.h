#pragma once
#include "engine/scene/Component.h"

// Leads to the social page while a gift waits there, until the player has looked.
class SocialRedDot final : public Component {
    COMPONENT(SocialRedDot)
public:
    void UpdateView();
    void Awake() override { UpdateView(); }
};
