#pragma once
#include "config/kitchen/CF2_1.h"
#include "config/levels/LevelType.h"
#include "engine/layout/Image.h"
#include "ui/dialogs/Bound.h"

struct Ym_Com_PopupBackgroundColorConfig;

// Colours a level's popup: a hard one purple, a pink one pink. Its tinted layers cover the kit's panel, which a normal level shows.
class Ym_Com_PopupBackground final : public Component, public Bound {
    COMPONENT(Ym_Com_PopupBackground)
public:
    void Describe(Fields& f) override;
    void OnUpdateUI(const CF2_1& row, LevelType type);

private:
    Ref<Image> m_Ribbon, m_title_bg, m_limits_bg, m_pre_bg; // of the popup
    Ref<Node> m_Well;
    std::vector<Ref<Picture>> m_Ribbons; // one for each scheme
    Child<Image> m_bg_image_1{this, "1"}, m_bg_image_2{this, "2"}, m_bg_image_3{this, "3"}, m_bg_image_4{this, "4"};
    Child<Image> m_bg_image_tag{this, "btntag"};

    void OnChangeColor(const Ym_Com_PopupBackgroundColorConfig& scheme);
};
