#include "engine/files/Baked.h"

#include "engine/core/Log.h"

#include <cstdlib>
#include <fstream>
#include <unordered_map>

const std::filesystem::path& Baked::Folder() {
    static const std::filesystem::path folder = [] {
        const char* set = std::getenv("GAME_BAKED");
        return std::filesystem::path(set ? set : "build/baked");
    }();
    return folder;
}

const BakedIndex& Baked::Index() {
    static const BakedIndex index = [] {
        std::ifstream file(Folder() / BakedIndex::FileName, std::ios::binary);
        std::string text((std::istreambuf_iterator<char>(file)), {});
        try {
            if (!file) throw std::runtime_error("it is missing");
            return BakedIndex::Read(text);
        } catch (const std::exception& error) {
            Log::Warning("no baked pictures and sounds in {}: {}", Folder().string(), error.what());
            return BakedIndex();
        }
    }();
    return index;
}

namespace {
template <class T>
std::unordered_map<std::string_view, const T*> ByKey(const std::vector<T>& list) {
    std::unordered_map<std::string_view, const T*> byKey;
    for (auto& one : list) byKey.emplace(one.key, &one);
    return byKey;
}
} // namespace

const BakedPicture* Baked::FindPicture(std::string_view key) {
    static const auto byKey = ByKey(Index().pictures);
    auto found = byKey.find(key);
    return found == byKey.end() ? nullptr : found->second;
}
const BakedSound* Baked::FindSound(std::string_view key) {
    static const auto byKey = ByKey(Index().sounds);
    auto found = byKey.find(key);
    return found == byKey.end() ? nullptr : found->second;
}
