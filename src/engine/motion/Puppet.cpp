/*
 * Plays clips on a node through a playhead and a pose, one at a time, with a queue behind. Begin
 * starts a clip, mixing from the one before, and Move advances it each frame and shows the result.
 * What happens is first put into m_Notices, and Move hands it to actions and listeners one by one,
 * so they hear of it in order and may themselves play, queue or clear.
 */
#include "engine/motion/Puppet.h"

#include "engine/core/Log.h"
#include "engine/frame/Frame.h"
#include "engine/scene/Action.h"
#include "engine/scene/Node.h"

#include <algorithm>

void Puppet::Describe(Fields& f) {
    f("clips", &m_Clips);
    f("play", &m_First);
    f("speed", &m_Speed);
    f("mixSeconds", &m_UsualMix);
    f("mix", &m_Mixes);
}

Task<> Puppet::Prepare(const TemplateClips& clips) {
    for (auto& clip : m_Clips)
        if (clip) co_await clip->Fit(*GetNode(), clips.file);
    if (!m_First.empty() && std::ranges::none_of(m_Clips, [&](auto& clip) { return clip && clip->Name() == m_First; }))
        Log::Error("{}: {} has no clip \"{}\"", clips.file, Label(), m_First);
}

void Puppet::OnEnable() {
    StartMoving();
    // Enabling again goes on with the present clip. Waiting notices mean that something was
    // already played, even if it has been cleared since, so the first clip doesn't start then.
    if (!m_First.empty() && !m_Head.Clip() && m_Notices.empty()) Play(m_First, true);
}

AnimationClip* Puppet::Find(std::string_view name) const {
    for (auto& clip : m_Clips)
        if (clip && clip->Name() == name) return clip.Raw();
    Log::Error("{}: no clip \"{}\"", Label(), name);
    return nullptr;
}

void Puppet::SetMix(std::string from, std::string to, float seconds) {
    std::erase_if(m_Mixes, [&](auto& mix) { return mix.from == from && mix.to == to; });
    m_Mixes.push_back({std::move(from), std::move(to), seconds});
}
float Puppet::MixTo(const std::string& clip) const {
    for (auto& mix : m_Mixes)
        if (mix.from == m_Before && mix.to == clip) return mix.seconds;
    // With no clip before there is nothing to mix from, so the first one shows at once.
    return m_Before.empty() ? 0 : m_UsualMix;
}

void Puppet::Leave() {
    if (!m_Head.Clip()) return;
    m_Before = m_Head.Clip()->Name();
    m_Notices.push_back({Notice::Kind::Ended, m_Before});
    m_Head = {};
}

void Puppet::Clear() {
    Leave();
    m_Queue.clear();
    // The pose is let go in the next Move; a Begin before that resets this, and the new clip mixes
    // from the present pose instead.
    m_Cleared = true;
}

bool Puppet::Play(std::string_view name, bool loop) {
    AnimationClip* clip = Find(name);
    if (!clip) return false;
    m_Queue.clear();
    Begin({Ref<AnimationClip>(clip), loop});
    // Move doesn't advance the clip in this same frame, so it is seen from its beginning.
    m_Played = Frame::Number();
    return true;
}

bool Puppet::Queue(std::string_view name, bool loop) {
    AnimationClip* clip = Find(name);
    if (clip) m_Queue.push_back({Ref<AnimationClip>(clip), loop});
    return clip;
}

void Puppet::Begin(const Entry& entry) {
    // Has to come first: it sets m_Before, which MixTo reads below.
    Leave();
    m_Cleared = false;
    m_Loops = entry.loop;
    m_Head.Start(entry.clip.Raw());
    m_Notices.push_back({Notice::Kind::Started, entry.clip->Name()});
    m_Pose.Use(*GetNode(), entry.clip.Raw(), MixTo(entry.clip->Name()));
    m_Pose.Show(0);
}

void Puppet::Move(float seconds) {
    Ref<Puppet> self(this);
    float left = m_Played == Frame::Number() ? 0 : seconds;
    // Each pass deals with one notice, one queued clip or one moment of the playhead. The limit
    // ends a frame in which listeners keep starting clips; what is left waits for the next.
    for (int moments = 0; moments < 1000 && Alive(); ++moments) {
        if (!m_Notices.empty()) {
            Notice notice = std::move(m_Notices.front());
            m_Notices.erase(m_Notices.begin());
            if (notice.kind == Notice::Kind::Event) Action::CallAll(*GetNode(), notice.call, notice.text);
            m_Listeners.Call(notice);
            continue;
        }
        // A looping clip holds the queue back until it completes a round, where its loop is
        // switched off below.
        if (!m_Queue.empty() && (!m_Head.Clip() || (!m_Loops && m_Head.Rounds()))) {
            Entry next = m_Queue.front();
            m_Queue.erase(m_Queue.begin());
            Begin(next);
            continue;
        }
        if (!m_Head.Clip()) break;
        auto moment = m_Head.Next(left, m_Speed, m_Loops);
        if (moment == Playhead::Moment::None) break;
        if (moment == Playhead::Moment::Event) {
            m_Notices.push_back({Notice::Kind::Event, m_Head.Clip()->Name(), m_Head.Event().call, m_Head.Event().text});
        } else {
            m_Notices.push_back({Notice::Kind::Completed, m_Head.Clip()->Name()});
            if (!m_Queue.empty()) m_Loops = false; // the next one follows
        }
    }
    if (!Running()) return;
    // Without a clip and with no mix time, the Show that follows gives every field back at once.
    if (std::exchange(m_Cleared, false)) m_Pose.Use(*GetNode(), nullptr);
    m_Pose.Show(m_Head.Time(), seconds);
}
