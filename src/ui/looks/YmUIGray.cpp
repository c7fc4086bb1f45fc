/*
 * Swaps the material of an image or text for one shared grey one, and sets it to null to undo
 * that.
 */
#include "ui/looks/YmUIGray.h"

#include "engine/core/Service.h"
#include "engine/layout/Image.h"
#include "engine/scene/Node.h"
#include "engine/text/Text.h"

namespace {
struct Grey {
    Ref<Material> material = Material::Make("grey"); // one for all
};
// Grey keeps its own reference; users wrap the pointer in another.
Material* GrayMaterial() { return Instances::Of<Grey>().material.Get(); }
} // namespace

void YmUIGray::SetGray(Node* target) {
    // The former material isn't kept, so RemoveGray can't bring it back.
    if (Image* image = target ? target->Get<Image>() : nullptr) image->m_Material = Ref<Material>(GrayMaterial());
}
void YmUIGray::RemoveGray(Node* target) {
    if (Image* image = target ? target->Get<Image>() : nullptr) image->m_Material = nullptr;
}
void YmUIGray::SetTextGray(Text& text) { text.m_Material = Ref<Material>(GrayMaterial()); }
void YmUIGray::RemoveTextGray(Text& text) { text.m_Material = nullptr; }
