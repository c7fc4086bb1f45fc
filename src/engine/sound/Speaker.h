#pragma once

class AudioClip;
class AudioSource;

// The sound device. It opens with the first sound of a live game; without one, nothing here does anything.
class Speaker {
public:
    // `main`: the source's own clip, else a one-shot over it. Only tunes begin `from` a second of theirs.
    static void Play(const AudioSource& source, AudioClip& clip, bool loop, float volume, bool main, float from = 0);
    static void Stop(const AudioSource& source, bool mainOnly);
    static void SetVolume(const AudioSource& source, float volume);
    static bool CanPlay(AudioClip& clip); // tries its file, also on the stepped clock
};
