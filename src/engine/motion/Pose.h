#pragma once
#include "engine/motion/AnimationClip.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"

// A field that clips can move: of a node or of one of its components.
struct Channel {
    enum class Kind : std::uint8_t {
        Field, // of a component
        At,
        Angle,
        Scale,
        Size,
        Active,
        Move,
        Turn,
        Grow, // beside the node's own place, angle and scale, so that a move fits any node
    };
    Kind kind = Kind::Field;
    int floats = 0; // that flow; 0 for what jumps
    const Field* field = nullptr;
    Ref<Node> node;
    Ref<Component> component;

    static std::optional<Channel> Find(const Node& root, const AnimationClip::Track& track);
    bool Is(const Channel& other) const {
        return kind == other.kind && field == other.field && node == other.node && component == other.component;
    }
};

// What the clips of one player do to its nodes. A clip that is left gives back what it held, unless the next one
// takes it over or somebody else has set it meanwhile.
class Pose {
public:
    void Use(Node& root, const AnimationClip* clip, float mixSeconds = 0); // from now on; none: back to the nodes' own pose
    void Show(float time, float passed = 0); // of the clip; what passed since the last call goes on with the mixing
    void Release();
    void Undo(const std::function<Object*(Object*)>& copyOf) const; // in a copy of the nodes

private:
    struct Slot {
        Channel channel;
        const AnimationClip::Track* track = nullptr; // none: on its way back
        int key = -1;                                // the last one reached
        std::array<float, 4> rest{}, from{}, now{};
        std::string restText, nowText;
        Ref<Object> restObject, nowObject;
    };
    std::vector<Slot> m_Slots;
    Ref<const AnimationClip> m_Clip;
    float m_Mix = 0, m_Mixed = 0; // seconds

    void Hold(Slot& slot, bool first);
    static void Flow(Slot& slot, const std::array<float, 4>& value);
    static void Jump(Slot& slot, const std::string& text, Object* object);
    static void GiveBack(Slot& slot);
};
