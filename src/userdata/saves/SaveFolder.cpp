#include "userdata/saves/SaveFolder.h"

#include "engine/core/Log.h"
#include "engine/core/Service.h"
#include "engine/files/Files.h"
#include "foundation/saves/SaveFileState.h"
#include "foundation/saves/YmGameUserData.h"
#include "foundation/saves/YmKVDataBase.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "userdata/cloud/CloudCopy.h"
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

// A new player's diamonds, coins or items; none for any other value.
std::optional<int> StartOfBalance(const std::string& key) {
    using Key = GUserData::Key;
    int k = 0, sub = 0;
    std::sscanf(key.c_str(), "k.%d,p1.%d", &k, &sub);
    if (Key(k) == Key::S_钻石) return GUserData::ReadFromMemory("")->GetConfigValueIntP1(Key(k));
    if (Key(k) == Key::S_金币 || Key(k) == Key::S_道具数量) return GUserData::ReadFromMemory("")->GetConfigValueIntP2(Key(k), sub);
    return std::nullopt;
}

// Numbers count by their value, also those of places and dates: "1_1_12_0" comes after "1_1_9_0".
bool IsFurther(const YmKVDataBase::Entry& ours, const YmKVDataBase::Entry& theirs) {
    const bool counts = ours.type < YmKVDataType::t_Bytes || std::isdigit(uint8_t(ours.value[0]));
    return counts && strverscmp(ours.value.c_str(), theirs.value.c_str()) > 0;
}

// What the damage has left is newer than the cloud's. What was lost may have been written anew since: what came and went is added to a
// balance, and of anything else the further one counts.
std::string Mended(const Files::Path& path, std::string clouds) {
    const auto left = YmKVDataBase::FromBytes(SaveFileState::AsFound(path)), cloud = YmKVDataBase::FromBytes(std::move(clouds));
    const auto file = YmKVDataBase::FromBytes(Files::Read(path).value_or(""));
    const auto ours = file->ReadAllData();
    for (const YmKVDataBase::Entry& theirs : cloud->ReadAllData()) {
        const std::string& key = theirs.key;
        if (left->HasKey(key)) continue;
        const auto own = std::ranges::find(ours, key, &YmKVDataBase::Entry::key);
        const auto start = StartOfBalance(key);
        if (own == ours.end() || (!start && !IsFurther(*own, theirs))) {
            file->WriteRecord(key, *cloud, key);
        } else if (start) {
            const std::int64_t sum = std::int64_t(cloud->ReadInt(key)) + file->ReadInt(key) - *start;
            file->WriteInt(key, int(std::clamp<std::int64_t>(sum, 0, INT32_MAX)));
        }
    }
    return file->GetBytes();
}

// Else another phone's, of which a restore was given up after the phone had fetched it, or one from before the save was begun anew.
bool PhoneHoldsOwnCopy() {
    const Files::Path file = CloudSlot::Find(CloudSlot::KEY_GUserData)->Path();
    const auto main = YmKVDataBase::FromBytes(Files::Read(file).value_or(""));
    const std::string commit = YmBaseSDKManager::Instance().GetData(CloudSlot::KEY___SyncCheck__);
    return !commit.empty() && (CloudSlot::KnowsCommit(*main, commit) || !main->DataCount() || SaveFileState::IsIncomplete(file));
}

// What a file has held for certain: what has outlived earlier damage, else what this phone has sent.
std::string HeldBefore(const CloudSlot& slot) {
    if (SaveFileState::IsIncomplete(slot.Path())) return SaveFileState::AsFound(slot.Path());
    return YmZip::GetZipBytes(YmBaseSDKManager::Instance().GetData(slot.slot)).value_or("");
}

// A sound file loses what a player has by a page of zeros, or in a letter of a key.
bool HasLostSome(const std::string& now, const std::string& before) {
    const bool blank = now.find_first_not_of('\0') == std::string::npos;
    const auto left = YmKVDataBase::FromBytes(now), held = YmKVDataBase::FromBytes(before);
    return std::ranges::any_of(held->ReadAllData(),
                               [&](auto& entry) { return !left->HasKey(entry.key) && (blank || Belonging::WorthOf(entry.key)); });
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

bool SaveFolder::BringBack(const Images& clouds) {
    Images files;
    for (const Files::Path& path : Files::List(Current())) {
        auto image = Files::Read(path);
        if (!image) return false;
        if (!SaveFileState::IsMark(path)) files[path.filename()] = std::move(*image);
    }
    for (const CloudSlot& slot : CloudSlot::All())
        if (auto cloud = clouds.find(slot.file); cloud != clouds.end() && SaveFileState::IsIncomplete(slot.Path()))
            files[slot.file] = Mended(slot.Path(), cloud->second);
    return Replace(files);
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
    for (auto& file : Files::List(Current()))
        if (file.extension() == ".ndb" && !YmKVDataBase::IsSound(Files::Read(file).value_or("")))
            found |= YmKVDataBase(file).IsOpen(); // mends it
    if (!PhoneHoldsOwnCopy()) return;
    for (const CloudSlot& slot : CloudSlot::All()) {
        const Files::Path file = slot.Path();
        std::error_code error;
        const bool gone = !std::filesystem::exists(file, error);
        const auto now = gone ? "" : Files::Read(file); // none of another user's file: the title screen tells it
        if (!now || !HasLostSome(*now, HeldBefore(slot))) continue;
        Log::Warning("the save file {} is gone, or a part of it", slot.file);
        SaveFileState::SetIncomplete(file, *now);
        found = true;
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
