#pragma once
#include "engine/files/Asset.h"
#include "engine/pictures/Colour.h"
#include "engine/scene/Affine.h"

#include <string_view>
#include <vector>

class Fields;
class Material;
class Painter;

// How letters look. All lengths in the units of the text's own space: design pixels in a canvas.
struct TextStyle {
    float size = 27;
    Colour colour;
    Colour outline{0, 0, 0, 0}; // clear: none
    float outlineWidth = 0;     // on the outside; CJK letters get a thinner one
    Colour shadow{0, 0, 0, 0};  // in the form of the outlined letters
    glm::vec2 shadowOffset{0, -3};

    TextStyle With(const Material* material) const; // which may grey it, and have an "outline" colour of its own
    void Describe(Fields& f);
};

// A chain of typefaces. Each letter comes from the first that has it, at last from Noto Sans CJK in the forms that the
// language wants, and DejaVu Sans. Its text names files of the font packages: {"faces": ["lilita-one/files/…woff2"]}
class Font final : public Asset {
public:
    static constexpr std::string_view ClassName = "Font", Ending = ".json";
    static Ref<Font> Read(const std::string& key);
    static Ref<Font> Make(std::vector<std::string> faces);
    static void SetForms(std::string_view name); // "JP", "KR", "TC"; all else takes the simplified Chinese ones

    // Lengths for letters of a size; the same on every screen.
    float Ascent(float size) const;    // above the baseline
    float CapHeight(float size) const; // of a capital letter: what one centres by
    float LineHeight(float size) const;
    float Width(std::string_view text, float size) const;             // of one line
    std::vector<float> Ends(std::string_view text, float size) const; // where each letter (code point) ends, from the start
    bool CanDraw(std::string_view text) const;                        // no letter would be an empty box

    // One line whose baseline begins at `start`, drawn with the pixels of the screen.
    void Draw(Painter& painter, const Affine& place, glm::vec2 start, std::string_view text, const TextStyle& style) const;

private:
    std::vector<std::string> m_Files;
    mutable std::vector<int> m_Chain; // numbers of the open faces
    mutable int m_ChainAge = 0;
    const std::vector<int>& Chain() const;
};
