#pragma once
#include "engine/scene/Component.h"

// Lies on whatever covers a map: while one is active, no map is dragged or zoomed.
class YmCanvasEvent final : public Component {
    COMPONENT(YmCanvasEvent)
public:
    bool m_IsUIOverride = false; // the pointer is over the interface

    static bool AnyActive();

    void OnEnable() override;
    void OnDisable() override { m_Counted.End(); }
    void Update() override;

private:
    Subscription m_Counted;
};
