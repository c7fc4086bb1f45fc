#pragma once
#include "engine/scene/Component.h"

// Tells the hand of a hint, the kit's <guide-hand/>, which touch to show.
class YmKitchenPlayerGuideTargetHandAnimator final : public Component {
    COMPONENT(YmKitchenPlayerGuideTargetHandAnimator)
public:
    void ShowClick() { Show(1); }
    void ShowDoubleClick() { Show(2); }
    void ShowLongTouch() { Show(3); }

private:
    void Show(int click);
};
