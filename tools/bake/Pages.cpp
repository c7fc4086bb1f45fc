/*
 * Turns drawings into cached pixel files and puts these together on pages. The constructor of
 * DrawnPicture settles size and cache name, Draw fills that file, and ArrangePages reads it
 * whenever a page has to be made, so Draw comes first. ArrangePages lays out everything on one
 * thread, filling the index, and then composes and writes the pages in parallel. Places in the
 * index serve as links between the two halves, so it expects an index without pictures or pages.
 */
#include "Pages.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <map>
#define STB_RECT_PACK_IMPLEMENTATION
#include <stb/stb_rect_pack.h>

// One picture on the screen keeps its whole page in memory, so pages are small and hold neighbours.
constexpr int PageSize = 512;
constexpr int LargestSharedArea = 256 * 256; // larger pictures stay alone
constexpr int LargestTexture = 4096;
constexpr int SmallFrom = 96, SmallTo = 200; // pixels: foods and icons, which are also shown tiny, get a smaller sister

// Members are set in the order the class declares them: the sizes need the drawing moved in
// before, and the file name needs the sizes. Recipe, source and size are all in the name, so a
// change to any leads to another file.
DrawnPicture::DrawnPicture(std::string key, Drawing from, const fs::path& cache)
    : key(std::move(key)), drawing(std::move(from)), width(int(std::lround(drawing.FullWidth() * PixelsPerUnit))),
      height(int(std::lround(drawing.FullHeight() * PixelsPerUnit))),
      file(cache / fmt::format("{}-{}x{}.pixels", Hash(PictureRecipe + drawing.svg), width, height)) {
    // 2700 design pixels make 4050 pixels, just below the limit.
    if (std::max(width, height) > LargestTexture)
        throw std::runtime_error("is too large: cut it into pieces of at most 2700 design pixels");
}

void DrawnPicture::Draw(const fs::path& cache) const {
    // The name stands for the content, so a file that exists needs no comparison.
    if (fs::exists(file)) return;
    Pixels pixels = Rasterize(drawing, width, height, cache);
    SpreadEdges(pixels);
    WriteFile(file, PackPixels(pixels.rgba));
}

// Copies a picture onto its page, its rim once more around it: scaling mixes neighbours in.
static void Place(const Pixels& from, Pixels& page, int x, int y, int rim) {
    // With a rim of 1, rows -1 and height repeat the first and last row, corners included. The
    // caller must leave one free pixel on each side.
    for (int row = -rim; row < from.height + rim; ++row) {
        int source = std::clamp(row, 0, from.height - 1);
        std::memcpy(page.At(x, y + row), from.At(0, source), size_t(from.width) * 4);
        if (!rim) continue;
        std::memcpy(page.At(x - 1, y + row), from.At(0, source), 4);
        std::memcpy(page.At(x + from.width, y + row), from.At(from.width - 1, source), 4);
    }
}

void ArrangePages(const std::vector<DrawnPicture>& pictures, const fs::path& baked, BakedIndex& index, std::vector<std::string>& errors) {
    struct Piece {
        const DrawnPicture* picture;
        bool small;
        int x, y, width, height;
    };
    std::vector<std::vector<Piece>> pages;                                  // like index.pages
    std::map<std::pair<std::string, bool>, std::vector<stbrp_rect>> groups; // a folder's pictures, and apart from them their sisters

    // id: twice the picture's place in the index, one more for its smaller sister
    for (size_t i = 0; i < pictures.size(); ++i) {
        const DrawnPicture& p = pictures[i];
        index.pictures.push_back({p.key, float(p.drawing.width), float(p.drawing.height), p.drawing.bleed, {}, {}, p.drawing.slices});
        // The 2 is the rim on both sides, so 510 is the longest side that can share. 300x200 is
        // 60000 pixels and shares; 300x300 is 90000 and stays alone.
        if (std::max(p.width, p.height) + 2 > PageSize || p.width * p.height > LargestSharedArea) {
            index.pictures[i].piece = {int(pages.size()), 0, 0, p.width, p.height};
            index.pages.push_back({"", p.width, p.height});
            pages.push_back({{&p, false, 0, 0, p.width, p.height}});
            continue;
        }
        // A key without a slash is its own folder name.
        const std::string folder = p.key.substr(0, p.key.rfind('/'));
        groups[{folder, false}].push_back({int(i) * 2, p.width + 2, p.height + 2, 0, 0, 0});
        // The sister's sides are rounded up as in Pixels::Half, 97 to 49; both must agree, or
        // Place would write past its spot.
        if (std::min(p.width, p.height) >= SmallFrom && std::max(p.width, p.height) <= SmallTo &&
            p.drawing.slices == std::array<float, 4>{})
            groups[{folder, true}].push_back({int(i) * 2 + 1, (p.width + 1) / 2 + 2, (p.height + 1) / 2 + 2, 0, 0, 0});
    }
    for (auto& [name, open] : groups)
        while (!open.empty()) {
            stbrp_context packer;
            std::vector<stbrp_node> nodes(PageSize);
            stbrp_init_target(&packer, PageSize, PageSize, nodes.data(), PageSize);
            int next = 0; // as many as a page holds, in the order of their keys
            // Stops once the areas add up to a page. What then finds no room stays open for the
            // next one; a rectangle is at most a page in size, so each round places at least one
            // and the loop ends.
            for (int area = 0; next < std::ssize(open) && area < PageSize * PageSize; ++next) area += open[next].w * open[next].h;
            stbrp_pack_rects(&packer, open.data(), next);
            // Rectangles not offered yet still have was_packed at 0, so they land behind the
            // packed ones, in their old order.
            auto left = std::ranges::stable_partition(open, [](const stbrp_rect& r) { return r.was_packed; });
            BakedPage& page = index.pages.emplace_back();
            std::vector<Piece>& pieces = pages.emplace_back();
            for (auto r = open.begin(); r != left.begin(); ++r) {
                // Id 7 is the sister of picture 3.
                BakedPicture& picture = index.pictures[size_t(r->id / 2)];
                bool small = r->id % 2;
                // Takes the rim off again: the index names the picture's own pixels.
                BakedPiece piece{int(pages.size()) - 1, r->x + 1, r->y + 1, r->w - 2, r->h - 2};
                (small ? picture.small : picture.piece) = piece;
                pieces.push_back({&pictures[size_t(r->id / 2)], small, piece.x, piece.y, piece.width, piece.height});
                // The page shrinks to what is used of it.
                page.width = std::max(page.width, r->x + r->w);
                page.height = std::max(page.height, r->y + r->h);
            }
            open.erase(open.begin(), left.begin());
        }

    // Each job changes its own page alone and the vectors no longer grow, so no lock is needed.
    Parallel(
        pages.size(),
        [&](size_t i) {
            BakedPage& page = index.pages[i];
            std::string content = fmt::format("{}x{}", page.width, page.height);
            // The file names carry the hash of each drawing, so a changed picture or place gives
            // the page a new name.
            for (const Piece& p : pages[i]) content += fmt::format(" {} {} {} {}", p.picture->file.filename().string(), p.small, p.x, p.y);
            page.file = "pages/" + Hash(content);
            if (!LoadPage(baked, page).empty()) return; // there, and not cut by a power cut
            Pixels pixels{page.width, page.height, std::vector<uint8_t>(size_t(page.width) * size_t(page.height) * 4)};
            for (const Piece& p : pages[i]) {
                Pixels drawn{p.picture->width, p.picture->height, {}};
                drawn.rgba = UnpackPixels(ReadFile(p.picture->file), drawn.width, drawn.height);
                if (drawn.rgba.empty()) {
                    // With the damaged file gone, Draw makes it anew in the next run.
                    fs::remove(p.picture->file);
                    throw std::runtime_error(fmt::format("{}: the cached picture was damaged; try again", p.picture->key));
                }
                // Halving leaves new transparent pixels without colour around the edge, so they
                // are filled again.
                if (p.small) drawn = drawn.Half(), SpreadEdges(drawn);
                // A shared page may hold a single picture, which then starts at x = 1 and still
                // has room for a rim; a large one starts at 0 and has none.
                Place(drawn, pixels, p.x, p.y, pages[i].size() > 1 || p.x ? 1 : 0);
            }
            WriteFile(baked / page.file, PackPixels(pixels.rgba));
        },
        errors);
}
