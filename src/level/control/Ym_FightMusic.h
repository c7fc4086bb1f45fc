#pragma once
#include "engine/scene/Component.h"
#include "engine/sound/AudioClip.h"

// The tune of a kitchen, from the moment when it shows. Some events put their own in its place.
class Ym_FightMusic final : public Component {
    COMPONENT(Ym_FightMusic)
public:
    Ref<AudioClip> m_Music, m_Hurried; // the second for hard days

    static void SetMusicEx(Ref<AudioClip> clip); // for the next levels; none: the kitchens' own again

    void Describe(Fields& f) override;
    void Awake() override;
};
