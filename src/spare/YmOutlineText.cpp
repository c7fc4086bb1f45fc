/*
 * Gives two text layers the same words in different colours. AssignPropertys finds the layers by
 * name, UpdateContent writes both, and Update writes a layer only when its text differs.
 */
#include "spare/YmOutlineText.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"
#include "engine/text/Text.h"

void YmOutlineText::Describe(Fields& f) {
    f("text", &text);
    f("outline", &m_OutLineColor);
    f("value", &m_ValueColor);
}

void YmOutlineText::AssignPropertys() {
    auto find = [this](std::string_view name) {
        Node* node = GetNode()->Find(name);
        return Ref<Text>(node ? node->Get<Text>() : nullptr);
    };
    // A layer once found is kept, and a missing one is sought again at the next call. Until then
    // Show skips it.
    if (!_outline) _outline = find("outline");
    if (!_value) _value = find("value");
}

namespace {
void Show(Ref<Text>& layer, const std::string& text, Colour& colour) {
    if (!layer) return;
    // The colour is a reference, so the component's own field becomes opaque too.
    colour.a = 1; // both layers are always opaque
    layer->SetText(text);
    layer->m_Colour = colour;
}
} // namespace

void YmOutlineText::UpdateContent() {
    AssignPropertys();
    Show(_outline, text, m_OutLineColor);
    Show(_value, text, m_ValueColor);
}

void YmOutlineText::Update() {
    // Only the text is compared: a new colour alone waits for UpdateContent.
    if (_outline && _outline->m_Text != text) Show(_outline, text, m_OutLineColor);
    if (_value && _value->m_Text != text) Show(_value, text, m_ValueColor);
}
