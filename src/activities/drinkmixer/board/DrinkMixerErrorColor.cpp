#include "ui/looks/Ym_SpriteAtlas.h"

namespace {

// The puddles of all colours. They come with the page, so that none is late when a bottle bursts.
class DrinkMixerErrorColor final : public Ym_SpriteAtlas {
    COMPONENT(DrinkMixerErrorColor)
};

} // namespace
