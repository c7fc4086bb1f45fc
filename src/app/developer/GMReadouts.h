#pragma once
#include "app/developer/GMNode.h"

// Shows the server's time in the text of its node.
class GMDebugNetTime final : public SelfRemoving {
    COMPONENT(GMDebugNetTime)
public:
    void Update() override;

private:
    float tick = 0;
};

// Shows which device this is, in the first text below it.
class GMTextDebugDeviceId final : public Component {
    COMPONENT(GMTextDebugDeviceId)
public:
    void Start() override;
};
