/*
 * Makes clips from the baked record of a sound, which gives length and kind, while the key gives
 * name and path; the audio itself isn't read here.
 */
#include "engine/sound/AudioClip.h"

#include "engine/files/Baked.h"

Ref<AudioClip> AudioClip::Read(const std::string& key) {
    const BakedSound* baked = Baked::FindSound(key);
    // An unknown key throws.
    if (!baked) throw std::runtime_error("no such sound was baked");
    auto clip = Make(std::filesystem::path(key).stem().string(), baked->seconds);
    clip->m_Music = baked->music;
    clip->m_File = (Baked::Folder() / key).string();
    return clip;
}

Ref<AudioClip> AudioClip::Make(std::string name, float seconds) {
    Ref<AudioClip> clip(new AudioClip);
    clip->m_Name = std::move(name);
    clip->m_Seconds = seconds;
    return clip;
}
