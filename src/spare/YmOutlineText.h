#pragma once
#include "engine/pictures/Colour.h"
#include "engine/scene/Component.h"

class Text;

// Keeps the two layers of an outlined label alike: "outline" behind, "value" in front. Setting the text is enough.
class YmOutlineText final : public Component {
    COMPONENT(YmOutlineText)
public:
    std::string text;
    Colour m_OutLineColor{0, 0, 0, 1}, m_ValueColor{0, 0, 0, 1};

    void AssignPropertys();
    void UpdateContent();

    void Describe(Fields& f) override;
    void Awake() override { AssignPropertys(); }
    void Update() override;

private:
    Ref<Text> _outline, _value;
};
