#pragma once
#include "engine/layout/ScrollView.h"

// A list that lies over a map: while the finger is on its content, no map moves.
class OverMapScrollRect final : public ScrollView {
    COMPONENT(OverMapScrollRect)
public:
    void OnPotentialDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
};
