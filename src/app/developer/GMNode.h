#pragma once
#include "engine/scene/Node.h"

// A developer's tool that no player shall see: its node goes as soon as it starts.
class SelfRemoving : public Component {
public:
    void Start() override { GetNode()->Destroy(); }
};

class GMNode final : public SelfRemoving {
    COMPONENT(GMNode)
public:
    Ref<Node> m_GMMenuGameObject;
    void Describe(Fields& f) override;
};

class Ym_GM_Node final : public SelfRemoving {
    COMPONENT(Ym_GM_Node)
public:
    void UpdateStatus(); // active while both the build and the player may see the tools
};

class GMButton_EnableOneKeyPurchase final : public SelfRemoving {
    COMPONENT(GMButton_EnableOneKeyPurchase)
};

class GM_CurrencyDebug final : public SelfRemoving {
    COMPONENT(GM_CurrencyDebug)
};

class Ym_TimeSystemDebug final : public SelfRemoving {
    COMPONENT(Ym_TimeSystemDebug)
};
