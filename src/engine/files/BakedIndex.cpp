#include "BakedIndex.h"

#include <lz4.h>
#include <lz4hc.h>

#include <fstream>
#include <iterator>
#include <sstream>
#include <stdexcept>

static std::ostream& operator<<(std::ostream& out, const BakedPiece& p) {
    return out << p.page << ' ' << p.x << ' ' << p.y << ' ' << p.width << ' ' << p.height;
}

static std::istream& operator>>(std::istream& in, BakedPiece& p) { return in >> p.page >> p.x >> p.y >> p.width >> p.height; }

std::string BakedIndex::Write() const {
    std::ostringstream out;
    for (const BakedPage& p : pages) out << "page " << p.file << ' ' << p.width << ' ' << p.height << '\n';
    for (const BakedPicture& p : pictures) {
        out << "picture " << p.key << ' ' << p.width << ' ' << p.height << "  " << p.piece << "  " << p.small << ' ';
        for (auto& sides : {p.bleed, p.slices})
            for (float side : sides) out << ' ' << side;
        out << '\n';
    }
    for (const BakedSound& s : sounds) out << "sound " << s.key << ' ' << s.seconds << ' ' << s.loudness << ' ' << s.music << '\n';
    for (const std::string& key : tables) out << "table " << key << '\n';
    return out.str();
}

BakedIndex BakedIndex::Read(std::string_view text) {
    BakedIndex index;
    std::istringstream in{std::string(text)};
    for (std::string kind; in >> kind;) {
        if (kind == "page") {
            BakedPage& p = index.pages.emplace_back();
            in >> p.file >> p.width >> p.height;
        } else if (kind == "picture") {
            BakedPicture& p = index.pictures.emplace_back();
            in >> p.key >> p.width >> p.height >> p.piece >> p.small;
            for (auto* sides : {&p.bleed, &p.slices})
                for (float& side : *sides) in >> side;
        } else if (kind == "sound") {
            BakedSound& s = index.sounds.emplace_back();
            in >> s.key >> s.seconds >> s.loudness >> s.music;
        } else if (kind == "table") {
            in >> index.tables.emplace_back();
        } else {
            in.setstate(std::ios::failbit);
        }
        if (!in) throw std::runtime_error("the index of the baked content is damaged near \"" + kind + "\"");
    }
    return index;
}

std::string PackPixels(const std::vector<uint8_t>& rgba) {
    std::string packed(size_t(LZ4_compressBound(int(rgba.size()))), '\0');
    int size = LZ4_compress_HC(reinterpret_cast<const char*>(rgba.data()), packed.data(), int(rgba.size()), int(packed.size()), 4);
    packed.resize(size_t(size));
    return packed;
}

std::string ReadPacked(const std::filesystem::path& bakedFolder, const BakedPage& page) {
    std::error_code missing;
    const auto size = std::filesystem::file_size(bakedFolder / page.file, missing);
    std::string packed(missing ? 0 : size, '\0');
    if (!std::ifstream(bakedFolder / page.file, std::ios::binary).read(packed.data(), std::ssize(packed))) packed.clear();
    return packed;
}

bool UnpackPixels(std::string_view packed, std::span<uint8_t> rgba) {
    return LZ4_decompress_safe(packed.data(), reinterpret_cast<char*>(rgba.data()), int(packed.size()), int(rgba.size())) ==
           std::ssize(rgba);
}

std::vector<uint8_t> UnpackPixels(std::string_view packed, int width, int height) {
    std::vector<uint8_t> rgba(size_t(width) * size_t(height) * 4);
    if (!UnpackPixels(packed, rgba)) rgba.clear();
    return rgba;
}

std::vector<uint8_t> LoadPage(const std::filesystem::path& bakedFolder, const BakedPage& page) {
    return UnpackPixels(ReadPacked(bakedFolder, page), page.width, page.height);
}
