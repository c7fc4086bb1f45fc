#pragma once
#include "engine/layout/Layout.h"
#include "engine/scene/Component.h"

// Puts its active children side by side or below each other. Switched off, it leaves them where they are.
class LayoutGroup final : public Component, public Layout {
    COMPONENT(LayoutGroup)
public:
    bool m_Vertical = false;
    float m_Left = 0, m_Top = 0, m_Right = 0, m_Bottom = 0; // padding
    float m_Spacing = 0;
    int m_Align = 4;                              // nine places by number: 0 upper left, 4 the middle, 8 lower right
    int m_PerLine = 0;                            // children in a line before the next one begins; 0: one line
    bool m_FitWidth = false, m_FitHeight = false; // takes the size of its content
    bool m_Shrink = false;                        // gets smaller where a line is too long for it

    void SetAlign(int place);
    void Describe(Fields& f) override;
    void LayOut() override;
    void OnAdded() override { MarkLayout(*this); }
    void OnEnable() override { MarkLayout(*this); }
    void OnRectChanged() override { MarkLayout(*this); }
    void OnChildrenChanged() override { MarkLayout(*this); }
};
