#pragma once
#include "engine/layout/Image.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"

// A piece of a box, which has another picture in golden rounds.
class TreasureHuntBoxResource final : public Component {
    COMPONENT(TreasureHuntBoxResource)
public:
    void UpdateView(bool isSpecial) { GetNode()->Get<Image>()->SetPicture((isSpecial ? _specialSprite : _normalSprite).Get()); }
    void Describe(Fields& f) override { f("normal", &_normalSprite), f("special", &_specialSprite); }

private:
    Ref<Picture> _normalSprite, _specialSprite;
};
