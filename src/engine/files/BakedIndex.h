#pragma once
#include <array>
#include <cstdint>
#include <filesystem>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// What the content baker (tools/bake) hands to the engine. The baked folder holds
//   index.txt          this index, one entry a line
//   pages/…            pixels: pages of many pictures, and large pictures alone
//   Assets/Kitchen/…   sounds (OGG, whatever their key ends in) and tables, each under its key
// A key is the source's path below content/ without the ending of its text form.

// Where pixels lie: a rectangle of a page, counted from its upper left corner.
struct BakedPiece {
    int page = -1; // none
    int x = 0, y = 0, width = 0, height = 0;
};

struct BakedPicture {
    std::string key;
    float width = 0, height = 0;  // design pixels; the piece has 1.5 pixels for each
    std::array<float, 4> bleed{}; // left, top, right, bottom: how far a shadow or glow sticks out over that size; the piece includes it
    BakedPiece piece;
    BakedPiece small;              // the same at half the size, for pictures that may be shown far below their own; often none
    std::array<float, 4> slices{}; // likewise the borders that don't stretch, from the size's edges inwards; 0 for a plain picture
};

struct BakedPage {
    std::string file;          // below the baked folder
    int width = 0, height = 0; // at most 512 × 512, unless a large picture has it alone
};

struct BakedSound {
    std::string key;
    float seconds = 0;
    float loudness = 0; // LUFS, of a tune over the whole, else of the loudest 0.2 s
    bool music = false; // loops without a gap; better streamed than decoded at once
};

struct BakedIndex {
    std::vector<BakedPage> pages;
    std::vector<BakedPicture> pictures;
    std::vector<BakedSound> sounds;
    std::vector<std::string> tables; // keys of text files that the baker wrote, such as the language tables

    std::string Write() const;
    static BakedIndex Read(std::string_view text); // throws std::runtime_error for anything else than an index

    static constexpr std::string_view FileName = "index.txt";
};

// A page's pixels: RGBA, 4 bytes each, row by row from the top, straight alpha. Transparent pixels carry the colour of
// the nearest edge, so that scaled pictures get no dark rims. May run beside the main thread.
std::string PackPixels(const std::vector<uint8_t>& rgba);
std::string ReadPacked(const std::filesystem::path& bakedFolder, const BakedPage& page);        // empty when missing
bool UnpackPixels(std::string_view packed, std::span<uint8_t> rgba);                            // false when damaged
std::vector<uint8_t> UnpackPixels(std::string_view packed, int width, int height);              // empty when damaged
std::vector<uint8_t> LoadPage(const std::filesystem::path& bakedFolder, const BakedPage& page); // empty when missing or damaged
