#pragma once
#include "engine/files/Asset.h"

// A sound or a tune by its key.
class AudioClip final : public Asset {
public:
    static constexpr std::string_view ClassName = "AudioClip", Ending = "";
    static Ref<AudioClip> Read(const std::string& key);
    static Ref<AudioClip> Make(std::string name, float seconds); // silent, for tests

    const std::string& Name() const { return m_Name; } // the last part of its key, without an ending: "popup_open"
    float Seconds() const { return m_Seconds; }
    bool Music() const { return m_Music; } // streamed, and loops without a gap
    const std::string& File() const { return m_File; }

private:
    std::string m_Name, m_File;
    float m_Seconds = 0;
    bool m_Music = false;
    friend class Speaker;
    std::shared_ptr<void> m_Decoded; // by the sound library, when first played
};
