/*
 * Plays clips through the Speaker and keeps its own count of where the main clip stands, since
 * Playing goes by m_Plays and not by the Speaker. Update moves that count on in unscaled time and
 * stands still while paused. One-shots are outside it.
 */
#include "engine/sound/AudioSource.h"

#include "engine/core/Service.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/scene/Fields.h"
#include "engine/sound/Speaker.h"

#include <cmath>

namespace {
struct Heard {
    Listeners<const AudioClip&> onPlay;
};
} // namespace

Listeners<const AudioClip&>& AudioSource::OnPlay() { return Instances::Of<Heard>().onPlay; }

void AudioSource::Play(float from) {
    if (!Running() || !m_Clip) return;
    // Ends the previous run first, so that a second Play starts over.
    Speaker::Stop(*this, true);
    m_Plays = true;
    m_At = from;
    Speaker::Play(*this, *m_Clip, m_Loop, m_Volume, true, from);
    OnPlay().Call(*m_Clip);
}

void AudioSource::Stop() {
    m_Plays = false;
    Speaker::Stop(*this, false);
}

bool AudioSource::Playing() const { return Running() && m_Plays; }

void AudioSource::Update() {
    if (!m_Plays || !m_Clip || Lifecycle::Paused()) return;
    m_At += Time::UnscaledDelta();
    if (m_At < m_Clip->Seconds()) return;
    // Keeps the overshoot: 2.5 in a clip of 2 seconds goes on at 0.5.
    if (m_Loop) m_At = std::fmod(m_At, m_Clip->Seconds());
    else m_Plays = false;
}

void AudioSource::PlayOneShot(AudioClip& clip, float volume) {
    if (!Running() || Lifecycle::Paused()) return;
    // The source's volume scales the given one: 0.5 and 0.5 play at 0.25.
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
