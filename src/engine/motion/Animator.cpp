/*
 * Plays states, with or without a clip, and leads from one to the next. Move goes from moment to
 * moment: it delivers the waiting notices, tries the ways, then lets the playhead go on. Enter
 * changes the state and Tell queues what happened; Report hands that out only from within Move, so
 * a state entered by Play is announced with the next step. While the animator isn't running, Play
 * keeps its order for OnEnable.
 */
#include "engine/motion/Animator.h"

#include "engine/core/Log.h"
#include "engine/core/Words.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/scene/Action.h"
#include "engine/scene/Markup.h"
#include "engine/scene/Node.h"

#include <algorithm>
#include <limits>

std::optional<AnimatorConditions> AnimatorConditions::Parse(std::string_view text) {
    AnimatorConditions made;
    made.m_Text = text;
    for (std::string_view word : Words(text)) {
        std::size_t sign = word.find_first_of("=<>");
        if (sign == word.npos) {
            bool no = word.starts_with('!');
            made.m_All.push_back({word.substr(no), no ? 'f' : 't', 0});
            continue;
        }
        One one{word.substr(0, sign), word[sign], 0};
        bool orEqual = sign + 1 < word.size() && word[sign + 1] == '=';
        if (!ReadField(TypeOf<int>(), &one.value, word.substr(sign + 1 + orEqual))) return std::nullopt;
        // For whole numbers count>=3 is the same as count>2, so the stored signs need no form with
        // equality.
        if (orEqual && one.sign == '<') ++one.value;
        if (orEqual && one.sign == '>') --one.value;
        made.m_All.push_back(one);
    }
    return made;
}

void Animator::Describe(Fields& f) {
    f("entry", &m_Entry);
    f("speed", &m_Speed);
    f("once", &m_Once);
    f("unscaled", &m_Unscaled);
    f("bools", &m_Bools);
    f("integers", &m_Integers);
    f("triggers", &m_Triggers);
    f("state", &m_States);
    f("go", &m_Ways);
}

Task<> Animator::Prepare(const TemplateClips& clips) {
    for (auto& state : m_States) {
        // The state's own clip goes first, then one of its name in the template, then the kit's; a
        // state with none of them has no clip.
        if (!state.clip) {
            auto found = std::ranges::find(clips.own, state.name, [](auto& clip) { return clip->Name(); });
            if (found != clips.own.end()) state.clip = *found;
            else if (Markup::KitClip(state.name)) state.clip = co_await Assets::Load<AnimationClip>(state.name);
        }
        if (state.clip) co_await state.clip->Fit(*GetNode(), clips.file);
    }
    // Unknown names are only logged: later OnEnable falls back to the first state, and TakeWay
    // passes over such a way.
    auto check = [&](const std::string& name) {
        if (!name.empty() && !HasState(name)) Log::Error("{}: {} has no state \"{}\"", clips.file, Label(), name);
    };
    check(m_Entry);
    for (auto& state : m_States) check(state.next);
    for (auto& way : m_Ways) check(way.from), check(way.to);
}

// ---------------------------------------------------------------- states

const Animator::State* Animator::FindState(std::string_view name) const {
    auto found = std::ranges::find(m_States, name, &State::name);
    return found == m_States.end() ? nullptr : &*found;
}
const std::string& Animator::StateName() const {
    static const std::string none;
    return m_State < 0 ? none : m_States[m_State].name;
}
const AnimationClip* Animator::StateClip() const { return m_State < 0 ? nullptr : m_States[m_State].clip.Raw(); }

bool Animator::Play(std::string_view name, float from) {
    const State* state = FindState(name);
    if (!state) {
        Log::Error("{}: no state \"{}\"", Label(), name);
        return false;
    }
    if (Running()) {
        Enter(int(state - m_States.data()), from);
    } else {
        m_Ordered = name;
        m_OrderedFrom = from;
    }
    return true;
}

void Animator::Enter(int state, float from) {
    // Must come before the changes below, since Tell reads the name, visit and rounds of the state
    // being left.
    if (m_State >= 0) Tell(Notice::Kind::Left);
    m_State = state;
    ++m_Visit;
    const AnimationClip* clip = m_States[state].clip.Raw();
    // Here from is a part of the clip: 0.5 of 4 seconds starts at 2.
    m_Head.Start(clip, clip ? from * clip->Seconds() : 0);
    // Entered from outside Move, a state shows its first moment in this frame, as Move then spends
    // no time. Within Move what is left of the step flows on into the new state.
    m_Played = m_Stepping ? 0 : Frame::Number();
    Tell(Notice::Kind::Entered);
    m_Pose.Use(*GetNode(), clip);
    m_Pose.Show(m_Head.Time());
}

void Animator::OnEnable() {
    // First, because Play enters a state only while Running() holds and would otherwise just store
    // the order again.
    StartMoving();
    if (m_States.empty()) return;
    if (!m_Ordered.empty()) Play(std::exchange(m_Ordered, {}), m_OrderedFrom);
    else if (m_State < 0) Enter(m_Entry.empty() || !HasState(m_Entry) ? 0 : int(FindState(m_Entry) - m_States.data()), 0);
}

void Animator::OnDisable() {
    StopMoving();
    if (Alive() && GetNode()->ActiveInTree()) return; // only switched off: it goes on from here
    // From here the node is gone or inactive: state, unsent notices and triggers are forgotten,
    // while bools and integers keep their values.
    m_State = -1;
    m_Notices.clear();
    m_Pose.Release();
    for (auto& parameter : m_Parameters)
        if (parameter.trigger) parameter.value = 0;
    EndWaits();
}

void Animator::EndWaits() {
    if (m_Waiting.empty()) return;
    // The waits move into the lambda, which so needs nothing of the animator by the time it runs.
    Motion::Later([waiting = std::exchange(m_Waiting, {})]() mutable {
        for (auto& one : waiting) one.end.Set(false);
    });
}

// From one moment to the next: an event, the clip's end, a way to another state. Whoever is told may play something else.
void Animator::Move(float seconds) {
    // Keeps the animator alive while listeners run, who may drop the last other reference.
    Ref<Animator> self(this);
    m_Stepping = true;
    float passed = m_Unscaled ? Time::UnscaledDelta() : seconds, left = m_Played == Frame::Number() ? 0 : passed;
    for (int moments = 0; Running() && m_State >= 0; ++moments) {
        Report();
        if (!Running() || m_State < 0) break;
        // Stops states that follow each other without taking time, such as two without clips that
        // name each other as next.
        if (moments == 1000) {
            Log::Error("{} never comes to rest in its state \"{}\"", Label(), StateName());
            break;
        }
        // Ways come before time: one whose conditions already hold is taken without spending any
        // of it.
        if (TakeWay()) continue;
        auto moment = m_Head.Next(left, m_Speed * m_States[m_State].speed, m_Head.Clip() && m_Head.Clip()->Loops() && !m_Once);
        if (moment == Playhead::Moment::None) break;
        if (moment == Playhead::Moment::Event) Tell(Notice::Kind::Event, &m_Head.Event());
        else if (m_Head.Rounds() == 1) Tell(Notice::Kind::Ended);
    }
    m_Stepping = false;
    if (Running() && m_State >= 0) m_Pose.Show(m_Head.Time(), passed);
}

bool Animator::TakeWay() {
    auto holds = [this](const AnimatorConditions::One& one) {
        int value = GetInteger(one.id);
        switch (one.sign) {
        case 't': return value != 0;
        case 'f': return value == 0;
        case '=': return value == one.value;
        case '<': return value < one.value;
        default: return value > one.value;
        }
    };
    const std::string& here = StateName();
    for (auto& way : m_Ways) {
        // A way from anywhere doesn't lead back into its own target, or it would enter it again
        // and again while its conditions hold.
        if (way.from.empty() ? way.to == here : way.from != here) continue;
        if ((way.atEnd && !StateEnded()) || !std::ranges::all_of(way.when.m_All, holds)) continue;
        const State* to = FindState(way.to);
        if (!to) continue;
        // Only the way that is taken uses up its triggers.
        for (auto& one : way.when.m_All)
            for (auto& parameter : m_Parameters)
                if (parameter.trigger && parameter.id == one.id) parameter.value = 0;
        Enter(int(to - m_States.data()), 0);
        return true;
    }
    const State* next = StateEnded() ? FindState(m_States[m_State].next) : nullptr;
    if (next) Enter(int(next - m_States.data()), 0);
    return next;
}

// ---------------------------------------------------------------- notices

void Animator::Tell(Notice::Kind kind, const AnimationClip::Event* event) {
    bool early = kind == Notice::Kind::Left && !StateEnded();
    m_Notices.push_back({kind, StateName(), StateClip(), event ? event->call : "", event ? event->text : "", m_Visit, early});
}

void Animator::Report() {
    while (!m_Notices.empty()) {
        // Taken out before the call, since a listener may add notices or clear the queue.
        Notice notice = std::move(m_Notices.front());
        m_Notices.erase(m_Notices.begin());
        Report(notice);
    }
}

void Animator::Report(const Notice& notice) {
    using Kind = Notice::Kind;
    if (notice.kind == Kind::Event) Action::CallAll(*GetNode(), notice.call, notice.text);
    m_Listeners.Call(notice);

    std::vector<std::pair<Completion<bool>, bool>> over; // whoever waited may wait again
    std::erase_if(m_Waiting, [&](Waiting& one) {
        // A wait made in visit 4 for another state looks at visit 5: if the name fits, the wait
        // begins, and the clip's end gives true, leaving before it false. Another state at visit 5
        // gives false at once. An Entered of visit 4 still in the queue doesn't count.
        bool next = notice.kind == Kind::Entered && !one.begun && notice.visit > one.visit;
        if (next && one.state == notice.state) one.begun = true, one.visit = notice.visit;
        bool came = one.begun && one.visit == notice.visit && notice.kind == Kind::Ended;
        bool missed = one.begun ? one.visit == notice.visit && notice.kind == Kind::Left : next;
        if (came || missed) over.emplace_back(one.end, came);
        return came || missed;
    });
    for (auto& [end, came] : over) end.Set(came);
}

Completion<bool> Animator::End(std::string_view state) {
    Completion<bool> end;
    bool over = StateName() == state && StateEnded();
    // A state that already rests at its end answers at once with true, a dead component with
    // false.
    if (over || !Alive()) {
        end.Set(over);
        return end;
    }
    if (!std::exchange(m_Guarded, true)) Own(Subscription([this] { EndWaits(); }));
    m_Waiting.push_back({std::string(state), m_Visit, StateName() == state, end});
    return end;
}

// ---------------------------------------------------------------- parameters

std::vector<Animator::Parameter>& Animator::Parameters() const {
    // Built at first use, so the authored lists must be filled by then.
    if (m_Parameters.empty()) {
        for (auto& name : m_Bools) m_Parameters.push_back({name, false, 0});
        for (auto& name : m_Integers) m_Parameters.push_back({name, false, 0});
        for (auto& name : m_Triggers) m_Parameters.push_back({name, true, 0});
    }
    return m_Parameters;
}
bool Animator::HasParameter(AnimatorId id) const { return std::ranges::find(Parameters(), id, &Parameter::id) != m_Parameters.end(); }
int Animator::GetInteger(AnimatorId id) const {
    auto found = std::ranges::find(Parameters(), id, &Parameter::id);
    // An unknown parameter reads as 0, so a condition such as !Name holds for it.
    return found == m_Parameters.end() ? 0 : found->value;
}
void Animator::Set(AnimatorId id, int value) {
    for (auto& parameter : Parameters())
        if (parameter.id == id) parameter.value = value;
}
