#pragma once
#include "engine/frame/Task.h"
#include "foundation/scene/YmSoundManager.h"
#include "foundation/tables/Sound.h"
#include "ui/sound/CD11_Sounds.h"

// All sounds and music of the game, by name or by the ids that tables hold:
//     YmKitchenSoundsManager::Play(Sound::PopupOpen);
// A clip is loaded when it is first wanted and then kept. Nothing sounds before InitSoundsManager has run.
class YmKitchenSoundsManager final : public YmSoundManager {
public:
    static YmKitchenSoundsManager& Instance();
    Task<> InitSoundsManager();

    static void Play(int soundId) { Instance().PlaySoundById(soundId).Forget(); } // silent when its clip comes later than 0.2 s
    static void Play(Sound sound) { Play(int(sound)); }
    static void Play(Enum_CD11_Sounds_gt sound) { Play(int(sound)); }
    static void Play(std::string_view asset) { Instance().PlaySoundByAsset(std::string(asset)).Forget(); } // a file of the sounds' folder
    static void Play(AudioClip* clip);                                                                     // at once, however often
    static void PlayDelay(int soundId, float seconds) { Instance().PlaySoundDelay(soundId, seconds).Forget(); } // of real time
    static void PlayM(int soundId) { Instance().PlayMusicById(soundId).Forget(); } // from its beginning, round and round
    static void PlayDelay(Sound sound, float seconds) { PlayDelay(int(sound), seconds); }
    static void PlayM(Sound tune) { PlayM(int(tune)); }
    static void PlayM(AudioClip* clip, From from = From::ItsBeginning);
    static void StopMusic();

    void SetSoundEnable(bool enable) override; // stored, like the two below
    void SetMusicEnable(bool enable) override;
    int SoundVolume() const { return _SoundVolume; }
    void SetSoundVolume(int percent);          // heard from the next start on
    void SetSoundAndMusicVolume(float volume); // 0 to 1, at once; not stored
    Task<Ref<AudioClip>> GetSoundBySourceId(int soundId);

private:
    int _SoundVolume = 100;
    bool m_Ready = false;
    Table<CD11_Sounds> m_Table;
    std::map<int, Ref<AudioClip>> m_CachedSound;
    std::map<std::string, Ref<AudioClip>> m_CachedSoundAssets;

    Task<Ref<AudioClip>> LoadAudioClip(std::string_view address, int sound);
    Task<> PlaySoundById(int soundId);
    Task<> PlaySoundByAsset(std::string asset);
    Task<> PlaySoundDelay(int soundId, float seconds);
    Task<> PlayMusicById(int soundId);
    void PlayNow(AudioClip& clip);
};
