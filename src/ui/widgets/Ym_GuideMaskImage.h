#pragma once
#include "engine/core/Enum.h"
#include "engine/scene/Component.h"

#include <array>
#include <glm/vec4.hpp>

class Canvas;
class Image;
class Picture;

#define GUIDE_TARGETS(X) X(圆, 0) X(圆角矩形, 1)
NAMED_ENUM(Ym_GuideTargetType, GUIDE_TARGETS)

// A hole in the dimmed screen of a tutorial.
class Ym_GuideTarget final : public Component {
    COMPONENT(Ym_GuideTarget)
public:
    Ym_GuideTargetType m_Type = Ym_GuideTargetType::圆;
};

// Dims the whole screen but for up to five holes around what the player is to look at. Lies on an image as large as the
// root canvas. The holes are its child nodes; the image shows a small picture of them, drawn anew when one has moved.
class Ym_GuideMaskImage final : public Component {
    COMPONENT(Ym_GuideMaskImage)
public:
    void SetAlpha(float alpha); // fades there from what is seen now
    void ClearHighlight();      // and fades out
    void AddHighlight(Node* target, Ym_GuideTargetType type, bool autoSize, float width, float height);
    void AddHighlight(Node* target, float width, float height, Ym_GuideTargetType type); // as large as the target, if it has a size
    void OnRefresh();

    void CheckComponent();
    void Start() override { CheckComponent(); }
    void LateUpdate() override;

    // What is drawn: left, bottom, right and top of each hole as parts of the canvas.
    struct Hole {
        glm::vec4 area{0};
        bool rounded = false; // a rectangle with round corners, else a circle
        bool operator==(const Hole&) const = default;
    };
    const std::vector<Hole>& Highlights() const { return m_HighlightList; }

private:
    static constexpr int m_ShaderHighlightCount = 5;

    Ref<Canvas> m_Canvas;
    Ref<Image> m_Image;
    Ref<Picture> m_Picture;
    std::vector<Hole> m_HighlightList;
    std::vector<Hole> m_Drawn;
    bool m_NeedUpdateMaterial = true;                       // the picture must be drawn
    int m_BackgroundAlpha = 0, m_BackgroundAlphaTarget = 0; // percent

    void AddHole(Node& target, Ym_GuideTargetType type, glm::vec2 size);
    void DrawPicture();
};
