#pragma once
#include "config/game/CD0_GEnum.h"
#include "foundation/core/YmSingleton.h"
#include "userdata/saves/SaveStore.h"

// Counters of play, by a number of the list and up to two sub-ids: "ustats.ndb", and for those of one day "ustatsd.ndb".
// Each is also counted for this run alone. How many of a, b and c are sub-ids depends on the counter; what comes behind
// them is the amount: Add(S::关卡A_B总开始次数C, level, star, 1), Set(S::当前游艇活动餐厅_A, 3).
class SGameLevelStats final : public YmSingleton<SGameLevelStats> {
public:
    using Stat = Enum_CD0_GEnum_stats;

    void Add(Stat st, int a, int b = 0, int c = 0) { Change(st, a, b, c, true); }
    void Set(Stat st, int a, int b = 0, int c = 0) { Change(st, a, b, c, false); }
    int Get(Stat st, bool session = false, int a = 1, int b = 1, int c = 1);
    void Delete(Stat st, bool session = false, int a = 1, int b = 1, int c = 1);
    void DeleteAll(Stat st, bool session = false); // of a counter with sub-ids
    void ClearLvData();                            // those of the running level
    void Submit();                                 // adds them to the totals of won levels

    YmKVDataBase* GetDataBase() { return m_Permanent.GetDataBase(); }
    YmKVDataBase* GetDataBaseDaily() { return Daily().GetDataBase(); }
    void SaveAndClose();
    void ClearDataBase();
    void Clear(); // what is remembered
    static void DeleteKey(YmKVDataBase& from, Stat st);
    static bool WriteFileFromMemory(std::string_view image) { return Instance().m_Permanent.ReplaceFile(image); }
    static bool WriteFileFromMemoryDaily(std::string_view image) { return Instance().m_Daily.ReplaceFile(image); }

    static bool CanReadWriteDB(Stat st); // false for those that live in memory alone
    static bool ReadKeyValue2(Stat st);  // one sub-id
    static bool ReadKeyValue3(Stat st);  // two

private:
    using Values = std::map<std::string, int, std::less<>>;
    struct Store final : SaveStore {
        Values values;
        explicit Store(const char* file) : SaveStore(file) {}
        void Forget() override { values.clear(); }
    };
    Store m_Permanent{"ustats.ndb"}, m_Daily{"ustatsd.ndb"};
    Values m_Memory, m_Session;

    Store& Daily(); // emptied on each day's first use
    Store& StoreOf(Stat st);
    Values& ValuesOf(Stat st);
    int Stored(Stat st, const std::string& key);
    void Change(Stat st, int a, int b, int c, bool adds);
    static std::string KeyOf(Stat st, int a, int b);
};
