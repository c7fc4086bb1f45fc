#include "userdata/cloud/CloudSlot.h"

#include "engine/files/Files.h"
#include "foundation/saves/YmGameUserData.h"
#include "userdata/analytics/SGameLevelStats.h"
#include "userdata/player/GUserData.h"
#include "userdata/saves/CloudSave.h"

namespace {

using Key = GUserData::Key;

auto& Stamps() {
    static std::vector<void (*)(YmKVDataBase&)> stamps;
    return stamps;
}

// A life that a running level has reserved is charged; a win has released its own.
void SettleThew(YmKVDataBase& copy) {
    constexpr std::string_view Reserved = "KEY_TEMP_THEW_COST_VALUE";
    const std::string thew = fmt::format("k.{}", int(Key::S_体力));
    const int reserved = std::max(0, copy.ReadInt(Reserved));
    GUserData& save = GUserData::Instance();
    copy.Delete(Reserved);
    copy.WriteInt(thew, std::clamp(save.GetThew() - reserved, 0, save.MaxThewValue())); // a new player's lives aren't in the file yet
}

void FilterMainSave(YmKVDataBase& copy) {
    if (!copy.ReadBool("PurchaseuUlimitedThew")) { // unlimited lives travel only when they were bought
        GUserData::DeleteKeyP1(copy, Key::无限体力状态到期时间戳);
        copy.Delete(fmt::format("utc.{}", int(Key::无限体力状态到期时间戳)));
    }
    for (std::string_view start : {std::string_view("CDKEY_USE_RECORD_PREFIX"), CloudSlot::CommitKeys}) copy.DeleteAll(start);
    for (auto stamp : Stamps()) stamp(copy);
    SettleThew(copy);
}

// Streaks and the yacht's level travel: their opened gifts lie in the main save.
void FilterStatistics(YmKVDataBase& copy) { SGameLevelStats::DeleteKey(copy, SGameLevelStats::Stat::关卡A_B总开始次数C); }

// "c1" is reserved, for the day's statistics.
constexpr CloudSlot slots[] = {
    {CloudSlot::KEY_GUserData, "ud.ndb", FilterMainSave},
    {CloudSlot::KEY_GUserLevelData, "ud_fight.ndb"},
    {CloudSlot::KEY_GUserLocalData, "user_local_data.ndb"}, // the hunts' runs, whose tickets lie in the main save
    {"c0", "ustats.ndb", FilterStatistics},
    {"c2", "u10.ndb"},
    {CloudSlot::KEY_GUserMapData, "umapdata.ndb"},
    {CloudSlot::KEY_GDailyTask, "dailytaskdata.ndb"},
    {"d2", "decoration_record_data.ndb"},
    {"c5", "YmLocRank.ndb"},
};

} // namespace

UploadStamp::UploadStamp(void (*stamp)(YmKVDataBase&)) { Stamps().push_back(stamp); }

std::span<const CloudSlot> CloudSlot::All() { return slots; }

const CloudSlot* CloudSlot::Find(std::string_view slot) {
    auto found = std::ranges::find(slots, slot, &CloudSlot::slot);
    return found == std::end(slots) ? nullptr : found;
}

bool CloudSlot::KnowsCommit(const YmKVDataBase& mainSave, const std::string& commit) {
    return std::ranges::any_of(mainSave.ReadAllData(CommitKeys), // an older version kept them under two keys
                               [&](auto& entry) { return entry.value.find(commit) != std::string::npos; });
}

std::filesystem::path CloudSlot::Path() const { return YmGameUserData::gamePersistentDataPath() / file; }

std::optional<std::string> CloudSlot::Image() const {
    if (std::error_code error; !std::filesystem::exists(Path(), error) && !error) return "";
    auto image = Files::Read(Path()); // stores write through, so the file is as good as they are
    if (!image || !filter) return image;
    auto copy = YmKVDataBase::FromBytes(std::move(*image));
    filter(*copy);
    return copy->GetBytes();
}
