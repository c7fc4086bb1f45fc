/*
 * Writes a colour as hexadecimal text and mirrors nodes through the sign of their scale.
 */
#include "spare/YmCoreExtensions.h"

#include "engine/pictures/Colour.h"
#include "engine/scene/Node.h"

#include <fmt/format.h>

std::string ToHex(const Colour& colour) {
    // Cuts the fraction off, so 0.5 gives 127, written 7F. The clamp keeps each part to two
    // digits.
    auto byte = [](float part) { return int(std::clamp(part, 0.f, 1.f) * 255); };
    return fmt::format("#{:02X}{:02X}{:02X}", byte(colour.r), byte(colour.g), byte(colour.b));
}

static void Flip(Node& node, int axis, bool flip) {
    glm::vec3 scale = node.Scale();
    // Changes the sign alone, so the size stays and a repeated call does nothing more.
    scale[axis] = std::copysign(scale[axis], flip ? -1.f : 1.f);
    node.SetScale(scale);
}
void FlipX(Node& node, bool flip) { Flip(node, 0, flip); }
void FlipY(Node& node, bool flip) { Flip(node, 1, flip); }
