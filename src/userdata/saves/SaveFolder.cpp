#include "userdata/saves/SaveFolder.h"

#include "engine/core/Log.h"
#include "engine/core/Service.h"
#include "engine/files/Files.h"
#include "foundation/saves/SaveFileState.h"
#include "foundation/saves/YmGameUserData.h"
#include "foundation/saves/YmKVDataBase.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "userdata/cloud/CloudSlot.h"
#include "userdata/saves/AllOrNothing.h"

#include <array>
#include <fstream>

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

struct Damage {
    bool found = false;
};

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

void SaveFolder::Examine() {
    FinishInterrupted();
    AllOrNothing::FinishInterrupted();
    for (auto& folder : {Files::DataFolder(), Current()})
        for (auto& file : Files::List(folder))
            if (file.extension() == ".new") Files::Remove(file); // a killed write's
    bool& found = Instances::Of<Damage>().found;
    for (auto& file : Files::List(Current())) {
        if (file.extension() != ".ndb" || YmKVDataBase::IsSound(Files::Read(file).value_or(""))) continue;
        YmKVDataBase mended(file);
        found |= mended.IsOpen();
    }
    auto& phone = YmBaseSDKManager::Instance();
    for (const CloudSlot& slot : CloudSlot::All()) {
        const bool anyByte = Files::Read(slot.Path()).value_or("").find_first_not_of('\0') != std::string::npos;
        if (!phone.IsSocialAccount() || anyByte || phone.GetData(slot.slot).empty()) continue;
        Log::Warning("the save file {} is gone", slot.file);
        SaveFileState::SetIncomplete(slot.Path(), "");
        found = true;
    }
}

bool SaveFolder::FoundDamage() { return Instances::Of<Damage>().found; }

bool SaveFolder::CanWrite() {
    const std::string some(64 << 10, ' ');
    return std::ranges::all_of(std::array{Files::DataFolder(), Current()}, [&](const Files::Path& folder) {
        return Files::Replace(folder / "try", some) && Files::Remove(folder / "try");
    });
}

SaveFolder::Trouble SaveFolder::FindTrouble() {
    for (auto& file : Files::List(Current())) {
        if (file.extension() != ".ndb") continue;
        if (!std::fstream(file)) return Trouble::CantWrite; // another user's, or one that can only be read
        if (SaveFileState::IsNewer(Files::Read(file).value_or(""))) return Trouble::NewerVersion;
    }
    return CanWrite() ? Trouble::None : Trouble::CantWrite;
}
