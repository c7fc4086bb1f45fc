#include "userdata/saves/SaveFolder.h"

#include "engine/core/Log.h"
#include "engine/core/Service.h"
#include "engine/files/Files.h"
#include "foundation/saves/SaveFileState.h"
#include "foundation/saves/YmGameUserData.h"
#include "foundation/saves/YmKVDataBase.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "userdata/cloud/CloudSlot.h"
#include "userdata/cloud/YmZip.h"
#include "userdata/player/GUserData.h"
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

// Money, items, upgrades and stars stay once they are there. Where this phone has sent one that its file no longer holds, the file was
// damaged although it is sound: by a page of zeros, or in a letter of a key.
bool LacksWhatStays(const std::string& file, const std::string& sent) {
    using Key = GUserData::Key;
    const std::string stay[] = {fmt::format("k.{}", int(Key::S_金币)), fmt::format("k.{}", int(Key::S_钻石)),
                                fmt::format("k.{}", int(Key::S_道具数量)), "upd_", "star_"};
    const auto now = YmKVDataBase::FromBytes(file), before = YmKVDataBase::FromBytes(YmZip::GetZipBytes(sent).value_or(""));
    return std::ranges::any_of(before->ReadAllData(), [&](const YmKVDataBase::Entry& entry) {
        return !now->HasKey(entry.key) && std::ranges::any_of(stay, [&](auto& start) { return entry.key.starts_with(start); });
    });
}

// Else another phone's, of which a restore was given up after the phone had fetched it.
bool PhoneHoldsOwnCopy() {
    const auto save = YmKVDataBase::FromBytes(Files::Read(CloudSlot::Find(CloudSlot::KEY_GUserData)->Path()).value_or(""));
    const std::string commit = YmBaseSDKManager::Instance().GetData(CloudSlot::KEY___SyncCheck__);
    return save->ReadString(fmt::format("{}CONFIRMED", CloudSlot::CommitKeys)).find(commit) != std::string::npos;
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
    const bool ownCopy = phone.IsSocialAccount() && PhoneHoldsOwnCopy();
    for (const CloudSlot& slot : CloudSlot::All()) {
        std::error_code error;
        const auto file = Files::Read(slot.Path());
        const std::string sent = phone.IsSocialAccount() ? phone.GetData(slot.slot) : "";
        if (sent.empty() || (!file && std::filesystem::exists(slot.Path(), error))) continue;
        const bool gone = !file || file->find_first_not_of('\0') == std::string::npos, known = SaveFileState::IsIncomplete(slot.Path());
        if (!gone && (known || !ownCopy || !LacksWhatStays(*file, sent))) continue;
        Log::Warning("the save file {} is gone, or a part of it", slot.file);
        SaveFileState::SetIncomplete(slot.Path(), gone ? "" : *file); // of a file that is gone since, nothing is left any more
        found |= !known;
    }
}

bool SaveFolder::FoundDamage() { return Instances::Of<Damage>().found; }

bool SaveFolder::CanWrite() {
    const std::string some(128 << 10, ' '); // more than any file of the save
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
