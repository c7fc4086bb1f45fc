#pragma once
#include "engine/input/Events.h"

// Takes presses and clicks on its node and its children, so that nobody above gets them.
class YmSpriteTouch final : public Component,
                            public PointerDownHandler,
                            public PointerUpHandler,
                            public PointerClickHandler,
                            public PointerEnterHandler,
                            public PointerExitHandler {
    COMPONENT(YmSpriteTouch)
public:
    void OnPointerDown(PointerEvent&) override {}
    void OnPointerUp(PointerEvent&) override {}
    void OnPointerClick(PointerEvent&) override {}
    void OnPointerEnter(PointerEvent&) override {}
    void OnPointerExit(PointerEvent&) override {}
};
