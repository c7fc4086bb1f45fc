#include "userdata/saves/AllOrNothing.h"

#include "engine/core/Log.h"
#include "engine/core/Subscription.h"
#include "engine/files/Files.h"
#include "foundation/saves/SaveFileState.h"
#include "foundation/saves/YmGameUserData.h"
#include "foundation/saves/YmKVDataBase.h"

#include <fstream>
#include <sstream>

namespace {

using Changes = std::vector<YmKVDataBase::Change>;

bool s_Runs = false;
std::vector<std::function<void()>> s_Afterwards;

Files::Path RecordFile() { return YmGameUserData::gamePersistentDataPath() / "unfinished.record"; }

// How many changes there are, then each: "type and three lengths:", its file's name, key and value.
// It isn't synced, any more than the writes that it guards.
bool WriteRecord(const Changes& changes) {
    std::string text = fmt::format("{}\n", changes.size());
    for (auto& [file, key, type, value] : changes) {
        std::string name = Files::Path(file).filename().string();
        text += fmt::format("{} {} {} {}:{}{}{}\n", int(type), name.size(), key.size(), value.size(), name, key, value);
    }
    std::ofstream record(RecordFile(), std::ios::binary);
    if (record << text << std::flush) return true;
    Log::Error("can't write {}", RecordFile().string());
    return false;
}

// Empty for a record that was cut off: its files weren't touched yet.
Changes ReadRecord(const std::string& text) {
    std::istringstream record(text);
    auto take = [&](size_t length) {
        std::string bytes(std::min(length, text.size()), '\0');
        record.read(bytes.data(), std::streamsize(bytes.size()));
        return bytes;
    };
    Changes changes;
    size_t count = 0, name = 0, key = 0, value = 0;
    record >> count;
    for (int type = 0; changes.size() < count;) {
        if (!(record >> type >> name >> key >> value) || record.get() != ':') return {};
        changes.push_back({take(name), take(key), YmKVDataType(type), take(value)});
        if (record.get() != '\n') return {};
    }
    return changes;
}

bool Commit() {
    const Changes* changes = YmKVDataBase::HeldChanges();
    if (changes && changes->empty()) return YmKVDataBase::WriteHeld();
    bool saved = changes && WriteRecord(*changes) && YmKVDataBase::WriteHeld();
    Files::Remove(RecordFile());
    return saved;
}

} // namespace

bool AllOrNothing::Write(const std::function<void()>& writes) {
    if (s_Runs) {
        writes();
        return true;
    }
    FinishInterrupted();
    s_Runs = true;
    YmKVDataBase::HoldBack();
    bool saved = Safely("saving", writes) && Commit();
    s_Runs = false;
    auto afterwards = std::exchange(s_Afterwards, {});
    if (!saved) {
        YmKVDataBase::DropHeld();
        SaveFileState::OnRefused().Call();
        return false;
    }
    for (auto& call : afterwards) Safely("after saving", call);
    return true;
}

void AllOrNothing::Afterwards(std::function<void()> call) {
    if (s_Runs) s_Afterwards.push_back(std::move(call));
    else call();
}

void AllOrNothing::FinishInterrupted() {
    auto text = Files::Read(RecordFile());
    if (!text) return;
    std::map<Files::Path, YmKVDataBase> files;
    for (auto& change : ReadRecord(*text)) {
        Files::Path file = RecordFile().parent_path() / Files::Path(change.file).filename();
        files.try_emplace(file, file).first->second.Apply(change);
    }
    Files::Remove(RecordFile());
}
