#pragma once
#include "engine/frame/Task.h"

#include <string>
#include <string_view>

struct AssetClass;

// Something that the game loads by key. Each class says how it is read and what its text form ends in:
//     static constexpr std::string_view ClassName = "Font", Ending = ".json";
//     static Ref<Font> Read(const std::string& key);  // on a worker; throws when it can't
class Asset : public Object {
public:
    const std::string& Key() const { return m_Key; }
    std::string Label() const override { return m_Key; }
    virtual Task<> Prepare() { co_return; } // in the main thread, before anybody gets it: loads what it names itself

private:
    friend class Assets;
    std::string m_Key;
};

struct AssetClass {
    std::string_view name;
    Ref<Asset> (*read)(const std::string& key);
};
template <class T>
const AssetClass& AssetClassOf() {
    static const AssetClass entry{T::ClassName, [](const std::string& key) -> Ref<Asset> { return T::Read(key); }};
    return entry;
}

// Loads by key. A key is a path below content/, without the ending of its text form.
// The first load of a key ends in a later frame; a loaded key answers inside the call. What fails throws.
class Assets {
public:
    template <class T>
    static Task<Ref<T>> Load(std::string key) {
        Ref<Asset> asset = co_await LoadAny(AssetClassOf<T>(), std::move(key));
        co_return Ref<T>(static_cast<T*>(asset.Raw()));
    }
    template <class T>
    static Ref<T> Loaded(std::string_view key) {
        return Ref<T>(static_cast<T*>(LoadedAny(AssetClassOf<T>(), key).Raw()));
    }
    static Task<Ref<Asset>> LoadAny(const AssetClass& type, std::string key);
    static Ref<Asset> LoadedAny(const AssetClass& type, std::string_view key);
    static void Release(std::string_view prefix); // forgets what lies below; who still holds one keeps it

    static bool Exists(std::string_view key);
    static const std::vector<std::string>& Keys();                              // sorted, baked ones too
    static std::string ReadText(std::string_view key, std::string_view ending); // from any thread; throws when it isn't there
};

// A key that code names, so that the content check finds them all. "{0}" stands for ids, as `fills` says.
class AssetKey {
public:
    explicit AssetKey(const char* text, const char* fills = "");

    operator std::string() const { return std::string(m_Text); }
    operator std::string_view() const { return m_Text; }
    std::string_view Text() const { return m_Text; }
    std::string_view Fills() const { return m_Fills; }
    static const std::vector<const AssetKey*>& All();

private:
    std::string_view m_Text, m_Fills;
};
