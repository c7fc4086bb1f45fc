#include "userdata/map/GUserMapData.h"

#include "foundation/core/YmDebug.h"
#include "userdata/analytics/StatisticsManager.h"

namespace {

// "unlocked_1", "unlocked_1_2", "unlocked_1_2_7"
std::string KeyOf(std::string_view family, int world, int kitchen = 0, int stage = 0) {
    if (!kitchen) return fmt::format("{}_{}", family, world);
    if (!stage) return fmt::format("{}_{}_{}", family, world, kitchen);
    return fmt::format("{}_{}_{}_{}", family, world, kitchen, stage);
}
std::string StarKey(int world, int kitchen, int level) { return fmt::format("star_{}_{}_{}", world, kitchen, level); }
std::string KeyCountKey(int world) { return KeyOf("current_key_count", world); }
std::string PinkKey(int world, int kitchen) { return KeyOf("pink_level", world, kitchen); }

void WarnOfNegativeKeys(int count) {
    if (count < 0) YmDebug::LogError("钥匙数量不能小于0!");
}

} // namespace

int GUserMapData::GetCurrentWorldId() {
    if (!GetDataBase()->ReadInt(key_current_world_id)) GetDataBase()->WriteInt(key_current_world_id, 1);
    return GetDataBase()->ReadInt(key_current_world_id, 1);
}

// Looking at the map writes nothing.
void GUserMapData::WriteChange(std::string_view key, int value) {
    if (GetDataBase()->ReadInt(key) != value) GetDataBase()->WriteInt(key, value);
}

std::string GUserMapData::GetLatestLevel() {
    std::string latest = GetDataBase()->ReadString(key_latest_level);
    if (!latest.empty()) return latest;
    SetLatestLevel(1, 1, 1, 0);
    return "1_1_1_0";
}

bool GUserMapData::GetLatestLevel(int& world, int& kitchen, int& level) {
    if (std::sscanf(GetLatestLevel().c_str(), "%d_%d_%d", &world, &kitchen, &level) == 3) return true;
    world = kitchen = level = 0;
    return false;
}

void GUserMapData::SetLatestLevel(int world, int kitchen, int level, int star) {
    std::string latest = fmt::format("{}_{}_{}_{}", world, kitchen, level, star);
    GetDataBase()->WriteString(key_latest_level, latest);
    YmDebug::Log("设置当前最新关卡：{}", latest);
}

std::pair<int, int> GUserMapData::GetLatestGlobalLevel() {
    if (GetDataBase()->ReadString(key_latest_global_level).empty()) SetLatestGlobalLevel(1, 0);
    int level = 1, star = 0;
    std::sscanf(GetDataBase()->ReadString(key_latest_global_level).c_str(), "%d_%d", &level, &star);
    return {level, star};
}

int GUserMapData::GetLatestGlobalLevelInt() {
    int level = 0;
    std::sscanf(GetDataBase()->ReadString(key_latest_global_level).c_str(), "%d", &level);
    return level;
}

void GUserMapData::SetLatestGlobalLevel(int level, int star) {
    bool rises = GetLatestGlobalLevelInt() < level;
    GetDataBase()->WriteString(key_latest_global_level, fmt::format("{}_{}", level, star));
    StatisticsManager::Parameters parameters{{"level_complete", std::to_string(level)}};
    if (rises) StatisticsManager::Instance().SendEvent(StatisticsManager::Event::完成关卡, &parameters);
}

int GUserMapData::GetLevelStarNum(int world, int kitchen, int level) {
    return std::clamp(GetDataBase()->ReadInt(StarKey(world, kitchen, level)), 0, MostStars);
}
void GUserMapData::SetLevelStarNum(int world, int kitchen, int level, int star) {
    WriteChange(StarKey(world, kitchen, level), std::clamp(star, 0, MostStars));
}

int GUserMapData::GetAllStars() {
    int stars = 0;
    for (auto& entry : GetDataBase()->ReadAllData("star_")) stars += std::clamp(std::atoi(entry.value.c_str()), 0, MostStars);
    return stars;
}

bool GUserMapData::HasStarBeyondFirstLevel() {
    return std::ranges::any_of(GetDataBase()->ReadAllData("star_"),
                               [](auto& entry) { return entry.key != StarKey(1, 1, 1) && entry.value != "0"; });
}

std::string GUserMapData::AwardKey(int world, int kitchen, int stage) { return KeyOf("award_obtained", world, kitchen, stage); }
void GUserMapData::SetAwardObtained(bool obtained, int world, int kitchen, int stage) {
    GetDataBase()->WriteBool(AwardKey(world, kitchen, stage), obtained);
}

std::string GUserMapData::UnlockKey(int world, int kitchen, int stage) { return KeyOf("unlocked", world, kitchen, stage); }

bool GUserMapData::IsUnlocked(int world, int kitchen, int stage) {
    if (world == 1) Unlock(1, 0, 0); // where everybody begins
    if (world == 1 && kitchen == 1) Unlock(1, 1, 0);
    if (world == 1 && kitchen == 1 && stage == 1) Unlock(1, 1, 1);
    return GetDataBase()->ReadBool(UnlockKey(world, kitchen, stage));
}

void GUserMapData::Unlock(int world, int kitchen, int stage) {
    std::string key = UnlockKey(world, kitchen, stage);
    if (!GetDataBase()->ReadBool(key)) GetDataBase()->WriteBool(key, true);
}

bool GUserMapData::IsOpened(int world, int kitchen) { return GetDataBase()->ReadBool(KeyOf("opened", world, kitchen)); }
void GUserMapData::SetOpened(int world, int kitchen) { GetDataBase()->WriteBool(KeyOf("opened", world, kitchen), true); }

int GUserMapData::GetWorldCurrentKeyCount(int world) { return GetDataBase()->ReadInt(KeyCountKey(world)); }
void GUserMapData::SetWorldCurrentKeyCount(int world, int count) {
    WarnOfNegativeKeys(count);
    WriteChange(KeyCountKey(world), count);
}
void GUserMapData::IncreaseWorldCurrentKeyCount(int world, int count) {
    WarnOfNegativeKeys(count);
    WriteChange(KeyCountKey(world), GetWorldCurrentKeyCount(world) + count);
}

std::string GUserMapData::GetPinkLevelRecord(int world, int kitchen) { return GetDataBase()->ReadString(PinkKey(world, kitchen)); }
void GUserMapData::UpdatePinkLevelRecord(int world, int kitchen, std::string_view level) {
    GetDataBase()->WriteString(PinkKey(world, kitchen), level);
}
void GUserMapData::DeletePinkLevlRecord(int world, int kitchen) { GetDataBase()->Delete(PinkKey(world, kitchen)); }

bool GUserMapData::WriteFileFromMemory(std::string_view image) {
    GUserMapData& store = Instance();
    if (!store.ReplaceFile(image)) return false;
    auto [level, star] = store.GetLatestGlobalLevel();
    YmDebug::Log("umapdata.ndb:\nS_当前世界:{}\nS_当前全局关卡:{}_{}\nS_当前关卡:{}", store.GetCurrentWorldId(), level, star,
                 store.GetLatestLevel());
    return true;
}
