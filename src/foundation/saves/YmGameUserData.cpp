#include "foundation/saves/YmGameUserData.h"

#include "engine/core/Command.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "foundation/saves/YmKVDataBase.h"

std::filesystem::path YmGameUserData::gamePersistentDataPath() { return Files::DataFolder() / "__kestrumDataV2__"; }
std::filesystem::path YmGameUserData::gameOldVersionPersistentDataPath() { return Files::DataFolder() / "__kestrumData__"; }
std::filesystem::path YmGameUserData::authenticationPersistentDataPath() { return Files::DataFolder(); }

void YmGameUserData::ClearCurrentDataFile() {
    if (!YmKVDataBase::CloseAll(gamePersistentDataPath())) return Log::Error("the save isn't cleared: a file of it could not be read");
    Files::Remove(gamePersistentDataPath());
    Log::Info("游戏内本地所有数据清除...");
}

void YmGameUserData::ClearAllOldVersionDataFile() {
    YmKVDataBase::CloseAll(gameOldVersionPersistentDataPath());
    Files::Remove(gameOldVersionPersistentDataPath());
    Log::Info("游戏内本地所有旧版本数据清除...");
}

static const Command showSave("--show-save", "[FILE]", "what a save file holds, or all in the data folder", [](const Arguments& arguments) {
    Files::Path only = arguments.Get("--show-save");
    int code = 0;
    for (auto& file : only.empty() ? Files::List(YmGameUserData::gamePersistentDataPath()) : std::vector{only}) {
        auto bytes = Files::Read(file); // a copy: a running game keeps its file to itself
        if (!bytes || (only.empty() && file.extension() != ".ndb")) {
            if (!only.empty()) fmt::print(stderr, "no file {}\n", file.string());
            code |= !only.empty();
            continue;
        }
        fmt::print("{}{}\n", file.filename().string(), YmKVDataBase::IsSound(*bytes) ? "" : "  (damaged)");
        for (auto& entry : YmKVDataBase::FromBytes(std::move(*bytes))->ReadAllData())
            fmt::print("  {:<40} {:<9} {}\n", entry.key, NameOf(entry.type).substr(2), entry.value);
    }
    return code;
});
