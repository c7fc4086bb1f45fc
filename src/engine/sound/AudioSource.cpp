#include "engine/sound/AudioSource.h"

#include "engine/core/Service.h"
#include "engine/frame/Time.h"
#include "engine/scene/Fields.h"
#include "engine/sound/Speaker.h"

#include <limits>

namespace {
struct Heard {
    Listeners<const AudioClip&> onPlay;
};
} // namespace

Listeners<const AudioClip&>& AudioSource::OnPlay() { return Instances::Of<Heard>().onPlay; }

void AudioSource::Play() {
    if (!Running() || !m_Clip) return;
    Speaker::Stop(*this, true);
    m_Ends = m_Loop ? std::numeric_limits<double>::infinity() : Time::RealSeconds() + m_Clip->Seconds();
    Speaker::Play(*this, *m_Clip, m_Loop, m_Volume, true);
    OnPlay().Call(*m_Clip);
}

void AudioSource::Stop() {
    m_Ends = -1;
    Speaker::Stop(*this, false);
}

bool AudioSource::Playing() const { return Running() && Time::RealSeconds() < m_Ends; }

void AudioSource::PlayOneShot(AudioClip& clip, float volume) {
    if (!Running()) return;
    Speaker::Play(*this, clip, false, m_Volume * volume, false);
    OnPlay().Call(clip);
}

void AudioSource::SetVolume(float volume) {
    m_Volume = std::clamp(volume, 0.f, 1.f);
    Speaker::SetVolume(*this, m_Volume);
}

void AudioSource::OnDisable() { Stop(); }

void AudioSource::Describe(Fields& f) {
    f("clip", &m_Clip);
    f("loop", &m_Loop);
    f("volume", &m_Volume);
}
