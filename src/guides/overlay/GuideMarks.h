#pragma once
#include "engine/motion/Animator.h"
#include "guides/overlay/Ym_GuideCore.h"
#include "ui/dialogs/Bound.h"

// Holes, chalk circle, hand and hit button. They follow their targets, whichever camera shows those.
class GuideMarks final : public Component, public Bound {
    COMPONENT(GuideMarks)
public:
    static constexpr int Order = -20; // after cameras and canvases, before the mask

    void SetBackgroundAlpha(float alpha);
    bool IsDimmed() const;
    void ShowTarget(const std::vector<YmGuideCfg>& targets, bool doubleTouch);
    void Hide(); // but for the holes: they stay until the next step has its own, so that nothing flickers
    void ClearHighlight();

    std::optional<glm::vec2> SeenAt(const Node* node) const;      // on the overlay; none while it is switched off or off the screen
    const std::vector<Box>& Covered() const { return m_Covered; } // by holes and hand

    void Awake() override { Bind(*GetNode()); }
    void LateUpdate() override;

private:
    std::vector<YmGuideCfg> m_Targets;
    std::vector<Box> m_Covered;
    float m_Alpha = 0;

    Child<Ym_GuideMaskImage> m_YmGuideMaskBg{this, "Image_Mask"};
    Child<Node> m_BtnTarget{this, "guide/btnTarget"}, m_HandTarget{this, "guide/htarget"};
    Child<Node> m_Ring{this, "guide/circle/ring"}, m_Frame{this, "guide/circle/frame"};
    Child<Animator> m_CircleAni{this, "guide/circle"}, m_HandAnimator{this, "guide/htarget/hand"};

    void SetFirst(const YmGuideCfg& cfg, bool doubleTouch);
    void UpdateBtnTarget(glm::vec2 at, glm::vec2 hole); // and circle and hand with it
};
