#include "engine/motion/Puppet.h"
#include "engine/scene/Component.h"
#include "engine/scene/Node.h"

namespace {

// The chef of the title screen: she comes, then she idles.
class SMainStartSpine final : public Component {
    COMPONENT(SMainStartSpine)
public:
    void Start() override {
        if (auto* puppet = GetNode()->Get<Puppet>(); puppet && puppet->Play("start")) puppet->Queue("idle", true);
    }
};

} // namespace
