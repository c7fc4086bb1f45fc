#pragma once
#include "engine/draw/Painter.h"

// The last look of something that is gone already. It shrinks and fades, and nobody has to wait for it.
//     Afterimage::Leave(*popup);
//     popup->Destroy();
class Afterimage final : public Drawable {
    COMPONENT(Afterimage)
public:
    static constexpr float Seconds = 0.12f;

    enum class Way { Shrinks, Fades, Sinks }; // what fills the screen only fades; a sheet sinks out of its lower half

    static void Leave(const Node& node, Way way = Way::Shrinks); // nothing where nothing is drawn
    static void SetActive(Node& node, bool active);              // what is switched off fades

    void Update() override;
    void Draw(Painter& painter) override;
    DrawOrder OrderIn(const DrawScope&) const override { return m_Strokes.front().scope.order; }

private:
    std::vector<Painter::Stroke> m_Strokes;
    Way m_Way = Way::Shrinks;
    Box m_View;       // of its camera
    float m_Gone = 0; // 0 to 1
};
