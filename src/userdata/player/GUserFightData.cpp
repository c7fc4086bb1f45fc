#include "userdata/player/GUserFightData.h"

std::string GUserFightData::KeyOf(const Id& id) {
    auto [kind, world, kitchen, what] = id;
    constexpr std::string_view names[] = {"up", "upd", "upde", "upall"};
    std::string key = fmt::format("{}_{}_{}", names[int(kind)], world, kitchen);
    return kind == Kind::All ? key : fmt::format("{}_{}", key, what);
}

void GUserFightData::Opened(YmKVDataBase& db) {
    constexpr int currentVersion = 1;
    if (db.ReadInt("version", 1) != currentVersion) db.WriteInt("version", currentVersion);
}

int GUserFightData::Get(Kind kind, int world, int kitchen, int what) {
    auto [entry, isNew] = m_Cache.try_emplace({kind, world, kitchen, what});
    if (isNew) entry->second = GetDataBase()->ReadByte(KeyOf(entry->first));
    return entry->second;
}
void GUserFightData::Set(Kind kind, int world, int kitchen, int what, int value) {
    Id id{kind, world, kitchen, what};
    m_Cache[id] = value;
    GetDataBase()->WriteByte(KeyOf(id), std::uint8_t(value));
}

bool GUserFightData::HasAnyUpgrade() { // everything begins with one star
    return std::ranges::any_of(GetDataBase()->ReadAllData("up_"), [](auto& entry) { return std::atoi(entry.value.c_str()) > 1; });
}

void GUserFightData::ClearAllUpgradeStar(int world, int kitchen) {
    GetDataBase()->DeleteAll(fmt::format("up_{}_{}_", world, kitchen));
    m_Cache.clear();
}
void GUserFightData::SetUpgradeTargetStar(int world, int kitchen, int target, int star, bool effect) {
    Set(Kind::Target, world, kitchen, target, star);
    if (effect) SetUpgradeEffect(world, kitchen, target);
}
void GUserFightData::ClearUpgradeEffect(int world, int kitchen, int device) {
    Id id{Kind::Effect, world, kitchen, device};
    m_Cache[id] = 0;
    GetDataBase()->Delete(KeyOf(id));
}
