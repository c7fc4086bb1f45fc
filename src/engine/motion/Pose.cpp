/*
 * Lets a clip's tracks move fields of nodes and components, and puts the former values back
 * afterwards. Use finds a channel for each track and gives it a slot, where Hold notes the value
 * to return to; Show then samples the tracks, mixes them with what was there before and writes the
 * result. Channels with floats flow between keys, those without jump from text to text. A slot's
 * `now` values are what was last written, and comparing them with the field tells whether somebody
 * else has changed it.
 */
#include "engine/motion/Pose.h"

#include <algorithm>

namespace {

using Numbers = std::array<float, 4>;
using Kind = Channel::Kind;

// Orders, counts and flags jump.
bool Flows(const FieldType& type) {
    using Type = FieldType::Kind;
    return type.kind == Type::F32 || type.kind == Type::F64 || (type.Floats() > 1);
}
// Relies on Move, Turn and Grow standing last in the enum.
bool Beside(Kind kind) { return kind >= Kind::Move; }

// The value of a track at a moment. `key` is the last key reached, and a hint where to look.
Numbers Sample(const AnimationClip::Track& track, int& key, float time) {
    auto& keys = track.keys;
    // The hint is dropped when time has gone back, as at a new round, or when it lies beyond this
    // track's keys; the search then starts over.
    if (key >= int(keys.size()) || (key >= 0 && keys[key].time > time)) key = -1;
    while (key + 1 < int(keys.size()) && keys[key + 1].time <= time) ++key;
    // Before its first key a track already has that key's value, while `key` stays -1.
    if (key < 0) return keys[0].value;
    if (key + 1 == int(keys.size())) return keys[key].value;
    auto &from = keys[key], &to = keys[key + 1];
    // The key being approached brings the ease. From 0 at 0 s to 10 at 2 s, linear, 0.5 s gives a
    // part of 0.25 and so 2.5. The search above leaves from.time <= time < to.time, so the divisor
    // is above 0.
    float part = to.ease.At((time - from.time) / (to.time - from.time));
    Numbers value;
    for (int i = 0; i < 4; ++i) value[i] = from.value[i] + (to.value[i] - from.value[i]) * part;
    return value;
}

} // namespace

// Resolves a track's path and field name. A name without a dot is one of the node's own fields,
// one with a dot is "Class.field" of a component. Nothing is returned if the node, the component
// or the field isn't there.
std::optional<Channel> Channel::Find(const Node& root, const AnimationClip::Track& track) {
    struct Own {
        std::string_view name;
        Kind kind;
        int floats;
    };
    static constexpr Own own[] = {{"at", Kind::At, 2},     {"angle", Kind::Angle, 1},   {"scale", Kind::Scale, 2},
                                  {"size", Kind::Size, 2}, {"active", Kind::Active, 0}, {"move", Kind::Move, 2},
                                  {"turn", Kind::Turn, 1}, {"grow", Kind::Grow, 2}};
    Node* node = root.Find(track.path);
    if (!node) return std::nullopt;
    std::size_t dot = track.field.find('.');
    if (dot == track.field.npos) {
        auto found = std::ranges::find(own, track.field, &Own::name);
        if (found == std::end(own)) return std::nullopt;
        return Channel{found->kind, found->floats, nullptr, Ref<Node>(node), {}};
    }
    // A component of the right class without such a field doesn't end the search; the first one
    // that has it is taken.
    for (auto& component : node->Components())
        if (component->Class().name == std::string_view(track.field).substr(0, dot))
            if (const ::Field* field = component->Class().Described().Find(std::string_view(track.field).substr(dot + 1)))
                return Channel{Kind::Field, Flows(*field->type) ? field->type->Floats() : 0, field, Ref<Node>(node), component};
    return std::nullopt;
}

// ---------------------------------------------------------------- reading and writing

namespace {

// Fills as many numbers as the channel has floats. Move and Turn stay at 0 and Grow is 1, which
// change nothing, so going back to them takes the clip's share out again.
Numbers Read(const Channel& channel) {
    Numbers value{};
    Node& node = *channel.node;
    switch (channel.kind) {
    case Kind::Field: ReadFloats(*channel.field->type, channel.field->In(channel.component.Raw()), value.data()); break;
    case Kind::At: {
        glm::vec2 at = node.HasRect() ? node.GetRect().position : glm::vec2(node.Position());
        value = {at.x, at.y};
        break;
    }
    case Kind::Angle: value[0] = node.Angle(); break;
    case Kind::Scale: value = {node.Scale().x, node.Scale().y}; break;
    case Kind::Size: value = {node.Size().x, node.Size().y}; break;
    case Kind::Grow: value = {1, 1}; break;
    default: break;
    }
    return value;
}

// `before` is what this slot wrote last, and matters just for Move, Turn and Grow: they apply the
// difference and leave what others did to the node. A Move from 3 to 5 adds 2 to wherever the node
// stands now.
void Write(const Channel& channel, const Numbers& value, const Numbers& before) {
    Node& node = *channel.node;
    glm::vec2 flat(value[0], value[1]);
    switch (channel.kind) {
    case Kind::Field: WriteFloats(*channel.field->type, channel.field->In(channel.component.Raw()), value.data()); break;
    // With a rect, the distance between the node's position and the rect's is kept: position 110,
    // rect 10 and a value of 30 give 130.
    case Kind::At: node.SetPosition(node.HasRect() ? glm::vec2(node.Position()) - node.GetRect().position + flat : flat); break;
    case Kind::Angle: node.SetAngle(value[0]); break;
    case Kind::Scale: node.SetScale({flat.x, flat.y, node.Scale().z}); break;
    case Kind::Size: node.SetSize(flat); break;
    case Kind::Move: node.SetPosition(glm::vec2(node.Position()) + flat - glm::vec2(before[0], before[1])); break;
    case Kind::Turn: node.SetAngle(node.Angle() + value[0] - before[0]); break;
    case Kind::Grow: {
        auto visible = [](float grow) { return std::abs(grow) < 1e-4f ? 1e-4f : grow; }; // so that there is a way back from nothing
        glm::vec3 scale = node.Scale();
        // Growth is applied as a ratio: from 2 to 3 multiplies the scale by 1.5. A growth of 0
        // counts as 0.0001, so neither the scale nor the next divisor becomes 0.
        node.SetScale({scale.x * visible(value[0]) / visible(before[0]), scale.y * visible(value[1]) / visible(before[1]), scale.z});
        break;
    }
    case Kind::Active: break;
    }
}

std::string ReadText(const Channel& channel) {
    if (channel.kind == Kind::Active) return channel.node->ActiveSelf() ? "true" : "false";
    auto& type = *channel.field->type;
    // Assets have no text here; ReadObject tells them apart.
    return type.kind == FieldType::Kind::Asset ? "" : FieldText(type, channel.field->In(channel.component.Raw()));
}
Object* ReadObject(const Channel& channel) {
    return channel.field && channel.field->type->get ? channel.field->type->get(channel.field->In(channel.component.Raw())) : nullptr;
}
void Write(const Channel& channel, const std::string& text, Object* object) {
    if (channel.kind == Kind::Active) channel.node->SetActive(text == "true" || text == "1");
    else if (channel.field->type->set) channel.field->type->set(channel.field->In(channel.component.Raw()), object);
    else ReadField(*channel.field->type, channel.field->In(channel.component.Raw()), text);
}

bool Same(const Channel& channel, const Numbers& a, const Numbers& b) {
    // Compares just the numbers in use, and exactly, since `now` is meant to be the very value
    // written.
    return std::equal(a.begin(), a.begin() + channel.floats, b.begin());
}
bool Alive(const Channel& channel) { return channel.node && (channel.kind != Kind::Field || channel.component); }

} // namespace

// ---------------------------------------------------------------- clips

void Pose::Use(Node& root, const AnimationClip* clip, float mixSeconds) {
    // Every slot counts as left until a track of the new clip claims it below. Mixing starts from
    // what was last written, so a switch in the middle of a mix doesn't leap.
    for (auto& slot : m_Slots) {
        slot.track = nullptr;
        slot.from = slot.now;
    }
    m_Clip = Ref<const AnimationClip>(clip);
    m_Mix = mixSeconds;
    m_Mixed = 0;
    if (clip)
        for (auto& track : clip->Tracks()) {
            auto channel = Channel::Find(root, track);
            if (!channel) continue; // its template has said so
            auto known = std::ranges::find_if(m_Slots, [&](auto& slot) { return slot.channel.Is(*channel); });
            bool first = known == m_Slots.end();
            Slot& slot = first ? m_Slots.emplace_back(Slot{.channel = std::move(*channel)}) : *known;
            slot.track = &track;
            // Forgetting the key also makes Show write a jumping field at least once for the new
            // clip.
            slot.key = -1;
            Hold(slot, first);
        }
}

// Remembers what the field was before anybody moved it, or what somebody else has set since.
void Pose::Hold(Slot& slot, bool first) {
    // For a known slot, a field that still holds what the pose wrote keeps its old rest. With a
    // rest of 0 and 5 written, finding 5 leaves the rest at 0, but finding 8 makes 8 the new rest.
    if (!slot.channel.floats) {
        std::string text = ReadText(slot.channel);
        Object* object = ReadObject(slot.channel);
        if (!first && text == slot.nowText && slot.nowObject == object) return;
        slot.restText = slot.nowText = text;
        slot.restObject = slot.nowObject = Ref<Object>(object);
    } else if (first || !Beside(slot.channel.kind)) {
        // Known Move, Turn and Grow slots don't come here: Read gives their neutral value, not
        // what is applied, and taking it would lose track of the clip's share.
        Numbers now = Read(slot.channel);
        if (first || !Same(slot.channel, now, slot.now)) slot.rest = slot.now = slot.from = now;
    }
}

void Pose::Show(float time, float passed) {
    m_Mixed += passed;
    // With 0.2 s to mix and 0.05 s passed this is 0.25; with no mix time it is 1 at once.
    float mix = m_Mixed < m_Mix ? m_Mixed / m_Mix : 1;
    // A slot without a track is done when the mix is. Fields that jump can't be mixed, so theirs
    // go back at the first call.
    auto over = [mix](const Slot& slot) { return !slot.track && (mix == 1 || !slot.channel.floats); };
    bool leaving = false;
    Ref<const AnimationClip> clip = m_Clip;
    for (std::size_t i = 0; i < m_Slots.size(); ++i) {
        Slot& slot = m_Slots[i];
        if (over(slot)) {
            GiveBack(slot);
            leaving = true;
        } else if (!Alive(slot.channel)) {
            continue;
        } else if (slot.channel.floats) {
            // A left slot heads for its rest: from 10 to a rest of 0, a mix of 0.25 gives 7.5.
            Numbers value = slot.track ? Sample(*slot.track, slot.key, time) : slot.rest;
            if (mix < 1)
                for (int j = 0; j < 4; ++j) value[j] = slot.from[j] + (value[j] - slot.from[j]) * mix;
            Flow(slot, value);
        } else {
            int before = slot.key;
            Sample(*slot.track, slot.key, time);
            // Written when a new key is reached, not at each call, so others may set the field
            // between keys. Before the first key this doesn't hold, and that key's text is written
            // each time.
            if (slot.key == before && before >= 0) continue;
            auto& text = slot.track->keys[std::max(slot.key, 0)].text;
            Jump(slot, text, slot.channel.field && slot.channel.field->type->set ? clip->Named(text).Raw() : nullptr);
        }
        if (m_Clip != clip) return; // what it switched on or off has played something else
    }
    // Erased after the loop, so that the indices in it stay right.
    if (leaving) std::erase_if(m_Slots, over);
}

// Gives all back at once, without mixing.
void Pose::Release() {
    for (auto& slot : m_Slots) GiveBack(slot);
    m_Slots.clear();
    m_Clip = {};
}

void Pose::Undo(const std::function<Object*(Object*)>& copyOf) const {
    // Works on copies of the slots, so this pose goes on unchanged while the copied nodes get
    // their rest values.
    for (Slot slot : m_Slots) {
        slot.channel.node = Ref<Node>(static_cast<Node*>(copyOf(slot.channel.node.Raw())));
        if (slot.channel.component) slot.channel.component = Ref<Component>(static_cast<Component*>(copyOf(slot.channel.component.Raw())));
        GiveBack(slot);
    }
}

void Pose::Flow(Slot& slot, const Numbers& value) {
    if (Same(slot.channel, value, slot.now)) return; // others may set it meanwhile
    Write(slot.channel, value, slot.now);
    slot.now = value;
}

void Pose::Jump(Slot& slot, const std::string& text, Object* object) {
    slot.nowText = slot.channel.field && slot.channel.field->type->kind == FieldType::Kind::Asset ? "" : text; // as ReadText has it
    slot.nowObject = Ref<Object>(object);
    Write(slot.channel, text, object);
}

void Pose::GiveBack(Slot& slot) {
    if (!Alive(slot.channel)) return;
    if (!slot.channel.floats) {
        bool ours = ReadText(slot.channel) == slot.nowText && slot.nowObject == ReadObject(slot.channel);
        // Somebody else's value stays as it is.
        if (ours) Jump(slot, slot.restText, slot.restObject.Raw());
    } else if (Beside(slot.channel.kind) || Same(slot.channel, Read(slot.channel), slot.now)) {
        Flow(slot, slot.rest);
    }
}
