#pragma once
#include "engine/pictures/Picture.h"
#include "engine/scene/Component.h"

// The number over a bubble after three, four or five dishes in a row.
class Combo final : public Component {
    COMPONENT(Combo)
public:
    Ref<Picture> m_Combo3, m_Combo4, m_Combo5;
    void Describe(Fields& f) override;
    void ShowCombo(int combo);
};
