#pragma once
#include "engine/scene/Component.h"
#include "engine/sound/AudioClip.h"

// The tune of a scene: plays with it, and again whenever the scene wants it back, on from where it stopped.
class YmBackgroundMusic final : public Component {
    COMPONENT(YmBackgroundMusic)
public:
    Ref<AudioClip> m_Music;
    int MusicGT = 1001; // its sound id, for whoever reads the scene; the clip decides what plays

    void Play();

    void Describe(Fields& f) override;
    void OnEnable() override { Play(); }
};
