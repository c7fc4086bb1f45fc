#pragma once
#include "engine/scene/Component.h"
#include "engine/sound/AudioClip.h"

// Plays one clip, looped or once, and any number of one-shots over it. Without a sound device it runs on the clock alone.
class AudioSource final : public Component {
    COMPONENT(AudioSource)
public:
    Ref<AudioClip> m_Clip;
    bool m_Loop = false;

    void Play(); // m_Clip, from its beginning
    void Stop(); // that and all one-shots
    bool Playing() const;
    void PlayOneShot(AudioClip& clip, float volume = 1);
    float Volume() const { return m_Volume; }
    void SetVolume(float volume); // 0 to 1, also of what sounds already

    static Listeners<const AudioClip&>& OnPlay(); // whatever starts anywhere, for scripts that expect a sound

    void OnDisable() override;
    void Describe(Fields& f) override;

private:
    float m_Volume = 1;
    double m_Ends = -1; // when the clip is over, in real seconds
};
