#include "userdata/saves/SaveFolder.h"

#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "foundation/saves/YmGameUserData.h"
#include "foundation/saves/YmKVDataBase.h"

namespace {

Files::Path Current() { return YmGameUserData::gamePersistentDataPath(); }
Files::Path Draft() { return Current() += ".draft"; } // being written; means nothing
Files::Path Next() { return Current() += ".next"; }   // whole: from the moment that it has this name, it is the save

bool Rename(const Files::Path& from, const Files::Path& to) {
    std::error_code error;
    std::filesystem::rename(from, to, error);
    if (error) Log::Error("can't rename {}: {}", from.string(), error.message());
    return !error;
}

} // namespace

bool SaveFolder::Replace(const Images& files) {
    std::error_code error;
    Files::Remove(Draft());
    bool written = std::filesystem::create_directories(Draft(), error);
    for (auto& [name, image] : files) written = written && Files::Replace(Draft() / name, image);
    if (written) YmKVDataBase::CloseAll(Current());
    if (!written || !Rename(Draft(), Next())) {
        Files::Remove(Draft());
        return false;
    }
    FinishInterrupted();
    YmKVDataBase::CloseAll(Current()); // whoever heard of the first closing may have opened an old file again
    return true;
}

void SaveFolder::FinishInterrupted() {
    if (std::error_code error; !std::filesystem::exists(Next(), error)) return;
    Files::Remove(Current());
    Rename(Next(), Current());
}
