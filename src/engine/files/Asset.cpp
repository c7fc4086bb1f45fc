#include "engine/files/Asset.h"

#include "engine/core/Log.h"
#include "engine/core/Service.h"
#include "engine/files/Baked.h"
#include "engine/files/IdleAssets.h"
#include "engine/files/PutAsset.h"
#include "engine/frame/Time.h"

#include <fmt/format.h>
#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>
#include <set>
#include <sstream>

namespace {

namespace fs = std::filesystem;

struct Entry {
    Ref<Asset> asset;
    Completion<bool> loaded; // while its first load runs
    bool loading = false;
    double askedAt = Time::RealSeconds();
    std::weak_ptr<void> life{}; // ends with the asset

    // True when nobody else held the asset. One that is in use stays, so that no key gets a second.
    bool LetGo() {
        Asset* held = asset.Get();
        if (!held) return false;
        if (life.expired()) {
            auto token = std::make_shared<char>();
            life = token;
            held->Own(Subscription([token] {}));
        }
        asset = nullptr;
        if (!life.expired()) asset = Ref<Asset>(held);
        return !asset;
    }
};

struct Loaded {
    std::map<std::pair<const AssetClass*, std::string>, Entry, std::less<>> entries;
};
Loaded& The() { return Instances::Of<Loaded>(); }

fs::path ContentFolder() {
    static const fs::path folder = [] {
        if (const char* set = std::getenv("GAME_CONTENT")) return fs::path(set);
        for (fs::path at = fs::current_path(); !at.empty(); at = at.parent_path()) {
            if (fs::is_directory(at / "content")) return at / "content";
            if (at == at.root_path()) break;
        }
        return fs::path("content");
    }();
    return folder;
}

// What the text forms of assets end in; a key goes without it. "CF1.json" is a key itself: nothing would be left behind its dot.
constexpr std::string_view endings[] = {".xml", ".json", ".svg", ".abc", ".sox"};

std::vector<std::string>& KeyList() {
    static std::vector<std::string> keys = [] {
        std::vector<std::string> keys;
        std::error_code error;
        fs::path folder = ContentFolder();
        for (auto& file : fs::recursive_directory_iterator(folder, error)) {
            if (!file.is_regular_file()) continue;
            std::string key = file.path().lexically_relative(folder).generic_string();
            for (auto ending : endings)
                if (key.ends_with(ending) && key.find('.', key.rfind('/') + 1) < key.size() - ending.size()) {
                    key.resize(key.size() - ending.size());
                    break;
                }
            keys.push_back(std::move(key));
        }
        for (auto& picture : Baked::Index().pictures) keys.push_back(picture.key);
        for (auto& sound : Baked::Index().sounds) keys.push_back(sound.key);
        for (auto& table : Baked::Index().tables) keys.push_back(table);
        std::ranges::sort(keys);
        keys.erase(std::ranges::unique(keys).begin(), keys.end());
        return keys;
    }();
    return keys;
}

std::vector<const AssetKey*>& NamedKeys() {
    static std::vector<const AssetKey*> keys;
    return keys;
}

} // namespace

Task<Ref<Asset>> Assets::LoadAny(const AssetClass& type, std::string key) {
    auto found = The().entries.find(std::pair(&type, key));
    if (found != The().entries.end()) {
        if (found->second.loading) co_await found->second.loaded;
        else if (!found->second.asset.Raw()) throw std::runtime_error("it can't be read");
        if (auto loaded = LoadedAny(type, key)) co_return loaded;
    }
    Completion<bool> loaded;
    The().entries[{&type, key}] = {nullptr, loaded, true};
    Ref<Asset> asset;
    std::exception_ptr error;
    try {
        asset = co_await InBackground([read = type.read, key] { return read(key); });
        if (!asset) throw std::runtime_error("it can't be read");
        asset->m_Key = key;
        co_await asset->Prepare();
    } catch (...) { error = std::current_exception(); }
    if (error) The().entries.erase({&type, key});
    else The().entries[{&type, key}] = {asset, {}, false};
    loaded.Set(!error);
    if (error) std::rethrow_exception(error);
    co_return asset;
}

Ref<Asset> Assets::LoadedAny(const AssetClass& type, std::string_view key) {
    auto found = The().entries.find(std::pair(&type, std::string(key)));
    if (found == The().entries.end()) return nullptr;
    found->second.askedAt = Time::RealSeconds();
    return found->second.asset;
}

void PutAsset(const AssetClass& type, std::string key, Ref<Asset> asset) { The().entries[{&type, std::move(key)}] = {asset, {}, false}; }

void Assets::Release(std::string_view prefix) {
    std::erase_if(The().entries, [&](auto& entry) { return !entry.second.loading && entry.first.second.starts_with(prefix); });
}

void ReleaseIdleAssets(double seconds) {
    auto& entries = The().entries;
    for (auto at = entries.begin(); at != entries.end();)
        at = Time::RealSeconds() - at->second.askedAt > seconds && at->second.LetGo() ? entries.erase(at) : std::next(at);
}

bool Assets::Exists(std::string_view key) { return std::ranges::binary_search(KeyList(), key, std::less<>()); }
const std::vector<std::string>& Assets::Keys() { return KeyList(); }

std::string Assets::ReadText(std::string_view key, std::string_view ending) {
    fs::path path = ContentFolder() / fmt::format("{}{}", key, ending);
    std::ifstream file(path, std::ios::binary);
    if (!file) file.open(Baked::Folder() / key, std::ios::binary); // tables that the baker writes
    if (!file) throw std::runtime_error(fmt::format("no file content/{}{}", key, ending));
    std::ostringstream text;
    text << file.rdbuf();
    return std::move(text).str();
}

AssetKey::AssetKey(const char* text, const char* fills) : m_Text(text), m_Fills(fills) { NamedKeys().push_back(this); }
const std::vector<const AssetKey*>& AssetKey::All() { return NamedKeys(); }
