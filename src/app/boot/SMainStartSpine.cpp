#include "app/boot/SMainStartSpine.h"

#include "engine/motion/Puppet.h"
#include "engine/scene/Node.h"

void SMainStartSpine::Start() {
    if (auto* puppet = GetNode()->Get<Puppet>(); puppet && puppet->Play("start")) puppet->Queue("idle", true);
}
