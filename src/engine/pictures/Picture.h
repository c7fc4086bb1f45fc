#pragma once
#include "engine/files/Asset.h"
#include "engine/pictures/Pixels.h"
#include "engine/scene/Rect.h"

#include <array>

class Texture;
struct BakedPicture;
struct BakedPiece;

// Something to draw: a baked picture by its key, or one that code makes. Layouts know its design size only.
class Picture final : public Asset {
public:
    static constexpr std::string_view ClassName = "Picture", Ending = ".svg";
    static Ref<Picture> Read(const std::string& key);
    Task<> Prepare() override; // finds its pages
    ~Picture() override;

    glm::vec2 Size() const { return m_Size; }                       // design pixels
    const std::array<float, 4>& Slices() const { return m_Slices; } // left, top, right, bottom: borders that don't stretch
    const std::array<float, 4>& Bleed() const { return m_Bleed; }   // the same order: how far its shadow reaches over its size

    static Ref<Picture> Make(Pixels pixels, glm::vec2 size = {}); // without a size: a design pixel each
    void SetPixels(Pixels pixels);                                // code may draw it again, each frame if it likes
    void SetPart(const Pixels& part, glm::ivec2 corner);          // from its upper left corner on

private:
    friend class Painter;
    struct Piece {
        Ref<Texture> texture;
        Box uv;          // min: upper left corner of its design area in the texture, max: lower right one; fractions
        float scale = 1; // its pixels for each design pixel
    };
    const BakedPicture* m_Baked = nullptr;
    glm::vec2 m_Size{0};
    std::array<float, 4> m_Slices{}, m_Bleed{};
    Piece m_Piece, m_Small;

    Picture();
    Piece Find(const BakedPiece& baked) const;
    const Piece& For(float pixels) const; // the one to draw when a design pixel covers so many on the screen
};
