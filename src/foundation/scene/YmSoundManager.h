#pragma once
#include "engine/sound/AudioSource.h"

#include <map>

// One looping tune and any number of sounds over it, by the names of their clips. Loads nothing itself.
class YmSoundManager {
public:
    static YmSoundManager& Instance();
    virtual ~YmSoundManager() = default;

    virtual bool MusicEnable() const { return m_MusicEnable; }
    virtual void SetMusicEnable(bool enable); // on: the last tune that was asked for begins
    virtual bool SoundEnable() const { return m_SoundEnable; }
    virtual void SetSoundEnable(bool enable) { m_SoundEnable = enable; }

    virtual void Init(Node& node); // once, before anything plays
    virtual void SetBtnSound(AudioClip* clip) { m_BtnSound = Ref<AudioClip>(clip); }
    virtual void AddMusic(AudioClip& clip) { m_MusicClips[clip.Name()] = Ref<AudioClip>(&clip); }
    virtual void AddSound(AudioClip& clip) { m_SoundClips[clip.Name()] = Ref<AudioClip>(&clip); }

    enum class From { ItsBeginning, WhereItStopped }; // there, one that still plays just goes on
    virtual void PlayMusic(const std::string& name, From from = From::ItsBeginning);
    virtual void PlayButtonSound();                  // at most once in 0.09 s
    virtual void PlaySound(const std::string& name); // each name at most once in 0.1 s

protected:
    using Clips = std::map<std::string, Ref<AudioClip>, std::less<>>;

    Ref<Node> m_Node;
    Clips m_MusicClips, m_SoundClips;
    Ref<AudioClip> m_BtnSound;
    Ref<AudioSource> m_Music, m_Sound;
    bool m_MusicEnable = true, m_SoundEnable = true;
    std::string m_CurrentMusic;
    std::map<std::string, float> m_StoppedAt;    // second, of each tune that gave way to another
    double m_BtnSoundTick = 0;                   // the real second before which it stays silent
    std::map<std::string, double> m_SoundsCache; // the same for each name

    static AudioClip* Find(const Clips& clips, std::string_view name);
};
