#include "userdata/player/GUserData.h"

#include "config/game/CD0_GConfig.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/frame/Time.h"
#include "userdata/player/GUserFightData.h"
#include "userdata/player/MainSaveGone.h"

#include <random>

GUserData::GUserData() : SaveStore("ud.ndb") {}

void GUserData::Forget() {
    m_Values.clear();
    m_Periods.clear();
    OnMainSaveGone().Call();
}

std::string GUserData::Id::Text() const {
    if (parts == 1) return fmt::format("k.{}", key);
    if (parts == 2) return fmt::format("k.{},p1.{}", key, p1);
    return fmt::format("k.{},p1.{},p2.{}", key, p1, p2);
}

// ---------------------------------------------------------------- values of parameters

const GUserData::Value* GUserData::Stored(const Id& id, bool text) const {
    if (auto known = m_Values.find(id); known != m_Values.end()) return &known->second;
    const YmKVDataBase& db = File();
    std::string key = id.Text();
    if (!db.HasKey(key)) return nullptr;
    return &(m_Values[id] = text ? Value{0, db.ReadString(key)} : Value{std::max(0, db.ReadInt(key)), {}}); // below 0 is damage
}

int GUserData::Get(const Id& id, int defaultvalue) const {
    if (const Value* stored = Stored(id)) return stored->number;

    const auto& table = CD0_GConfig_Helper::Instance();
    const CD0_GConfig* row = nullptr;
    int number = 0;
    if (id.parts != 2) {
        row = table.GetCD0_GConfigByK(Key(id.key));
        if (row) number = id.parts == 1 ? row->p1_vint : row->p3_vint;
    } else if (Key(id.key) == Key::S_道具数量 || Key(id.key) == Key::S_道具状态) {
        bool state = Key(id.key) == Key::S_道具状态;
        row = state ? table.GetCD0_GConfigItemState(Item(id.p1)) : table.GetCD0_GConfigItemCount(Item(id.p1));
        if (row) number = row->p2_vint;
        if (state && number < 1) return 0;
    }
    if (!row) return defaultvalue;
    m_Values[id] = {number, id.parts == 1 ? row->p1 : ""};
    return number;
}

void GUserData::Set(const Id& id, int value, bool save) {
    m_Values[id].number = value;
    if (save) GetDataBase()->WriteInt(id.Text(), value);
}

void GUserData::Add(const Id& id, int change, bool save) {
    if (change == 0 && id.parts != 3) return;
    int before = Get(id, 0);
    std::int64_t sum = std::int64_t(before) + change;
    if (sum < 0 && id.parts != 2) Log::Error("AddConfigValueIntP{} value<0!", id.parts);
    int after = int(std::clamp<std::int64_t>(sum, 0, INT32_MAX));
    Set(id, after, save);
    m_OnBalanceChanged.Call({Key(id.key), id.p1, change, before, after});
}

int GUserData::GetConfigValueIntP1(Key key, int defaultvalue) const { return Get({int(key)}, defaultvalue); }
int GUserData::GetConfigValueIntP2(Key key, int p1, int defaultvalue) { return Get({int(key), p1, 0, 2}, defaultvalue); }
int GUserData::GetConfigValueIntP3(Key key, int p1, int p2, int defaultvalue) { return Get({int(key), p1, p2, 3}, defaultvalue); }

void GUserData::SetConfigValueIntP1(Key key, int value, bool saveToDB) { Set({int(key)}, value, saveToDB); }
void GUserData::SetConfigValueIntP2(Key key, int p1, int value, bool saveToDB) {
    Id id{int(key), p1, 0, 2};
    int before = m_OnBalanceChanged.Empty() ? 0 : Get(id, 0);
    Set(id, value, saveToDB);
    m_OnBalanceChanged.Call({key, p1, 0, before, value});
}
void GUserData::SetConfigValueIntP3(Key key, int p1, int p2, int value, bool saveToDB) { Set({int(key), p1, p2, 3}, value, saveToDB); }

void GUserData::AddConfigValueIntP1(Key key, int value, bool saveToDB) { Add({int(key)}, value, saveToDB); }
void GUserData::AddConfigValueIntP2(Key key, int p1, int value, bool saveToDB) { Add({int(key), p1, 0, 2}, value, saveToDB); }
void GUserData::AddConfigValueIntP3(Key key, int p1, int p2, int value, bool saveToDB) { Add({int(key), p1, p2, 3}, value, saveToDB); }

std::string GUserData::GetConfigValueStringP1(Key key) const {
    if (const Value* stored = Stored({int(key)}, true)) return stored->text;
    Get({int(key)}, 0); // the table's row
    const Value* row = Stored({int(key)}, true);
    return row ? row->text : "";
}
std::string GUserData::GetConfigValueStringP1_OnlySave(Key key) { return GetDataBase()->ReadString(Id{int(key)}.Text()); }
void GUserData::SetConfigValueStringP1(Key key, const std::string& text, bool saveToDB) {
    m_Values[{int(key)}].text = text;
    if (saveToDB) GetDataBase()->WriteString(Id{int(key)}.Text(), text);
}

void GUserData::DeleteKeyP1(YmKVDataBase& from, Key key) { from.Delete(Id{int(key)}.Text()); }
void GUserData::DeleteKeyP2(YmKVDataBase& from, Key key, int p1) { from.Delete(Id{int(key), p1, 0, 2}.Text()); }
void GUserData::DeleteKeyP3(YmKVDataBase& from, Key key, int p1, int p2) { from.Delete(Id{int(key), p1, p2, 3}.Text()); }

// ---------------------------------------------------------------- who plays

std::string GUserData::GetGUID() {
    std::string guid = GetDataBase()->ReadString("POMELUNE_GUID");
    if (!guid.empty()) return guid;
    std::random_device device;
    auto draw = [&] { return Time::Stepped() ? Random::Shared().Next() : device(); };
    unsigned a = draw(), b = draw(), c = draw(), d = draw();
    guid = fmt::format("PX_{:08x}-{:04x}-4{:03x}-{:04x}-{:04x}{:08x}", a, b >> 16, b & 0xFFF, (c >> 16 & 0x3FFF) | 0x8000, c & 0xFFFF, d);
    GetDataBase()->WriteString("POMELUNE_GUID", guid);
    return guid;
}

void GUserData::RemoveInterstitial() {
    Log::Info("------------------>RemoveInterstitial");
    GetDataBase()->WriteBool("KEY_REMOVE_INTERSTITIAL", true);
}

DateTime GUserData::GetLastPurchaseDateTime() {
    return DateTime::Parse(GetDataBase()->ReadString("KEY_LAST_PURCHASE_TIMESTAMP"), "yyyy-MM-dd HH:mm:ss").value_or(DateTime());
}

bool GUserData::WriteFileFromMemory(std::string_view image) {
    GUserData& save = Instance();
    if (!save.ReplaceFile(image)) return false;
    save.GetDataBase()->DebugAllData();
    Log::Info("ud.ndb:\nS_钻石:{}\nS_钞票:{}\nS_金币:{}", save.GetConfigValueIntP1(Key::S_钻石), save.GetConfigValueIntP1(Key::S_钞票),
              save.GetConfigValueIntP1(Key::S_金币));
    return true;
}

int GUserData::GetUpgradeStar(int world, int kitchen, int upgrade) {
    return GUserFightData::Instance().GetUpgradeStar(world, kitchen, upgrade);
}
bool GUserData::GetKitchenUpgradeAll(int world, int kitchen) { return GUserFightData::Instance().GetKitchenUpgradeAll(world, kitchen); }
