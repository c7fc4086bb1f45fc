#pragma once
#include <filesystem>
#include <optional>
#include <span>
#include <string>

class YmKVDataBase;

// A save file that travels, and the slot of the phone's storage that carries it. Writing, checking and restoring all walk
// the one table of them.
struct CloudSlot {
    static constexpr const char* KEY___SyncCheck__ = "b2"; // no file: the time of the commit, which tells commits apart
    static constexpr const char *KEY_GUserData = "a0", *KEY_GUserLevelData = "a1", *KEY_GUserMapData = "d0", *KEY_GUserLocalData = "a9",
                                *KEY_GDailyTask = "d1";
    static constexpr std::string_view CommitKeys = "KEY_CLOUD_COMMIT_"; // in the main save: which commits were this phone's

    const char* slot;
    const char* file;
    void (*filter)(YmKVDataBase& copy) = nullptr; // takes out what stays on this phone

    static std::span<const CloudSlot> All();
    static const CloudSlot* Find(std::string_view slot);
    static bool KnowsCommit(const YmKVDataBase& mainSave, const std::string& commit);

    std::filesystem::path Path() const;
    std::optional<std::string> Image() const; // as it would travel now; none for a file that can't be read
};
