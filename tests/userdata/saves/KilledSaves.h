#pragma once
#include "engine/files/Files.h"
#include "foundation/saves/YmGameUserData.h"
#include "userdata/player/GUserData.h"

#include <fstream>

inline std::function<bool()> s_BeforeWrite; // to any save file; false stands for a full disk

// The save as a kill would leave it, and a start on that.
struct KilledSaves {
    using Folder = std::map<Files::Path, std::string>;

    static Folder Now() {
        Folder folder;
        for (auto& file : Files::List(YmGameUserData::gamePersistentDataPath())) folder[file] = *Files::Read(file);
        return folder;
    }
    static void StartWith(const Folder& folder) {
        YmKVDataBase::CloseAll(YmGameUserData::gamePersistentDataPath());
        for (auto& [file, bytes] : Now()) Files::Remove(file);
        for (auto& [file, bytes] : folder) std::ofstream(file, std::ios::binary) << bytes;
    }
    // What a kill before each write of `work` would leave.
    static std::vector<Folder> Kills(const std::function<void()>& work) {
        std::vector<Folder> kills;
        s_BeforeWrite = [&] { return kills.push_back(Now()), true; };
        work();
        s_BeforeWrite = {};
        return kills;
    }
};
