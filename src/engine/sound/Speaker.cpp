#include "engine/sound/Speaker.h"

#include "engine/core/Log.h"
#include "engine/core/Service.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/sound/AudioSource.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <array>
#include <cstdarg>
#include <cstdio>

namespace {

constexpr int Channels = 32;
constexpr float Headroom = 0.7f;      // a tune and a busy kitchen together would clip
constexpr int FadeMilliseconds = 300; // of a tune that ends

// Who plays on which channel.
struct Playing {
    const AudioSource* source = nullptr;
    bool main = false;
    float volume = 1; // of a one-shot, beside its source's
};
// Tunes share one stream.
struct Tune {
    const AudioSource* source = nullptr; // none: it fades out
    Ref<AudioClip> clip;                 // keeps its music
    Mix_Music* music = nullptr;
    bool loop = false;
    float volume = 1, from = 0;
};

int Loudness(float volume) { return int(volume * Headroom * MIX_MAX_VOLUME + 0.5f); }

void LogComplaint(const char*, int, const char*, int, const char* format, ...) {
    char text[256];
    va_list arguments;
    va_start(arguments, format);
    std::vsnprintf(text, sizeof text, format, arguments);
    va_end(arguments);
    Log::Warning("ALSA: {}", text);
}

// ALSA, below SDL, prints its complaints on the terminal unless somebody takes them.
void LogSoundSystem() {
    using Handler = void (*)(const char* file, int line, const char* function, int error, const char* format, ...);
    static void* alsa = SDL_LoadObject("libasound.so.2"); // stays loaded, or it would forget the handler
    auto listen = reinterpret_cast<int (*)(Handler)>(alsa ? SDL_LoadFunction(alsa, "snd_lib_error_set_handler") : nullptr);
    if (listen) listen(LogComplaint);
}

struct Device {
    bool open = false;
    std::array<Playing, Channels> channels;
    Tune tune, next; // the next waits until that before it is silent: the library would wait for it too, but hold up the game
    Subscription pause, frame;

    Device() {
        if (!Time::Stepped()) Open();
    }
    void Open() {
        LogSoundSystem();
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"); // or Ctrl+C becomes an event that nobody reads without a window
        open = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && Mix_OpenAudio(44100, MIX_DEFAULT_FORMAT, 2, 1024) == 0;
        if (!open) {
            Log::Warning("the game stays silent: {}", SDL_GetError());
            SDL_QuitSubSystem(SDL_INIT_AUDIO); // or it goes on looking for one, also when the log has ended
            return;
        }
        Mix_AllocateChannels(Channels);
        pause = Lifecycle::OnPause().Add([](bool paused) {
            if (paused) Mix_Pause(-1), Mix_PauseMusic();
            else Mix_Resume(-1), Mix_ResumeMusic();
        });
        frame = Frame::On(Frame::Phase::End, [this] { PlayNext(); });
    }
    ~Device() {
        if (!open) return;
        Mix_HaltChannel(-1);
        Mix_HaltMusic();
        tune = next = {};
        Mix_CloseAudio();
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }
    void FadeOut() {
        if (std::exchange(tune.source, nullptr)) Mix_FadeOutMusic(FadeMilliseconds);
    }
    void PlayNext() {
        if (!next.music || Mix_PlayingMusic() || Lifecycle::Paused()) return;
        tune = std::exchange(next, {});
        Mix_VolumeMusic(Loudness(tune.volume));
        Mix_FadeInMusicPos(tune.music, tune.loop ? -1 : 0, 0, tune.from);
    }
};
Device& The() { return Instances::Of<Device>(); }

template <class T>
T* Decoded(AudioClip& clip, std::shared_ptr<void>& kept, T* (*load)(const char*), void (*release)(T*)) {
    if (!kept && !clip.File().empty()) {
        T* loaded = load(clip.File().c_str());
        if (!loaded) Log::Error("{}: the sound is missing or damaged: {}", clip.Key(), Mix_GetError());
        else kept = std::shared_ptr<void>(loaded, [release](void* data) { release(static_cast<T*>(data)); });
    }
    return static_cast<T*>(kept.get());
}
Mix_Chunk* LoadSound(const char* file) { return Mix_LoadWAV(file); }
// The baker writes OGG under any name, and the library would go by the ending.
Mix_Music* LoadTune(const char* file) { return Mix_LoadMUSType_RW(SDL_RWFromFile(file, "rb"), MUS_OGG, true); }

} // namespace

bool Speaker::CanPlay(AudioClip& clip) {
    if (!The().open) The().Open();
    std::shared_ptr<void> decoded;
    if (clip.Music()) return Decoded<Mix_Music>(clip, decoded, LoadTune, Mix_FreeMusic);
    return Decoded<Mix_Chunk>(clip, decoded, LoadSound, Mix_FreeChunk);
}

void Speaker::Play(const AudioSource& source, AudioClip& clip, bool loop, float volume, bool main, float from) {
    Device& device = The();
    if (!device.open) return;
    if (clip.Music()) {
        device.FadeOut();
        Mix_Music* music = Decoded<Mix_Music>(clip, clip.m_Decoded, LoadTune, Mix_FreeMusic);
        device.next = {&source, Ref<AudioClip>(&clip), music, loop, volume, from};
        return device.PlayNext();
    }
    Mix_Chunk* sound = Decoded<Mix_Chunk>(clip, clip.m_Decoded, LoadSound, Mix_FreeChunk);
    int channel = sound ? Mix_PlayChannel(-1, sound, loop ? -1 : 0) : -1; // none is free: nobody would hear it
    if (channel < 0) return;
    Mix_Volume(channel, Loudness(volume));
    device.channels[channel] = {&source, main, source.Volume() > 0 ? volume / source.Volume() : 1};
}

void Speaker::Stop(const AudioSource& source, bool mainOnly) {
    Device& device = The();
    if (!device.open) return;
    if (device.next.source == &source) device.next = {};
    if (device.tune.source == &source) device.FadeOut();
    for (int i = 0; i < Channels; ++i)
        if (device.channels[i].source == &source && (device.channels[i].main || !mainOnly)) {
            device.channels[i].source = nullptr;
            Mix_HaltChannel(i);
        }
}

void Speaker::SetVolume(const AudioSource& source, float volume) {
    Device& device = The();
    if (!device.open) return;
    if (device.next.source == &source) device.next.volume = volume;
    if (device.tune.source == &source) Mix_VolumeMusic(Loudness(volume));
    for (int i = 0; i < Channels; ++i)
        if (device.channels[i].source == &source) Mix_Volume(i, Loudness(volume * device.channels[i].volume));
}
