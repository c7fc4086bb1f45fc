#pragma once
#include "engine/scene/Component.h"
#include "engine/sound/AudioClip.h"

// Plays a film: one state of its node's animator, with a tune.
class FilmPlayer final : public Component {
    COMPONENT(FilmPlayer)
public:
    Listeners<> OnStarted, OnEndReached;

    void Play();
    void StopTune();

    void Describe(Fields& f) override;

private:
    std::string m_State;
    Ref<AudioClip> m_Tune;

    Task<> Run();
};
