/*
 * Builds clips from markup, checks them against the nodes that play them, and steps through their
 * events and rounds. From sorts the events by time, because the playhead walks them by index. Fit
 * comes afterwards: it logs what doesn't suit a node and loads the assets that the keys name, so
 * that Named can find them. Next leads from one event or round to the following one, as far as the
 * given seconds reach.
 */
#include "engine/motion/AnimationClip.h"

#include "engine/core/Log.h"
#include "engine/core/Words.h"
#include "engine/motion/Pose.h"
#include "engine/scene/Markup.h"
#include "engine/scene/Node.h"

#include <algorithm>

namespace {

// Numbers with commas between them; one stands for all. A colour gives four. 0: it is no number.
int ReadNumbers(std::string_view text, std::array<float, 4>& into) {
    if (auto colour = text.starts_with('#') ? Colour::Parse(text) : std::nullopt) {
        into = {colour->r, colour->g, colour->b, colour->a};
        return 4;
    }
    int count = 0;
    for (std::string_view number : Pieces(text, ','))
        if (count < 4 && !ReadField(TypeOf<float>(), &into[count++], number)) return 0;
    if (count == 1) into.fill(into[0]);
    return count;
}

// A key is time:value, with an optional @ease at its end. "0.5:1,2" gives time 0.5 and the value
// 1, 2, 0, 0; "0:3" gives 3 four times.
bool ReadKey(std::string_view text, AnimationClip::Key& key) {
    std::size_t colon = text.find(':'), at = text.rfind('@');
    if (colon == text.npos || !ReadField(TypeOf<float>(), &key.time, text.substr(0, colon))) return false;
    text.remove_prefix(colon + 1);
    // Looked up again, because cutting off the time has moved it: in "0.5:a@b" it goes from 5 to
    // 1.
    if (at != text.npos && (at = text.rfind('@')) != text.npos) {
        auto ease = Ease::Parse(text.substr(at + 1));
        if (!ease) return false;
        key.ease = *ease;
        text = text.substr(0, at);
    }
    key.text = text;
    // Text that is no number is still a key, as it may name an asset; Fit judges it once it knows
    // the field's type.
    return ReadNumbers(text, key.value) > 0 || !text.empty();
}

// Whether any component could hear of it: they may join a node later.
bool KnownHandler(const std::string& name) {
    return std::ranges::any_of(ComponentClass::All(), [&](auto* type) { return type->Described().FindHandler(name); });
}

} // namespace

Ref<AnimationClip> AnimationClip::Read(const std::string& name) {
    const Markup* markup = Markup::KitClip(name);
    if (!markup) throw std::runtime_error("no such clip here or in the kit");
    return From(*markup);
}

Ref<AnimationClip> AnimationClip::From(const Markup& markup) {
    Ref<AnimationClip> clip(new AnimationClip);
    bool hasSeconds = false;
    auto read = [&](const Markup& from, auto& value, const std::string& name, std::string_view text) {
        if (!ReadField(TypeOf<std::decay_t<decltype(value)>>(), &value, text))
            from.Error(fmt::format("{}=\"{}\" can't be read", name, text));
    };
    for (auto& [name, value] : markup.attributes) {
        if (name == "name") clip->m_Name = value;
        else if (name == "seconds") read(markup, clip->m_Seconds, name, value), hasSeconds = true;
        else if (name == "loop") read(markup, clip->m_Loops, name, value);
        else markup.Error(fmt::format("a clip has no \"{}\"", name));
    }
    float last = 0;
    for (auto& child : markup.children) {
        if (child.name == "track") {
            Track track{.where = child.Where()};
            for (auto& [name, value] : child.attributes) {
                if (name == "at") track.path = value;
                else if (name == "field") track.field = value;
                else if (name == "keys") {
                    for (std::string_view word : Words(value, " \t\r\n")) {
                        Key key;
                        if (ReadKey(word, key)) track.keys.push_back(std::move(key));
                        else child.Error(fmt::format("the key \"{}\" can't be read", word));
                    }
                } else child.Error(fmt::format("a track has no \"{}\"", name));
            }
            // A track without readable keys is dropped, so back() below is never called on an
            // empty list. Bad keys were reported above.
            if (track.keys.empty()) {
                if (!child.Find("keys")) child.Error("a track needs keys");
                continue;
            }
            std::ranges::stable_sort(track.keys, {}, &Key::time);
            last = std::max(last, track.keys.back().time);
            clip->m_Tracks.push_back(std::move(track));
        } else if (child.name == "event") {
            Event event{.where = child.Where()};
            for (auto& [name, value] : child.attributes) {
                if (name == "time") read(child, event.time, name, value);
                else if (name == "call") event.call = value;
                else if (name == "text") event.text = value;
                else child.Error(fmt::format("an event has no \"{}\"", name));
            }
            last = std::max(last, event.time);
            clip->m_Events.push_back(std::move(event));
        } else {
            child.Error(fmt::format("a clip has no <{}>", child.name));
        }
    }
    // Without a length of its own the clip lasts until its latest key or event: a last key at 1.5
    // and an event at 2 make 2 seconds.
    if (!hasSeconds) clip->m_Seconds = last;
    std::ranges::stable_sort(clip->m_Events, {}, &Event::time);
    return clip;
}

// Runs across loads, so node and file, which are references, must outlive the task. A mismatch is
// logged and the rest goes on.
Task<> AnimationClip::Fit(const Node& node, const std::string& file) {
    for (auto& event : m_Events)
        if (!event.call.empty() && !KnownHandler(event.call)) Log::Error("{}: no component has a handler \"{}\"", event.where, event.call);
    for (auto& track : m_Tracks) {
        auto channel = Channel::Find(node, track);
        if (!channel) {
            std::string missing = node.Find(track.path) ? "field \"" + track.field : "node \"" + track.path;
            Log::Error("{}: in {}, {} has no {}\"", track.where, file, node.Path(), missing);
            continue;
        }
        const FieldType* type = channel->field ? channel->field->type : nullptr;
        for (auto& key : track.keys) {
            if (type && type->kind == FieldType::Kind::Asset) {
                if (Named(key.text)) continue;
                try {
                    m_Assets.emplace_back(key.text, co_await Assets::LoadAny(*type->asset(), key.text));
                } catch (const std::exception& error) {
                    Log::Error("{}: {} \"{}\": {}", track.where, type->asset()->name, key.text, error.what());
                }
            } else if (std::array<float, 4> numbers; channel->floats && !ReadNumbers(key.text, numbers)) {
                Log::Error("{}: \"{}\" is no value of {}", track.where, key.text, track.field);
            }
        }
    }
}

Ref<Asset> AnimationClip::Named(std::string_view key) const {
    auto found = std::ranges::find(m_Assets, key, &std::pair<std::string, Ref<Asset>>::first);
    return found == m_Assets.end() ? Ref<Asset>() : found->second;
}

// Events before the starting time are skipped, one exactly at it is still to come: with events at
// 0 and 0.5, a start at 0.5 leaves the second.
void Playhead::Start(const AnimationClip* clip, float time) {
    *this = {};
    m_Clip = Ref<const AnimationClip>(clip);
    m_Time = time;
    while (clip && m_Event < clip->Events().size() && clip->Events()[m_Event].time < time) ++m_Event;
}

// With 0.5 seconds at rate 2, an event at 0.4 in a clip of 1 second takes 0.2 of them and leaves
// 0.3, which just reaches the end on the next call.
Playhead::Moment Playhead::Next(float& seconds, float rate, bool loops) {
    float length = m_Clip ? m_Clip->Seconds() : 0;
    bool event = m_Clip && m_Event < m_Clip->Events().size();
    // Without a clip the first call gives a round at once and later ones nothing. A loop of no
    // length also gets one round, else the caller would never run out of moments.
    if (rate <= 0 || (!event && m_Rounds && (!loops || length <= 0))) return Moment::None;
    // An event later than the clip's end comes at the end, before the round is counted.
    float next = event ? std::min(m_Clip->Events()[m_Event].time, length) : length;
    float needed = std::max(0.f, next - m_Time) / rate;
    if (needed > seconds + 1e-5f) { // no frame more because of rounding
        m_Time += seconds * rate;
        seconds = 0;
        return Moment::None;
    }
    seconds = std::max(0.f, seconds - needed);
    m_Time = next;
    if (event) {
        // Counted on first, as Event() looks one back; the caller must read it before it calls
        // Next again.
        ++m_Event;
        return Moment::Event;
    }
    ++m_Rounds;
    // Starting the events over lets each round call them anew.
    if (loops && length > 0) m_Time = 0, m_Event = 0;
    return Moment::Round;
}
