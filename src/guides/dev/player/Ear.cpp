#include "guides/dev/player/Ear.h"

#include "engine/core/Log.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/scene/Scene.h"
#include "guides/dev/player/Finger.h"
#include "level/control/Ym_FightMono.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "ui/sound/YmKitchenSoundsManager.h"

namespace {

constexpr double LatestSound = 0.18, ShortestTune = 0.5; // seconds
constexpr int MostUnheard = 2;                           // a tap too soon after another is refused, in silence

int TunesPlaying() {
    int tunes = 0;
    for (auto& root : Scene::Roots())
        for (auto* source : root->FindAllIn<AudioSource>()) tunes += source->Playing() && source->m_Clip && source->m_Clip->Music();
    return tunes;
}

} // namespace

void Ear::Listen() {
    m_Awaited.clear(), m_Tune.clear();
    m_Heard = AudioSource::OnPlay().Add([this](const AudioClip& clip) { Hear(clip); });
    m_Tapped = Finger::OnTap().Add([this](const Node& node) { Feel(node); });
}

void Ear::Hear(const AudioClip& clip) {
    if (!clip.Music()) {
        m_Unheard.erase(std::exchange(m_Awaited, {}));
        return;
    }
    if (TunesPlaying() > 1) Log::Error("the tune {} plays over another", clip.Name());
    const double since = Time::RealSeconds() - m_TuneBegan;
    if (clip.Name() == m_Tune && since > 0 && since < ShortestTune) Log::Error("the tune {} begins twice", m_Tune);
    m_Tune = clip.Name(), m_TuneBegan = Time::RealSeconds();
}

void Ear::Feel(const Node& tapped) {
    const auto& sounds = YmKitchenSoundsManager::Instance();
    if (sounds.SoundEnable() && !Lifecycle::Paused()) m_Awaited = tapped.Name(), m_TappedAt = Time::RealSeconds();
    if (!sounds.MusicEnable() || YmUIDialogManager::IsAnyDialogShow()) return; // a level's result stops the music
    const bool cooks = Scene::Find<Ym_FightMono>();
    if (!cooks && TunesPlaying() == 0) Log::Error("no music plays at {}", tapped.Path());
    else if (m_Tune.starts_with(cooks ? "map_" : "kitchen_")) Log::Error("the tune {} still plays at {}", m_Tune, tapped.Path());
}

void Ear::Step() {
    if (m_Awaited.empty() || Time::RealSeconds() < m_TappedAt + LatestSound) return;
    if (++m_Unheard[m_Awaited] > MostUnheard) Log::Error("taps on {} aren't heard", m_Awaited);
    m_Awaited.clear();
}
