#pragma once
#include "engine/files/Asset.h"
#include "engine/pictures/Colour.h"

#include <map>

struct Mesh;
class Material;

// Changes what is drawn: colours, corners, or which twin of the texture is taken. Registered under a name:
//     static const Effect sweep("sweep", [](const Material& m, Mesh& mesh) { ... });
struct Effect {
    std::string_view name;
    void (*apply)(const Material& material, Mesh& mesh); // a copy of the mesh, about to be drawn
    bool grey = false;                                   // draws the picture's grey twin

    Effect(std::string_view name, void (*apply)(const Material&, Mesh&), bool grey = false);
    static const Effect* Find(std::string_view name);
};

// A named effect with named numbers and colours. Shared by all who load it; take a Copy to change one alone.
// Its text: {"effect": "grey", "numbers": {"_Progress": 2}, "colours": {"outline": "#4A1D33"}}
class Material final : public Asset {
public:
    static constexpr std::string_view ClassName = "Material", Ending = ".json";
    static Ref<Material> Read(const std::string& key);
    static Ref<Material> Make(std::string_view effect);
    Ref<Material> Copy() const;

    const Effect* GetEffect() const { return m_Effect; }
    float Number(std::string_view name, float fallback = 0) const;
    void SetNumber(std::string_view name, float value);
    Colour GetColour(std::string_view name, Colour fallback = {}) const;

private:
    const Effect* m_Effect = nullptr; // none: plain
    std::map<std::string, float, std::less<>> m_Numbers;
    std::map<std::string, Colour, std::less<>> m_Colours;
};
