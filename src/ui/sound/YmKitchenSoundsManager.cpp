/*
 * Loads clips by id or file, plays them, and keeps the player's sound settings. InitSoundsManager
 * comes first: until it sets m_Ready, calls by id or file play nothing. LoadAudioClip finds an
 * id's file in the table and caches the clip. Sounds then go through PlayNow, music through PlayM,
 * while Play takes a clip directly. The music calls share a count of wishes, by which a late load
 * sees that it is out of date.
 */
#include "ui/sound/YmKitchenSoundsManager.h"

#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/scene/Node.h"
#include "foundation/core/YmDebug.h"
#include "foundation/core/YmTask.h"
#include "foundation/saves/YmKVDataBase.h"
#include "foundation/tables/TextAsset.h"
#include "foundation/tables/YmAsyncLoader.h"
#include "ui/StoredSettings.h"
#include "ui/touch/YmUIButton.h"

namespace {
const AssetKey tableKey("Assets/Kitchen/CD/Assets/CD11_Sounds.asset");
constexpr std::string_view m_BaseMusicAddress = "Assets/Kitchen/Sound/bg/", m_BaseSoundAddress = "Assets/Kitchen/Sound/ui/";

// Null without stored settings: reading then leaves the values as they are, and writing is
// skipped.
YmKVDataBase* Save() {
    auto* settings = Service<StoredSettings>::Get();
    return settings ? settings->GetDataBase() : nullptr;
}

// A tune that is still loading gives way to whatever is asked for after it, silence too.
struct MusicWishes {
    int count = 0;
};
int& Wishes() { return Instances::Of<MusicWishes>().count; }
} // namespace

YmKitchenSoundsManager& YmKitchenSoundsManager::Instance() { return Instances::Of<YmKitchenSoundsManager>(); }

Task<> YmKitchenSoundsManager::InitSoundsManager() {
    if (m_Node) co_return;
    Node* node = Node::New("YmKitchenSoundsManager");
    node->SetKept(true);
    Init(*node);

    if (auto table = co_await TextAsset::Load(tableKey)) m_Table.LoadJsonFromString(table->Text(), tableKey);
    CD11_Sounds_Helper::Instance().CacheData(m_Table.data);
    // After the table is cached and before the button's sound is asked for, which LoadAudioClip
    // would refuse otherwise.
    m_Ready = true;
    SetBtnSound((co_await LoadAudioClip(m_BaseSoundAddress, int(Sound::Button))).Get());
    YmUIButton::SetSoundCallBack([] { Instance().PlayButtonSound(); });

    if (YmKVDataBase* save = Save()) {
        // Set directly, as the setters would write the values straight back.
        m_SoundEnable = save->ReadBool("sound_enable", true);
        m_MusicEnable = save->ReadBool("music_enable", true);
        _SoundVolume = std::clamp(save->ReadInt("sound_value", 100), 0, 100);
    }
    m_Music->SetEnabled(m_MusicEnable);
    // The stored value is a percentage, the players take a fraction: 80 becomes 0.8.
    SetSoundAndMusicVolume(_SoundVolume / 100.f);
}

void YmKitchenSoundsManager::SetSoundAndMusicVolume(float volume) {
    if (m_Music) m_Music->SetVolume(volume);
    if (m_Sound) m_Sound->SetVolume(volume);
}

// ---------------------------------------------------------------- clips

Task<Ref<AudioClip>> YmKitchenSoundsManager::LoadAudioClip(std::string_view address, int sound) {
    if (!m_Ready) co_return nullptr;
    // The key is the id alone, without the address, so an id must not stand for both a tune and a
    // sound.
    if (auto cached = m_CachedSound.find(sound); cached != m_CachedSound.end()) co_return cached->second;
    const CD11_Sounds* row = CD11_Sounds_Helper::Instance().GetSounds(Enum_CD11_Sounds_gt(sound));
    if (!row) {
        YmDebug::LogError("LoadAudioClip: {} not found", TextOf(Enum_CD11_Sounds_gt(sound)));
        co_return nullptr;
    }
    Ref<AudioClip> clip = co_await YmAsyncLoader::LoadAssetAsync<AudioClip>(std::string(address) + row->res);
    // A failed load isn't cached, so the next call tries again. If two loads of one id overlap,
    // the first to finish stays in the cache.
    if (clip) m_CachedSound.emplace(sound, clip);
    co_return clip;
}

Task<Ref<AudioClip>> YmKitchenSoundsManager::GetSoundBySourceId(int soundId) { return LoadAudioClip(m_BaseSoundAddress, soundId); }

void YmKitchenSoundsManager::PlayNow(AudioClip& clip) {
    // PlaySound gets only the name, so the clip must be added first.
    AddSound(clip);
    PlaySound(clip.Name());
}

Task<> YmKitchenSoundsManager::PlaySoundById(int soundId) {
    const double asked = Time::RealSeconds();
    const std::int64_t frame = Frame::Number();
    Ref<AudioClip> clip = co_await LoadAudioClip(m_BaseSoundAddress, soundId);
    // Later it would be out of step with what caused it. Where frames are slow, that is as late itself.
    if (clip && (Time::RealSeconds() - asked < 0.2 || Frame::Number() - frame <= 2)) PlayNow(*clip);
}

Task<> YmKitchenSoundsManager::PlaySoundDelay(int soundId, float seconds) {
    // Counted from the call, so loading is part of the delay: of 1 second with 0.3 spent on the
    // load, 700 milliseconds are left. A longer load plays at once.
    double due = Time::RealSeconds() + seconds;
    Ref<AudioClip> clip = co_await LoadAudioClip(m_BaseSoundAddress, soundId);
    if (!clip) co_return;
    if (double left = due - Time::RealSeconds(); left > 0) co_await YmTask::Delay(int(left * 1000));
    PlayNow(*clip);
}

Task<> YmKitchenSoundsManager::PlaySoundByAsset(std::string asset) {
    if (!m_Ready) co_return;
    // The reference is used again after the wait, so the entry must stay in place while others are
    // added, and nothing may erase it meanwhile.
    Ref<AudioClip>& cached = m_CachedSoundAssets[asset];
    if (!cached) {
        Ref<AudioClip> clip = co_await YmAsyncLoader::LoadAssetAsync<AudioClip>(std::string(m_BaseSoundAddress) + asset);
        // Another call for the same file may have filled the entry first; its clip is kept.
        if (!cached) cached = clip;
    }
    if (cached) PlayNow(*cached);
}

void YmKitchenSoundsManager::Play(AudioClip* clip) {
    auto& manager = Instance();
    if (clip && manager.m_SoundEnable && manager.m_Sound) manager.m_Sound->PlayOneShot(*clip);
}

// ---------------------------------------------------------------- music

Task<> YmKitchenSoundsManager::PlayMusicById(int soundId) {
    // If this is wish 5 and StopMusic makes it 6 during the load, the clip is dropped below.
    const int wish = ++Wishes();
    Ref<AudioClip> clip = co_await LoadAudioClip(m_BaseMusicAddress, soundId);
    if (wish == Wishes()) PlayM(clip.Get());
}

void YmKitchenSoundsManager::PlayM(AudioClip* clip, From from) {
    // Before the count, so an empty clip neither stops the music nor cancels a tune that is
    // loading.
    if (!clip) return;
    ++Wishes();
    Instance().AddMusic(*clip);
    Instance().PlayMusic(clip->Name(), from);
}

void YmKitchenSoundsManager::StopMusic() {
    // Needed even when nothing plays yet, or a tune still loading would break the silence.
    ++Wishes();
    if (auto& music = Instance().m_Music) music->Stop();
}

// ---------------------------------------------------------------- settings

void YmKitchenSoundsManager::SetSoundEnable(bool enable) {
    YmSoundManager::SetSoundEnable(enable);
    if (YmKVDataBase* save = Save()) save->WriteBool("sound_enable", enable);
}

void YmKitchenSoundsManager::SetMusicEnable(bool enable) {
    if (m_Music) m_Music->SetEnabled(enable);
    YmSoundManager::SetMusicEnable(enable);
    if (YmKVDataBase* save = Save()) save->WriteBool("music_enable", enable);
}

void YmKitchenSoundsManager::SetSoundVolume(int percent) {
    // Keeps and saves the percentage only; the players get their volume from
    // SetSoundAndMusicVolume.
    _SoundVolume = std::clamp(percent, 0, 100);
    if (YmKVDataBase* save = Save()) save->WriteInt("sound_value", _SoundVolume);
}
