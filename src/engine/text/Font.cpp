#include "engine/text/Font.h"

#include "engine/core/Log.h"
#include "engine/core/Service.h"
#include "engine/core/Utf8.h"
#include "engine/draw/Material.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Window.h"
#include "engine/files/Json.h"
#include "engine/frame/Frame.h"
#include "engine/pictures/Picture.h"
#include "engine/scene/Fields.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H

#include <set>

namespace {

constexpr int PageSize = 1024;
constexpr float StepsToDouble = 4; // between the sizes that moving letters borrow
constexpr const char* FontPackages = "node_modules/@fontsource/";
constexpr const char* Cjk = "/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc";
constexpr const char* LastResort = "/usr/share/fonts/truetype/dejavu/DejaVuSans-Bold.ttf";
constexpr std::pair<std::string_view, int> cjkFaces[] = {{"JP", 0}, {"KR", 1}, {"TC", 3}, {"", 2}};

struct Face {
    std::string file;
    int index = 0;
    FT_Face face = nullptr; // none when it can't be read
    float size = 0;         // that it is set to
    bool cjk = false;
};

// A letter's drawing for one size in pixels.
struct Glyph {
    int page = -1;                 // none: a space
    glm::ivec2 corner{0}, size{0}; // on the page, from its upper left corner
    glm::vec2 offset{0};           // of its lower left corner from the pen
};

int chainAge = 0; // changes with the language and with a reset: fonts look their faces up again

// Typefaces, and the letters that were drawn so far.
struct Glyphs {
    FT_Library library = nullptr;
    FT_Stroker stroker = nullptr;
    std::vector<Face> faces;
    int cjkIndex = 2;
    std::unordered_map<std::uint64_t, Glyph> drawn;
    std::unordered_map<std::uint64_t, float> advances; // in sizes
    std::vector<Ref<Picture>> pages;
    glm::ivec2 pen{1}; // free place on the last page
    int rowHeight = 0;
    std::set<int> asked, askedBefore; // sizes in eighths of a pixel: in this frame, and in the one before
    std::int64_t frame = 0;

    Glyphs() {
        ++chainAge;
        FT_Init_FreeType(&library);
        FT_Stroker_New(library, &stroker);
    }
    ~Glyphs() {
        FT_Stroker_Done(stroker);
        FT_Done_FreeType(library);
    }
    int Open(const std::string& file, int index);
    std::pair<int, unsigned> Find(const std::vector<int>& chain, char32_t letter);
    float Advance(int face, unsigned glyph);
    const Glyph& Draw(int face, unsigned glyph, float size, float outline);
    Glyph Place(const FT_Bitmap& bitmap);
    std::pair<float, bool> SizeFor(float wanted);
};
Glyphs& The() { return Instances::Of<Glyphs>(); }

int Glyphs::Open(const std::string& file, int index) {
    for (std::size_t i = 0; i < faces.size(); ++i)
        if (faces[i].file == file && faces[i].index == index) return int(i);
    Face& face = faces.emplace_back(Face{file, index});
    if (FT_New_Face(library, file.c_str(), index, &face.face)) Log::Error("the font {} is missing or damaged", file);
    face.cjk = file == Cjk;
    return int(faces.size()) - 1;
}

// The face and its number for the letter. What no face has shows the first one's empty box.
std::pair<int, unsigned> Glyphs::Find(const std::vector<int>& chain, char32_t letter) {
    for (int face : chain)
        if (faces[face].face)
            if (unsigned glyph = FT_Get_Char_Index(faces[face].face, letter)) return {face, glyph};
    return {chain[0], 0};
}

float Glyphs::Advance(int face, unsigned glyph) {
    auto [found, fresh] = advances.try_emplace(std::uint64_t(face) << 32 | glyph, 0.f);
    FT_Face type = faces[face].face;
    if (fresh && type && FT_Load_Glyph(type, glyph, FT_LOAD_NO_SCALE) == 0)
        found->second = float(type->glyph->advance.x) / type->units_per_EM;
    constexpr float narrowestSpace = 0.25f; // outlines would close a narrower one
    if (fresh && type && glyph == FT_Get_Char_Index(type, ' ')) found->second = std::max(found->second, narrowestSpace);
    return found->second;
}

const Glyph& Glyphs::Draw(int number, unsigned glyph, float size, float outline) {
    auto eighths = [](float pixels) { return std::uint64_t(pixels * 8 + 0.5f); };
    std::uint64_t key = std::uint64_t(number) << 56 | eighths(outline) << 40 | eighths(size) << 24 | glyph;
    auto [found, fresh] = drawn.try_emplace(key);
    Face& face = faces[number];
    if (!fresh || !face.face) return found->second;
    if (face.size != size) {
        FT_Set_Char_Size(face.face, 0, FT_F26Dot6(size * 64 + 0.5f), 72, 72);
        face.size = size;
    }
    FT_Glyph shape = nullptr;
    if (FT_Load_Glyph(face.face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP)) return found->second;
    if (FT_Get_Glyph(face.face->glyph, &shape)) return found->second;
    if (outline > 0) {
        FT_Stroker_Set(stroker, FT_Fixed(outline * 64 + 0.5f), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        FT_Glyph_StrokeBorder(&shape, stroker, false, true);
    }
    if (FT_Glyph_To_Bitmap(&shape, FT_RENDER_MODE_NORMAL, nullptr, true) == 0) {
        auto* bitmap = reinterpret_cast<FT_BitmapGlyph>(shape);
        found->second = Place(bitmap->bitmap);
        found->second.offset = glm::vec2(bitmap->left, bitmap->top - int(bitmap->bitmap.rows));
    }
    FT_Done_Glyph(shape);
    return found->second;
}

// Onto the last page, in rows; a clear pixel stays around it.
Glyph Glyphs::Place(const FT_Bitmap& bitmap) {
    glm::ivec2 size(bitmap.width, bitmap.rows);
    if (size.x == 0 || size.y == 0 || size.x + 2 > PageSize || size.y + 2 > PageSize) return {};
    if (pen.x + size.x + 1 > PageSize) pen = {1, pen.y + rowHeight + 1}, rowHeight = 0;
    if (pages.empty() || pen.y + size.y + 1 > PageSize) {
        Pixels clear; // without rows: they come with the letters
        clear.size = glm::ivec2(PageSize);
        pages.push_back(Picture::Make(std::move(clear)));
        pen = glm::ivec2(1), rowHeight = 0;
    }
    Pixels pixels(size);
    for (int y = 0; y < size.y; ++y)
        for (int x = 0; x < size.x; ++x) {
            std::uint8_t* pixel = pixels.At(x, y);
            pixel[0] = pixel[1] = pixel[2] = 255;
            pixel[3] = bitmap.buffer[y * bitmap.pitch + x];
        }
    pages.back()->SetPart(pixels, pen);
    Glyph glyph{int(pages.size()) - 1, pen, size, {}};
    pen.x += size.x + 1;
    rowHeight = std::max(rowHeight, size.y);
    return glyph;
}

// Letters that grow or shrink borrow the next of a few sizes, or each frame would draw them all anew. What keeps its size
// for two frames gets its own.
std::pair<float, bool> Glyphs::SizeFor(float wanted) {
    if (std::exchange(frame, Frame::Number()) != Frame::Number()) {
        askedBefore = std::exchange(asked, {});
        const int mostPages = 3 + Screen::Size().x * Screen::Size().y / (PageSize * PageSize);
        if (std::ssize(pages) > mostPages) pages.clear(), drawn.clear(); // nothing that is still to be shown uses them
    }
    const int eighths = int(wanted * 8 + 0.5f);
    asked.insert(eighths);
    if (!Window::Shown() || askedBefore.contains(eighths)) return {eighths / 8.f, true};
    return {std::exp2(std::ceil(std::log2(wanted) * StepsToDouble) / StepsToDouble), false};
}

struct FontText {
    std::vector<std::string> faces;
    void Describe(Fields& f) { f("faces", &faces); }
};

} // namespace

TextStyle TextStyle::With(const Material* material) const {
    TextStyle changed = *this;
    if (!material) return changed;
    changed.outline = material->GetColour("outline", outline);
    if (material->GetEffect() && material->GetEffect()->grey)
        for (Colour* one : {&changed.colour, &changed.outline, &changed.shadow}) *one = one->Grey();
    return changed;
}

void TextStyle::Describe(Fields& f) {
    f("size", &size);
    f("colour", &colour);
    f("outline", &outline);
    f("outlineWidth", &outlineWidth);
    f("shadow", &shadow);
    f("shadowOffset", &shadowOffset);
}

Ref<Font> Font::Make(std::vector<std::string> faces) {
    Ref<Font> font(new Font);
    font->m_Files = std::move(faces);
    return font;
}

Ref<Font> Font::Read(const std::string& key) {
    FontText text;
    if (!ReadJsonText(text, Assets::ReadText(key, Ending), key)) throw std::runtime_error("its text is damaged");
    return Make(std::move(text.faces));
}

void Font::SetForms(std::string_view name) {
    for (auto [forms, index] : cjkFaces)
        if (name == forms || forms.empty()) {
            The().cjkIndex = index;
            ++chainAge;
            return;
        }
}

const std::vector<int>& Font::Chain() const {
    auto& glyphs = The();
    if (m_ChainAge != chainAge) {
        m_ChainAge = chainAge;
        m_Chain.clear();
        for (auto& file : m_Files) m_Chain.push_back(glyphs.Open(FontPackages + file, 0));
        m_Chain.push_back(glyphs.Open(Cjk, glyphs.cjkIndex));
        m_Chain.push_back(glyphs.Open(LastResort, 0));
    }
    return m_Chain;
}

float Font::Ascent(float size) const {
    FT_Face face = The().faces[Chain()[0]].face;
    return face ? size * face->ascender / face->units_per_EM : size;
}
float Font::CapHeight(float size) const {
    FT_Face face = The().faces[Chain()[0]].face;
    if (!face || FT_Load_Char(face, 'H', FT_LOAD_NO_SCALE)) return size * 0.7f;
    return size * face->glyph->metrics.height / face->units_per_EM;
}
float Font::LineHeight(float size) const { return size * 1.2f; }

std::vector<float> Font::Ends(std::string_view text, float size) const {
    auto& chain = Chain();
    std::vector<float> ends;
    float pen = 0;
    for (char32_t letter : ReadUtf8(text)) {
        auto [face, glyph] = The().Find(chain, letter);
        ends.push_back(pen += The().Advance(face, glyph) * size);
    }
    return ends;
}

float Font::Width(std::string_view text, float size) const {
    auto ends = Ends(text, size);
    return ends.empty() ? 0 : ends.back();
}

bool Font::CanDraw(std::string_view text) const {
    return std::ranges::all_of(ReadUtf8(text), [&](char32_t letter) { return The().Find(Chain(), letter).second != 0; });
}

void Font::Draw(Painter& painter, const Affine& place, glm::vec2 start, std::string_view text, const TextStyle& style) const {
    Affine toPixels = painter.View() * place;
    float scale = std::sqrt(std::abs(toPixels.a * toPixels.d - toPixels.b * toPixels.c));
    if (text.empty() || scale * style.size < 1) return;
    auto& glyphs = The();
    auto [size, still] = glyphs.SizeFor(scale * style.size);
    float stretch = scale * style.size / size;
    glm::vec2 right = glm::vec2(toPixels.a, toPixels.b) / scale * stretch, up = glm::vec2(toPixels.c, toPixels.d) / scale * stretch;
    glm::vec2 origin = toPixels * start;
    bool snap = still && glm::length(right - glm::vec2(1, 0)) < 0.01f && glm::length(up - glm::vec2(0, 1)) < 0.01f;
    if (snap) origin = glm::round(origin), right = {1, 0}, up = {0, 1};

    auto& chain = Chain();
    struct Letter {
        int face;
        unsigned number;
        float pen;
    };
    static std::vector<Letter> letters;
    letters.clear();
    float pen = 0;
    for (char32_t letter : ReadUtf8(text)) {
        auto [face, number] = glyphs.Find(chain, letter);
        letters.push_back({face, number, pen});
        pen += glyphs.Advance(face, number) * size;
    }
    Affine fromPixels = painter.View().Inverse();
    float unit = size / style.size; // pixels for each unit of the text
    auto pass = [&](Colour colour, float outline, glm::vec2 offset) {
        if (colour.a <= 0) return;
        Mesh* mesh = nullptr;
        int page = -1;
        for (auto& [face, number, pen] : letters) {
            float width = glyphs.faces[face].cjk ? std::min(outline, std::max(outline - 1, 1.f)) : outline;
            const Glyph& glyph = glyphs.Draw(face, number, size, width * unit);
            glm::vec2 at = glm::vec2(snap ? std::round(pen) : pen, 0) + glyph.offset + offset;
            if (glyph.page < 0) continue;
            if (!mesh || page != glyph.page) {
                if (mesh) painter.Draw(*mesh, fromPixels);
                mesh = &painter.Scratch();
                mesh->picture = glyphs.pages[page = glyph.page];
            }
            glm::vec2 extent = glyph.size, from = glm::vec2(glyph.corner) / float(PageSize), to = from + extent / float(PageSize);
            glm::vec2 corner = origin + right * at.x + up * at.y;
            int first = mesh->AddCorner(corner, colour, {from.x, 1 - to.y});
            mesh->AddCorner(corner + right * extent.x, colour, {to.x, 1 - to.y});
            mesh->AddCorner(corner + right * extent.x + up * extent.y, colour, {to.x, 1 - from.y});
            mesh->AddCorner(corner + up * extent.y, colour, {from.x, 1 - from.y});
            mesh->AddTriangle(first, first + 1, first + 2);
            mesh->AddTriangle(first, first + 2, first + 3);
        }
        if (mesh) painter.Draw(*mesh, fromPixels);
    };
    float outline = style.outline.a > 0 ? style.outlineWidth : 0;
    glm::vec2 shadow = style.shadowOffset * unit;
    pass(style.shadow, outline, snap ? glm::round(shadow) : shadow);
    if (outline > 0) pass(style.outline, outline, {0, 0});
    pass(style.colour, 0, {0, 0});
}
