#include "foundation/saves/SaveFileState.h"

#include "engine/core/Service.h"
#include "engine/files/Files.h"
#include "foundation/saves/YmGameUserData.h"
#include "foundation/saves/YmKVDataBase.h"

#include <algorithm>
#include <cstring>

namespace {
constexpr std::int32_t LastThinkableVersion = 9; // what lies above is damage

Files::Path Beside(Files::Path file) { return file += ".damaged"; }
} // namespace

bool SaveFileState::IsNewer(std::string_view bytes) {
    std::int32_t version = 0;
    if (bytes.size() >= sizeof version) std::memcpy(&version, bytes.data(), sizeof version);
    return version > Version && version <= LastThinkableVersion;
}

Listeners<>& SaveFileState::OnRefused() {
    struct Refused : Listeners<> {};
    return Instances::Of<Refused>();
}

bool SaveFileState::IsIncomplete(const Path& file) {
    std::error_code error;
    return std::filesystem::exists(Beside(file), error);
}
bool SaveFileState::AnyIncomplete() { return std::ranges::any_of(Files::List(YmGameUserData::gamePersistentDataPath()), IsMark); }
std::string SaveFileState::AsFound(const Path& file) { return Files::Read(Beside(file)).value_or(""); }
bool SaveFileState::SetIncomplete(const Path& file, std::string_view asFound) {
    if (!IsIncomplete(file)) return Files::Replace(Beside(file), asFound);
    // What the first damage took may have been written anew since, and isn't left because the second spared it.
    const auto first = YmKVDataBase::FromBytes(AsFound(file)), left = YmKVDataBase::FromBytes(std::string(asFound));
    for (auto& entry : left->ReadAllData())
        if (!first->HasKey(entry.key)) left->Delete(entry.key);
    return Files::Replace(Beside(file), left->GetBytes());
}
void SaveFileState::SetWhole(const Path& file) {
    if (IsIncomplete(file)) Files::Remove(Beside(file));
}
