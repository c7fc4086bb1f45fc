#include "engine/layout/Canvas.h"

#include <algorithm>

// On a bubble: near an edge of the screen it leans inward, as far as its tail allows.
class LeansInward final : public Component {
    COMPONENT(LeansInward)
public:
    void LateUpdate() override {
        constexpr float EdgeRoom = 16, TailRoom = 44;
        Canvas* canvas = GetNode()->FindUp<Canvas>();
        if (!canvas) return;
        const Node& screen = *canvas->Root().GetNode();
        const float half = GetNode()->Size().x * GetNode()->Scale().x / 2, x = screen.ToLocal(GetNode()->Parent()->WorldPosition()).x;
        const float free = std::max(0.f, screen.Size().x / 2 - EdgeRoom - half), most = std::max(0.f, half - TailRoom);
        GetNode()->SetPosition(glm::vec2(std::clamp(std::clamp(x, -free, free) - x, -most, most), GetNode()->Position().y));
    }
};
