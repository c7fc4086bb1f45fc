#include "engine/draw/Material.h"

#include "engine/core/Log.h"
#include "engine/files/Json.h"

#include <algorithm>

namespace {
std::vector<const Effect*>& Effects() {
    static std::vector<const Effect*> effects;
    return effects;
}
const Effect plain("plain", nullptr);
const Effect grey("grey", nullptr, true);

struct MaterialText {
    std::string effect = "plain";
    std::vector<std::pair<std::string, float>> numbers;
    std::vector<std::pair<std::string, Colour>> colours;
    void Describe(Fields& f) {
        f("effect", &effect);
        f("numbers", &numbers);
        f("colours", &colours);
    }
};
} // namespace

Effect::Effect(std::string_view name, void (*apply)(const Material&, Mesh&), bool grey) : name(name), apply(apply), grey(grey) {
    Effects().push_back(this);
}
const Effect* Effect::Find(std::string_view name) {
    auto found = std::ranges::find(Effects(), name, [](auto* effect) { return effect->name; });
    return found == Effects().end() ? nullptr : *found;
}

Ref<Material> Material::Read(const std::string& key) {
    MaterialText text;
    if (!ReadJsonText(text, Assets::ReadText(key, Ending), key)) throw std::runtime_error("its text is damaged");
    Ref<Material> material(new Material);
    material->m_Effect = Effect::Find(text.effect);
    if (!material->m_Effect) throw std::runtime_error(fmt::format("it names an unknown effect \"{}\"", text.effect));
    for (auto& [name, value] : text.numbers) material->m_Numbers[name] = value;
    for (auto& [name, value] : text.colours) material->m_Colours[name] = value;
    return material;
}

Ref<Material> Material::Make(std::string_view effect) {
    Ref<Material> material(new Material);
    material->m_Effect = Effect::Find(effect);
    if (!material->m_Effect) Log::Error("no effect \"{}\"", effect);
    return material;
}

Ref<Material> Material::Copy() const {
    Ref<Material> copy(new Material);
    copy->m_Effect = m_Effect;
    copy->m_Numbers = m_Numbers;
    copy->m_Colours = m_Colours;
    return copy;
}

float Material::Number(std::string_view name, float fallback) const {
    auto found = m_Numbers.find(name);
    return found == m_Numbers.end() ? fallback : found->second;
}
void Material::SetNumber(std::string_view name, float value) { m_Numbers.insert_or_assign(std::string(name), value); }
Colour Material::GetColour(std::string_view name, Colour fallback) const {
    auto found = m_Colours.find(name);
    return found == m_Colours.end() ? fallback : found->second;
}
