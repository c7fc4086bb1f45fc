#pragma once
#include "engine/scene/Component.h"
#include "engine/sound/AudioClip.h"

// Plays one clip, looped or once, and any number of one-shots over it. Without a sound device it runs on the clock alone.
class AudioSource final : public Component {
    COMPONENT(AudioSource)
public:
    Ref<AudioClip> m_Clip;
    bool m_Loop = false;

    void Play(float from = 0); // m_Clip, from that second on; a tune before it fades out first
    void Stop();               // that and all one-shots; a tune fades out
    bool Playing() const;
    float At() const { return m_At; }                    // the second of m_Clip that it has come to
    void PlayOneShot(AudioClip& clip, float volume = 1); // not while the game is paused: nobody hears it behind a video
    float Volume() const { return m_Volume; }
    void SetVolume(float volume); // 0 to 1, also of what sounds already

    static Listeners<const AudioClip&>& OnPlay(); // whatever starts anywhere, for scripts that expect a sound

    void Update() override;
    void OnDisable() override;
    void Describe(Fields& f) override;

private:
    float m_Volume = 1;
    bool m_Plays = false;
    float m_At = 0;
};
