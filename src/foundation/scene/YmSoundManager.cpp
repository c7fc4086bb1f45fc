#include "foundation/scene/YmSoundManager.h"

#include "engine/core/Service.h"
#include "engine/frame/Time.h"
#include "engine/scene/Node.h"

YmSoundManager& YmSoundManager::Instance() { return Instances::Of<YmSoundManager>(); }

void YmSoundManager::Init(Node& node) {
    m_Node = Ref<Node>(&node);
    m_Music = Ref<AudioSource>(node.Add<AudioSource>());
    m_Sound = Ref<AudioSource>(node.Add<AudioSource>());
}

AudioClip* YmSoundManager::Find(const Clips& clips, std::string_view name) {
    auto found = clips.find(name);
    return found == clips.end() ? nullptr : found->second.Get();
}

void YmSoundManager::SetMusicEnable(bool enable) {
    m_MusicEnable = enable;
    if (enable && !m_CurrentMusic.empty()) PlayMusic(std::string(m_CurrentMusic));
    if (!enable && m_Music) m_Music->Stop();
}

void YmSoundManager::PlayMusic(const std::string& name, From from) {
    m_CurrentMusic = name;
    AudioClip* clip = Find(m_MusicClips, name);
    const bool goesOn = from == From::WhereItStopped;
    if (!m_MusicEnable || !m_Music || !clip || (goesOn && m_Music->Playing() && m_Music->m_Clip == clip)) return;
    if (m_Music->m_Clip) m_StoppedAt[m_Music->m_Clip->Name()] = m_Music->At();
    m_Music->m_Loop = true;
    m_Music->m_Clip = Ref<AudioClip>(clip);
    m_Music->Play(goesOn ? m_StoppedAt[name] : 0);
}

void YmSoundManager::PlayButtonSound() {
    double now = Time::RealSeconds();
    if (!m_SoundEnable || !m_BtnSound || !m_Sound || now <= m_BtnSoundTick) return;
    m_BtnSoundTick = now + 0.09;
    m_Sound->PlayOneShot(*m_BtnSound);
}

void YmSoundManager::PlaySound(const std::string& name) {
    if (!m_SoundEnable || !m_Sound) return;
    double now = Time::RealSeconds();
    auto last = m_SoundsCache.find(name);
    AudioClip* clip = Find(m_SoundClips, name);
    if (!clip || (last != m_SoundsCache.end() && now <= last->second)) return;
    m_SoundsCache[name] = now + 0.1;
    m_Sound->PlayOneShot(*clip);
}
